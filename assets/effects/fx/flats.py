"""Single things in flat colours, without a line: leaves, feathers, snow, signs. solids.py tells how things are made"""
from paint import *
from solids import thing


def tinted(path, colours, *places):
    """the path in the first colour, then once for each place, in the next colour. places: SVG transforms"""
    out = filled(colours[0], path)
    for colour, place in zip(colours[1:], places):
        out += filled(colour, path, f' transform="{place}"')
    return out


def thick(path, colour, wide, place=''):
    """the path with a round edge of its own colour, wide / 2 thick; place: an SVG transform"""
    edge = f'stroke="{colour}" stroke-width="{wide}" stroke-linejoin="round"'
    return f'<path fill="{colour}" {edge} d="{path}"{place}/>'


# ------------------------------------------------------------------ leaves, petals, feathers
@thing('leaf')
def leaf(look):
    """a broad leaf, its tip up"""
    colours = look.flat()
    shape = 'M0 98C-48 66 -58 -18 0 -98C58 -18 48 66 0 98Z'
    lit_half = 'M0 78C-40 48 -46 -18 0 -84Z'
    veins = 'M-4 98L-2 -50L0 -70L2 -50L4 98Z'
    for y in (46, 10, -24):
        for side in (-1, 1):
            veins += f'M0 {y}L{side * 26} {y - 26}L{side * 27} {y - 20}L0 {y + 9}Z'
    out = tinted(shape, colours, 'translate(-2 -2)scale(.84)')
    return out + filled(colours[2], lit_half) + filled(colours[0], veins)


@thing('leaf2')
def long_leaf(look):
    """a long narrow leaf, its tip to the right"""
    colours = look.flat()
    upper, lower = 'C-70 -30 -10 -46 34 -30C62 -20 82 -6 98 -14', 'C88 14 58 38 14 40C-30 42 -66 34 -84 17'
    shape = f'M-98 22L-84 12{upper}{lower}Z'
    lit_half = 'M-76 10C-58 -20 -8 -34 32 -21C56 -13 74 -5 86 -8L40 -2L-20 6Z'
    veins = 'M-98 22L-60 8L30 -4L84 -11L32 2L-58 14Z'
    for x, y in ((-58, 11), (-26, 6), (6, 2), (36, -3)):
        veins += f'M{x} {y}L{x + 24} {y - 19}L{x + 29} {y - 18}L{x + 8} {y}Z'
        veins += f'M{x} {y}L{x + 22} {y + 17}L{x + 27} {y + 16}L{x + 8} {y}Z'
    out = tinted(shape, colours, 'translate(1 0)scale(.88 .8)')
    return out + filled(colours[2], lit_half) + filled(colours[0], veins)


@thing('maple')
def maple(look):
    """a leaf with seven points, its stalk down"""
    colours = look.flat()
    right = [(18, -56), (46, -66), (38, -30), (88, -30), (64, -2), (76, 18), (30, 30), (8, 44), (5, 96)]
    left = [(-x, y) for x, y in right[::-1]]
    out = tinted(poly([(0, -98), *right, *left]), colours, 'translate(-1 -4)scale(.82 .8)')
    out += filled(colours[2], 'M0 -78L14 -46L34 -52L26 -22L0 20Z')  # the light
    return out + filled(colours[0], 'M-3 60L0 -64L3 60ZM0 20L52 -18L0 30ZM0 20L-52 -18L0 30Z')  # the veins


@thing('petal')
def petal(look):
    shape = 'M0 98C-44 70 -66 0 -40 -66C-30 -92 -8 -90 0 -74C8 -90 30 -92 40 -66C66 0 44 70 0 98Z'
    places = 'translate(-1 -3)scale(.86)', 'translate(-8 -10)scale(.56 .6)', 'translate(-14 -24)scale(.22 .3)'
    return tinted(shape, look.flat(), *places)


@thing('flower')
def flower(look):
    """a flower from above; its number chooses how many petals it has"""
    petals = (5, 6, 5, 7, 6)[look.k % 5]
    shape = 'M0 0C-34 -24 -36 -76 -8 -94C-2 -98 2 -98 8 -94C36 -76 34 -24 0 0Z'
    out = ''
    for colour, size in zip(look.flat(), (1, 0.88, 0.58)):
        for k in range(petals):
            angle = 360 / petals * k + 10 * look.k
            out += filled(colour, shape, f' transform="rotate({angle:g})scale({size})"')
    # its yellow heart, red in yellow flowers
    heart = COLOURS['autumn' if look.shot.name in ('sun', 'gold', 'lightning') else 'sun']
    return out + disc(heart[0], 0, 0, 27) + disc(heart[1], -1, -2, 22) + disc(heart[3], -6, -8, 8)


