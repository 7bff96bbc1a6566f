"""Small helpers for drawing in SVG: smooth outlines from a few points, paints with one hard shadow edge, bounding boxes.
FORMS, one a line:
 PAINT POINTS|PATH                     a closed form; PAINT- = a marking without line, PAINT=3 = a line of its own width,
                                       PAINT* = its outlines are shaded one by one
 stroke WIDTH COLOUR POINTS|PATH       an open line
 burst PAINT X Y INNER OUTER FROM TO N [BULGE [STEP]]   N points round X Y between two angles; STEP is added to OUTER from
 point to point
 oval PAINT X Y RX RY [TURN]           part NAME PAINT X Y [TURN SX SY]
 <...> anything else, as it stands      # and a blank: a remark, also behind a form
POINTS are 'x,y x,y!': a smooth line through them, '!' marks a corner, '|' begins another outline"""
import glob, math, os, re

TOOLS = os.path.dirname(os.path.abspath(__file__))
OUT = os.path.join(TOOLS, '..', '..', 'build', 'drawn')
HOME = {
    'ASSET_WORLD': 'ui/world',
    'Tile': 'content/world/tiles',
    'Parallax': 'content/world/sky',
    'World': 'content/world/things',
    'obstruction': 'content/world/misc',
}


def write(name, svg):
    """saves a picture; a name without a folder goes into its usual one"""
    path = os.path.join(
        OUT,
        name
        if '/' in name
        else f'{next(folder for prefix, folder in HOME.items() if name.startswith(prefix))}/{name}',
    )
    os.makedirs(os.path.dirname(path), exist_ok=True)
    open(path if path.endswith('.json') else path + '.svg', 'w').write(svg)


class Line(str):
    """a line of a text file"""

    place = ''  # its file and number


def read(path):
    """the lines of a text file, without remarks and empty ones"""
    lines = []
    for number, text in enumerate(open(path, encoding='utf-8'), 1):
        line = Line(re.sub(r'(^|\s+)#(\s.*)?$', '', text).strip())
        line.place = f'{os.path.relpath(path)}:{number}'
        if line:
            lines.append(line)
    return lines


def blocks(path):
    """what a text file describes, each beginning with a line "== NAME": the rest of that line, and the lines after it"""
    lines = read(path)
    heads = [number for number, line in enumerate(lines) if line.startswith('== ')] + [len(lines)]
    for head, end in zip(heads, heads[1:]):
        each.line = lines[head]
        yield lines[head][3:], lines[head + 1 : end]


def each(lines):
    """goes through lines that are drawn, so that stop() can name the one with a mistake"""
    for line in lines:
        each.line = line
        yield line


def stop(why):
    raise SystemExit(
        f'{each.line.place}: this line cannot be drawn: {each.line}\n  {type(why).__name__}: {why}'
    )


def unknown(paint, lines):
    """for a paint that is described nowhere"""
    each.line = next(line for line in lines if re.search(rf'\b{paint}\b', line))
    raise LookupError(f'there is no paint "{paint}"')


def num(value):
    """a place in a picture: to a tenth of a pixel"""
    text = f'{value:.1f}'
    text = text[:-2] if text.endswith('.0') else text
    return '0' if text == '-0' else text


def points(text):
    """'10,20 30,40! ...' -> [(x, y, corner)]; '!' marks a corner"""
    out = []
    for word in text.split():
        x, y = word.rstrip('!').split(',')
        out.append((float(x), float(y), word.endswith('!')))
    return out


