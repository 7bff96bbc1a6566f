#!/usr/bin/env python3
"""Draws what shows that a creature casts magic: seamless patterns that slide over it, and the flashes of lightning.
usage: casts.py [cast_water ...]"""
import random
from draw import area, num, polar, table
from effects import FIRE, NATURE, ROCKS, STATUS, WATER, WIND
from effects import bolt, disc, layers, moved, rock, run, save, sheet, tongues, xy

SIZE = 240  # of a pattern


def pattern(name, background, things):
    """a tile that repeats. things: (x, y, reach, drawing); what crosses an edge continues on the other side"""
    copies = []
    for x, y, reach, drawing in things:
        for copy_x in (x - SIZE, x, x + SIZE):
            for copy_y in (y - SIZE, y, y + SIZE):
                if -reach < copy_x < SIZE + reach and -reach < copy_y < SIZE + reach:
                    copies.append((copy_y, copy_x, drawing))
    # what is lower lies in front
    content = ''.join(moved(x, y, drawing) for y, x, drawing in sorted(copies))
    save(name, SIZE, SIZE, f'<rect width="{SIZE}" height="{SIZE}" fill="{background}"/>\n{content}')


def cast_water():
    """four rows of waves with foam, and bubbles"""
    crest = 'M-120 0C-100 -26 -76 -26 -60 -8C-44 10 -20 10 0 -8C20 -26 44 -26 60 -8C76 10 100 10 120 0'
    wave = crest + 'V110H-120Z'
    foam = crest + 'V9C100 19 76 19 60 1C44 -15 20 -15 0 1C-20 19 -44 19 -60 1C-76 -15 -100 -15 -120 9Z'
    things = []
    for row in range(4):
        odd = row % 2
        drawing = area(WATER[1 - odd], wave) + area(WATER[2 + odd], foam)
        things.append((120 + 60 * odd, 20 + 60 * row, 140, drawing))
    bubbles = '34 40 9, 92 96 6, 170 30 7, 206 118 10, 60 170 7, 140 206 9, 120 140 5, 222 190 6'
    for x, y, r in table(bubbles):
        things.append((x, y, 14, disc(WATER[2], 0, 0, r) + disc(WATER[3], -r * 0.2, -r * 0.25, r * 0.5)))
    pattern('cast_water/CastWaterSheet', WATER[1], things)


def cast_fire():
    flame = (
        'M-40 44C-46 8 -30 -6 -34 -34C-18 -26 -14 -14 -8 -8C-10 -30 -2 -50 12 -64C12 -42 22 -34 26 -18'
        'C32 -24 34 -30 34 -38C46 -12 44 14 40 44Z'
    )
    drawing = (
        area(FIRE[0], flame)
        + area(FIRE[1], flame, ' transform="translate(0 10) scale(.8 .82)"')
        + area(FIRE[2], flame, ' transform="translate(1 20) scale(.54 .6)"')
        + area(FIRE[3], flame, ' transform="translate(2 30) scale(.26 .34)"')
    )
    things = []
    for row in range(4):
        for column in range(3):
            things.append((80 * column + 40 * (row % 2), 60 * row + 30, 80, drawing))
    pattern('cast_fire/CastFlameSheet', FIRE[0], things)


def cast_earth():
    luck = random.Random(4)
    shift = 0, 40, 0, 40, 20  # of each row
    things = []
    for row in range(5):
        for column in range(3):
            x = 80 * column + shift[row] + luck.uniform(-4, 4)
            stone = rock(ROCKS[(row * 3 + column) % len(ROCKS)])
            things.append((x, 48 * row + 24, 60, moved(0, 0, stone, turn=luck.uniform(-12, 12), zoom=1.16)))
    pattern('cast_earth/CastEarthSheet', '#4A2C1E', things)


def leaf(dark, base, light):
    shape = 'M0 30C-20 20 -24 -8 0 -34C24 -8 20 20 0 30Z'
    return (
        area(dark, shape)
        + area(base, shape, ' transform="translate(-1 0) scale(.8 .84)"')
        + area(light, 'M0 24C-14 14 -16 -8 0 -26Z')
        + area(dark, 'M-1.6 32L-1 -14L0 -22L1 -14L1.6 32Z')  # the vein
    )


