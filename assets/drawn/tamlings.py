#!/usr/bin/env python3
"""Draws the Tamlings. Each file in tamlings/*.txt describes one creature (see LANGUAGE); five exist as finished
drawings, tamlings/*.svg. All look to the right there. Of each four pictures are made: NAME_back, NAME_eyes, NAME_house,
NAME_avatar; and the same again in violet, NAME_dark_back and so on, for the rare dark ones.
usage: tamlings.py [name ...]

LANGUAGE, one form a line, from the back to the front (the forms themselves: see draw.py).
The head of the file:
 name / element / line OUTER INNER / eye DARK IRIS LIGHT / avatar SCALE X Y / stage N / fit SCALE X Y
 paint ID LIGHT BASE SHADE [DEEP]      a paint with one hard shadow edge
 blend ID X2 Y2 OFFSET COLOUR ...      a paint that changes along the line from 0 0 to X2 Y2
After it:
 body / head                           what follows belongs to that group
 skull PAINT POINTS|PATH               the form the eyes lie on: the eyelids take its paint
 eye X Y [SX SY]"""
import glob, os, re, sys
from bounds import bbox
from draw import TOOLS, data, form, linear, mix, num, page, paint, place, radial, rgb, write
from limbs import LIMB
from texts import each, read, stop, unknown

# the avatar's background: light and base
TILE = {
    'Fire': ('#FFF3BE', '#FFCB6B'),
    'Water': ('#C9F3FF', '#63BDEB'),
    'Nature': ('#F0F7B0', '#A9CF5E'),
    'Wind': ('#FFFFFF', '#B4E6DC'),
    'Earth': ('#F6E0BE', '#CFA06C'),
    'Lightning': ('#FFFBD0', '#F7D864'),
}
EYE = (  # its colours: dark, iris, light
    '<g id="eye" stroke="none"><ellipse rx="14" ry="18" fill="{0}"/><ellipse cy="5" rx="10.5" ry="11.5" fill="{1}"/>'
    '<ellipse cy="9.5" rx="7.5" ry="6" fill="{2}"/>'
    '<ellipse cy="1" rx="5.6" ry="10" fill="{0}"/><ellipse cx="-4" cy="-7.5" rx="5.2" ry="6" fill="#fff"/>'
    '<circle cx="5" cy="8.5" r="2.6" fill="#fff"/></g>'
)
HOUSE_SIZE = {'1': 76, '2': 88, '3': 100}  # by the stage


# ------------------------------------------------------------------ from the text to the drawing
def body_form(line):
    """one line after "body" or "head" -> SVG"""
    word, *words = line.split()
    if word == 'eye':
        x, y, *size = words
        return f'<use xlink:href="#eye" transform="{place(x, y, 0, *size)}"/>'
    if word == 'skull':
        fill, *outline = words
        path = data(' '.join(outline)) if outline else LIMB['skull']
        return f'<path id="skull" {paint(fill)} d="{path}"/>'
    return form(line, LIMB)


def drawing(lines):
    """the text of one creature -> its facts (name, element, line and so on), and the finished SVG"""
    facts = {'stage': '1', 'avatar': '.27 138 96'}
    paints = ''
    groups = {'body': '', 'head': ''}
    group = None
    for line in each(lines):
        word, *words = line.split()
        if word in groups and not words:
            group = word
        elif group:
            groups[group] += f'   {body_form(line)}\n'
        elif word == 'paint':
            paints += radial(*words)
        elif word == 'blend':
            name, x2, y2, *stops = words
            offsets = map(float, stops[0::2])
            paints += linear(name, *zip(offsets, stops[1::2]), x2=float(x2), y2=float(y2))
        else:
            facts[word] = ' '.join(words)
    for name in re.findall(r'url\(#(\w+)\)', groups['body'] + groups['head']):
        if f'id="{name}"' not in paints:
            unknown(name, lines)
    outer, inner = facts['line'].split()
    svg = page(
        260,
        260,
        f'''<defs>
 <!-- 1 paints: light, base | shade, deep -->
{paints} <!-- 2 the eye -->
 {EYE.format(*facts['eye'].split())}
 <!-- 3 the forms, from the back to the front -->
 <g id="forms"{fit(facts)} stroke-linejoin="round" stroke-linecap="round">
  <g id="body">
{groups['body']}  </g>
  <g id="head">
{groups['head']}  </g>
 </g>
</defs>
<!-- 4 the forms twice: heavy outline, then fine inner lines -->
<use xlink:href="#forms" stroke="{outer}" stroke-width="10"/>
<use xlink:href="#forms" stroke="{inner}" stroke-width="3.2"/>
''',
    )
    return facts, svg


def fit(facts):
    """a creature that was drawn too large or too small is brought to its size"""
    if 'fit' not in facts:
        return ''
    zoom, x, y = facts['fit'].split()
    return f' transform="translate({x} {y}) scale({zoom})"'


