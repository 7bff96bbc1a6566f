#!/usr/bin/env python3
"""Draws the things of the world. Each file in things/*.txt holds several:   == NAME WIDTH HEIGHT X Y [leaf]
X Y is the point that stands on the ground (the middle of the thing's footprint): the sprite record's reg_x, reg_y.
Besides the forms of draw.py there are:
 box MAT X Y A B H            a block: front lower corner at X Y, A px to the left, B px to the right, H px high
 house WALL ROOF X Y A B H R  walls with a gable roof, R px high, the gable on the right side (A, B, H as in box);  house2 =
 gable left
 left X Y / right X Y / end   what stands between is drawn flat on a left or right wall; X Y = where its 0,0 lies
 paint ID LIGHT BASE SHADE    for this thing alone;  shift X Y: all forms lie that much further to the right and down
usage: world.py [name ...]      writes the pictures, and all points to build/drawn/points.json"""
import json, sys
from draw import *

PAINT = {
    k: v.split()
    for k, v in {
        'leaf': '#A6E468 #62BC4C #3C9447 #2F7F44',
        'leafB': '#6CC052 #43A049 #2C7C45 #256E41',
        'needle': '#7CD08A #3FA371 #2A7C62 #226A58',
        'wood': '#C9935F #9C673F #6E452F',
        'plank': '#F2D2A2 #D3A06C #A87048',
        'stone': '#E4EDF0 #B3C4CE #8398A8 #71869A',
        'gold': '#FFF0A8 #FFC734 #E8922A',
        'red': '#FF9C8E #F2504E #B92C42',
        'blue': '#8FD8FF #3FA0E6 #2A70BE',
        'teal': '#8FEFE0 #2FB8B4 #1F8692',
        'violet': '#DDB8FF #A06CE0 #6E44AE',
        'pink': '#FFD3E2 #FF8FB4 #D2588A',
        'green': '#B9E87A #6DBB48 #418F42',
        'orange': '#FFC98A #FF9636 #D0662A',
        'white': '#FFFFFF #F2F6F4 #C4D2D8',
        'cream': '#FFFBEA #FFF1CF #DDBF92',
        'iron': '#9AA6BC #66728C #454F6A',
        'dark': '#6E7690 #4A5070 #343A58',
        'gem': '#C9FFF4 #4FDCCB #2398A4',
        'cap': '#FF9478 #EE5A4C #C23C44',
        'cloth': '#FFFFFF #FFF3DC #E2C8A0',
        'clay': '#F2A878 #D2744A #A24F38',
        'cave': '#A79CC4 #7A6EA0 #564C7C #4A4170',
        'water': '#C6F1FF #4DB8EA #2A8CCB',
    }.items()
}
FLAT = {  # straight paints
    'wallL': '<linearGradient id="wallL" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#E8CFA4"/>'
    '<stop offset=".2" stop-color="#FFF1CF"/><stop offset="1" stop-color="#FBE2B4"/></linearGradient>',
    'wallR': '<linearGradient id="wallR" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#D9B98C"/>'
    '<stop offset="1" stop-color="#CFA87A"/></linearGradient>',
    'glass': '<linearGradient id="glass" x1="0" y1="0" x2="1" y2="1"><stop offset=".45" stop-color="#B9F0FF"/>'
    '<stop offset=".47" stop-color="#62C3E6"/></linearGradient>',
    'lamp': '<radialGradient id="lamp"><stop offset="0" stop-color="#FFFDF0"/>'
    '<stop offset="1" stop-color="#FFD25A"/></radialGradient>',
    'flame': '<linearGradient id="flame" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#FF7A2A"/>'
    '<stop offset="1" stop-color="#FFC23A"/></linearGradient>',
    'dusk': '<linearGradient id="dusk" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#2A2350"/>'
    '<stop offset="1" stop-color="#4A3C80"/></linearGradient>',
}
MAT = {  # top, left wall, right wall
    'plaster': ('#FFF6DE', '#FFF1CF', '#D9B98C'),
    'stone': ('#DDE6EA', '#B9C6CE', '#8F9FAD'),
    'plank': ('#F2D2A2', '#DBAA76', '#B27B50'),
    'wood': ('#C9935F', '#A87048', '#7E5238'),
    'white': ('#FFFFFF', '#F6F8F6', '#CBD8DE'),
    'red': ('#FF9C8E', '#EE5A4C', '#B9383E'),
    'teal': ('#8FEFE0', '#37B8B2', '#238A94'),
    'blue': ('#9BDDFF', '#4BA6E4', '#2F78BC'),
    'violet': ('#DDB8FF', '#A578DE', '#7850B4'),
    'gold': ('#FFF0A8', '#FFCB48', '#DE9430'),
    'green': ('#A6E468', '#6DB84C', '#469048'),
    'dark': ('#7C86A4', '#566084', '#3E4668'),
    'cave': ('#8F84B4', '#6E6396', '#51487A'),
    'ruin': ('#E2DCCB', '#BFB7A6', '#95907F'),
    'sand': ('#FFF0C6', '#EBCF9A', '#CFA96F'),
    'turf': ('#88CC60', '#BA8456', '#8F5F40'),
    'cliff': ('#88CC60', '#C9BBA4', '#9C8E80'),
    'thatch': ('#FFE79E', '#F0C868', '#C6963E'),
}
ROOF = {
    'red': ('roofR', '#FF9C74 #EE6A4E #D04E44', '#C24A40', '#FFC3A0', '#B5433F'),
    'blue': ('roofB', '#7CC4F4 #3F8FD8 #2F70B8', '#2C66A8', '#BFE6FF', '#28589A'),
    'green': ('roofG', '#8EDCA0 #3FAE7C #2F8C68', '#2A7C5E', '#CFF8D4', '#256E56'),
    'violet': ('roofV', '#C9A2F4 #8F62CC #7049AA', '#66409E', '#ECD6FF', '#583688'),
    'thatch': ('roofT', '#FFE79E #EFC25C #CC9838', '#C08E38', '#FFF6CE', '#A87628'),
    'pink': ('roofP', '#FFC2D6 #F4809E #D25C80', '#C8527A', '#FFE4EE', '#B0446A'),
    'slate': ('roofS', '#A9B8CC #6E80A0 #566686', '#4C5C7C', '#DCE6F0', '#42506E'),
    'orange': ('roofO', '#FFCB7A #F59A3A #D4762C', '#C46A28', '#FFE8B8', '#AA5824'),
}
PART = {
    'star': 'M0 -10L2.6 -3.4L9.6 -3L4.2 1.4L6 8.2L0 4.4L-6 8.2L-4.2 1.4L-9.6 -3L-2.6 -3.4Z',
    'heart': 'M0 9C-8 4 -10 0 -10 -3C-10 -9 -2 -10 0 -5C2 -10 10 -9 10 -3C10 0 8 4 0 9Z',
    'gem': 'M-6 -8H6L11 -2L0 10L-11 -2Z',
    'drop': 'M0 -12C4 -6 8 -1 8 4C8 9 4 12 0 12C-4 12 -8 9 -8 4C-8 -1 -4 -6 0 -12Z',
    'flame': 'M-9 6C-20 -4 -15 -15 -9 -21C-9 -16 -7 -13 -3 -13C-5 -22 0 -30 6 -34C5 -26 9 -22 12 -17C16 -9 13 1 7 7Z',
    'leaf': 'M0 3C-12 -3 -15 -18 -6 -33C8 -26 12 -9 3 3Z',
    'paw': 'M0 0C4 0 7 4 7 7C7 10 4 9.6 0 9.6C-4 9.6 -7 10 -7 7C-7 4 -4 0 0 0Z'
    'M-10 0a2.6 3.4 0 1 0 5.2 0a2.6 3.4 0 1 0 -5.2 0ZM-5.4 -5a2.6 3.6 0 1 0 5.2 0a2.6 3.6 0 1 0 -5.2 0Z'
    'M.4 -5a2.6 3.6 0 1 0 5.2 0a2.6 3.6 0 1 0 -5.2 0ZM5 0a2.6 3.4 0 1 0 5.2 0a2.6 3.4 0 1 0 -5.2 0Z',
    'crystal': 'M-8 5L-9 -10L-1 -24L8 -12L7 5Z',
    'spark': 'M0 -8L2 -2L8 0L2 2L0 8L-2 2L-8 0L-2 -2Z',
    'shell': 'M-9 6C-12 -4 -6 -11 0 -11C6 -11 12 -4 9 6C4 9 -4 9 -9 6Z',
}


