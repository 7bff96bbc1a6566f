#!/usr/bin/env python3
"""Draws the Tamlings. Each file in tamlings/*.txt describes one creature (see LANGUAGE); five exist as finished
drawings, tamlings/*.svg. All look to the right there. Of each four pictures are made: NAME_back, NAME_eyes, NAME_house,
NAME_avatar; and the same again in violet, NAME_dark_back and so on, for the rare dark ones.
usage: tamlings.py [name ...]

LANGUAGE, one form a line, from the back to the front (the forms themselves: see draw.py):
 name / element / line OUTER INNER / eye DARK IRIS LIGHT / avatar SCALE X Y / stage N / fit SCALE X Y     the head of the
 file
 paint ID LIGHT BASE SHADE [DEEP]      a paint with one hard shadow edge;  blend ID X2 Y2 OFFSET COLOUR ...   a straight one
 body / head                           what follows belongs to that group
 skull PAINT POINTS|PATH               the form the eyes lie on: the eyelids take its paint
 eye X Y [SX SY]"""
import glob, os, re, sys
from draw import *

HEAD = (
    '<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 {0} {1}"'
    ' width="{0}" height="{1}">\n'
)
TILE = {
    'Fire': ('#FFF3BE', '#FFCB6B'),
    'Water': ('#C9F3FF', '#63BDEB'),
    'Nature': ('#F0F7B0', '#A9CF5E'),
    'Wind': ('#FFFFFF', '#B4E6DC'),
    'Earth': ('#F6E0BE', '#CFA06C'),
    'Lightning': ('#FFFBD0', '#F7D864'),
}
PART = {  # the origin is the joint
    'earLeaf': 'M-6 4C-32 6 -56 -10 -62 -38C-34 -48 -2 -34 6 -6Z',
    'earRound': 'M-4 6C-24 12 -42 2 -42 -14C-42 -32 -22 -40 -8 -32C2 -26 6 -14 4 -4Z',
    'earPointed': 'M-18 10C-28 -12 -32 -38 -26 -60C-2 -50 16 -30 22 -4Z',
    'earLong': 'M-14 8C-34 -14 -46 -54 -32 -74C-12 -72 10 -36 12 0Z',
    'earDroop': 'M-4 -6C-22 -16 -42 -8 -50 8C-36 21 -14 20 2 6Z',
    'earFin': 'M-4 -11C-20 -29 -40 -33 -62 -27C-58 -17 -52 -11 -46 -9C-54 -3 -58 3 -58 11C-50 11 -44 13 -40 17'
    'C-42 23 -42 29 -38 35C-18 35 -2 25 4 11Z',
    'hornCurl': 'M8 -11C-22 -36 -66 -16 -70 24C-72 56 -44 74 -22 59C-13 52 -11 41 -16 32C-23 41 -35 40 -39 30'
    'C-43 16 -28 5 -7 12Z',
    'hornSpike': 'M-12 6C-14 -14 -6 -36 12 -48C20 -30 20 -10 12 6Z',
    'crystal': 'M-15 10L-17 -20L-2 -46L15 -24L14 10Z',
    'talon': 'M-7 2C-9 -10 -6 -22 1 -30C8 -22 10 -10 7 2Z',
    'tailBushy': 'M8 14C-34 34 -78 8 -72 -38C-68 -66 -36 -78 -18 -62C-34 -54 -34 -32 -22 -24C-14 -20 -2 -20 6 -16Z',
    'wing': 'M4 10C-22 20 -56 8 -72 -22C-56 -20 -50 -22 -45 -25C-56 -35 -60 -47 -58 -57C-32 -54 0 -36 8 -8Z',
    'beak': 'M-20 -2C-10 -16 14 -14 32 4C20 14 -8 16 -20 6Z',
    'flame': 'M-14 8C-30 -6 -24 -22 -14 -32C-14 -24 -10 -20 -5 -20C-8 -34 0 -46 10 -52C8 -40 14 -34 18 -26'
    'C24 -14 20 2 10 10Z',
    'bolt': 'M6 -44L-18 2H-2L-10 36L20 -12H4L16 -40Z',
    'drop': 'M0 -16C5 -8 10 -2 10 5C10 11 5 15 0 15C-5 15 -10 11 -10 5C-10 -2 -5 -8 0 -16Z',
    'bow': 'M0 0C-4 -8 -12 -13 -18 -11C-20 -4 -20 4 -18 11C-12 13 -4 8 0 0ZM0 0C4 -8 12 -13 18 -11C20 -4 20 4 18 11'
    'C12 13 4 8 0 0Z',
    'leaf': 'M0 4C-16 -4 -20 -24 -8 -44C10 -34 16 -12 4 4Z',
    'puff': 'M-22 10C-34 8 -34 -8 -22 -10C-20 -24 0 -28 8 -16C20 -22 34 -8 26 2C28 12 14 16 8 10C0 16 -14 16 -22 10Z',
    'spark': 'M0 -14L4 -4L14 0L4 4L0 14L-4 4L-14 0L-4 -4Z',
    # the near and the far arm, leg and foot of the upright ones, where they stand
    'farArm': 'M156 172C170 166 184 166 192 158C202 150 214 160 210 172C204 188 178 196 162 194Z',
    'farHand': 'M191 158C202 147 219 157 214 173C210 183 200 185 194 183C188 175 186 166 191 158Z',
    'farLeg': 'M136 204H170V236H136Z',
    'farFoot': 'M136 229C146 226 160 226 170 229C177 236 177 247 170 247H138' 'C131 247 131 236 136 229Z',
    'trunk': 'M130 138C162 138 176 172 173 198C170 222 152 229 128 229C104 229 90 218 90 196C90 170 100 138 130 138Z',
    'belly': 'M142 150C162 156 172 178 170 200C166 218 152 226 136 226C122 214 124 170 142 150Z',
    'nearLeg': 'M92 232C86 210 92 192 106 192C122 192 128 208 126 232Z',
    'nearFoot': 'M92 229C102 225 116 225 127 229C134 237 133 249 127 249H93C86 249 85 237 92 229Z',
    'nearArm': 'M98 160C82 162 72 178 75 194C78 206 96 208 103 200C109 190 112 172 108 164Z',
    'nearHand': 'M75 189C70 204 80 215 93 213C105 211 108 200 106 191C96 197 84 196 75 189Z',
    'skull': 'M74 104C74 70 102 54 138 54C174 54 199 74 199 106C199 136 172 153 140 153C102 153 74 136 74 104Z',
    'muzzle': 'M130 130C129 115 146 108 164 108C182 108 196 114 195 124C191 138 172 150 153 149C140 148 131 141 130 130Z',
    'nose': 'M156 114C162 109 176 109 180 113C180 120 172 124 168 124C164 124 156 121 156 114Z',
}
EYE = (
    '<g id="eye" stroke="none"><ellipse rx="14" ry="18" fill="{0}"/><ellipse cy="5" rx="10.5" ry="11.5" fill="{1}"/>'
    '<ellipse cy="9.5" rx="7.5" ry="6" fill="{2}"/>'
    '<ellipse cy="1" rx="5.6" ry="10" fill="{0}"/><ellipse cx="-4" cy="-7.5" rx="5.2" ry="6" fill="#fff"/>'
    '<circle cx="5" cy="8.5" r="2.6" fill="#fff"/></g>'
)