def dark(name, facts, svg):
    """the rare dark one: the same drawing in violet, with shining eyes. Returns what pictures() needs"""

    def night(colour):
        red, green, blue = rgb('#FFFFFF' if colour == '#fff' else colour)
        # Green mixed with violet would be grey; it becomes blue first.
        bluer = f'#{red:02X}{green:02X}{max(blue, round(.95 * green)):02X}'
        return mix(bluer, '#3C0FA0', 0.48)

    def dyed(part):
        return re.sub(r'(?<=")#(?:fff|[0-9A-Fa-f]{6})(?=")', lambda colour: night(colour[0]), part)

    before, _, after = re.split(r'(<g id="eye".*?</g>)', svg, flags=re.S)
    eye = EYE.format('#1A0F2E', '#E8407E', '#FFC2D6')
    line = ' '.join(night(colour) for colour in facts['line'].split())
    return f'{name}_dark', {**facts, 'line': line}, dyed(before) + eye + dyed(after)


# ------------------------------------------------------------------ the four pictures of a drawing
# They face left, because the program mirrors creatures on the left side.
def save(name, kind, width, height, content):
    write(f'content/tamlings/{name.lower()}_{kind}', page(width, height, content))


def definitions(svg):
    return svg[svg.index('<defs>') : svg.index('<!-- 4')]


def twice(facts, heavy, fine):
    """all forms with the heavy outline, then with the fine inner lines"""
    outer, inner = facts['line'].split()
    return (
        f' <use xlink:href="#forms" stroke="{outer}" stroke-width="{heavy}"/>\n '
        f'<use xlink:href="#forms" stroke="{inner}" stroke-width="{fine}"/>\n'
    )


def back(name, facts, svg):
    """the creature in a fight"""
    mirrored = f'<g transform="matrix(-1 0 0 1 260 0)">\n{twice(facts, 10, 3.2)}</g>\n'
    save(name, 'back', 260, 260, definitions(svg) + mirrored)


def eyelid_paint(svg):
    """the paint of the skull, spread over the same room as there: what defines it, and the fill"""
    skull = re.search(r'<path[^>]*\bid="skull"[^>]*>', svg)[0]
    fill = re.search(r'fill="([^"]+)"', skull)[1]
    if not fill.startswith('url'):
        return '', fill
    left, top, right, bottom = bbox(re.search(r' d="([^"]+)"', skull)[1])
    name = fill[len('url(#') : -1]
    gradient = rf'<radialGradient id="{name}" cx="([\d.]+)" cy="([\d.]+)" r="([\d.]+)">(.*?)</radialGradient>'
    cx, cy, r, stops = re.search(gradient, svg).groups()
    room = f'matrix({right - left:.1f} 0 0 {bottom - top:.1f} {left:.1f} {top:.1f})'
    return (
        f'<defs><radialGradient id="lid" gradientUnits="userSpaceOnUse" cx="{cx}" cy="{cy}" r="{r}" '
        f'gradientTransform="{room}">{stops}</radialGradient></defs>\n'
    ), 'url(#lid)'


def eyes(name, facts, svg):
    """closed eyes, which lie over the creature when it blinks: eyelids, and below them a line of lashes"""
    paint, fill = eyelid_paint(svg)
    _, inner = facts['line'].split()
    lids = ''
    number = r'([-\d.]+)'
    eye = rf'<use xlink:href="#eye" transform="translate\({number} {number}\)(?: scale\({number}(?: {number})?\))?"'
    for x, y, wide, high in re.findall(eye, svg):
        x, y = float(x), float(y)
        high = abs(float(high or wide or 1))
        wide = abs(float(wide or 1))
        lids += f'<ellipse cx="{num(x)}" cy="{num(y)}" rx="{num(14 * wide + 1)}" ry="{num(18 * high + 1)}" fill="{fill}"/>\n'
        upper, lower = num(y + 3 * high), num(y + 12 * high)
        lids += (
            f'<path fill="none" stroke="{inner}" stroke-width="{num(4.6 * (wide + high) / 2 + .4)}" stroke-linecap="round" '
            f'd="M{num(x - 12 * wide)} {upper}'
            f'C{num(x - 7 * wide)} {lower} {num(x + 7 * wide)} {lower} {num(x + 12 * wide)} {upper}"/>\n'
        )
    mirrored = f'<g transform="matrix(-1 0 0 1 260 0)">\n<g{fit(facts)}>\n{lids}</g>\n</g>\n'
    save(name, 'eyes', 260, 260, paint + mirrored)


def house(name, facts, svg):
    """the small creature beside its house; it grows with its stage"""
    size = HOUSE_SIZE[facts['stage']]
    zoom = size / 260
    matrix = f'matrix({-zoom:.4f} 0 0 {zoom:.4f} {size} {size * .008:.1f})'
    small = f'<g transform="{matrix}">\n{twice(facts, 13, 3.6)}</g>\n'
    save(name, 'house', size, size, definitions(svg) + small)


