"""Small helpers for drawing in SVG: smooth outlines from a few points, and paints with one hard shadow edge.

FORMS, one a line:
 PAINT POINTS|PATH                     a closed form; PAINT- = a marking without line, PAINT=3 = a line of its own width,
                                       PAINT* = its outlines are shaded one by one
 stroke WIDTH COLOUR POINTS|PATH       an open line
 burst PAINT X Y INNER OUTER FROM TO N [BULGE [STEP]]
                                       N points round X Y between two angles, each STEP longer than the one before
 oval PAINT X Y RX RY [TURN]
 part NAME PAINT X Y [TURN SX SY]      a ready form
 <...>                                 anything else, as it stands
 # and a blank: a remark, also behind a form
POINTS are 'x,y x,y!': a smooth line through them, '!' marks a corner, '|' begins another outline"""
import math, os, re

TOOLS = os.path.dirname(os.path.abspath(__file__))
OUT = os.path.join(TOOLS, '..', '..', 'build', 'drawn')
# the folders of pictures, by the beginning of their names
HOME = {
    'ASSET_WORLD': 'ui/world',
    'Tile': 'content/world/tiles',
    'Parallax': 'content/world/sky',
    'World': 'content/world/things',
    'obstruction': 'content/world/misc',
}


def write(name, svg):
    """saves a picture; a name without a folder goes into its usual one"""
    if '/' not in name:
        folder = next(folder for beginning, folder in HOME.items() if name.startswith(beginning))
        name = f'{folder}/{name}'
    if not name.endswith('.json'):
        name += '.svg'
    path = os.path.join(OUT, name)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    open(path, 'w').write(svg)


def page(width, height, content, links=True):
    """a whole SVG file; links: it may use a form again by its name (xlink:href)"""
    xlink = ' xmlns:xlink="http://www.w3.org/1999/xlink"' if links else ''
    return (
        f'<svg xmlns="http://www.w3.org/2000/svg"{xlink} viewBox="0 0 {width} {height}" width="{width}"'
        f' height="{height}">\n{content}</svg>\n'
    )


# ------------------------------------------------------------------ numbers
def num(value):
    """a place in a picture: to a tenth of a pixel"""
    text = f'{value:.1f}'.removesuffix('.0')
    return '0' if text == '-0' else text


def share(value):
    """a share, such as an opacity or a zoom: three decimals, without the zero before the point"""
    text = f'{value:.3f}'.rstrip('0').rstrip('.')
    return text.removeprefix('0') if text.startswith('0.') else text or '0'


def table(text):
    """rows of numbers and words, parted by commas: '10 20 .5 gem, 30 40 1 gold' -> [(10, 20, 0.5, 'gem'), ...]"""

    def value(word):
        if re.fullmatch(r'-?\d+', word):
            return int(word)
        return float(word) if re.fullmatch(r'-?\d*\.\d+', word) else word

    return [tuple(value(word) for word in row.split()) for row in text.split(',')]


def polar(radius, angle, x=0, y=0):
    """the point at this distance and angle (degrees, clockwise from the right) from x, y"""
    return x + radius * math.cos(math.radians(angle)), y + radius * math.sin(math.radians(angle))


# ------------------------------------------------------------------ outlines
def points(text):
    """'10,20 30,40! ...' -> [(x, y, corner)]; '!' marks a corner"""
    found = []
    for word in text.split():
        x, y = word.rstrip('!').split(',')
        found.append((float(x), float(y), word.endswith('!')))
    return found


def direction(before, point, after):
    """where a smooth line heads at a point: dx, dy, together 1 long"""
    length1 = math.dist(before[:2], point[:2]) or 1
    length2 = math.dist(point[:2], after[:2]) or 1
    # each side counts by the length of the other one, which keeps round forms round
    dx = (point[0] - before[0]) / length1 * length2 + (after[0] - point[0]) / length2 * length1
    dy = (point[1] - before[1]) / length1 * length2 + (after[1] - point[1]) / length2 * length1
    length = math.hypot(dx, dy) or 1
    return dx / length, dy / length


def curve(start, end, heading1, heading2, pull):
    """path data from one point to the next. A heading is None at a corner"""
    if heading1 is None and heading2 is None:
        return f'L{num(end[0])} {num(end[1])}'
    swing = math.dist(start[:2], end[:2])
    handle1 = handle2 = None
    if heading1:
        handle1 = start[0] + heading1[0] * swing * pull, start[1] + heading1[1] * swing * pull
    if heading2:
        handle2 = end[0] - heading2[0] * swing * pull, end[1] - heading2[1] * swing * pull
    # a corner looks towards the handle on the other side
    if not handle1:
        handle1 = start[0] + (handle2[0] - start[0]) * 0.4, start[1] + (handle2[1] - start[1]) * 0.4
    if not handle2:
        handle2 = end[0] + (handle1[0] - end[0]) * 0.4, end[1] + (handle1[1] - end[1]) * 0.4
    return 'C' + ' '.join(num(value) for value in (*handle1, *handle2, *end[:2]))


def smooth(line, closed=True, pull=0.36):
    """path data of a smooth line through points: a text as in FORMS, or a list of (x, y, corner)"""
    if isinstance(line, str):
        line = points(line)
    count = len(line)
    headings = []
    for k, point in enumerate(line):
        is_end = not closed and k in (0, count - 1)
        is_corner = point[2]
        before, after = line[k - 1], line[(k + 1) % count]
        headings.append(None if is_end or is_corner else direction(before, point, after))
    path = f'M{num(line[0][0])} {num(line[0][1])}'
    for k in range(count if closed else count - 1):
        following = (k + 1) % count
        path += curve(line[k], line[following], headings[k], headings[following], pull)
    return path + ('Z' if closed else '')