@thing('feather')
def feather(look):
    """a feather, its tip to the right: two vanes along a bent quill, torn open in places, down at its foot"""
    colours = look.flat()
    upper = '-68,8 -58,-16 -44,-8! -30,-29 8,-38 52,-35 98,-20!'
    lower = '76,4 48,18 42,6! 30,25 -4,32 -10,17! -24,32 -48,30 -48,19! -62,22'
    out = tinted(path_of(f'{upper} {lower}'), colours, 'translate(1 -1)scale(.89 .8)')
    out += filled(colours[2], path_of('-48,4 -24,-21 10,-29 52,-28 84,-19! 34,-10'))  # the light
    barbs = ''
    for x, y in ((-40, 6), (-14, 2), (12, -3), (38, -9)):
        for ends in ((-9, -17), (11, 17)):
            barb = [(x, y), (x + 15, y + ends[0]), (x + 32, y + ends[1])]
            barbs += ribbon(barb, lambda v: 1.9 * (1.2 - v))
    quill = ribbon([(-99, 16), (-50, 8), (0, 0), (48, -11), (88, -20)], lambda v: 4.4 * (1.12 - v))
    return out + filled(colours[0], barbs + quill)


@thing('needle', 'quill')
def needle(look):
    """a thin point, its tip to the right"""
    edge, middle, _, white = look.flat()
    return (
        filled(edge, 'M-99 0C-60 -13 20 -14 99 0C20 14 -60 13 -99 0Z')
        + filled(middle, 'M-90 0C-50 -9 20 -10 92 0C20 7 -50 7 -90 0Z')
        + filled(white, 'M-40 -3C0 -7 40 -6 78 -1C40 0 0 -1 -40 -3Z')
        + filled(edge, 'M-99 0C-84 -12 -70 -12 -58 -9V9C-70 12 -84 12 -99 0Z')  # its thick end
    )


TWIGS = [  # of a snowflake's arm: how far out, how long
    ((38, 30), (62, 18)),
    ((30, 30), (52, 26), (70, 13)),
    ((50, 32),),
]


@thing('flake')
def flake(look):
    """a snowflake; its number chooses the twigs"""
    out = ''
    for colour, w in zip(look.flat(), (11, 8, 5, 2)):
        arm = f'M{-w} 0L{-w * 0.8:.1f} -80L0 {-86 - w}L{w * 0.8:.1f} -80L{w} 0Z'
        for far, long in TWIGS[look.k % 3]:
            for side in (-1, 1):
                x, y = side * long * 0.8, -far - long * 0.6
                end = (x + side * w * 0.5, y + w * 0.4), (x - side * w * 0.5, y - w * 0.8)
                arm += poly([(0, -far + w), *end, (0, -far - w)])
        for angle in range(0, 360, 60):
            out += filled(colour, arm, f' transform="rotate({angle})"')
        out += disc(colour, 0, 0, 12 + w)
    return out


# ------------------------------------------------------------------ signs
@thing('heart')
def heart(look):
    colours = look.flat()
    shape = 'M0 92C-34 66 -94 20 -92 -34C-90 -86 -26 -96 0 -46C26 -96 90 -86 92 -34C94 20 34 66 0 92Z'
    out = tinted(shape, colours, 'translate(-1 -2)scale(.86)', 'translate(-12 -12)scale(.5)')
    return out + filled(colours[3], stroke(arc(50, 196, 256, 5, -30, -18), 8))  # the gleam


@thing('star')
def star(look):
    """a star with five points"""
    edge, middle, bright, white = look.flat()
    shape = 'M0 -98L24 -32L94 -30L38 12L58 80L0 40L-58 80L-38 12L-94 -30L-24 -32Z'
    return (
        thick(shape, edge, 10, ' transform="scale(.94)"')
        + filled(middle, shape, ' transform="scale(.86)"')
        + filled(bright, shape, ' transform="translate(-2 -2)scale(.6)"')
        + filled(white, shape, ' transform="translate(-4 -4)scale(.32)"')
    )


@thing('twinkle')
def twinkle(look):
    """a star with four thin rays; its number turns it"""
    shape = 'M0 -98C6 -22 22 -6 98 0C22 6 6 22 0 98C-6 22 -22 6 -98 0C-22 -6 -6 -22 0 -98Z'
    angle = (0, 45, 22)[look.k % 3]
    out = ''
    for colour, size in zip(look.flat(), (1, 0.8, 0.56, 0.34)):
        out += filled(colour, shape, f' transform="rotate({angle})scale({size})"')
    return out


