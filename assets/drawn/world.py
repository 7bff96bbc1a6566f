#!/usr/bin/env python3
"""Draws the things of the world. Each file in things/*.txt holds several:   == NAME WIDTH HEIGHT X Y [leaf|cold]
X Y is the point that stands on the ground (the middle of the thing's footprint): the sprite record's reg_x, reg_y.
leaf, cold: the inner lines are green, or grey, instead of brown.

Besides the forms of draw.py there are:
 box MATERIAL X Y A B H       a block: front lower corner at X Y, A px to the left, B px to the right, H px high
 house WALL ROOF X Y A B H R [OVER [GABLE]]
                              walls with a gable roof, R px high, the gable on the right side (A, B, H as in box).
                              The roof sticks out OVER px at the eaves, and GABLE px at its ends
 roof                         draws the house's roof here; without it, the roof lies above everything
 left X Y / right X Y / end   what stands between is drawn flat on a left or right wall; X Y = where its 0,0 lies
 paint ID LIGHT BASE SHADE    for this thing alone
 shift X Y                    all forms lie that much further to the right and down

usage: world.py [name ...]      writes the pictures, and all points to build/drawn/points.json"""
import glob, json, re, sys
from draw import OUT, TOOLS, form, num, page, radial, write
from paints import FLAT, MATERIAL, PAINT, PART, ROOF
from texts import blocks, each, stop, unknown


def straight(start, end):
    """path data of a straight line"""
    return f'M{num(start[0])} {num(start[1])}L{num(end[0])} {num(end[1])}'


def face(fill, *corners):
    """a plain face with straight edges"""
    return f'<path fill="{fill}" d="M' + 'L'.join(f'{num(x)} {num(y)}' for x, y in corners) + 'Z"/>'


def up(point, height):
    """a point so many px higher"""
    return point[0], point[1] - height


def wall(fill, start, end, height):
    """an upright face above the line from start to end"""
    return face(fill, start, end, up(end, height), up(start, height))


def box(material, x, y, left, right, high):
    """a block; all its lower edges go 2 px across for 1 px up"""
    top, left_wall, right_wall = MATERIAL[material]
    front = x, y
    left_corner = x - left, y - left / 2
    right_corner = x + right, y - right / 2
    back_corner = x - left + right, y - (left + right) / 2
    return (
        wall(left_wall, front, left_corner, high)
        + wall(right_wall, front, right_corner, high)
        + face(top, *[up(corner, high) for corner in (front, left_corner, back_corner, right_corner)])
    )


def joints(slope, rows, columns):
    """the lines between the tiles of a roof; without columns only those from end to end, as of thatch"""
    lines = ''.join(straight(slope(0.01, row / rows), slope(0.99, row / rows)) for row in range(1, rows))
    for row in range(rows):
        shift = row % 2 / 2  # every other row of tiles lies half a tile further
        for column in range(0 if shift else 1, columns):
            along = (column + shift) / columns
            lines += straight(slope(along, (row + 0.05) / rows), slope(along, (row + 0.95) / rows))
    return lines


