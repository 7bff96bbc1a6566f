"""How far a drawing reaches. A box is: left, top, right, lower end"""
import functools, math, re

TAG = re.compile(r'<(/?)(\w+)([^>]*)>')
ATTRIBUTE = re.compile(r'([\w-]+)="([^"]*)"')
NUMBER = re.compile(r'-?(?:\d+\.?\d*|\.\d+)(?:e-?\d+)?')
OVAL = re.compile(r'M(\S+) (\S+?)a(\S+) (\S+) 0 1 [01] (\S+) 0a[^Z]*Z')  # as oval() in paint.py writes it
COMMAND = re.compile(r'([A-Za-z])([^A-Za-z]*)')
# how many numbers a command of a path has
LENGTH = {'M': 2, 'L': 2, 'H': 1, 'V': 1, 'C': 6, 'S': 4, 'Q': 4, 'T': 2, 'A': 7}


def bounds(svg):
    """the box round a drawing, or nothing"""
    svg = re.sub('<clipPath.*?</clipPath>', '', svg, flags=re.S)
    boxes, matrices = [], [(1, 0, 0, 1, 0, 0)]
    for closing, name, text in TAG.findall(svg):
        if closing:
            if name == 'g':
                matrices.pop()
            continue
        attributes = dict(ATTRIBUTE.findall(text))
        matrix = transformed(matrices[-1], attributes.get('transform', ''))
        if name == 'g':
            matrices.append(matrix)
            continue
        points = outline(name, attributes)
        if not points:
            continue
        a, b, c, d, e, f = matrix
        xs = [a * x + c * y + e for x, y in points]
        ys = [b * x + d * y + f for x, y in points]
        line = 0
        if attributes.get('stroke', 'none') != 'none':
            line = float(attributes.get('stroke-width', 0)) / 2
        line_x, line_y = line * math.hypot(a, c), line * math.hypot(b, d)
        boxes.append((min(xs) - line_x, min(ys) - line_y, max(xs) + line_x, max(ys) + line_y))
    return join(boxes)


def join(boxes):
    """the box round all boxes, or nothing"""
    if not boxes:
        return None
    left, top, right, lower = zip(*boxes)
    return min(left), min(top), max(right), max(lower)


def transformed(matrix, text):
    """the matrix for what stands inside a transform: x y come to ax + cy + e, bx + dy + f"""
    a, b, c, d, e, f = matrix
    for kind, arguments in re.findall(r'(\w+)\(([^)]*)\)', text):
        v = numbers(arguments)
        if kind == 'translate':
            x, y = v if len(v) > 1 else (v[0], 0)
            e, f = a * x + c * y + e, b * x + d * y + f
        elif kind == 'scale':
            a, b, c, d = a * v[0], b * v[0], c * v[-1], d * v[-1]
        elif kind == 'rotate':
            cos, sin = math.cos(math.radians(v[0])), math.sin(math.radians(v[0]))
            a, b, c, d = a * cos + c * sin, b * cos + d * sin, c * cos - a * sin, d * cos - b * sin
    return a, b, c, d, e, f


def numbers(text):
    return [float(number) for number in NUMBER.findall(text)]


# ------------------------------------------------------------------ points on outlines
def outline(name, attributes):
    """points on the outline of an SVG element"""

    def value(key):
        return float(attributes.get(key, 0))

    if name == 'path':
        return path_points(attributes['d'])
    if name == 'circle':
        return oval_points(value('cx'), value('cy'), value('r'), value('r'))
    if name == 'ellipse':
        return oval_points(value('cx'), value('cy'), value('rx'), value('ry'))
    if name == 'rect':
        x, y, w, h = value('x'), value('y'), value('width'), value('height')
        return [(x, y), (x + w, y), (x, y + h), (x + w, y + h)]
    return []


def oval_points(x, y, rx, ry):
    eight = (-1, 0), (1, 0), (0, 1), (0, -1), (0.7, 0.7), (-0.7, 0.7), (0.7, -0.7), (-0.7, -0.7)
    return [(x + rx * u, y + ry * v) for u, v in eight]


@functools.lru_cache(64)  # a shape often comes several times in a row, in other colours
def path_points(path):
    """all ends of its parts, and where these bulge"""
    points = []
    for left, y, rx, ry, _ in OVAL.findall(path):
        points += oval_points(float(left) + float(rx), float(y), float(rx), float(ry))
    path = OVAL.sub('', path)
    x = y = 0
    for letter, arguments in COMMAND.findall(path):
        kind = letter.upper()
        if kind == 'Z':
            continue
        values = numbers(arguments)
        for first in range(0, len(values), LENGTH[kind]):
            v = values[first : first + LENGTH[kind]]
            # small letters count from the last point
            from_x, from_y = (x, y) if letter.islower() else (0, 0)
            if kind == 'H':
                end = from_x + v[0], y
            elif kind == 'V':
                end = x, from_y + v[0]
            else:
                end = from_x + v[-2], from_y + v[-1]
            if kind == 'C':
                handles = (from_x + v[0], from_y + v[1]), (from_x + v[2], from_y + v[3])
                points += curve_points((x, y), *handles, end)
            elif kind in 'QS':
                points.append((from_x + v[0], from_y + v[1]))  # its handle, a little outside
            elif kind == 'A' and v[3]:
                points += large_arc_points((x, y), end, v[0], v[1], v[4])
            points.append(end)
            x, y = end
    return points


def curve_points(start, handle1, handle2, end):
    """points on a curve: its outermost ones, and others, because it may be drawn turned"""
    (x1, y1), (x2, y2), (x3, y3), (x4, y4) = start, handle1, handle2, end
    points = []
    for t in (0.1, 0.2, 0.35, 0.5, 0.65, 0.8, 0.9, *turns(x1, x2, x3, x4), *turns(y1, y2, y3, y4)):
        u = 1 - t
        x = u**3 * x1 + 3 * u * u * t * x2 + 3 * u * t * t * x3 + t**3 * x4
        y = u**3 * y1 + 3 * u * u * t * y2 + 3 * u * t * t * y3 + t**3 * y4
        points.append((x, y))
    return points


def turns(a, b, c, d):
    """where on a curve (0 to 1) one of its coordinates turns back: where its speed, ptt + qt + r, is 0"""
    p, q, r = d - a + 3 * (b - c), 2 * (a - 2 * b + c), b - a
    if abs(p) < 1e-6:
        found = [-r / q] if abs(q) > 1e-6 else []
    else:
        square = q * q - 4 * p * r
        found = [(-q + sign * square**0.5) / (2 * p) for sign in (1, -1)] if square >= 0 else []
    return [t for t in found if 0 < t < 1]


def large_arc_points(start, end, rx, ry, sweep):
    """the four ends of the oval of which an arc is the larger part"""
    (x1, y1), (x2, y2) = start, end
    length = math.dist(start, end) or 1
    off = max(0, ((rx + ry) / 2) ** 2 - length * length / 4) ** 0.5 * (-1 if sweep else 1)
    x = (x1 + x2) / 2 - (y2 - y1) / length * off
    y = (y1 + y2) / 2 + (x2 - x1) / length * off
    return [(x + rx, y), (x - rx, y), (x, y + ry), (x, y - ry)]
