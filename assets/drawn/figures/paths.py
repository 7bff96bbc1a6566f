"""Shapes. They are written as SVG paths ('M0 0L10 5Z') and can be moved, turned and bent before they are drawn.
Inside, a path is a list of outlines; an outline is [closed, start, piece, piece ...], and a piece is a curve:
(handle, handle, end)."""
import math
import re

NUMBERS = {'M': 2, 'L': 2, 'H': 1, 'V': 1, 'C': 6, 'S': 4, 'Q': 4}  # how many follow each letter


def between(a, b, part):
    """the point on the way from a to b"""
    return a[0] + (b[0] - a[0]) * part, a[1] + (b[1] - a[1]) * part


def plus(point, dx, dy):
    return point[0] + dx, point[1] + dy


def straight(a, b):
    """a straight piece from a to b"""
    return between(a, b, 1 / 3), between(a, b, 2 / 3), b


# ---------------------------------------------------------------- from and to text
def parse(path):
    """the outlines of an SVG path; it may hold the letters M L H V C S Q Z, large and small"""
    words = re.findall(r'[MLHVCQSZmlhvcqsz]|-?(?:\d+\.?\d*|\.\d+)', path)
    outlines = []
    letter, next_word = '', 0
    x = y = 0.0
    old_handle = None  # the last one of a curve: S goes on in its direction
    while next_word < len(words):
        if words[next_word].isalpha():
            letter = words[next_word]
            next_word += 1
            if letter in 'Zz':
                outlines[-1][0] = True
                x, y = outlines[-1][1]
                continue
        kind = letter.upper()
        values = [float(word) for word in words[next_word : next_word + NUMBERS[kind]]]
        next_word += NUMBERS[kind]

        # a small letter counts from the last point
        from_x, from_y = (x, y) if letter.islower() else (0, 0)
        if kind == 'H':
            points = [(from_x + values[0], y)]
        elif kind == 'V':
            points = [(x, from_y + values[0])]
        else:
            points = [(from_x + a, from_y + b) for a, b in zip(values[::2], values[1::2])]
        end = points[-1]

        if kind == 'M':
            outlines.append([False, end])
            letter = 'l' if letter == 'm' else 'L'  # what follows without a letter are lines
        elif kind == 'C':
            outlines[-1].append(tuple(points))
        elif kind == 'S':
            handle = (2 * x - old_handle[0], 2 * y - old_handle[1]) if old_handle else (x, y)
            outlines[-1].append((handle, *points))
        elif kind == 'Q':
            middle = points[0]
            outlines[-1].append((between((x, y), middle, 2 / 3), between(end, middle, 2 / 3), end))
        else:
            outlines[-1].append(straight((x, y), end))
        old_handle = points[-2] if kind in 'CS' else None
        x, y = end
    return outlines


def as_path(path):
    return parse(path) if isinstance(path, str) else path


def num(value):
    """a number as SVG text: one decimal at most, and no zero before the point"""
    text = f'{value:.1f}'.removesuffix('.0')
    if text == '-0':
        return '0'
    return text.replace('0.', '.', 1) if text.startswith(('0.', '-0.')) else text


def xy(*points):
    """points as SVG text"""
    return ' '.join(f'{num(x)} {num(y)}' for x, y in points)


def text(path):
    """the path as SVG text"""

    def aside(point, start, end):
        """how far a point lies beside the line from start to end, times its length"""
        return abs((end[0] - start[0]) * (point[1] - start[1]) - (end[1] - start[1]) * (point[0] - start[0]))

    words = []
    for closed, start, *pieces in path:
        words.append('M' + xy(start))
        for handle1, handle2, end in pieces:
            bulge = aside(handle1, start, end) + aside(handle2, start, end)
            if bulge < 0.05 * (math.dist(start, end) + 0.01):
                words.append('L' + xy(end))
            else:
                words.append('C' + xy(handle1, handle2, end))
            start = end
        if closed:
            words.append('Z')
    return ''.join(words).replace(' -', '-')


# ---------------------------------------------------------------- moving
def moved(path, where):
    """the path with every point sent through where(x, y)"""
    return [
        [closed, where(*start)] + [tuple(where(*point) for point in piece) for piece in pieces]
        for closed, start, *pieces in as_path(path)
    ]


