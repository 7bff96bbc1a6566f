"""Writes every sheet of the player's figure.   usage: sheets.py"""
import glob
import importlib.util
import json
import os
import sys
from functools import partial
from multiprocessing import get_context

import head
from head import Lock
from body import BLUSH, PURE, SKIN, SKIN_INK, bare
from figure import HEAD, LARGE, WORLD, Figure
from kit import Drawing, affine, box, document, ellipse, grey, outline

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.dirname(HERE))
from draw import write  # noqa: E402

CELL, GROUND = (72, 72), (36, 47)                 # a cell of the body, and where the figure stands in it
SKULL_CELL, HAIR_CELL = (48, 96), (68, 108)       # walking sheets: head and face, hair
VIEWS = ('front', 'back')


def load(folder):
    """every description in a folder, by its file name"""
    found = {}
    for path in sorted(glob.glob(os.path.join(HERE, folder, '*.py'))):
        name = os.path.basename(path)[:-3]
        spec = importlib.util.spec_from_file_location(f'{folder}_{name}', path)
        found[name] = importlib.util.module_from_spec(spec)
        spec.loader.exec_module(found[name])
    return found


def head_at(gender, view, cell):
    """brings head units into a cell of this size, so that the program's offsets put the head on the neck"""
    hs, vs = HEAD[gender, view]
    x = cell[0] / 2 + WORLD.skull[0] - hs[0]
    y = cell[1] / 2 + WORLD.skull[1] - vs[0] + GROUND[1] - CELL[1] / 2
    return lambda path: affine(path, x, y, WORLD.head)


def rest(gender, view, build=WORLD):
    """what lies below the head while the figure stands still"""
    f = Figure(build, view, 0, gender)
    bare(f)
    return f.low.polygons()


def under(f):
    """where clothes will lie below the near arm"""
    wide = Drawing()
    keep, f.low = f.low, wide
    f.trunk(SKIN, hem=90, grow=-.4)
    f.low = keep
    return wide.polygons()


# ---------------------------------------------------------------- walking sheets
def walking(gender, dress=None):
    """9 columns by 4 rows: front, back, front overlay, back overlay"""
    cells = []
    for row, view in enumerate(VIEWS):
        for column in range(9):
            base = Figure(WORLD, view, column, gender)
            bare(base)
            f = base
            if dress:
                f = Figure(WORLD, view, column, gender)
                dress(f)
                f.low.below = [base.low.polygons()]
                f.high.below = [base.low.polygons(), base.high.polygons(), f.low.polygons()]
            else:
                f.high.below = [under(f)]
            if view == 'back':
                put = lambda p, f=f: affine(p, WORLD.skull[0] + f.dx, WORLD.skull[1] + f.dy, WORLD.head)
                f.low.below = f.low.below + [outline(put(head.NAPE))]
            x, y = column * CELL[0] + GROUND[0], row * CELL[1] + GROUND[1]
            cells += [(x, y, f.low), (x, y + 2 * CELL[1], f.high)]
    return document(9 * CELL[0], 4 * CELL[1], cells, None if dress else SKIN_INK, CELL)


def heads(gender):
    w, h = SKULL_CELL
    cells = []
    for row, view in enumerate(VIEWS):
        put = head_at(gender, view, SKULL_CELL)
        d = Drawing(WORLD.heavy, WORLD.fine)
        head.skull(d, put, SKIN, view == 'front')
        if view == 'front':                                     # the chin lies on the chest: no heavy line there
            d.below = [outline(put('M-46 80C-36 150 48 150 58 80Z'))]
        cells.append((0, row * h, d))
    return document(w, 2 * h, cells, SKIN_INK, (w, h))


def faces(gender):
    w, h = SKULL_CELL
    put = head_at(gender, 'front', SKULL_CELL)
    cells = []
    for column, closed in enumerate((False, True)):
        d = Drawing(WORLD.heavy, WORLD.fine)
        head.face(d, put, WORLD.head, gender == 'female', closed, plain=True, brow=None)
        cells.append((column * w, 0, d))
    return document(2 * w, h, cells, None, (w, h))


