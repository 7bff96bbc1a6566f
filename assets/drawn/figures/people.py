"""Writes the people of the world: a standing figure and a head for the speech bubble.   usage: people.py [name ...]"""
import sys

import head
from body import bare
from figure import PERSON, PORTRAIT, Figure
from head import Lock
from kit import Drawing, document
from sheets import load, write

TONES = {
    'light': ('#FFE6CC', '#FCD0AA', '#EDB08C', '#E39E7C', '#7A3F38'),
    'tan': ('#FFD5A6', '#EFB47E', '#D8925F', '#CB8252', '#6E382C'),
    'brown': ('#E0A070', '#C27D4E', '#A2603C', '#935436', '#54281F'),
    'dark': ('#A9714B', '#875435', '#6C3F2B', '#603626', '#381A17'),
}
FIGURE, GROUND = (80, 98), (40, 93)  # the world sprite; its lower edge lies 5 px below the middle of the tile
# these are compiled in
GUIDES = {'sailor': 'BEACH_BOAT_GUIDE', 'ferryman': 'RK_BOATGUIDE', 'jungle_guard': 'RK_RAINFORESTGUARD'}
BUST, MIDDLE = (200, 145), (
    100,
    89,
)  # the portrait, wide enough for a trumpet; where the middle of the skull lies


def draw(person, build, plain):
    skin = TONES[getattr(person, 'TONE', 'light')]
    build = build
    for part, by in getattr(person, 'BUILD', {}).items():  # broader or slimmer than others
        value = getattr(build, part)
        build = build.but(
            **{part: tuple(one * by for one in value) if isinstance(value, tuple) else value * by}
        )
    figure = Figure(build, gender='female' if getattr(person, 'FEMALE', False) else 'male')
    figure.skin = skin
    if hasattr(person, 'pose'):
        person.pose(figure)
    drawing = Drawing(build.heavy, build.fine)
    lock = Lock(drawing, figure.on_head, build.head)
    lock.large = not plain
    if hasattr(person, 'behind'):
        person.behind(lock)
    bare(figure, skin, skin)
    person.dress(figure)
    drawing.items += figure.low.items
    head.skull(drawing, figure.on_head, skin)
    person.face(lock) if hasattr(person, 'face') else lock.face()
    drawing.items += figure.high.items
    person.over(lock)
    if hasattr(person, 'last'):
        last = Figure(build)
        last.arms, last.skin = figure.arms, skin
        person.last(last)
        drawing.items += last.low.items + last.high.items
    return drawing, figure


if __name__ == '__main__':
    for name, person in load('people').items():
        if sys.argv[1:] and name not in sys.argv[1:]:
            continue
        title = ''.join(word.title() for word in name.split('_'))
        k = getattr(person, 'SIZE', 1)
        drawing, _ = draw(person, PERSON.scaled(k, heavy=4, fine=1.2) if k != 1 else PERSON, True)
        svg = document(*FIGURE, [(*GROUND, drawing)], None, FIGURE)
        write(
            f'ui/world/ASSET_WORLD_{GUIDES[name]}'
            if name in GUIDES
            else f'content/world/people/World{title}',
            svg,
        )
        drawing, figure = draw(person, PORTRAIT, False)
        x, y = figure.build.skull
        write(
            f'content/npc/{title}',
            document(*BUST, [(MIDDLE[0] - x, MIDDLE[1] - y + getattr(person, 'LOW', 0), drawing)]),
        )