def master(lines):
    """the text of one creature -> its record and the finished SVG"""
    rec, paints, groups, where = {'stage': '1', 'avatar': '.27 138 96'}, '', {'body': '', 'head': ''}, None
    for line in each(lines):
        words = line.split()
        word, rest = words[0], line[len(words[0]) :].strip()
        if word in ('body', 'head') and not rest:
            where = word
            continue
        if where is None:
            if word == 'paint':
                paints += ' ' + radial(words[1], *words[2:6]).lstrip()
            elif word == 'blend':
                paints += (
                    ' '
                    + linear(
                        words[1],
                        *[(float(words[i]), words[i + 1]) for i in range(4, len(words), 2)],
                        x2=float(words[2]),
                        y2=float(words[3]),
                    ).lstrip()
                )
            else:
                rec[word] = rest
            continue
        if word == 'eye':
            out = f'<use xlink:href="#eye" transform="{place(words[1], words[2], 0, *words[3:5])}"/>'
        elif word == 'skull':
            out = f'<path id="skull" {paint(words[1])} d="{PART["skull"] if len(words) < 3 else data(" ".join(words[2:]))}"/>'
        else:
            out = form(line, PART)
        groups[where] += '   ' + out + '\n'
    for name in re.findall(r'url\(#(\w+)\)', groups['body'] + groups['head']):
        if f'id="{name}"' not in paints:
            unknown(name, lines)
    outer, inner = rec['line'].split()
    svg = (
        HEAD.format(260, 260)
        + f'''<defs>
 <!-- 1 paints: light, base | shade, deep -->
{paints} <!-- 2 the eye -->
 {EYE.format(*rec['eye'].split())}
 <!-- 3 the forms, from the back to the front -->
 <g id="forms"{fit(rec)} stroke-linejoin="round" stroke-linecap="round">
  <g id="body">
{groups['body']}  </g>
  <g id="head">
{groups['head']}  </g>
 </g>
</defs>
<!-- 4 the forms twice: heavy outline, then fine inner lines -->
<use xlink:href="#forms" stroke="{outer}" stroke-width="10"/>
<use xlink:href="#forms" stroke="{inner}" stroke-width="3.2"/>
</svg>
'''
    )
    return rec, svg


