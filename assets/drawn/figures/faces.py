"""Writes the faces of players for lists and cards: every hair style on every skin that one can choose.   usage: faces.py"""
from multiprocessing import get_context
from types import SimpleNamespace

from figure import PORTRAIT
from head import hair_colour
from kit import document, tones
from people import TONES, draw
from sheets import for_whom, load, write

TILE, MIDDLE = (120, 128), (57, 72)  # a face, and where the middle of the skull lies
SKINS = 'FCE7D2', 'F7D1C6', 'F0CEAF', 'E2A971', 'C67B47', '7F5027'  # as the dressing room has them
COATS = {'male': 'ranger', 'female': 'explorer'}
TONES.update({skin: tones('#' + skin) for skin in SKINS})


def face(gender, style, skin):
    """a person (see people.py) with this hair"""
    female = gender == 'female'
    person = SimpleNamespace(
        FEMALE=female,
        TONE=skin,
        HAIR=hair_colour(style, gender),
        dress=OUTFITS[COATS[gender]].dress,
        face=lambda head: head.face(female=female),
        over=style.over,
    )
    if hasattr(style, 'behind'):
        person.behind = style.behind
    drawing, (x, y) = draw(person, PORTRAIT, large=True)
    return document(*TILE, [(MIDDLE[0] - x, MIDDLE[1] - y, drawing)])


def write_one(job):
    gender, name, skin = job
    write(f'content/avatars/faces/{gender}/{name}_{skin}', face(gender, STYLES[name], skin))


if __name__ == '__main__':
    OUTFITS, STYLES = load('outfits'), load('hair')
    jobs = [(gender, name, skin) for name in STYLES for gender in for_whom(STYLES[name]) for skin in SKINS]
    with get_context('fork').Pool() as pool:
        pool.map(write_one, jobs, chunksize=8)