def placed(path, x=0, y=0, size=1, height=None, turn=0):
    """the path at x y, so many times as large (height: if that differs), turned clockwise by degrees"""
    height = size if height is None else height
    cos, sin = math.cos(math.radians(turn)), math.sin(math.radians(turn))

    def where(a, b):
        a, b = a * size, b * height
        return x + cos * a - sin * b, y + sin * a + cos * b

    return moved(path, where)


# ---------------------------------------------------------------- forms
ROUND = parse('M1 0C1 .5523 .5523 1 0 1C-.5523 1-1 .5523-1 0C-1-.5523-.5523-1 0-1C.5523-1 1-.5523 1 0Z')


def ellipse(x, y, rx, ry=None, turn=0):
    """without ry: a circle"""
    return placed(ROUND, x, y, rx, rx if ry is None else ry, turn)


def smooth(points):
    """the pieces of a smooth open line through the points"""
    pieces = []
    for k in range(len(points) - 1):
        start, end = points[k], points[k + 1]
        before = points[max(0, k - 1)]
        after = points[min(len(points) - 1, k + 2)]
        handle1 = start[0] + (end[0] - before[0]) / 3, start[1] + (end[1] - before[1]) / 3
        handle2 = end[0] - (after[0] - start[0]) / 3, end[1] - (after[1] - start[1]) / 3
        pieces.append((handle1, handle2, end))
    return pieces


def limb(top, joint, tip, radii, start=0, end=1, cap=True):
    """an arm or a leg: a bent tube with a radius at its top, joint and tip. start, end: cuts a piece out of it, such as a
    sleeve (0 is the top, 1 the tip); cap: is the end round, or cut off straight"""
    # The middle line is a curve from top to tip that bends towards `pull`. If that were `through`, it would pass the joint
    # exactly; a little less looks softer.
    through = 2 * joint[0] - (top[0] + tip[0]) / 2, 2 * joint[1] - (top[1] + tip[1]) / 2
    pull = between(joint, through, 0.65)

    def middle(t):
        """a place on the middle line: x, y, the direction there (a step of length 1), the radius"""
        to_pull, from_pull = between(top, pull, t), between(pull, tip, t)
        x, y = between(to_pull, from_pull, t)
        dx, dy = from_pull[0] - to_pull[0], from_pull[1] - to_pull[1]
        length = math.hypot(dx, dy) or 1
        first, second, last = radii
        radius = first + (second - first) * 2 * t if t < 0.5 else second + (last - second) * (2 * t - 1)
        return x, y, dx / length, dy / length, radius

    steps = [middle(start + (end - start) * k / 6) for k in range(7)]
    dense = [middle(start + (end - start) * k / 24) for k in range(25)]

    def side(sign):
        """the points of an edge; on the inside of a sharp bend, it leaves out those that would fold over"""
        edge = []
        for k, (x, y, dx, dy, radius) in enumerate(steps):
            point = x - dy * radius * sign, y + dx * radius * sign
            nearest = min(math.hypot(point[0] - place[0], point[1] - place[1]) for place in dense)
            if k in (0, 6) or nearest > radius * 0.93:
                edge.append(point)
        return edge

    def round_end(step, sign, edge1, edge2):
        """two curves round an end of the tube, from edge1 to edge2. sign: 1 at its tip, -1 at its top"""
        x, y, dx, dy, radius = step
        dx, dy = dx * radius * sign, dy * radius * sign
        far = x + dx * 0.92, y + dy * 0.92
        dx, dy = dx * 0.62, dy * 0.62  # how far the curves bulge
        return [
            (plus(edge1, dx, dy), plus(far, -dy, dx), far),
            (plus(far, dy, -dx), plus(edge2, dx, dy), edge2),
        ]

    left, right = side(1), side(-1)
    outline = [True, left[0], *smooth(left)]
    if cap:
        outline += round_end(steps[-1], 1, left[-1], right[-1])
    else:
        _, _, dx, dy, radius = steps[-1]
        dx, dy = dx * radius * 0.25, dy * radius * 0.25
        outline.append((plus(left[-1], dx, dy), plus(right[-1], dx, dy), right[-1]))
    outline += smooth(right[::-1])
    outline += round_end(steps[0], -1, right[0], left[0])
    return [outline]
