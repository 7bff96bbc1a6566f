"""Writes the people of the world: a standing figure and a head for the speech bubble.   usage: people.py [name ...]"""
import sys

import head
from body import bare
from figure import PERSON, PORTRAIT, Figure
from head import Lock
from kit import Drawing, document
from sheets import load, write

TONES = {'light': ('#FFE6CC', '#FCD0AA', '#EDB08C', '#E39E7C', '#7A3F38'), 'tan': ('#FFD5A6', '#EFB47E', '#D8925F', '#CB8252', '#6E382C'),
         'brown': ('#E0A070', '#C27D4E', '#A2603C', '#935436', '#54281F'), 'dark': ('#A9714B', '#875435', '#6C3F2B', '#603626', '#381A17')}
FIGURE, GROUND = (80, 98), (40, 93)               # the world sprite; its lower edge lies 5 px below the middle of the tile
GUIDES = {'sailor': 'BEACH_BOAT_GUIDE', 'ferryman': 'RK_BOATGUIDE', 'jungle_guard': 'RK_RAINFORESTGUARD'}       # these are compiled in
BUST, MIDDLE = (120, 128), (57, 72)             # the portrait, and where the middle of the skull lies


def draw(person, build, plain):
    skin = TONES[getattr(person, 'TONE', 'light')]
    b = build
    for part, by in getattr(person, 'BUILD', {}).items():          # broader or slimmer than others
        v = getattr(b, part)
        b = b.but(**{part: tuple(q * by for q in v) if isinstance(v, tuple) else v * by})
    f = Figure(b, gender='female' if getattr(person, 'FEMALE', False) else 'male')
    f.skin = skin
    if hasattr(person, 'pose'):
        person.pose(f)
    d = Drawing(b.heavy, b.fine)
    h = Lock(d, f.on_head, b.head)
    h.large = not plain
    if hasattr(person, 'behind'):
        person.behind(h)
    bare(f, skin, skin)
    person.dress(f)
    d.items += f.low.items
    head.skull(d, f.on_head, skin)
    person.face(h) if hasattr(person, 'face') else h.face()
    d.items += f.high.items
    person.over(h)
    if hasattr(person, 'last'):
        g = Figure(b)
        g.arms, g.skin = f.arms, skin
        person.last(g)
        d.items += g.low.items + g.high.items
    return d, f


if __name__ == '__main__':
    for name, person in load('people').items():
        if sys.argv[1:] and name not in sys.argv[1:]:
            continue
        title = ''.join(w.title() for w in name.split('_'))
        k = getattr(person, 'SIZE', 1)
        d, _ = draw(person, PERSON.scaled(k, heavy=4, fine=1.2) if k != 1 else PERSON, True)
        svg = document(*FIGURE, [(*GROUND, d)], None, FIGURE)
        write(f'ui/world/ASSET_WORLD_{GUIDES[name]}' if name in GUIDES else f'content/world/people/World{title}', svg)
        d, f = draw(person, PORTRAIT, False)
        x, y = f.b.skull
        write(f'content/npc/{title}', document(*BUST, [(MIDDLE[0] - x, MIDDLE[1] - y + getattr(person, 'LOW', 0), d)]))
