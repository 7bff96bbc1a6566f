#!/usr/bin/env python3
"""Draws the magic of the elements; that of the forest is in lady.py.   usage: magic.py [magic_water1 ...]"""
import math, random
from draw import area, num, polar, smooth
from effects import EARTH, FIRE, ICE, LIGHTNING, ROCKS, WATER, WIND
from effects import (
    bits,
    bolt,
    circle,
    disc,
    hole,
    layers,
    moved,
    rock,
    run,
    sheet,
    straight,
    tongues,
    xy,
    zigzag,
)


# ------------------------------------------------------------------ water
DROPS = WATER[1], WATER[1], WATER[2], WATER[3]
PALE_DROPS = WATER[2], WATER[2], WATER[3], WATER[3]


def bubble(r):
    def gleam(outer, inner, first, middle, last):
        """a sickle between two angles"""
        radius = round(r * outer, 1)
        start, end = xy(polar(r * outer, first)), xy(polar(r * outer, last))
        return f'M{start}A{radius} {radius} 0 0 1 {end}Q{xy(polar(r * inner, middle))} {start}Z'

    wall, inside = round(r * 0.9, 1), round(r * 0.84, 1)
    return (
        disc(WATER[2], 0, 0, r * 0.95, ' fill-opacity=".34"')
        + area(WATER[1], circle(r) + hole(wall))
        + area(WATER[2], circle(wall) + hole(inside), ' fill-opacity=".8"')
        + area(WATER[3], gleam(0.8, 0.62, 196, 228, 262))
        + area(WATER[2], gleam(0.86, 0.76, 20, 60, 100))
        + disc(WATER[3], *polar(r * 0.62, 286), r * 0.07)
    )


def torn(r, count, seed):
    """the bubble bursts: six pieces of its skin between drops"""
    outer, inner = round(r * 1.02, 1), round(r * 0.88, 1)
    skin = ''
    for angle in range(0, 360, 60):
        skin += 'M' + xy(polar(r * 1.02, angle))
        skin += f'A{outer} {outer} 0 0 1 ' + xy(polar(r * 1.02, angle + 34))
        skin += 'L' + xy(polar(r * 0.88, angle + 28))
        skin += f'A{inner} {inner} 0 0 0 ' + xy(polar(r * 0.88, angle + 8)) + 'Z'
    return (
        disc(WATER[2], 0, 0, r * 0.86, ' fill-opacity=".2"')
        + area(WATER[1], skin)
        + area(WATER[3], skin, ' transform="scale(.97)" fill-opacity=".7"')
        + bits(count, r * 0.72, r * 0.94, r * 0.0085, DROPS, seed=seed)
    )