def pts(*p):
    return 'M' + 'L'.join(f'{num(x)} {num(y)}' for x, y in p) + 'Z'


def box(mat, x, y, left, right, high):
    top, left_wall, right_wall = MAT[mat]
    return (
        f'<path fill="{left_wall}"'
        f' d="{pts((x, y), (x - left, y - left / 2), (x - left, y - left / 2 - high), (x, y - high))}"/>'
        f'<path fill="{right_wall}"'
        f' d="{pts((x, y), (x + right, y - right / 2), (x + right, y - right / 2 - high), (x, y - high))}"/>'
        f'<path fill="{top}"'
        f' d="{pts((x, y - high), (x - left, y - left / 2 - high), (x - left + right, y - (left + right) / 2 - high), (x + right, y - right / 2 - high))}"/>'
    )


def house(wall, roof, x, y, a, b, h, r, over=12, gable=9):
    """one slope of the roof faces the lower left; the gable wall is on the right"""
    _, l, rr = MAT[wall]
    if wall == 'plaster':
        l, rr = 'url(#wallL)', 'url(#wallR)'
    rid, _, dark, light, fascia = ROOF[roof]
    top = (x + b / 2, y - b / 4 - h - r)
    o = (
        f'<path fill="{l}" d="{pts((x, y), (x - a, y - a / 2), (x - a, y - a / 2 - h), (x, y - h))}"/>'
        f'<path fill="{rr}" d="{pts((x, y), (x, y - h), top, (x + b, y - b / 2 - h), (x + b, y - b / 2))}"/>'
        f'<path fill="#A9B8C2" d="{pts((x, y), (x - a, y - a / 2), (x - a, y - a / 2 - 9), (x, y - 9))}"/>'
        f'<path fill="#8193A2" d="{pts((x, y), (x + b, y - b / 2), (x + b, y - b / 2 - 9), (x, y - 9))}"/>\n'
    )
    s = r / (b / 2)  # fall of the roof on each px outwards
    p = (top[0] + gable, top[1] + gable / 2)  # ridge, front end
    q = (top[0] - a - gable, top[1] - (a + gable) / 2)  # ridge, back end
    e = (x - over + gable, y - h + over / 2 + over * s + gable / 2)  # eaves, front end
    f = (x - over - a - gable, y - h + over / 2 + over * s - (a + gable) / 2)  # eaves, back end
    g = (x + b + over + gable, y - b / 2 - h - over / 2 + over * s + gable / 2)  # eaves of the far slope
    roofing = (
        f'<path fill="{fascia}" d="{pts(p, e, (e[0], e[1] + 11), (p[0], p[1] + 15), (g[0], g[1] + 12), g)}"/>'
        f'<path fill="url(#{rid})" d="{pts(p, q, f, e)}"/>'
    )

    def at(u, v):
        return q[0] + (p[0] - q[0]) * u + (f[0] - q[0]) * v, q[1] + (p[1] - q[1]) * u + (f[1] - q[1]) * v

    rows = max(3, round(r / 15))
    cols = max(3, round((a + 2 * gable) / 31))
    d = ''.join(
        'M{} {}L{} {}'.format(*map(num, (*at(0.01, k / rows), *at(0.99, k / rows)))) for k in range(1, rows)
    )
    if roof != 'thatch':
        d += ''.join(
            'M{} {}L{} {}'.format(
                *map(
                    num,
                    (
                        *at((c + (k % 2) / 2) / cols, (k + 0.05) / rows),
                        *at((c + (k % 2) / 2) / cols, (k + 0.95) / rows),
                    ),
                )
            )
            for k in range(rows)
            for c in range(0 if k % 2 else 1, cols)
        )
    roofing += f'<path fill="none" stroke="{dark}" stroke-width="2.1" d="{d}"/>'
    roofing += '<path fill="none" stroke="{}" stroke-width="3.4" d="M{} {}L{} {}"/>'.format(
        light, *map(num, (*at(0.04, 0.06), *at(0.94, 0.06)))
    )
    return o, roofing


