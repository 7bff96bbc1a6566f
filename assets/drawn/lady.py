#!/usr/bin/env python3
"""Draws the magic of nature: the lady of the forest, who flies to the right with hair and gown of leaves; and small
leaves"""
import math
from draw import area, num, table
from effects import NATURE, disc, moved, sheet

SKIN, SKIN_SHADE = '#FFF6DC', '#EBD6A8'


def long_leaf(colour, x, y, long, half, turn, bend):
    """a leaf that begins at x, y and streams to the left. half: of its width; bend: how far its tip hangs"""
    path = (
        f'M0 0C{num(-long * .25)} {num(-half + bend)} {num(-long * .7)} {num(-half + bend * 1.6)} {-long} {num(bend * 2)}'
        f'C{num(-long * .66)} {num(half * .7 + bend * 1.2)} {num(-long * .25)} {num(half * .8)} 0 0Z'
    )
    return area(colour, path, f' transform="translate({num(x)} {num(y)}) rotate({num(turn)})"')


def gown(sway):
    """x y, length, half the width and turn of each leaf; in three colours, the lighter ones shorter"""
    leaves = table('92 26 330 30 -8, 98 34 366 33 3, 92 44 320 30 13, 100 22 250 22 -19, 96 52 244 23 25')
    drawing = ''
    for layer, (colour, size) in enumerate(zip(NATURE, (1, 0.82, 0.58))):
        for k, (x, y, long, half, turn) in enumerate(leaves):
            bend = sway(k + layer * 0.2, 13)
            drawing += long_leaf(colour, x - 10 * layer, y, long * size, half * size, turn + sway(k, 4), bend)
    # white ribbons
    for k, (y, long, turn) in enumerate(table('28 132 -6, 36 150 4, 44 126 13')):
        drawing += long_leaf(NATURE[3], 44, y, long, 6, turn + sway(k, 4), sway(k, 8))
    return drawing


def hair(sway):
    leaves = table('152 -58 236 21 3, 152 -42 206 22 14, 150 -74 200 18 -9, 140 -26 158 18 26')
    drawing = ''
    for colour, size in zip(NATURE, (1, 0.8, 0.52)):
        for k, (x, y, long, half, turn) in enumerate(leaves):
            bend = sway(k + 1, 12)
            drawing += long_leaf(colour, x, y, long * size, half * size, turn + sway(k + 2, 5), bend)
    return drawing


def figure():
    far_arm = area(SKIN_SHADE, 'M126 12C152 16 184 18 218 6L226 14C196 36 154 42 120 34Z')
    bodice = area(
        NATURE[1], 'M66 58C56 38 70 8 100 -2C122 -8 140 -4 142 10C142 28 124 46 104 56C90 64 74 66 66 58Z'
    ) + area(NATURE[2], 'M76 46C72 32 86 12 106 4C120 0 132 2 132 12C130 24 114 36 100 44C90 50 80 52 76 46Z')
    neck = area(SKIN, 'M132 -24L152 -28L156 4L124 10Z')
    near_arm = area(SKIN, 'M122 0C156 6 190 4 224 -14C236 -20 244 -12 236 -5C202 22 150 32 118 22Z')
    head = disc(SKIN_SHADE, 166, -44, 36) + disc(SKIN, 167.4, -46.6, 33.8)
    fringe = area(
        NATURE[0],
        'M128 -40C122 -78 154 -98 186 -84C200 -76 206 -64 200 -58C180 -70 162 -62 156 -42'
        'C150 -26 134 -24 128 -40Z',
    ) + area(
        NATURE[1],
        'M133 -45C130 -74 156 -90 180 -80C190 -74 194 -68 190 -66C170 -74 156 -62 150 -44C146 -34 136 -34 133 -45Z',
    )
    closed_eye = area('#3A5A34', 'M170 -46C175 -38 184 -38 188 -46C184 -43.4 175 -43.4 170 -46Z')
    mouth = area('#D98A6A', 'M183 -29C188 -27 192 -29 195 -33C194 -24 187 -22 183 -29Z')
    blush = disc('#FFC7A8', 168, -32, 5.6)
    wreath = ''
    for x, y, turn in table('158 -88 -22, 174 -89 12, 142 -78 -52'):
        where = f' transform="translate({x} {y}) rotate({turn})"'
        wreath += area(NATURE[2], 'M0 4C-10 -2 -10 -18 0 -26C10 -18 10 -2 0 4Z', where)
    return far_arm + bodice + neck + near_arm + head + fringe + closed_eye + mouth + blush + wreath


def flower(frame):
    """the light in her hands; it turns"""
    petal = 'M0 0C-13 -8 -13 -26 0 -34C13 -26 13 -8 0 0Z'
    drawing = ''
    for colour, size in (('#FF9CBE', 1), ('#FFD6E4', 0.66)):
        for angle in range(0, 360, 60):
            drawing += area(colour, petal, f' transform="rotate({angle + frame * 18}) scale({size:g})"')
    drawing += disc('#FFD25A', 0, 0, 9) + disc('#FFFFFF', -1, -1, 4.6)
    return moved(252, -18, drawing, zoom=0.86 + 0.06 * (frame % 2))


def sparks(frame, sway):
    drawing = ''
    for k, y in enumerate((-88, 84, -104, 102, -70, 108, -96)):
        x, y = 288 - 92 * k + sway(k, 10), y + sway(k + 1, 8)
        size = 0.8 + 0.4 * ((k + frame) % 3)
        where = f' transform="translate({num(x)} {num(y)}) scale({size:.1f})"'
        drawing += area(NATURE[3], 'M0 -9L2 -2L9 0L2 2L0 9L-2 2L-9 0L-2 -2Z', where)
    return drawing


def lady(frame):
    def sway(place, far):
        """how far something moves up and down; what has another place in the row moves a little later"""
        return far * math.sin(math.pi * (frame / 2 + place * 0.55))

    return gown(sway) + hair(sway) + figure() + flower(frame) + sparks(frame, sway)


def small_leaf(dark, light, turn):
    shape = area(dark, 'M0 9C-8 5 -9 -4 0 -10C9 -4 8 5 0 9Z')
    half = area(light, 'M0 7C-6 3 -7 -3 0 -8Z')
    vein = area(dark, 'M-.6 10L0 -6L.6 10Z')
    return moved(0, 0, shape + half + vein, turn)


if __name__ == '__main__':
    sheet('magic_nature1/MagicNature1Sheet1', 650, 272, [lady(frame) for frame in range(4)])
    leaves = [
        small_leaf(NATURE[0], NATURE[1], 40),
        small_leaf(NATURE[0], NATURE[2], -30),
        small_leaf('#C98A2E', '#FFC84A', 20),
        small_leaf('#C2507A', '#FF9CBE', -50),
        small_leaf(NATURE[1], NATURE[3], 70),
        small_leaf('#C2562E', '#F58A4E', 10),
        small_leaf(NATURE[1], NATURE[2], -20),
        small_leaf('#2C7840', NATURE[1], 60),
    ]
    sheet('magic_nature1/MagicNature1Sheet4', 20, 21, leaves, columns=8)
