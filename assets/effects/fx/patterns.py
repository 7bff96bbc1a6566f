"""The patterns that slide over a creature, in pieces: `tile` in things.py joins them without a seam. A piece is x, y, how
far it reaches from there, and its SVG. The corner of the frame, w x h, is 0,0"""
from paint import *
from fire import lick

FLAME = (
    (1, 1, 0),
    (0.82, 0.86, 0.01),
    (0.52, 0.56, 0.03),
    (0.24, 0.28, 0.05),
)  # how broad, how long, how far up
GOLDEN = 0.382  # steps of this part of a breadth never meet


def fire(w, h, colours, luck):
    """three rows of flames"""
    for row in range(3):
        for k in range(3):
            high, wide = h * luck.uniform(0.44, 0.68), w * luck.uniform(0.3, 0.42)
            curl, lean = luck.uniform(0, 6.3), w * luck.uniform(-0.05, 0.05)
            x = w / 3 * (k + row / 3) + w * luck.uniform(-0.04, 0.04)
            flame = ''
            for colour, (broad, long, up) in zip(colours, FLAME):
                tongue = lick(high * long, wide * broad, 0.2, lean, curl)
                flame += filled(colour, tongue, f' transform="translate(0 {num(-high * up)})"')
            yield x, h / 3 * (row + 1), w * 0.3, flame


def ice(w, h, colours, luck):
    """broken ice: floes with a bright and a white facet"""
    edge, middle, bright, white = colours
    smaller = ' transform="scale(.86)"'
    for k in range(16):
        row, column = k // 4, k % 4
        x = column * w / 4 + (w / 8 if row % 2 else 0)
        floe = []
        for corner in range(5):
            r = w * 0.155 * luck.uniform(0.86, 1.08)
            floe.append(polar(r, 72 * corner + luck.uniform(-12, 12) + 20 * k))
        svg = filled(edge, poly(floe)) + filled(bright, poly(floe), smaller)
        svg += filled(middle, poly([floe[0], floe[1], (0, 0)]), smaller)
        svg += filled(white, poly([floe[2], floe[3], (0, 0)]), smaller)
        yield x, row * h / 4, w * 0.25, svg


def _stain(r, luck, wild):
    """the path of an irregular spot"""
    return smooth([polar(r * luck.uniform(1 - wild, 1 + wild), angle) for angle in range(0, 360, 60)])


def rust(w, h, colours, luck):
    """stains of all sizes"""
    for _ in range(22):
        x, y, r = luck.uniform(0, w), luck.uniform(0, h), w * luck.uniform(0.05, 0.14)
        stain = filled(colours[0], _stain(r, luck, 0.2)) + filled(colours[2], _stain(r * 0.6, luck, 0.2))
        yield x, y, w * 0.2, stain


def stone(w, h, colours, luck):
    """spots, and cracks over them"""
    edge, middle, bright, _ = colours
    for k in range(20):
        x, y, r = luck.uniform(0, w), luck.uniform(0, h), w * luck.uniform(0.06, 0.15)
        yield x, y, w * 0.2, filled(mix(middle, edge if k % 2 else bright, 0.3), _stain(r, luck, 0.3))
    for k in range(7):
        turn = luck.uniform(0, 360)
        crack = []
        for corner in range(6):  # zigzag
            side = 1 if corner % 2 else -1
            crack.append((w * 0.06 * (corner - 2.5), w * 0.035 * side * luck.uniform(0.4, 1)))
        crack += [(x, y + 5) for x, y in crack[-2:0:-1]]  # and back, a little lower
        svg = filled(edge, poly(crack), f' transform="rotate({num(turn)})"')
        yield w * (k * GOLDEN % 1), h * (k + 0.5) / 7, w * 0.3, svg


def arrows(w, h, colours, luck):
    """two white arrows that point up"""
    tip, shoulder, foot = num(-h * 0.22), num(h * 0.02), num(h * 0.2)
    wide, shaft = w * 0.2, w * 0.09
    arrow = f'M0 {tip}L{num(wide)} {shoulder}H{num(shaft)}V{foot}H{num(-shaft)}V{shoulder}H{num(-wide)}Z'
    for part in (0.25, 0.75):
        yield w * part, h * part, w * 0.25, filled(colours[3], arrow)


def smoke(w, h, colours, luck):
    """little clouds, each with a curl"""
    for k in range(13):
        r = w * luck.uniform(0.07, 0.1)
        cloud = lit = ''
        for x, y, size in ((-1, 0.2, 0.8), (0, -0.2, 1), (1, 0.25, 0.75), (0.3, 0.4, 0.8)):
            cloud += oval(r * x, r * y, r * size)
            lit += oval(r * x - r * 0.1, r * y - r * 0.14, r * size * 0.8)
        curl = stroke(arc(r * 0.6, 20, 290, 9, r * 0.1, r * 0.1, r * 0.1), r * 0.13, 0.06)
        svg = filled(colours[0], cloud) + filled(colours[2], lit) + filled(colours[1], curl)
        yield w * ((k * GOLDEN + 0.1) % 1), h * ((k + 0.5) / 13), w * 0.26, svg