NOTES = [
    # with a flag
    'M-26 62a30 23 -20 1 0 34 -14L8 -64C30 -50 52 -40 44 -4C66 -36 44 -62 24 -80L16 -98H-2V28C-14 24 -30 36 -26 62Z',
    # two under a beam
    'M-74 66a27 21 -20 1 0 32 -14V-40L46 -58V28C32 24 14 36 18 56a27 21 -20 1 0 40 -16V-98L-54 -76V32'
    'C-66 30 -78 44 -74 66Z',
    # plain
    'M-20 66a32 25 -20 1 0 36 -16V-98H-2V30C-14 26 -26 40 -20 66Z',
]


@thing('note')
def note(look):
    """a note of music; its number chooses which"""
    edge, middle, bright, _ = look.flat()
    shape, smaller = NOTES[look.k % 3], ' transform="scale(.84)"'
    out = thick(shape, edge, 24, smaller) + thick(shape, middle, 12, smaller)
    return out + filled(bright, shape, ' transform="translate(-2 -2)scale(.82)"')


@thing('zed')
def zed(look):
    """the Z of whoever sleeps"""
    edge, middle, _, white = look.flat()
    shape = 'M-56 -70H58V-44L-8 42H60V72H-62V46L4 -40H-56Z'
    return thick(shape, edge, 40) + thick(shape, middle, 24) + thick(shape, white, 6)


@thing('skull')
def skull(look):
    """a skull; its number opens its mouth"""
    edge, middle, bright, white = look.flat()
    ink = mix(edge, '#140C28', 0.5)
    right = '50,-80 82,-34 74,12 46,34 44,74 20,90'
    left = '-20,90 -44,74 -46,34 -74,12 -82,-34 -50,-80'
    out = tinted(path_of(f'0,-94 {right} {left}'), (edge, middle), 'translate(-1 -2)scale(.9)')
    out += filled(bright, path_of('-8,-78 34,-66 56,-34 30,-20 -30,-18 -58,-10 -64,-36 -42,-68'))  # its brow
    out += filled(white, stroke(arc(64, 206, 262, 6, 0, -20), 6))  # the gleam
    eyes = path_of('-52,-14 -30,-26 -8,-10 -12,18 -38,24 -56,8')
    eyes += path_of('52,-14 30,-26 8,-10 12,18 38,24 56,8')
    nose = 'M0 20L10 42H-10Z'
    wide = look.k % 4 * 3
    gaps = ''.join(f'M{x - 3} {56 - wide}H{x + 3}V{80 + wide / 2}H{x - 3}Z' for x in (-26, -9, 9, 26))
    return out + filled(ink, eyes + nose) + filled(ink, gaps)  # the gaps between its teeth


@thing('arrowup')
def arrow_up(look):
    shape = 'M0 -90L76 0H34V86H-34V0H-76Z'
    out = ''
    for colour, size, down in zip(look.flat(), (1, 0.82, 0.58, 0.3), (0, 2, 3, -4)):
        out += filled(colour, shape, f' transform="translate(0 {down})scale({size})"')
    return out


@thing('eye')
def eye(look):
    edge, middle, _, _ = look.flat()
    out = filled(edge, 'M-96 0C-50 -64 50 -64 96 0C50 64 -50 64 -96 0Z')
    out += filled('#FFFFFF', 'M-82 0C-42 -50 42 -50 82 0C42 50 -42 50 -82 0Z')
    out += disc(middle, 0, 0, 38) + disc(mix(edge, '#140C28', 0.6), 0, 0, 20)
    return out + disc('#FFFFFF', -12, -14, 9)  # the gleam


@thing('footprint')
def footprint(look):
    """the print of a bare foot"""
    edge, middle, bright, _ = look.flat()
    sole = path_of('-34,90 -40,30 -52,-20 -40,-58 0,-64 40,-58 50,-16 30,30 34,84 0,98')
    toes = ''
    for x, y, r in ((-46, -76, 13), (-18, -86, 12), (8, -86, 11), (30, -78, 10), (48, -64, 9)):
        toes += oval(x, y, r, r * 1.2)
    return (
        filled(edge, sole + toes)
        + filled(middle, sole, ' transform="translate(0 1)scale(.8 .86)"')
        + filled(bright, sole, ' transform="translate(-2 -2)scale(.5 .6)"')
    )
