"""Writes the faces of players for lists and cards: every hair style on every skin that one can choose.   usage: faces.py"""
from multiprocessing import get_context
from types import SimpleNamespace

from figure import PORTRAIT
from kit import document, tones
from people import TONES, draw
from sheets import load, write

TILE, MIDDLE = (120, 128), (57, 72)  # a face, and where the middle of the skull lies
SKINS = 'FCE7D2', 'F7D1C6', 'F0CEAF', 'E2A971', 'C67B47', '7F5027'  # as the dressing room has them
COATS = {'male': 'ranger', 'female': 'explorer'}
TONES.update({skin: tones('#' + skin) for skin in SKINS})


def face(gender, hair, skin):
    female = gender == 'female'
    if hasattr(hair, 'COLOURS'):
        hair.COLOUR = hair.COLOURS[female]
    behind, over = (piece or (lambda lock: None) for piece in hair.front)
    person = SimpleNamespace(
        FEMALE=female,
        TONE=skin,
        dress=OUTFITS[COATS[gender]].dress,
        behind=behind,
        over=over,
        face=lambda lock: lock.face(female=female),
    )
    drawing, _ = draw(person, PORTRAIT, False)
    x, y = PORTRAIT.skull
    return document(*TILE, [(MIDDLE[0] - x, MIDDLE[1] - y, drawing)])


def write_one(job):
    gender, style, skin = job
    write(f'content/avatars/faces/{gender}/{style}_{skin}', face(gender, STYLES[style], skin))


if __name__ == '__main__':
    OUTFITS, STYLES = load('outfits'), load('hair')
    with get_context('fork').Pool() as pool:
        pool.map(
            write_one,
            [
                (gender, style, skin)
                for style, hair in STYLES.items()
                for gender in getattr(hair, 'GENDERS', ('male', 'female'))
                for skin in SKINS
            ],
            chunksize=8,
        )
