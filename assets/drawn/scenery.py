"""Tools for the battle backgrounds: trees, clouds, hills, and the arena on which the fighters stand. No outlines.

Places are texts: '440 84 1.25, 850 48 1.6' are two of them, each with x, y and size. Trees and stones stand on x, y"""
import math, random
from draw import area, linear, num, page, radial, share, smooth, table
from limbs import LIMB

W, H = 1310, 770  # the whole picture
CX, CY = 655, 562  # the middle of the arena

SHAPE = {
    'cloud': 'M8 60C-4 44 14 28 30 34C34 10 72 2 86 26C104 12 134 24 130 46C150 46 154 66 138 70H20C14 70 10 66 8 60Z',
    'crown': 'M-40 -34C-48 -54 -34 -70 -20 -70C-14 -92 16 -94 24 -74C44 -74 52 -50 40 -34C42 -16 20 -8 8 -14'
    'C-6 -6 -38 -8 -40 -34Z',
    'pine': 'M0 -118C10 -98 22 -84 30 -76L18 -74C26 -60 36 -48 42 -40L24 -38C32 -26 40 -18 46 -10C24 -2 -24 -2 -46 -10'
    'C-40 -18 -32 -26 -24 -38L-42 -40C-36 -48 -26 -60 -18 -74L-30 -76C-22 -84 -10 -98 0 -118Z',
    # the snow on a pine
    'snow': 'M0 -118C10 -98 22 -84 30 -76C22 -72 16 -78 10 -74C4 -70 -4 -78 -10 -74C-16 -70 -24 -72 -30 -76'
    'C-22 -84 -10 -98 0 -118ZM-18 -70C-10 -62 -2 -66 4 -60C12 -66 18 -62 22 -66C28 -56 36 -46 42 -40'
    'C32 -34 26 -42 18 -38C8 -32 0 -42 -10 -36C-20 -32 -32 -34 -42 -40C-36 -48 -26 -58 -18 -70ZM-26 -34'
    'C-16 -26 -6 -32 2 -26C12 -32 20 -26 28 -32C34 -24 40 -16 46 -10C34 -4 22 -12 12 -7C0 -2 -14 -11 -24 -6'
    'C-32 -4 -40 -6 -46 -10C-40 -18 -32 -24 -26 -34Z',
    'blade': 'M-34 6C-34 -12 -42 -26 -52 -36C-34 -32 -24 -20 -20 -6C-20 -26 -22 -44 -30 -58C-12 -46 -4 -26 -2 -8'
    'C2 -28 8 -44 20 -56C16 -38 16 -22 18 -6C24 -18 34 -28 50 -32C40 -22 36 -8 36 6Z',
    'rock': 'M-50 6C-56 -14 -40 -30 -26 -34C-14 -50 16 -50 24 -36C42 -34 56 -14 50 6Z',
    'crystal': 'M-14 6L-18 -34L-4 -62L12 -40L12 6ZM14 6L16 -20L28 -34L38 -16L34 6ZM-18 6L-34 6L-40 -14L-28 -28L-18 -12Z',
    'stalactite': 'M-30 0C-20 30 -10 60 0 110C10 60 20 30 30 0Z',
    'palm': 'M-6 0C-10 -50 -4 -100 14 -146L24 -142C10 -98 8 -50 12 0Z',
    'mushroom': 'M-8 0V-18H8V0ZM-24 -16C-24 -40 24 -40 24 -16C14 -10 -14 -10 -24 -16Z',
}
PEAKS = (
    'M0 330L92 256L146 286L256 180L344 256L402 224L520 316L616 250L682 286L824 160L938 264L1000 228L1108 300L1180 254'
    'L1310 330V470H0Z'
)
SNOW_CAPS = (
    'M256 180L304 222L280 216L262 232L242 214L220 216ZM824 160L880 212L850 204L830 224L806 204L774 208Z'
)
# on the arena and beside it
PEBBLES = '356 610 11, 382 620 7, 668 648 10, 948 612 12, 978 604 7, 660 488 7, 520 484 6, 1070 552 9, 238 546 9, 806 484 5'
# dark rocks in the lower corners
CORNER_ROCKS = '-10 776 2.2, 110 776 1.5, 216 776 1, 1320 776 2.2, 1200 776 1.5, 1094 776 1'


# ------------------------------------------------------------------ single forms, for Picture.draw
def clear(opacity):
    """'.4' lets 60 % of what lies below shine through; nothing: none"""
    return f' fill-opacity="{opacity}"' if opacity else ''