def data(outline, closed=True):
    """path data from path data (begins with M) or from points; several outlines are parted by '|'"""
    if outline.lstrip().startswith('M'):
        return outline
    return ''.join(smooth(part, closed) for part in outline.split('|'))


def burst(x, y, inner, outer, first, last, count, bulge=0.12, step=0):
    """path data of the form "burst": points like petals, between two angles"""
    path = f'M{num(x)} {num(y)}L' + ' '.join(map(num, polar(inner, first, x, y)))
    wide = (last - first) / count
    for k in range(int(count)):
        left, right = first + k * wide, first + (k + 1) * wide
        tip = outer + k * step
        middle = (inner + tip) / 2
        side = wide * (0.25 - bulge)
        upwards = *polar(middle, left + side, x, y), *polar(tip, left + wide / 2, x, y)
        downwards = *polar(middle, right - side, x, y), *polar(inner, right, x, y)
        path += 'Q' + ' '.join(map(num, upwards)) + 'Q' + ' '.join(map(num, downwards))
    return path + 'Z'


# ------------------------------------------------------------------ forms
def paint(word):
    """'fur', 'fur-', '#fff=3' -> attributes"""
    name, marking, width = re.fullmatch(r'([#\w.]+?)(-)?(?:=([\d.]+))?', word).groups()
    is_colour = name[0] == '#' or name == 'none'
    attributes = f'fill="{name}"' if is_colour else f'fill="url(#{name})"'
    if marking:
        attributes += ' stroke="none"'
    if width:
        attributes += f' stroke-width="{width}"'
    return attributes


def place(x, y, turn=0, sx=1, sy=None):
    """the transform that moves, turns and scales a form; the values may be words of a text"""
    transform = f'translate({x} {y})'
    if float(turn):
        transform += f' rotate({turn})'
    if sy is None:
        if float(sx) != 1:
            transform += f' scale({sx})'
    elif float(sx) != 1 or float(sy) != 1:
        transform += f' scale({sx} {sy})'
    return transform


def form(line, parts):
    """one line of FORMS -> SVG. parts: the ready forms"""
    word, *words = line.split()
    rest = line[len(word) :].strip()
    if word[0] == '<':
        return line
    if word == 'oval':
        fill, x, y, rx, ry, *turn = words
        turned = f' transform="rotate({turn[0]} {x} {y})"' if turn else ''
        return f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" {paint(fill)}{turned}/>'
    if word == 'part':
        name, fill, *where = words
        moved = f' transform="{place(*where)}"' if where else ''
        return f'<path {paint(fill)}{moved} d="{parts[name]}"/>'
    if word == 'burst':
        fill, *numbers = words
        return f'<path {paint(fill)} d="{burst(*map(float, numbers))}"/>'
    if word == 'stroke':
        width, colour, *outline = words
        path = data(' '.join(outline), closed=False)
        return f'<path fill="none" stroke="{colour}" stroke-width="{width}" d="{path}"/>'
    if '*' in word:
        fill = paint(word.replace('*', ''))
        return ''.join(f'<path {fill} d="M{outline}"/>' for outline in data(rest).split('M')[1:])
    return f'<path {paint(word)} d="{data(rest)}"/>'


def area(fill, path, more=''):
    """one form in one colour; more: further attributes"""
    return f'<path fill="{fill}" d="{path}"{more}/>\n'


# ------------------------------------------------------------------ colours
def rgb(colour):
    """'#FF8000' -> [255, 128, 0]"""
    return [int(colour[k : k + 2], 16) for k in (1, 3, 5)]


def mix(colour, other, part):
    """mixes this part of the other colour into the first: 0 none, 1 all"""
    return '#' + ''.join(f'{round(a + (b - a) * part):02X}' for a, b in zip(rgb(colour), rgb(other)))


def radial(name, light, base, shade, deep=None, edge=0.7, radius=0.8):
    """a paint for round things: light from the upper left, and one hard edge where the shadow begins"""
    deepest = f'<stop offset="1" stop-color="{deep}"/>' if deep else ''
    return (
        f' <radialGradient id="{name}" cx=".36" cy=".26" r="{share(radius)}"><stop offset="0" stop-color="{light}"/>'
        f'<stop offset="{share(edge)}" stop-color="{base}"/>'
        f'<stop offset="{share(edge + .02)}" stop-color="{shade}"/>{deepest}</radialGradient>\n'
    )


def linear(name, *stops, x1=0, y1=0, x2=0, y2=1):
    """a paint that changes along a straight line, usually from above to below.
    stops: (offset, colour) or (offset, colour, opacity)"""
    marks = ''
    for offset, colour, *opacity in stops:
        clear = f' stop-opacity="{share(opacity[0])}"' if opacity else ''
        marks += f'<stop offset="{share(offset)}" stop-color="{colour}"{clear}/>'
    return (
        f' <linearGradient id="{name}" x1="{share(x1)}" y1="{share(y1)}" x2="{share(x2)}"'
        f' y2="{share(y2)}">{marks}</linearGradient>\n'
    )
