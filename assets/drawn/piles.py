#!/usr/bin/env python3
"""Draws what the currency shop sells: of each currency six amounts, from a handful to a hoard (shop/NAME_1 ... NAME_6,
150 x 92). The coins are the icons of ui/, so a new look of a currency is enough."""
import re
from draw import TOOLS, page, write

# the currencies: their icon in ui/, and light, base and shade of their pouch
CURRENCY = {
    'gold': ('IconCurrencyGold', '#FF9C74', '#E0503F', '#A82C3A'),
    'platinum': ('IconCurrencyPlatinum', '#7CC4F4', '#3A7FD0', '#28559E'),
    'tamling_gems': ('IconCurrencyTamlingGems', '#C99BF2', '#8E55CC', '#5F3396'),
    'virtue': ('IconCurrencyVirtue', '#FFC4D4', '#EE7B9C', '#BC4A72'),
}
INK = 'stroke="#12263A" stroke-width="2.6" stroke-linejoin="round" stroke-linecap="round"'
THIN = INK.replace('2.6', '2')


def paint(name, light, base, shade):
    return (
        f'<radialGradient id="{name}" cx=".36" cy=".26" r=".8"><stop offset="0" stop-color="{light}"/>'
        f'<stop offset=".7" stop-color="{base}"/><stop offset=".73" stop-color="{shade}"/></radialGradient>'
    )


# ------------------------------------------------------------------ coins
def coins(*places):
    """single coins, from the back to the front. places: (x, y of the middle, size, degrees)"""
    return ''.join(
        f'<use href="#coin" transform="translate({x} {y}) rotate({turn}) scale({size}) translate(-16 -16)"/>'
        for x, y, size, turn in places
    )


def heap(x, y, rows, size, step):
    """a pile as it falls: the lower rows are wider and lie before the others. rows: how many coins each has"""
    turns = (-14, 9, -4, 16, -9, 5, 12, -16)
    places = []
    for row, count in enumerate(rows):
        for k in range(count):
            from_middle = k - (count - 1) / 2
            uneven = (k * 7 % 3 - 1) * 1.4  # a little higher or lower than its neighbours
            turn = turns[(row * 3 + k) % len(turns)]
            places.append((x + from_middle * step, y + row * step * 0.62 + uneven, size, turn))
    return coins(*places)


# ------------------------------------------------------------------ what they lie in
def shadow(wide):
    return f'<ellipse cx="75" cy="84" rx="{wide}" ry="6" fill="#12263A" fill-opacity=".22"/>'


POUCH = (  # the bag, its golden string, a shine
    f'<path fill="url(#cloth)" {INK} d="M52 45C36 55 32 84 48 86H102C118 84 114 55 98 45C84 50 66 50 52 45Z"/>'
    '<path fill="none" stroke="url(#gold2)" stroke-width="4.4" stroke-linecap="round" d="M54 50C68 56 82 56 96 50"/>'
    '<path fill="none" stroke="#fff" stroke-opacity=".75" stroke-width="3" stroke-linecap="round" d="M46 66C47 61 49 58 52 56"/>'
)
BUCKET = (  # the wood, two hoops, the joints between the boards
    f'<path fill="url(#wood)" {INK} d="M41 44H109L102 86H48Z"/>'
    f'<path fill="url(#steel)" {THIN} d="M43 53H107L106 60H44ZM46 73H104L103 80H47Z"/>'
    '<path fill="none" stroke="#7A4A2C" stroke-width="1.6" d="M64 46L66 84M86 46L84 84"/>'
)


def chest(top, content):
    """an open chest; top: how high the lid reaches"""
    lid = (  # the wood, and its dark inside
        f'<path fill="url(#wood)" {INK} d="M33 44L27 {top}C29 {top - 13} 39 {top - 15} 47 {top - 15}H103'
        f'C111 {top - 15} 121 {top - 13} 123 {top}L117 44Z"/>'
        f'<path fill="#5C3A26" d="M38 44L33 {top + 2}C35 {top - 6} 42 {top - 8} 48 {top - 8}H102'
        f'C108 {top - 8} 115 {top - 6} 117 {top + 2}L112 44Z"/>'
    )
    box = (  # the wood, two golden bands, the lock with its keyhole, a shine
        f'<rect x="30" y="48" width="90" height="38" rx="4" fill="url(#wood)" {INK}/>'
        f'<path fill="url(#gold2)" {THIN} d="M39 48H50V86H39ZM100 48H111V86H100Z"/>'
        f'<rect x="66" y="44" width="18" height="19" rx="4" fill="url(#gold2)" {THIN}/>'
        '<circle cx="75" cy="52" r="2.6" fill="#12263A"/>'
        '<path stroke="#12263A" stroke-width="2.4" stroke-linecap="round" d="M75 53V57"/>'
        '<path stroke="#fff" stroke-opacity=".7" stroke-width="2.4" stroke-linecap="round" d="M55 53H62"/>'
    )
    return lid + content + box


def star(x, y, r):
    """a gleam with four points"""
    near = r * 0.18
    return (
        f'<path fill="#fff" d="M{x} {y - r}Q{x + near} {y - near} {x + r} {y}'
        f'Q{x + near} {y + near} {x} {y + r}Q{x - near} {y + near} {x - r} {y}'
        f'Q{x - near} {y - near} {x} {y - r}Z"/>'
    )


# ------------------------------------------------------------------ the six amounts
PICTURES = [
    # a handful, a heap
    shadow(44) + coins((50, 62, 1.3, -12), (100, 63, 1.3, 12), (75, 53, 1.75, 0)),
    shadow(58) + heap(75, 27, (2, 3, 4), 1.25, 25),
    # a pouch and a bucket, with two coins beside them
    shadow(46) + heap(75, 30, (2, 3), 0.95, 18) + POUCH + coins((116, 76, 0.8, 14), (35, 78, 0.7, -12)),
    shadow(48) + heap(75, 22, (2, 3, 3), 0.95, 19) + BUCKET + coins((119, 76, 0.85, 14), (30, 77, 0.8, -16)),
    # a chest, and one that overflows
    shadow(54) + chest(27, heap(75, 32, (3, 4), 0.9, 18)),
    shadow(68)
    + chest(22, heap(75, 16, (2, 3, 4, 4), 1, 18))
    + coins((18, 73, 0.95, -14), (132, 72, 1, 12), (116, 79, 0.68, -6), (35, 79, 0.66, 8))
    + star(40, 14, 8)
    + star(113, 10, 6)
    + star(128, 46, 5),
]


def definitions(icon, *cloth):
    """the paints, and the currency's icon as a coin"""
    svg = open(f'{TOOLS}/../ui/{icon}.svg').read()
    paints = re.search(r'<defs>(.*?)</defs>', svg, re.S)[1]
    coin = re.sub(r'<svg[^>]*>|</svg>|<defs>.*?</defs>', '', svg, flags=re.S).strip().replace('\n', '')
    return (
        f'{paints}<g id="coin">{coin}</g>'
        + paint('cloth', *cloth)
        + paint('wood', '#D9A56E', '#A8703F', '#7A4A2C')
        + paint('gold2', '#FFE98A', '#FFC734', '#E8922A')
        + paint('steel', '#F2F8FC', '#B9CBDA', '#8CA2B8')
    )


if __name__ == '__main__':
    for name, looks in CURRENCY.items():
        for amount, picture in enumerate(PICTURES, 1):
            svg = page(150, 92, f'<defs>{definitions(*looks)}</defs>\n{picture}\n', links=False)
            write(f'content/shop/{name}_{amount}', svg)