def drops(r, count, seed):
    """only the drops are left"""
    outer = bits(count, r * 0.82, r, r * 0.0075, DROPS, seed=seed)
    return outer + bits(count // 2, r * 0.4, r * 0.66, r * 0.005, PALE_DROPS, seed=seed + 1)


def magic_water1():
    """a small and a large bubble"""
    sheet('magic_water1/MagicWater1Sheet1', 83, 83, [bubble(38), torn(34, 8, 2), drops(34, 8, 3)], 3)
    sheet('magic_water1/MagicWater1Sheet2', 539, 539, [bubble(262), torn(236, 16, 5), drops(236, 16, 6)], 3)


def arm(half, long, twigs):
    """one of the six arms of a snowflake. half: of its width; twigs: (how far from the middle, length)"""
    path = f'M{-half} 0L{-half * .8:.1f} {-long}L0 {-long - half * 1.3:.1f}L{half * .8:.1f} {-long}L{half} 0Z'
    for start, length in twigs:
        for side in (-1, 1):
            x, y = side * length * 0.8, -start - length * 0.62  # the tip of the twig
            path += (
                f'M0 {num(-start + half)}L{num(x - side * half * .2)} {num(y + half * .9)}'
                f'L{num(x + side * half * .6)} {num(y - half * .2)}'
                f'L{num(x - side * half * .5)} {num(y - half * .9)}L0 {num(-start - half)}Z'
            )
    return path


SNOWFLAKES = [  # length of the arms, their twigs, size of the middle
    (72, [(36, 26), (54, 17)], 15),
    (70, [(28, 30), (48, 24), (64, 11)], 10),
    (66, [(46, 28)], 25),
    (74, [(58, 16), (24, 18)], 17),
]


def magic_water2():
    """four flakes of snow"""
    frames = []
    for long, twigs, middle in SNOWFLAKES:
        flake = ''
        for colour, half in zip(ICE, (9.5, 7, 4.6, 2)):
            path = arm(half, long - (9.5 - half) * 0.4, twigs)
            for angle in range(0, 360, 60):
                flake += area(colour, path, f' transform="rotate({angle})"')
            flake += area(colour, straight([polar(middle + half, angle) for angle in range(30, 390, 60)]))
        frames.append(flake)
    sheet('magic_water2/MagicWater2Sheet', 172, 175, frames, 4)


# ------------------------------------------------------------------ fire
def ring_of_fire(inner, outer, seed, glow=0):
    """glow: how strongly the inside shines"""
    drawing = disc(FIRE[1], 0, 0, inner - 14, f' fill-opacity="{glow}"') if glow else ''
    for k, (colour, wider, lower) in enumerate(zip(FIRE, (0, 5, 10, 15), (0, 12, 24, 34))):
        flames = tongues(13, inner + wider * 0.2, outer - lower, lean=16, seed=seed + k, wild=0.2)
        drawing += area(colour, flames + hole(inner - 30 + wider * 1.5), ' fill-rule="evenodd"')
    return drawing


def magic_fire1():
    """a ring that grows and breaks into sparks; then a ball of fire that explodes"""
    rings = [ring_of_fire(62, 104, 1), ring_of_fire(84, 126, 2, 0.2), ring_of_fire(100, 142, 3, 0.42)]
    sheet('magic_fire1/MagicFire1Sheet1', 294, 287, [*rings, bits(18, 96, 124, 1.25, FIRE, seed=4)])

    def ball(seed, turn):
        flames = tongues(15, 150, 232, lean=18, seed=seed, wild=0.22)
        return moved(0, 0, layers(flames, FIRE, (1, 0.86, 0.66, 0.42), turn=9), turn)

    blast = layers(tongues(17, 128, 244, lean=0, seed=8, wild=0.34), FIRE, (1, 0.84, 0.64, 0.42), turn=8)
    rest = ''
    for k, colour in enumerate(FIRE[:3]):
        flames = tongues(19, 176 + 3 * k, 246 - 14 * k, lean=0, seed=9, wild=0.3)
        rest += area(colour, flames + hole(158 + 7 * k), ' fill-rule="evenodd"')
    rest += bits(11, 70, 130, 2.1, FIRE, seed=6)
    sheet('magic_fire1/MagicFire1Sheet2', 500, 500, [ball(5, 0), ball(6, 14), blast, rest])


# ------------------------------------------------------------------ wind
def blade(inner, outer, angle, sweep, half):
    """an arm of the whirl, which winds outwards through so many degrees (sweep)"""
    last = 14
    front, back = [], []
    for k in range(last + 1):
        way = k / last
        is_end = k in (0, last)
        radius, turned = inner + (outer - inner) * way, angle + sweep * way
        before = half * math.sin(math.pi * min(1, way * 1.02)) ** 0.7
        behind = half * math.sin(math.pi * way) * 0.5
        front.append((*polar(radius + before, turned), is_end))
        back.append((*polar(radius - behind, turned), is_end))
    # out along the front, and home along the back
    return smooth(front, closed=False) + smooth(back[::-1], closed=False).replace('M', 'L', 1) + 'Z'


def magic_wind1():
    """a whirl seen from above, and two drops of it; it turns around a point 20 px left of the frame's middle"""
    whirl = disc(WIND[1], 0, 0, 150, ' fill-opacity=".22"') + disc(WIND[1], 0, 0, 104, ' fill-opacity=".25"')
    for colour, half, shorter in zip(WIND, (20, 15, 9, 4), (0, 5, 12, 20)):
        for angle in range(0, 360, 72):
            path = blade(18, 158 - shorter * 0.3, angle + shorter, 236 - shorter * 1.6, half)
            whirl += area(colour, path)
    whirl += disc(WIND[1], 0, 0, 22) + disc(WIND[3], 0, 0, 12)
    sheet('magic_wind1/MagicWind1Sheet', 369, 335, [moved(-20, 0, whirl)])
    drops = [
        disc(WIND[0], 0, 0, 11) + disc(WIND[2], -0.6, -0.6, 8.6) + disc(WIND[3], -1.6, -1.8, 4.6),
        disc(WIND[1], 0, 0, 10.5) + disc(WIND[3], -0.8, -0.8, 7),
    ]
    sheet('magic_wind1/MagicWind1Sheet2', 25, 24, drops, 2)


# ------------------------------------------------------------------ earth
def lava(luck, tip_y):
    """a glowing crack along a spike, with three branches"""
    crack = []
    for k in range(6):
        aside = (17 - 2 * k) * (1 if k % 2 else -1)
        crack.append((46 * k - 200 + luck.uniform(-6, 6), tip_y * k / 6 + aside))
    lines = [crack]
    for k, side in ((1, -1), (2, 1), (3, -1)):
        x, y = crack[k]
        lines.append([(x, y), (x + 20, y + side * (24 - 3 * k)), (x + 30, y + side * (36 - 6 * k))])
    drawing = ''
    for colour, half in zip(FIRE, (9, 6.6, 4.2, 1.9)):
        for line in lines:
            drawing += area(colour, zigzag(line, lambda way: half * (1.15 - way)))
    return drawing


def spike(long, seed):
    """a spike of rock, without and with lava in its cracks. It lies on its side: from x 0 to its tip on the right"""
    luck = random.Random(seed)
    tip_y = luck.uniform(-10, 10)
    upper, lower = [], []  # its edges, from the foot to the tip
    for k in range(6):
        way = k / 6
        half = 50 * (1 - way) ** 0.8 + 7 + (4 if k % 2 else -3)
        if k == 0:
            half += 16
        for edge, side in ((upper, -1), (lower, 1)):
            shift = luck.uniform(-8, 8)
            x = long * way + (shift if k else 0)
            edge.append((x, tip_y * way + side * half + luck.uniform(-4, 4)))

    def between(part, shift):
        """a line along the spike; part: how far from the upper edge (0) to the lower one (1)"""
        return [
            ((x1 + x2) / 2 + shift, y1 * (1 - part) + y2 * part) for (x1, y1), (x2, y2) in zip(upper, lower)
        ]

    def face(*points):
        """x 0 is the left edge of the frame"""
        return straight([(max(0, x) - 244, y) for x, y in points])

    ridge, shine = between(0.64, 6), between(0.26, -4)
    # each face reaches from the upper edge less far down than the one before, and is lighter
    cold = area('#5A3826', face(*upper, (long, tip_y), *lower[::-1]))
    upper = [(x + 2, y + 6) for x, y in upper]
    inner_lower = [(x, y - 7) for x, y in lower]
    cold += area(EARTH[0], face(*upper, (long - 11, tip_y), *inner_lower[::-1]))
    cold += area(EARTH[1], face(*upper, (long - 11, tip_y), *ridge[::-1]))
    cold += area(EARTH[2], face(*upper[:-1], (long - 35, tip_y - 3), *shine[::-1]))
    # the gleam along the upper edge
    gleam = [(x + 2, y + 3) for x, y in upper[1:]]
    gleam_end = [(x, y + 5) for x, y in gleam]
    cold += area(EARTH[3], face(*gleam, (long - 43, tip_y - 3), *gleam_end[::-1]))
    # steps along the ridge
    for x, y in ridge[1:5]:
        step = (x - 16, y - 4), (x + 12, y - 2), (x + 20, y + 9), (x + 9, y + 3), (x - 12, y + 2)
        cold += area(EARTH[0], face(*step))
    return cold, cold + lava(luck, tip_y)


def magic_earth1():
    """five spikes, each cold and glowing, and five stones. The light comes from the tip and from above. They stay slim,
    because seven stand round a creature"""
    frames = []
    for k, long in enumerate((372, 336, 396, 318, 354)):
        frames += spike(long, 40 + k)
    sheet('magic_earth1/MagicEarth1Sheet5', 488, 258, frames, 2)
    sheet('magic_earth1/MagicEarth1Sheet2', 91, 54, [rock(shape) for shape in ROCKS])


# ------------------------------------------------------------------ lightning
def magic_lightning1():
    """a bolt that strikes on the left, while its tail thins out to the right; and a spark"""
    frames = []
    for k in range(4):
        impact = layers(
            tongues(9, 14, 35, lean=0, seed=k, wild=0.3), LIGHTNING, (1, 0.8, 0.58, 0.36), turn=11
        )
        frames.append(bolt(380, 84, seed=20 + k, size=1.35, look='strikes') + moved(-172, 0, impact))
    sheet('magic_lightning1/MagicLightning1BoltSheet', 415, 100, frames)
    spark = layers('M0 -24L5 -6L24 0L5 6L0 24L-5 6L-24 0L-5 -6Z', LIGHTNING, (1, 0.8, 0.58, 0.34), turn=0)
    sheet('magic_lightning1/MagicLightning1SparkSheet2', 50, 50, [spark])


if __name__ == '__main__':
    run(magic_water1, magic_water2, magic_fire1, magic_wind1, magic_earth1, magic_lightning1)
