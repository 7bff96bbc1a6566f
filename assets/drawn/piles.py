#!/usr/bin/env python3
"""Draws what the currency shop sells: of each currency six amounts, from a handful to a hoard (shop/NAME_1 ... NAME_6, 150 x 92).
The coins are the icons of ui/, so a new look of a currency is enough."""
from draw import *

INK = 'stroke="#12263A" stroke-width="2.6" stroke-linejoin="round" stroke-linecap="round"'
THIN = INK.replace('2.6', '2')
CLOTH = {
    "gold": ("#FF9C74", "#E0503F", "#A82C3A"),
    "platinum": ("#7CC4F4", "#3A7FD0", "#28559E"),
    "tamling_gems": ("#C99BF2", "#8E55CC", "#5F3396"),
    "virtue": ("#FFC4D4", "#EE7B9C", "#BC4A72"),
}
ICON = {"gold": "Gold", "platinum": "Platinum", "tamling_gems": "TamlingGems", "virtue": "Virtue"}


def paint(name, light, base, shade):
    return (
        f'<radialGradient id="{name}" cx=".36" cy=".26" r=".8"><stop offset="0" stop-color="{light}"/>'
        f'<stop offset=".7" stop-color="{base}"/><stop offset=".73" stop-color="{shade}"/></radialGradient>'
    )


def coins(*places):  # middle, size, turned by; from the back to the front
    return "".join(
        f'<use href="#coin" transform="translate({x} {y}) rotate({turn}) scale({size}) translate(-16 -16)"/>'
        for x, y, size, turn in places
    )


def heap(x, y, rows, size, step=17):  # a pile as it falls: the lower rows are wider and lie before the others
    turns = (-14, 9, -4, 16, -9, 5, 12, -16)
    places = []
    for row, many in enumerate(rows):
        for i in range(many):
            places.append(
                (
                    x + (i - (many - 1) / 2) * step,
                    y + row * step * 0.62 + (i * 7 % 3 - 1) * 1.4,
                    size,
                    turns[(row * 3 + i) % 8],
                )
            )
    return coins(*places)


SHADOW = '<ellipse cx="75" cy="84" rx="{}" ry="6" fill="#12263A" fill-opacity=".22"/>'
POUCH = (
    f'<path fill="url(#cloth)" {INK} d="M52 45C36 55 32 84 48 86H102C118 84 114 55 98 45C84 50 66 50 52 45Z"/>'
    f'<path fill="none" stroke="url(#gold2)" stroke-width="4.4" stroke-linecap="round" d="M54 50C68 56 82 56 96 50"/>'
    '<path fill="none" stroke="#fff" stroke-opacity=".75" stroke-width="3" stroke-linecap="round" d="M46 66'
    'C47 61 49 58 52 56"/>'
)
BUCKET = (
    f'<path fill="url(#wood)" {INK} d="M41 44H109L102 86H48Z"/>'
    f'<path fill="url(#steel)" {THIN} d="M43 53H107L106 60H44ZM46 73H104L103 80H47Z"/>'
    '<path fill="none" stroke="#7A4A2C" stroke-width="1.6" d="M64 46L66 84M86 46L84 84"/>'
)


def chest(lid, heap_):
    return (
        f'<path fill="url(#wood)" {INK} d="M33 44L27 {lid}C29 {lid - 13} 39 {lid - 15} 47 {lid - 15}H103'
        f'C111 {lid - 15} 121 {lid - 13} 123 {lid}L117 44Z"/>'
        f'<path fill="#5C3A26" d="M38 44L33 {lid + 2}C35 {lid - 6} 42 {lid - 8} 48 {lid - 8}H102'
        f'C108 {lid - 8} 115 {lid - 6} 117 {lid + 2}L112 44Z"/>'
        f'{heap_}<rect x="30" y="48" width="90" height="38" rx="4" fill="url(#wood)" {INK}/>'
        f'<path fill="url(#gold2)" {THIN} d="M39 48H50V86H39ZM100 48H111V86H100Z"/>'
        f'<rect x="66" y="44" width="18" height="19" rx="4" fill="url(#gold2)" {THIN}/>'
        '<circle cx="75" cy="52" r="2.6" fill="#12263A"/>'
        '<path stroke="#12263A" stroke-width="2.4" stroke-linecap="round" d="M75 53V57"/>'
        '<path stroke="#fff" stroke-opacity=".7" stroke-width="2.4" stroke-linecap="round" d="M55 53H62"/>'
    )


def star(x, y, r):
    return (
        f'<path fill="#fff" d="M{x} {y - r}Q{x + r * .18} {y - r * .18} {x + r} {y}'
        f'Q{x + r * .18} {y + r * .18} {x} {y + r}Q{x - r * .18} {y + r * .18} {x - r} {y}'
        f'Q{x - r * .18} {y - r * .18} {x} {y - r}Z"/>'
    )


def pictures():
    return [
        SHADOW.format(44) + coins((50, 62, 1.3, -12), (100, 63, 1.3, 12), (75, 53, 1.75, 0)),
        SHADOW.format(58) + heap(75, 27, (2, 3, 4), 1.25, 25),
        SHADOW.format(46)
        + heap(75, 30, (2, 3), 0.95, 18)
        + POUCH
        + coins((116, 76, 0.8, 14), (35, 78, 0.7, -12)),
        SHADOW.format(48)
        + heap(75, 22, (2, 3, 3), 0.95, 19)
        + BUCKET
        + coins((119, 76, 0.85, 14), (30, 77, 0.8, -16)),
        SHADOW.format(54) + chest(27, heap(75, 32, (3, 4), 0.9, 18)),
        SHADOW.format(68)
        + chest(22, heap(75, 16, (2, 3, 4, 4), 1, 18))
        + coins((18, 73, 0.95, -14), (132, 72, 1, 12), (116, 79, 0.68, -6), (35, 79, 0.66, 8))
        + star(40, 14, 8)
        + star(113, 10, 6)
        + star(128, 46, 5),
    ]


if __name__ == '__main__':
    for name, icon in ICON.items():
        svg = open(f'{TOOLS}/../ui/IconCurrency{icon}.svg').read()
        coin = re.sub(r'<svg[^>]*>|</svg>|<defs>.*?</defs>', '', svg, flags=re.S).strip().replace('\n', '')
        defs = (
            re.search(r'<defs>(.*?)</defs>', svg, re.S)[1]
            + f'<g id="coin">{coin}</g>'
            + paint('cloth', *CLOTH[name])
            + paint('wood', '#D9A56E', '#A8703F', '#7A4A2C')
            + paint('gold2', '#FFE98A', '#FFC734', '#E8922A')
            + paint('steel', '#F2F8FC', '#B9CBDA', '#8CA2B8')
        )
        for i, picture in enumerate(pictures(), 1):
            write(
                f'content/shop/{name}_{i}',
                f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 150 92" width="150"'
                f' height="92">\n<defs>{defs}</defs>\n{picture}\n</svg>\n',
            )