def oval(fill, x, y, rx, ry, opacity=''):
    return (
        f'<ellipse cx="{num(x)}" cy="{num(y)}" rx="{num(rx)}" ry="{num(ry)}" fill="{fill}"{clear(opacity)}/>'
    )


def disc(fill, x, y, r, opacity=''):
    return f'<circle cx="{num(x)}" cy="{num(y)}" r="{num(r)}" fill="{fill}"{clear(opacity)}/>'


def bumpy_oval(seed, bulge):
    """the edge of the arena: an oval of small bows, which swing out so many px"""
    luck = random.Random(seed)
    rx, ry, count = 494, 114, 46
    corners = []
    for k in range(count):
        angle = 2 * math.pi * (k + luck.uniform(-0.22, 0.22)) / count
        size = 1 + luck.uniform(-0.012, 0.012)
        corners.append((CX + rx * size * math.cos(angle), CY + ry * size * math.sin(angle)))
    x1, y1 = corners[-1]
    path = f'M{num(x1)} {num(y1)}'
    for x2, y2 in corners:
        x, y = (x1 + x2) / 2, (y1 + y2) / 2
        x += (x - CX) / rx * bulge * 1.6
        y += (y - CY) / ry * bulge
        path += f'Q{num(x)} {num(y)} {num(x2)} {num(y2)}'
        x1, y1 = x2, y2
    return path + 'Z'