def smooth(text, closed=True, pull=0.36):
    """path data of a smooth line through the points"""
    p = points(text) if isinstance(text, str) else text
    n = len(p)

    def tangent(i):
        a, b = p[(i - 1) % n], p[(i + 1) % n]
        if not closed and i in (0, n - 1) or p[i][2]:
            return None
        dx, dy = b[0] - a[0], b[1] - a[1]
        # weight each direction by the length of the other side, which keeps round forms round
        l1 = math.hypot(p[i][0] - a[0], p[i][1] - a[1]) or 1
        l2 = math.hypot(b[0] - p[i][0], b[1] - p[i][1]) or 1
        dx = (p[i][0] - a[0]) / l1 * l2 + (b[0] - p[i][0]) / l2 * l1
        dy = (p[i][1] - a[1]) / l1 * l2 + (b[1] - p[i][1]) / l2 * l1
        l = math.hypot(dx, dy) or 1
        return dx / l, dy / l

    t = [tangent(i) for i in range(n)]
    d = f'M{num(p[0][0])} {num(p[0][1])}'
    for i in range(n if closed else n - 1):
        a, b = p[i], p[(i + 1) % n]
        ta, tb = t[i], t[(i + 1) % n]
        l = math.hypot(b[0] - a[0], b[1] - a[1])
        if ta is None and tb is None:
            d += f'L{num(b[0])} {num(b[1])}'
            continue
        c2 = (b[0] - tb[0] * l * pull, b[1] - tb[1] * l * pull) if tb else None
        c1 = (a[0] + ta[0] * l * pull, a[1] + ta[1] * l * pull) if ta else None
        if c1 is None:
            c1 = (a[0] + (c2[0] - a[0]) * 0.4, a[1] + (c2[1] - a[1]) * 0.4)
        if c2 is None:
            c2 = (b[0] + (c1[0] - b[0]) * 0.4, b[1] + (c1[1] - b[1]) * 0.4)
        d += 'C' + ' '.join(num(v) for v in (*c1, *c2, b[0], b[1]))
    return d + ('Z' if closed else '')


def data(d, closed=True):
    """path data from path data (begins with M) or from points; several outlines are parted by '|'"""
    if d.lstrip().startswith('M'):
        return d
    return ''.join(smooth(part, closed) for part in d.split('|'))


# ------------------------------------------------------------------ forms
def paint(word):
    """'fur', 'fur-', '#fff=3' -> attributes"""
    found = re.fullmatch(r'([#\w.]+?)(-)?(?:=([\d.]+))?', word)
    fill = found[1] if found[1][0] == '#' or found[1] == 'none' else f'url(#{found[1]})'
    return (
        f'fill="{fill}"'
        + (' stroke="none"' if found[2] else '')
        + (f' stroke-width="{found[3]}"' if found[3] else '')
    )


def burst(x, y, inner, outer, first, last, count, bulge=0.12, step=0):
    def at(angle, r):
        return x + r * math.cos(math.radians(angle)), y + r * math.sin(math.radians(angle))

    count, d = int(count), f'M{num(x)} {num(y)}L' + ' '.join(map(num, at(first, inner)))
    for k in range(count):
        wide = (last - first) / count
        v0, v1 = first + k * wide, first + (k + 1) * wide
        tip, mid = outer + k * step, (inner + outer + k * step) / 2
        for p, end in (
            (at(v0 + wide * (0.25 - bulge), mid), at(v0 + wide / 2, tip)),
            (at(v1 - wide * (0.25 - bulge), mid), at(v1, inner)),
        ):
            d += 'Q' + ' '.join(map(num, (*p, *end)))
    return d + 'Z'


def place(x, y, turn=0, sx=1, sy=None):
    t = f'translate({x} {y})'
    if float(turn):
        t += f' rotate({turn})'
    if float(sx) != 1 or sy is not None and float(sy) != 1:
        t += f' scale({sx}{"" if sy is None else f" {sy}"})'
    return t


def form(line, parts):
    """one line of the language -> SVG"""
    words = line.split()
    word, rest = words[0], line[len(words[0]) :].strip()
    if word[0] == '<':
        return line
    if word == 'oval':
        turn = f' transform="rotate({words[6]} {words[2]} {words[3]})"' if len(words) > 6 else ''
        return f'<ellipse cx="{words[2]}" cy="{words[3]}" rx="{words[4]}" ry="{words[5]}" {paint(words[1])}{turn}/>'
    if word == 'part':
        turned = f' transform="{place(*words[3:])}"' if len(words) > 3 else ''
        return f'<path {paint(words[2])}{turned} d="{parts[words[1]]}"/>'
    if word == 'burst':
        return f'<path {paint(words[1])} d="{burst(*map(float, words[2:]))}"/>'
    if word == 'stroke':
        return f'<path fill="none" stroke="{words[2]}" stroke-width="{words[1]}" d="{data(" ".join(words[3:]), False)}"/>'
    if '*' in word:  # shades each outline separately
        return ''.join(f'<path {paint(word.replace("*", ""))} d="M{d}"/>' for d in data(rest).split('M')[1:])
    return f'<path {paint(word)} d="{data(rest)}"/>'


# ------------------------------------------------------------------ colours
def rgb(c):
    return [int(c[i : i + 2], 16) for i in (1, 3, 5)]