def cast_nature():
    leaves = (
        leaf(NATURE[0], NATURE[1], NATURE[2]),
        leaf('#2C7840', '#5FB04A', NATURE[1]),
        leaf(NATURE[0], NATURE[2], NATURE[3]),
    )
    luck = random.Random(11)
    things = []
    for k in range(30):
        row, column = divmod(k, 5)
        x = column * 48 + row % 2 * 24 + luck.uniform(-6, 6)
        y = row * 40 + luck.uniform(-6, 6)
        size, turn = luck.uniform(0.8, 1.15), luck.uniform(-60, 60)
        things.append((x, y, 46, moved(0, 0, leaves[k % 3], turn=turn, zoom=size)))
    pattern('cast_nature/NatureCastImage.jpg', '#2C7840', things)


def cast_wind():
    curl = (
        'M-90 10C-50 0 -10 16 24 6C50 -4 52 -36 26 -38C8 -38 4 -18 20 -14C12 -26 32 -30 32 -18C32 -6 12 -4 -6 -8'
        'C-34 -14 -60 -2 -90 10Z'
    )
    # x y, which colour of WIND, size
    places = (
        '70 34 3 1.15, 200 66 2 1, 96 92 2 .8, 176 124 3 1.2, 46 146 2 1, 120 184 3 1.1, 226 196 2 .95, 30 224 3 .8,'
        '170 232 2 .8'
    )
    things = []
    for x, y, colour, size in table(places):
        drawing = (
            area('#7FD3C8', curl, ' transform="translate(-3 6)"')
            + area(WIND[colour], curl)
            + area(WIND[5 - colour], curl, ' transform="translate(2 -2) scale(.6 .5)"')
        )
        things.append((x, y, 120, moved(0, 0, drawing, zoom=size)))
    pattern('cast_wind/WindCastImage', WIND[1], things)


def cast_status():
    """a disc with rays, a whirl and three rings of stars; so large that it covers even a boss while it turns"""
    drawing = disc(STATUS[0], 0, 0, 548)
    rays = ''
    for angle in range(0, 360, 30):
        rays += 'M0 0L' + xy(polar(546, angle), polar(548, angle + 7.5), polar(546, angle + 15)) + 'Z'
    drawing += area('#9A62D0', rays)
    whirl = tongues(9, 110, 172, lean=26, seed=3, wild=0.06)
    drawing += layers(whirl, (STATUS[1], STATUS[0], STATUS[2], STATUS[1]), (1, 0.8, 0.56, 0.4), turn=20)
    drawing += disc(STATUS[3], 0, 0, 26)
    star = 'M0 -1L.22 -.3L.95 -.31L.36 .12L.59 .81L0 .38L-.59 .81L-.36 .12L-.95 -.31L-.22 -.3Z'
    for k in range(36):
        ring = k // 12
        inner = k % 2  # every other star is smaller, and nearer to the middle
        x, y = polar((132 if inner else 196) + 150 * ring, 30 * k + 8 + 15 * ring)
        size = (13 if inner else 17) * (1 + ring / 2)
        where = f'translate({num(x)} {num(y)}) rotate({30 * k}) scale({size})'
        drawing += area(STATUS[2 + inner], star, f' transform="{where}"')
    sheet('cast_status/StatusCastImageNew', 1100, 1100, [drawing])


def cast_plaid():
    """red stripes that lie, green ones that stand"""
    save(
        'cast_plaid/HorizontalStripeImage',
        60,
        48,
        '<rect width="60" height="48" fill="#E04A45"/><rect y="18" width="60" height="12" fill="#7C1F28"/>'
        '<rect y="3" width="60" height="3" fill="#FFD25A"/><rect y="42" width="60" height="3" fill="#FFD25A"/>\n',
    )
    save(
        'cast_plaid/VerticalStripeImage',
        48,
        60,
        '<rect width="48" height="60" fill="#2F8F4B"/><rect x="18" width="12" height="60" fill="#12263A"/>'
        '<rect x="3" width="3" height="60" fill="#FFF6DE"/><rect x="42" width="3" height="60" fill="#FFF6DE"/>\n',
    )


def cast_lightning():
    """four flashes: each thin, grown, at its largest, and broken"""
    for k in range(1, 5):
        frames = [
            bolt(560, 100, seed=k, size=0.6, forks=0),
            bolt(580, 110, seed=k, size=1.25),
            bolt(580, 110, seed=k + 9, size=1.5, forks=3),
            bolt(570, 110, seed=k + 9, size=0.9, look='broken'),
        ]
        sheet(f'cast_lightning/MagicLightning1Sheet{k}', 600, 120, frames)


if __name__ == '__main__':
    run(cast_water, cast_fire, cast_nature, cast_wind, cast_earth, cast_lightning, cast_status, cast_plaid)