class Picture:
    """a background. Paint from the back to the front"""

    def __init__(self, name):
        self.name = name
        self.paints, self.forms = '', ''
        self.luck = random.Random(name)  # with another name, trees and stars stand elsewhere

    def svg(self):
        return page(W, H, f'<defs>\n{self.paints}</defs>\n{self.forms}')

    # -------------------------------------------------------------- paints: each returns what "fill" needs
    def blend(self, name, *colours, across=False):
        """from above to below, or from left to right. (.4, colour) lies at 40 %"""
        last = len(colours) - 1
        stops = [
            colour if isinstance(colour, tuple) else (k / last, colour) for k, colour in enumerate(colours)
        ]
        self.paints += linear(name, *stops, x2=int(across), y2=int(not across))
        return f'url(#{name})'

    def ball(self, name, light, base, shade):
        """for round things, with light from the upper left"""
        self.paints += radial(name, light, base, shade, edge=0.72)
        return f'url(#{name})'

    # -------------------------------------------------------------- forms
    def draw(self, *forms):
        """what oval() and disc() return, or any other SVG"""
        self.forms += ''.join(forms) + '\n'

    def area(self, fill, path, opacity='', where=''):
        """where: how the form is moved, turned or scaled"""
        moved = f' transform="{where}"' if where else ''
        self.forms += area(fill, path, moved + clear(opacity))

    def put(self, shape, fill, x, y, size=1, mirrored=False, opacity=''):
        """one of SHAPE, standing on x, y"""
        if f'id="{shape}"' not in self.paints:
            self.paints += f' <path id="{shape}" d="{SHAPE[shape]}"/>\n'
        scale = f'{share(-size)} {share(size)}' if mirrored else share(size)
        where = f'translate({num(x)} {num(y)}) scale({scale})'
        self.draw(f'<use xlink:href="#{shape}" fill="{fill}" transform="{where}"{clear(opacity)}/>')

    def scatter(self, shape, fill, places, opacity=''):
        """the same shape at several places"""
        for x, y, size in table(places):
            self.put(shape, fill, x, y, size, opacity=opacity)

    # -------------------------------------------------------------- sky and land
    def sky(self, *colours):
        self.area(self.blend('sky', *colours), 'M0 0H1310V770H0Z')

    def rays(self, opacity='0.16'):
        """three broad rays from the upper left"""
        self.area(
            '#fff',
            'M-20 -20L380 400H590L90 -20ZM180 -20L760 370H910L270 -20ZM370 -20L1140 370H1230L430 -20Z',
            opacity,
        )

    def hills(self, fill, bottom, tops):
        """a soft ridge through the tops ('x y, x y'), from the left to the right edge"""
        ridge = smooth([(x, y, False) for x, y in table(tops)], closed=False)
        self.area(fill, f'{ridge}L{W} {bottom}L0 {bottom}Z')

    def dots(self, count, room, sizes, colours, opacity=''):
        """stars, sparks or flakes. room: left, top, right, bottom"""
        left, top, right, bottom = room
        dots = []
        for _ in range(count):
            x, y = self.luck.uniform(left, right), self.luck.uniform(top, bottom)
            r, colour = self.luck.choice(sizes), self.luck.choice(colours)
            dots.append(disc(colour, x, y, r, opacity))
        self.draw(*dots)

    # -------------------------------------------------------------- plants
    def tree(self, kind, leaves, trunk, x, y, size, shadow=None, snow=None):
        """kind: crown or pine"""
        if shadow:
            self.draw(oval(shadow, x + 14 * size, y + 18 * size, 46 * size, 9 * size, opacity='.45'))
        self.draw(
            f'<rect x="{num(x - 7 * size)}" y="{num(y - 14 * size)}" width="{num(14 * size)}"'
            f' height="{num(33 * size)}" fill="{trunk}"/>'
        )
        self.put(kind, leaves, x, y, size)
        if snow:
            self.put('snow', snow, x, y, size)

    def trees(self, leaves, trunk, shadow, places, snow=None):
        """places: x y size kind"""
        for x, y, size, kind in table(places):
            self.tree(kind, leaves, trunk, x, y, size, shadow, snow)

    def row(self, kinds, leaves, trunk, y, sizes, step, snow=None):
        """a far wood from edge to edge. sizes: the smallest and the largest; step: px between the trees"""
        x = -20
        while x < W + 40:
            size = self.luck.uniform(*sizes)
            kind = self.luck.choice(kinds)
            self.tree(kind, leaves, trunk, x, y + self.luck.uniform(-5, 5), size, snow=snow)
            x += step * self.luck.uniform(0.8, 1.2)

    def palm(self, x, y, size, mirrored, bark, leaves, angles, leaf_size=1):
        """it leans to the right, or mirrored to the left. angles: of its leaves, clockwise from the right.
        Returns the point where the leaves grow"""
        self.put('palm', bark, x, y, size, mirrored)
        top_x, top_y = x + (-19 if mirrored else 19) * size, y - 144 * size
        leaf = 'M0 0C20 -22 60 -24 86 4C72 0 64 2 58 8C52 0 44 0 38 6C30 -2 20 -2 14 4C8 0 4 0 0 0Z'
        long = size * leaf_size
        for angle in angles:
            high = long if -90 < angle < 90 else -long  # so that all leaves hang down
            where = f'translate({top_x:.0f} {top_y:.0f}) rotate({angle}) scale({long:g} {high:g})'
            self.draw(f'<path fill="{leaves}" transform="{where}" d="{leaf}"/>')
        return top_x, top_y

    def tufts(self, colour, places):
        for x, y, size in table(places):
            self.draw(
                f'<path fill="none" stroke="{colour}" stroke-width="5" stroke-linecap="round"'
                f' transform="translate({x} {y}) scale({size})" d="M-9 0L-14 -13M0 0V-18M9 0L15 -12"/>'
            )

    def flowers(self, colours, places):
        """places: x y"""
        flowers = []
        for k, (x, y) in enumerate(table(places)):
            flowers += disc(colours[k % len(colours)], x, y, 6), disc('#FFC734', x, y, 2.4)
        self.draw(*flowers)

    def blades(self, fill):
        """high grass in the lower corners"""
        self.scatter('blade', fill, '0 770 2.3, 90 770 1.9, 176 770 1.6, 258 770 1.2, 334 770 .9')
        self.scatter('blade', fill, '976 770 .9, 1052 770 1.2, 1134 770 1.6, 1220 770 1.9, 1310 770 2.3')

    # -------------------------------------------------------------- the arena
    def arena(self, lip, edge, top, light, marks, bulge=11):
        """its colours: a lip of grass or snow, the cut edge, the plain top, the lighter middle, marks on it"""
        outline = bumpy_oval(len(self.name), bulge)
        if lip:
            self.area(lip, outline, where='translate(0 -7)')
        self.area(edge, outline)
        self.area(top, outline, where='translate(0 8)')
        self.area(
            light,
            'M285 554C325 500 465 482 625 486C785 482 975 498 1021 550C995 588 855 604 715 604'
            'C565 614 325 604 285 554Z',
        )
        for x, y, rx in table('405 640 90, 775 650 92, 955 590 46, 225 580 42'):
            self.draw(oval(marks, x, y, rx, rx * 0.11))

    def stones(self, shade, light, places=PEBBLES):
        for x, y, r in table(places):
            self.draw(
                oval(shade, x, y, r, r * 0.5), oval(light, x - r * 0.1, y - r * 0.16, r * 0.82, r * 0.36)
            )

    # -------------------------------------------------------------- things in several buildings
    def flame(self, x, y, size, outer, inner):
        where = f'translate({x} {y}) scale({size:g})'
        self.area(outer, LIMB['flame'], where=where)
        self.area(inner, 'M-8 8C-16 -2 -10 -12 -4 -16C-2 -8 4 -12 6 -22C14 -10 14 2 6 9Z', where=where)