def shadow():
    """9 columns by 2 rows of 67 pixels; the ground lies at 45 in the first row, at 43 in the second"""
    cells = []
    for row, view in enumerate(VIEWS):
        for column in range(9):
            air = column in (3, 7)
            rx = 17 if column == 0 else 15.5 if air else 18.5
            d = Drawing()
            d.mark(ellipse(GROUND[0] + 4, 45 - 2 * row + .5, rx, rx * .4), '=#1C4440', .24 if air else .3)
            cells.append((column * CELL[0], row * 67, d))
    return document(9 * CELL[0], 134, cells)


def hair(gender, style):
    """2 x 2: front behind the body, front over all / back over all, back behind the body"""
    w, h = HAIR_CELL
    cells = []
    for view, spots in (('front', ((0, 0), (1, 0))), ('back', ((1, 1), (0, 1)))):
        put = head_at(gender, view, HAIR_CELL)
        pieces = style.front if view == 'front' else style.back
        for (column, row), draw in zip(spots, pieces):
            d = Drawing(WORLD.heavy, WORLD.fine)
            if draw:
                draw(Lock(d, put, WORLD.head))
            if column == 1 and row == 0 or column == 0 and row == 1:
                f = Figure(WORLD, view, 0, gender)
                x, y = put([[False, (0, 0)]])[0][1]
                bare(f)
                trunk = [affine_poly(p, x - WORLD.skull[0], y - WORLD.skull[1]) for p in f.low.polygons()]
                d.below = [outline(put(head.SKULL if view == 'front' else head.NAPE)), trunk]
            cells.append((column * w, row * h, d))
    return document(2 * w, 2 * h, cells, None, (w, h))


# ---------------------------------------------------------------- the avatar maker's large pictures
def stand(f, top='#8CCB5E', side='#B98550'):
    """the round stand below the figure; its lower edge is the picture's lower edge"""
    rx, ry, t = 64, 25, 27
    f.low.form(f'M{-rx} 0V{t}C{-rx} {t + ry * 1.33} {rx} {t + ry * 1.33} {rx} {t}V0Z', side)
    f.low.form(ellipse(0, 0, rx, ry), top)


def large(gender, dress=None):
    """two frames below each other: behind the head, before the head"""
    build, (w, h), (x, y), _, _ = LARGE[gender]
    f = base = Figure(build, 'front', 0, gender)
    bare(base)
    head_box = box(f.on_head(head.SKULL))
    if dress:
        f = Figure(build, 'front', 0, gender)
        stand(f)
        dress(f)
        chin = outline(f.on_head(head.SKULL))
        f.low.below = [base.low.polygons(), chin]
        f.high.below = [base.low.polygons(), base.high.polygons(), f.low.polygons()]
    else:
        body, f.low.items = f.low.items, []
        stand(f, grey(250, 232, 206, 200, 92), grey(214, 196, 168, 160, 84))
        head.skull(f.low, f.on_head, SKIN)
        f.low.items = body + f.low.items
        f.high.below = [under(f)]
        arm, f.high.items = f.high.items, []
        jaw(f, head_box)
        f.high.items += arm
    return document(w, 2 * h, [(x, y, f.low), (x, y + h, f.high)], None if dress else SKIN_INK, (w, h))


def jaw(f, head_box):
    """the chin lies over the collar: the lower part of the skull once more, with the same shading"""
    f.high.mark(f.on_head(head.JAW), (SKIN, head_box))
    f.high.mark(f.on_head(ellipse(-37, 52, 16, 8.5)), '=' + BLUSH, .8)
    f.high.line(f.on_head(head.CHIN), SKIN[4], f.b.fine)
    f.high.line(f.on_head('M12 57C22 67 38 66 46 55'), '#404040' if PURE else '#60353A', 9 * f.b.head)


def large_head(gender):
    build, _, (gx, gy), (cx, cy), (w, h) = LARGE[gender]
    d = Drawing(build.heavy, build.fine)
    put = lambda p: affine(p, gx + build.skull[0] - cx + w / 2, gy + build.skull[1] - cy + h / 2, build.head)
    d.mark(put(ellipse(31, 38, 7, 4.5)), '=#C4C4C4' if PURE else '=#D9B3A6')
    return document(w, h, [(0, 0, d)])


