"""Writes the people of the world: a standing figure and a head for the speech bubble.   usage: people.py [name ...]
A file in people/ describes a person by functions, which are called in this order:
 pose(figure)    moves the arms                 behind(head)   hair behind the body
 dress(figure)   clothes                        face(head)     without it, the usual face
 over(head)      hair, beard, hat               last(figure)   what the near hand holds
figure.skin is the colour of the hand that then lies over it.
Constants: TONE of the skin, HAIR (its colour, if a style of hair/ is worn), FEMALE, SIZE, BUILD (parts of the body that
are broader or slimmer), LOW (how much lower the portrait is, in pixels)"""
import sys

import kit
from body import bare
from figure import PORTRAIT, WORLD, Figure
from head import Head
from kit import Drawing, document
from sheets import load, write

TONES = {
    'light': ('#FFE6CC', '#FCD0AA', '#EDB08C', '#E39E7C', '#7A3F38'),
    'tan': ('#FFD5A6', '#EFB47E', '#D8925F', '#CB8252', '#6E382C'),
    'brown': ('#E0A070', '#C27D4E', '#A2603C', '#935436', '#54281F'),
    'dark': ('#A9714B', '#875435', '#6C3F2B', '#603626', '#381A17'),
}
FIGURE, GROUND = (80, 98), (40, 93)  # the world sprite; its lower edge lies 5 px below the middle of the tile
# the portrait, wide enough for a trumpet; where the middle of the skull lies
BUST, MIDDLE = (200, 145), (100, 89)
# these are compiled in
GUIDES = {'sailor': 'BEACH_BOAT_GUIDE', 'ferryman': 'RK_BOATGUIDE', 'jungle_guard': 'RK_RAINFORESTGUARD'}


def draw(person, build, large):
    """large: with details in the face. Returns the drawing, and where the middle of the skull lies in it"""
    skin = TONES[getattr(person, 'TONE', 'light')]
    build = build.broader(**getattr(person, 'BUILD', {}))
    figure = Figure(build, gender='female' if getattr(person, 'FEMALE', False) else 'male')
    figure.skin = skin
    drawing = Drawing(build.heavy, build.fine)
    head = Head(drawing, figure.on_head, build.head, getattr(person, 'HAIR', None), large)

    if hasattr(person, 'pose'):
        person.pose(figure)
    if hasattr(person, 'behind'):
        person.behind(head)
    bare(figure, skin, skin)
    person.dress(figure)
    drawing.items += figure.low.items
    head.skull(skin)
    if hasattr(person, 'face'):
        person.face(head)
    else:
        head.face()
    drawing.items += figure.high.items
    person.over(head)
    if hasattr(person, 'last'):
        last = Figure(build)
        last.arms, last.skin = figure.arms, skin
        person.last(last)
        drawing.items += last.low.items + last.high.items
    return drawing, build.skull


def small(person):
    size = getattr(person, 'SIZE', 1)
    drawing, _ = draw(person, WORLD.scaled(size, heavy=WORLD.heavy, fine=WORLD.fine), large=False)
    return document(*FIGURE, [(*GROUND, drawing)], None, FIGURE)


def portrait(person):
    drawing, (x, y) = draw(person, PORTRAIT, large=True)
    return document(*BUST, [(MIDDLE[0] - x, MIDDLE[1] - y + getattr(person, 'LOW', 0), drawing)])


if __name__ == '__main__':
    for name, person in load('people').items():
        if sys.argv[1:] and name not in sys.argv[1:]:
            continue
        kit.picture = f'people/{name}.py'
        title = ''.join(word.title() for word in name.split('_'))
        guide = f'ui/world/ASSET_WORLD_{GUIDES.get(name)}'
        write(guide if name in GUIDES else f'content/world/people/World{title}', small(person))
        write(f'content/npc/{title}', portrait(person))