def fit(rec):
    if 'fit' not in rec:
        return ''
    zoom, x, y = rec['fit'].split()
    return f' transform="translate({x} {y}) scale({zoom})"'


def lids(svg, inner):
    """closed eyes: eyelids in the paint of the form below them, and a lash line"""
    at = svg.index('id="skull"')
    tag = svg[svg.rindex('<path', 0, at + 1) :]
    tag = tag[: tag.index('/>')]
    fill, outline = re.search(r'fill="([^"]+)"', tag)[1], re.search(r' d="([^"]+)"', tag)[1]
    defs = ''
    if fill.startswith('url'):
        x0, y0, x1, y1 = bbox(outline)
        found = re.search(
            rf'<radialGradient id="{fill[5:-1]}" cx="([\d.]+)" cy="([\d.]+)" r="([\d.]+)">(.*?)</radialGradient>',
            svg,
        )
        defs = (
            f'<defs><radialGradient id="lid" gradientUnits="userSpaceOnUse" cx="{found[1]}" cy="{found[2]}"'
            f' r="{found[3]}" '
            f'gradientTransform="matrix({x1 - x0:.1f} 0 0 {y1 - y0:.1f} {x0:.1f}'
            f' {y0:.1f})">{found[4]}</radialGradient></defs>\n'
        )
        fill = 'url(#lid)'
    out = ''
    for eye in re.finditer(
        r'<use xlink:href="#eye" transform="translate\(([-\d.]+) ([-\d.]+)\)(?: scale\(([-\d.]+)(?: ([-\d.]+))?\))?"',
        svg,
    ):
        x, y, sx = float(eye[1]), float(eye[2]), abs(float(eye[3] or 1))
        sy = abs(float(eye[4] or eye[3] or 1))
        out += (
            f'<ellipse cx="{num(x)}" cy="{num(y)}" rx="{num(14 * sx + 1)}" ry="{num(18 * sy + 1)}" fill="{fill}"/>\n'
            f'<path fill="none" stroke="{inner}" stroke-width="{num(4.6 * (sx + sy) / 2 + .4)}" stroke-linecap="round" '
            f'd="M{num(x - 12 * sx)} {num(y + 3 * sy)}'
            f'C{num(x - 7 * sx)} {num(y + 12 * sy)} {num(x + 7 * sx)} {num(y + 12 * sy)} {num(x + 12 * sx)} {num(y + 3 * sy)}"/>\n'
        )
    return defs, out


def pictures(name, rec, svg):
    """the four pictures of a finished drawing. They face left, because the program mirrors creatures on the left side"""
    low = name.lower()
    defs = svg[svg.index('<defs>') : svg.index('<!-- 4')]
    outer, inner = rec['line'].split()

    def save(kind, w, h, content):
        write(f'content/tamlings/{low}_{kind}', HEAD.format(w, h) + content + '</svg>\n')

    def forms(heavy, fine):
        return (
            f' <use xlink:href="#forms" stroke="{outer}" stroke-width="{heavy}"/>\n '
            f'<use xlink:href="#forms" stroke="{inner}" stroke-width="{fine}"/>\n'
        )

    save('back', 260, 260, f'{defs}<g transform="matrix(-1 0 0 1 260 0)">\n{forms(10, 3.2)}</g>\n')
    lid_paint, closed = lids(svg, inner)
    save(
        'eyes',
        260,
        260,
        f'{lid_paint}<g transform="matrix(-1 0 0 1 260 0)">\n<g{fit(rec)}>\n{closed}</g>\n</g>\n',
    )
    size = {1: 76, 2: 88, 3: 100}[int(rec['stage'])]
    zoom = size / 260
    save(
        'house',
        size,
        size,
        f'{defs}<g transform="matrix({-zoom:.4f} 0 0 {zoom:.4f} {size}'
        f' {size * .008:.1f})">\n{forms(13, 3.6)}</g>\n',
    )
    scale, cx, cy = rec['avatar'].split()
    light, base = tile(rec['element'])
    head = defs[: defs.index(' <!-- 3')] + re.search(r'  <g id="head">.*?\n  </g>\n', defs, re.S)[0]
    at = f'translate(25 25) scale({scale}) translate({-float(cx):g} {-float(cy):g})'
    save(
        'avatar',
        50,
        50,
        f'''{head.replace('<defs>', f"""<defs>
 <radialGradient id="tile" cx=".4" cy=".3" r=".75"><stop offset="0" stop-color="{light}"/><stop offset="1" stop-color="{base}"/></radialGradient>
 <clipPath id="inside"><rect x="2" y="2" width="46" height="46" rx="7"/></clipPath>""")}</defs>
<rect width="50" height="50" rx="9" fill="#12263A"/>
<rect x="2" y="2" width="46" height="46" rx="7" fill="url(#tile)"/>
<rect x="2.75" y="2.75" width="44.5" height="44.5" rx="6.2" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="1.5"/>
<g clip-path="url(#inside)" stroke-linejoin="round" stroke-linecap="round">
 <use xlink:href="#head" transform="{at}" stroke="{outer}" stroke-width="13"/>
 <use xlink:href="#head" transform="{at}" stroke="{inner}" stroke-width="3.6"/>
</g>
<path fill="#12263A" fill-rule="evenodd" d="M9 0H41A9 9 0 0 1 50 9V41A9 9 0 0 1 41 50H9A9 9 0 0 1 0 41V9A9 9 0 0 1 9 0ZM9 2A7 7 0 0 0 2 9V41A7 7 0 0 0 9 48H41A7 7 0 0 0 48 41V9A7 7 0 0 0 41 2Z"/>
''',
    )