def large_face(gender):
    build, _, (gx, gy), (cx, cy), (w, h) = LARGE[gender]
    put = lambda p: affine(p, gx + build.skull[0] - cx + w / 2, gy + build.skull[1] - cy + h / 2, build.head)
    cells = []
    for column, closed in enumerate((False, True)):
        d = Drawing(build.heavy, build.fine)
        head.face(d, put, build.head, gender == 'female', closed, blush=False, mouth=False, tight=gender == 'female')
        cells.append((column * w, 0, d))
    return document(2 * w, h, cells, None, (w, h))


def large_hair(gender, style):
    """two frames side by side: behind everything, over everything"""
    build, _, (gx, gy), (cx, cy), _ = LARGE[gender]
    w, h = (116, 88) if gender == 'male' else (116, 87)
    put = lambda p: affine(p, gx + build.skull[0] - cx + w / 2, gy + build.skull[1] - cy + h / 2, build.head)
    cells = []
    for column, draw in enumerate(style.front):
        d = Drawing(build.heavy, build.fine)
        if draw:
            draw(Lock(d, put, build.head))
        if column:
            d.below = [outline(put(head.SKULL))]
        cells.append((column * w, 0, d))
    return document(2 * w, h, cells, None, (w, h))


def affine_poly(p, dx, dy):
    x0, y0, x1, y1, pts = p
    return x0 + dx, y0 + dy, x1 + dx, y1 + dy, [(x + dx, y + dy) for x, y in pts]


# ---------------------------------------------------------------- the list that the avatar maker asks for
ASSETS = '/game/assets/avatars/{}/{}/{}/{}.png'


def option(number, order, gender, kind, name, module):
    path = [ASSETS.format(size, gender, kind, name) for size in ('sprites', 'maker')]
    return {'avatar_id': number, 'type': kind, 'sex': gender, 'order': order, 'name': module.__doc__.split(':')[0].strip(), 'filename': name,
            'random': True, 'unlocked': True, 'unlockable': False, 'preview': path[1], 'maker': path[1], 'sprite': path[0]}


def everything():
    """every sheet as its path and what draws it, and the list for the avatar maker"""
    outfits, styles, offered = load('outfits'), load('hair'), {}
    todo = [('ui/avatar/AvatarShadow', shadow)]
    for gender in ('male', 'female'):
        G = gender.title()
        for name, draw in ((f'BaseBodySheet{G}', walking), (f'BaseHeadSheet{G}', heads), (f'BaseFaceSheet{G}', faces),
                           (f'{G}BaseBodyMaker', large), (f'{G}BaseHeadMaker', large_head), (f'{G}BaseFaceMaker', large_face)):
            todo.append((f'ui/avatar/{name}', partial(draw, gender)))
        offered[gender] = {'hair': [], 'body': []}
        for kind, found, small, big in (('body', outfits, walking, large), ('hair', styles, hair, large_hair)):
            for name, module in found.items():
                if gender not in getattr(module, 'GENDERS', ('male', 'female')):
                    continue
                for size, draw in (('sprites', small), ('maker', big)):
                    todo.append((f'content/avatars/{size}/{gender}/{kind}/{name}', partial(wearing, draw, gender, module)))
                if getattr(module, 'OFFERED', True):
                    at = offered[gender][kind]
                    number = {'male': 100, 'female': 200}[gender] + {'body': 0, 'hair': 50}[kind] + len(at) + 1
                    at.append(option(number, len(at) + 1, gender, kind, name, module))
    return todo, offered


def wearing(draw, gender, module):
    if hasattr(module, 'COLOURS'):
        module.C = module.COLOURS[gender == 'female']
    return draw(gender, getattr(module, 'dress', module))


def draw_one(i):
    path, draw = TODO[i]
    write(path, draw())


if __name__ == '__main__':
    TODO, OFFERED = everything()
    with get_context('fork').Pool() as pool:
        pool.map(draw_one, range(len(TODO)), chunksize=1)
    write('content/avatars/options.json', json.dumps(OFFERED, indent=1) + '\n')