def tile(element):
    """light and base of the avatar's background; of a pair of elements, the first gives the light"""
    first, *second = element.split('/')
    light, base = TILE[first]
    if not second:
        return light, base
    return mix(light, base, 0.45), TILE[second[0]][1]


def avatar(name, facts, svg):
    """the head on a tile in the colours of its element"""
    outer, inner = facts['line'].split()
    scale, x, y = facts['avatar'].split()
    light, base = tile(facts['element'])
    defs = definitions(svg)
    paints = defs[len('<defs>') : defs.index(' <!-- 3')]
    head = re.search(r'  <g id="head">.*?\n  </g>\n', defs, re.S)[0]
    middle = f'translate(25 25) scale({scale}) translate({-float(x):g} {-float(y):g})'
    save(
        name,
        'avatar',
        50,
        50,
        f'''<defs>
 <radialGradient id="tile" cx=".4" cy=".3" r=".75"><stop offset="0" stop-color="{light}"/><stop offset="1" stop-color="{base}"/></radialGradient>
 <clipPath id="inside"><rect x="2" y="2" width="46" height="46" rx="7"/></clipPath>{paints}{head}</defs>
<rect width="50" height="50" rx="9" fill="#12263A"/>
<rect x="2" y="2" width="46" height="46" rx="7" fill="url(#tile)"/>
<rect x="2.75" y="2.75" width="44.5" height="44.5" rx="6.2" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="1.5"/>
<g clip-path="url(#inside)" stroke-linejoin="round" stroke-linecap="round">
 <use xlink:href="#head" transform="{middle}" stroke="{outer}" stroke-width="13"/>
 <use xlink:href="#head" transform="{middle}" stroke="{inner}" stroke-width="3.6"/>
</g>
<path fill="#12263A" fill-rule="evenodd" d="M9 0H41A9 9 0 0 1 50 9V41A9 9 0 0 1 41 50H9A9 9 0 0 1 0 41V9A9 9 0 0 1 9 0ZM9 2A7 7 0 0 0 2 9V41A7 7 0 0 0 9 48H41A7 7 0 0 0 48 41V9A7 7 0 0 0 41 2Z"/>
''',
    )


def pictures(name, facts, svg):
    for picture in (back, eyes, house, avatar):
        picture(name, facts, svg)


# ------------------------------------------------------------------ all creatures
FINISHED = {  # the drawings: element and avatar
    'Breezle': ('Wind', '.27 138 88'),
    'Cinderam': ('Fire', '.26 134 86'),
    'Grubble': ('Earth', '.26 144 92'),
    'Mossnout': ('Nature', '.28 156 116'),
    'Narlet': ('Water', '.26 138 98'),
}


def tamlings(wanted):
    for path in sorted(glob.glob(f'{TOOLS}/tamlings/*.txt')):
        if wanted and os.path.basename(path)[:-4] not in wanted:
            continue
        try:
            facts, svg = drawing(read(path))
        except Exception as why:
            stop(why)
        pictures(facts['name'], facts, svg)
        pictures(*dark(facts['name'], facts, svg))
    for name, (element, face) in FINISHED.items():
        if wanted and name.lower() not in wanted:
            continue
        svg = open(f'{TOOLS}/tamlings/{name.lower()}.svg').read()
        line = ' '.join(re.findall(r'href="#forms" stroke="(#\w+)"', svg))
        facts = {'element': element, 'avatar': face, 'stage': '1', 'line': line}
        pictures(name, facts, svg)
        pictures(*dark(name, facts, svg))


# the window of the notice that shows a freed essence lies differently for each: width and height of the whole picture
BOSSES = {
    'earth': (736, 416),
    'nature': (816, 420),
    'water': (920, 408),
    'wind': (744, 540),
    'lightning': (752, 576),
    'fire': (928, 578),
}


def bosses(wanted):
    """the six element bosses, bosses/*.txt: the same language, 1.55 times as large; they stand in the middle of the lower
    edge, and never blink. Moves aim at the middle and the edges of a picture, so the one for fights has no margins"""
    zoom = 1.55
    for element, (width, height) in BOSSES.items():
        if wanted and element not in wanted:
            continue
        facts, svg = drawing(read(f'{TOOLS}/bosses/{element}.txt'))
        facts['avatar'] = '.26 138 92'
        name = f'{element}_elementum'
        house(name, facts, svg)
        avatar(name, facts, svg)
        for kind, wide, high in ('back', width, height), ('fight', 416, 408):
            matrix = f'matrix({-zoom} 0 0 {zoom} {wide / 2 + 130 * zoom:g} {high - 260 * zoom:g})'
            large = f'<g transform="{matrix}">\n{twice(facts, 9, 2.8)}</g>\n'
            save(name, kind, wide, high, definitions(svg) + large)


if __name__ == '__main__':
    names = [name.lower() for name in sys.argv[1:]]
    tamlings(names)
    bosses(names)