def mix(a, b, k):
    """mixes the share k of b into a"""
    return '#' + ''.join(f'{round(x + (y - x) * k):02X}' for x, y in zip(rgb(a), rgb(b)))


def radial(name, light, base, shade, deep=None, edge=0.7, radius=0.8):
    end = f'<stop offset="1" stop-color="{deep}"/>' if deep else ''
    return (
        f' <radialGradient id="{name}" cx=".36" cy=".26" r="{share(radius)}"><stop offset="0" stop-color="{light}"/>'
        f'<stop offset="{share(edge)}" stop-color="{base}"/>'
        f'<stop offset="{share(edge + .02)}" stop-color="{shade}"/>{end}</radialGradient>\n'
    )


def linear(name, *stops, x1=0, y1=0, x2=0, y2=1):
    marks = ''.join(
        f'<stop offset="{share(offset)}" stop-color="{colour}"'
        + (f' stop-opacity="{share(opacity[0])}"' if opacity else '')
        + '/>'
        for offset, colour, *opacity in stops
    )
    return (
        f' <linearGradient id="{name}" x1="{share(x1)}" y1="{share(y1)}" x2="{share(x2)}"'
        f' y2="{share(y2)}">{marks}</linearGradient>\n'
    )


def share(value):
    """a share, such as an opacity or a zoom: three decimals, without the zero before the point"""
    text = f'{value:.3f}'.rstrip('0').rstrip('.')
    return (text[1:] if text.startswith('0.') else text) or '0'


# -------------------------------------------------------- bounding box of path data (M L H V C S Q T Z, a as its end points)
def bbox(d):
    tok = re.findall(r'[A-Za-z]|-?(?:\d+\.?\d*|\.\d+)(?:e-?\d+)?', d)
    i, x, y, sx, sy, cmd, px, py = 0, 0, 0, 0, 0, '', 0, 0
    xs, ys = [], []

    def take(n):
        nonlocal i
        v = [float(t) for t in tok[i : i + n]]
        i += n
        return v

    def cubic(a, b, c, e):
        roots = [0, 1]
        A, B, C = -a + 3 * b - 3 * c + e, 2 * (a - 2 * b + c), b - a
        if abs(A) < 1e-9:
            if abs(B) > 1e-9:
                roots.append(-C / B)
        else:
            D = B * B - 4 * A * C
            if D >= 0:
                roots += [(-B + math.sqrt(D)) / (2 * A), (-B - math.sqrt(D)) / (2 * A)]
        return [
            (1 - t) ** 3 * a + 3 * (1 - t) ** 2 * t * b + 3 * (1 - t) * t * t * c + t**3 * e
            for t in roots
            if 0 <= t <= 1
        ]

    while i < len(tok):
        if tok[i].isalpha():
            cmd = tok[i]
            i += 1
        rel, C = cmd.islower(), cmd.upper()
        ox, oy = (x, y) if rel else (0, 0)
        if C == 'Z':
            x, y = sx, sy
            continue
        if C in 'MLT':
            v = take(2)
            x, y = v[0] + ox, v[1] + oy
            if C == 'M':
                sx, sy, cmd = x, y, 'l' if rel else 'L'
            xs.append(x)
            ys.append(y)
        elif C == 'H':
            x = take(1)[0] + ox
            xs.append(x)
            ys.append(y)
        elif C == 'V':
            y = take(1)[0] + oy
            xs.append(x)
            ys.append(y)
        elif C in 'CSQ':
            v = take({'C': 6, 'S': 4, 'Q': 4}[C])
            v = [w + (ox if k % 2 == 0 else oy) for k, w in enumerate(v)]
            if C == 'S':
                v = [2 * x - px, 2 * y - py] + v
            if C == 'Q':
                v = [
                    x + (v[0] - x) * 2 / 3,
                    y + (v[1] - y) * 2 / 3,
                    v[2] + (v[0] - v[2]) * 2 / 3,
                    v[3] + (v[1] - v[3]) * 2 / 3,
                    v[2],
                    v[3],
                ]
            xs += cubic(x, v[0], v[2], v[4])
            ys += cubic(y, v[1], v[3], v[5])
            px, py, x, y = v[2], v[3], v[4], v[5]
        elif C == 'A':
            v = take(7)
            x, y = v[5] + ox, v[6] + oy
            xs.append(x)
            ys.append(y)
    return min(xs), min(ys), max(xs), max(ys)