def house(material, roof, x, y, left, right, high, rise, over=12, gable=9):
    """the walls, and the roof, which is drawn later: one slope faces the lower left; the gable wall is on the right"""
    _, left_wall, right_wall = MATERIAL[material]
    if material == 'plaster':
        left_wall, right_wall = 'url(#wallL)', 'url(#wallR)'
    front = x, y
    left_corner = x - left, y - left / 2
    right_corner = x + right, y - right / 2
    top = x + right / 2, y - right / 4 - high - rise
    walls = (
        wall(left_wall, front, left_corner, high)
        + face(right_wall, front, up(front, high), top, up(right_corner, high), right_corner)
        # the stone at the foot of the walls
        + wall('#A9B8C2', front, left_corner, 9)
        + wall('#8193A2', front, right_corner, 9)
        + '\n'
    )

    drop = over / 2 + over * rise / (right / 2)  # how far the eaves hang below the upper edge of the wall
    ridge_front = top[0] + gable, top[1] + gable / 2
    ridge_back = top[0] - left - gable, top[1] - (left + gable) / 2
    eaves_front = x - over + gable, y - high + drop + gable / 2
    eaves_back = x - over - left - gable, y - high + drop - (left + gable) / 2
    far_eaves = x + right + over + gable, y - right / 2 - high + drop - over + gable / 2
    paint, _, dark, light, board = ROOF[roof]
    # the board below the gable follows the roof's edge, and comes back 11 to 15 px lower
    lower_edge = up(eaves_front, -11), up(ridge_front, -15), up(far_eaves, -12)
    roofing = face(board, ridge_front, eaves_front, *lower_edge, far_eaves)
    roofing += face(f'url(#{paint})', ridge_front, ridge_back, eaves_back, eaves_front)

    def slope(along, down):
        """a point on the roof: along the ridge, 0 back to 1 front; down to the eaves, 0 to 1"""
        return tuple(
            ridge_back[axis]
            + (ridge_front[axis] - ridge_back[axis]) * along
            + (eaves_back[axis] - ridge_back[axis]) * down
            for axis in (0, 1)
        )

    rows = max(3, round(rise / 15))
    columns = 0 if roof == 'thatch' else max(3, round((left + 2 * gable) / 31))
    shine = straight(slope(0.04, 0.06), slope(0.94, 0.06))
    roofing += f'<path fill="none" stroke="{dark}" stroke-width="2.1" d="{joints(slope, rows, columns)}"/>'
    roofing += f'<path fill="none" stroke="{light}" stroke-width="3.4" d="{shine}"/>'
    return walls, roofing


def definition(paint, lines):
    """the SVG of a paint from paints.py"""
    if paint in PAINT:
        return radial(paint, *PAINT[paint].split())
    if paint in FLAT:
        return FLAT[paint]
    for name, colours, *_ in ROOF.values():
        if name == paint:
            return radial(name, *colours.split(), edge=0.86, radius=1.1)
    unknown(paint, lines)


def thing(head, lines):
    """what a text describes -> name, the point on the ground, SVG"""
    name, width, height, foot_x, foot_y, *looks = head.split()
    paints, forms, roofs, shift = '', '', [], ''
    for line in each(lines):
        word, *words = line.split()
        if word == 'paint':
            paints += radial(*words)
        elif word == 'shift':
            shift = f' transform="translate({words[0]} {words[1]})"'
        elif word == 'box':
            forms += box(words[0], *map(float, words[1:])) + '\n'
        elif word == 'house':
            walls, roof = house(*words[:2], *map(float, words[2:]))
            forms += walls
            roofs.append(roof)
        elif word == 'roof':
            forms += roofs.pop() + '\n'
        elif word == 'left':
            forms += f'<g transform="matrix(1 .5 0 1 {words[0]} {words[1]})">\n'
        elif word == 'right':
            forms += f'<g transform="matrix(1 -.5 0 1 {words[0]} {words[1]})">\n'
        elif word == 'end':
            forms += '</g>\n'
        else:
            forms += form(line, PART) + '\n'
    forms += ''.join(roofs)
    for paint in dict.fromkeys(re.findall(r'url\(#(\w+)\)', forms)):
        if f'id="{paint}"' not in paints:
            paints += definition(paint, lines)

    # the forms twice: heavy outline, then fine inner lines; larger things have wider ones
    outline, inner = '#1C3040', '#5E3A30'
    if 'leaf' in looks:
        outline, inner = '#17343A', '#245F3E'
    if 'cold' in looks:
        inner = '#4C6072'
    outline_width, inner_width = 3.8, 1.5
    if float(width) > 30:
        outline_width = 4.4
    if float(width) > 120:
        outline_width, inner_width = 5, 1.8
    svg = page(
        width,
        height,
        f'''<defs>
{paints} <g id="forms"{shift} stroke-linejoin="round" stroke-linecap="round">
{forms} </g>
</defs>
<use xlink:href="#forms" stroke="{outline}" stroke-width="{outline_width}"/>
<use xlink:href="#forms" stroke="{inner}" stroke-width="{inner_width}"/>
''',
    )
    return name, [int(foot_x), int(foot_y)], svg


# the points on the ground of things that are finished drawings, in content/world/things/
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
            if wanted and head.split()[0] not in wanted:
                continue
            try:
                name, foot, svg = thing(head, lines)
            except Exception as why:
                stop(why)
            write(name, svg)
            points[name] = foot
    write('./points.json', json.dumps(points, indent=0, sort_keys=True))


if __name__ == '__main__':
    main(sys.argv[1:])