def dark(name, rec, svg):
    """what pictures() needs for the rare dark one: the same drawing in violet, with shining eyes"""

    def night(colour):
        red, green, blue = rgb('#FFFFFF' if colour == '#fff' else colour)
        # Green mixed with violet would be grey; it becomes blue first.
        return mix(f'#{red:02X}{green:02X}{max(blue, round(.95 * green)):02X}', '#3C0FA0', 0.48)

    before, eye, after = re.split(r'(<g id="eye".*?</g>)', svg, flags=re.S)
    before, after = (
        re.sub(r'(?<=")#(?:fff|[0-9A-Fa-f]{6})(?=")', lambda colour: night(colour[0]), part)
        for part in (before, after)
    )
    eye = EYE.format('#1A0F2E', '#E8407E', '#FFC2D6')
    line = ' '.join(night(colour) for colour in rec['line'].split())
    return f'{name}_dark', {**rec, 'line': line}, before + eye + after


def tile(element):
    """a pair of elements: light of the first, base of the second"""
    first, *second = element.split('/')
    return (
        (TILE[first][0], TILE[first][1])
        if not second
        else (mix(TILE[first][0], TILE[first][1], 0.45), TILE[second[0]][1])
    )


FINISHED = {
    'Breezle': ('Wind', '.27 138 88'),
    'Cinderam': ('Fire', '.26 134 86'),
    'Grubble': ('Earth', '.26 144 92'),
    'Mossnout': ('Nature', '.28 156 116'),
    'Narlet': ('Water', '.26 138 98'),
}


def main(wanted):
    for path in sorted(glob.glob(f'{TOOLS}/tamlings/*.txt')):
        if wanted and os.path.basename(path)[:-4] not in wanted:
            continue
        try:
            rec, svg = master(read(path))
        except Exception as why:
            stop(why)
        pictures(rec['name'], rec, svg)
        pictures(*dark(rec['name'], rec, svg))
    for name, (element, avatar) in FINISHED.items():
        if wanted and name.lower() not in wanted:
            continue
        svg = open(f'{TOOLS}/tamlings/{name.lower()}.svg').read()
        line = re.findall(r'href="#forms" stroke="(#\w+)"', svg)
        rec = {'element': element, 'avatar': avatar, 'stage': '1', 'line': ' '.join(line)}
        pictures(name, rec, svg)
        pictures(*dark(name, rec, svg))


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
    edge"""
    for name, (width, height) in BOSSES.items():
        if wanted and name not in wanted:
            continue
        rec, svg = master(read(f'{TOOLS}/bosses/{name}.txt'))
        pictures(f'{name}_elementum', {**rec, 'avatar': '.26 138 92'}, svg)
        defs, (outer, inner) = svg[svg.index('<defs>') : svg.index('<!-- 4')], rec['line'].split()
        zoom = 1.55
        uses = (
            f' <use xlink:href="#forms" stroke="{outer}" stroke-width="9"/>\n '
            f'<use xlink:href="#forms" stroke="{inner}" stroke-width="2.8"/>\n'
        )
        write(
            f'content/tamlings/{name}_elementum_back',
            HEAD.format(width, height)
            + f'{defs}<g transform="matrix({-zoom} 0 0 {zoom} {width / 2 + 130 * zoom:g}'
            f' {height - 260 * zoom:g})">\n{uses}</g>\n</svg>\n',
        )
        os.remove(f'{OUT}/content/tamlings/{name}_elementum_eyes.svg')


if __name__ == '__main__':
    names = [w.lower() for w in sys.argv[1:]]
    main(names)
    bosses(names)