def thing(head, lines):
    name, width, height, foot_x, foot_y, *more = head.split()
    width, height, foot_x, foot_y = (float(value) for value in (width, height, foot_x, foot_y))
    own, out, roofs, shift = '', '', [], ''
    for line in each(lines):
        word, *words = line.split()
        if word == 'paint':
            own += radial(words[0], *words[1:])
        elif word == 'shift':
            shift = f' transform="translate({words[0]} {words[1]})"'
        elif word == 'box':
            out += box(words[0], *map(float, words[1:])) + '\n'
        elif word in ('house', 'house2'):
            walls, top = house(*words[:2], *map(float, words[2:]))
            out += walls
            roofs.append(top)
        elif word == 'roof':
            out += roofs.pop() + '\n'
        elif word == 'left':
            out += f'<g transform="matrix(1 .5 0 1 {words[0]} {words[1]})">\n'
        elif word == 'right':
            out += f'<g transform="matrix(1 -.5 0 1 {words[0]} {words[1]})">\n'
        elif word == 'end':
            out += '</g>\n'
        else:
            out += form(line, PART) + '\n'
    out += ''.join(roofs)
    defs = own
    for paint in dict.fromkeys(re.findall(r'url\(#(\w+)\)', out)):
        if f'id="{paint}"' in own:
            continue
        if paint in PAINT:
            defs += radial(paint, *PAINT[paint])
        elif paint in FLAT:
            defs += ' ' + FLAT[paint] + '\n'
        else:
            roof = {value[0]: value for value in ROOF.values()}.get(paint) or unknown(paint, lines)
            defs += radial(paint, *roof[1].split(), edge=0.86, radius=1.1)
    heavy, fine = ('#17343A', '#245F3E') if 'leaf' in more else ('#1C3040', '#5E3A30')
    if 'cold' in more:
        fine = '#4C6072'
    wide = 5 if width > 120 else 4.4 if width > 30 else 3.8
    svg = f'''<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 {width:g} {height:g}" width="{width:g}" height="{height:g}">
<defs>
{defs} <g id="forms"{shift} stroke-linejoin="round" stroke-linecap="round">
{out} </g>
</defs>
<use xlink:href="#forms" stroke="{heavy}" stroke-width="{wide}"/>
<use xlink:href="#forms" stroke="{fine}" stroke-width="{1.8 if width > 120 else 1.5}"/>
</svg>
'''
    return name, [int(foot_x), int(foot_y)], svg


# things that exist as finished drawings only
FINISHED = {
    'WorldHouse': [116, 194],
    'WorldFence': [24, 43],
    'WorldShadow': [27, 11],
    'WorldTree': [52, 123],
    'WorldPine': [42, 127],
    'WorldRock': [32, 45],
    'WorldSign': [23, 47],
    'WorldBushBerries': [34, 49],
    'WorldBushEmpty': [34, 49],
}


def main(wanted):
    points = json.load(open(f'{OUT}/points.json')) if wanted else dict(FINISHED)
    for path in sorted(glob.glob(f'{TOOLS}/things/*.txt')):
        for head, lines in blocks(path):
            name = head.split()[0]
            if wanted and name not in wanted:
                continue
            try:
                name, rec, svg = thing(head, lines)
            except Exception as why:
                stop(why)
            write(name, svg)
            points[name] = rec
    write('./points.json', json.dumps(points, indent=0, sort_keys=True))


if __name__ == '__main__':
    main(sys.argv[1:])
