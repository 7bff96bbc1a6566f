#!/usr/bin/env python3
"""Renders the kit: OUT/embedded/*.png are the compiled-in pictures with their stretch lines (slices.json), OUT/cdn is the root of
a content server (/game/assets/...). Only what has changed is rendered again; what has gone is removed.
usage: bake.py OUT [-s SCALE] [-j JOBS] [--only embedded|cdn]      needs rsvg-convert"""
import argparse, glob, hashlib, json, math, os, re, struct, subprocess, zlib
from concurrent.futures import ProcessPoolExecutor

KIT = os.path.dirname(os.path.abspath(__file__))
# the same pictures at double size, for widgets that are drawn at scale 2
DOUBLE = {'TAMLING_BAR_BG': 'TamlingBarBG', 'TAMLING_AVATAR_BG': 'TamlingAvatarBG', 'TAMLING_AVATAR_LEVEL_BG': 'TamlingAvatarLevelBG', 'BUTTON_BG_LIGHT_BLUE': 'ButtonBGLightBlue',
          'ICON_CURRENCY_PLATINUM': 'IconCurrencyPlatinum', 'XP_BAR_BG': 'XPBarBG', 'XP_BAR_FRAME': 'XPBarFrame', 'ICON_XP': 'IconXP', 'ICON_HEALTH_LOW': 'IconHealthLow',
          'ICON_HEALTH_MEDIUM': 'IconHealthMedium', 'ICON_HEALTH_HIGH': 'IconHealthHigh', 'RANK_LARGE_BG': 'RankLargeBG', 'BUTTON_TRAIN_BG': 'ButtonTrainBG'}


# ------------------------------------------------------------------ what there is to render: target -> (SVG text, zoom)
def read(name): return open(f'{KIT}/{name}.svg', encoding='utf-8').read()
def size(svg): return [float(v) for v in re.search(r'viewBox="0 0 ([\d.]+) ([\d.]+)"', svg).groups()]


def compose(width, height, parts):
    """one SVG out of several. part: NAME [from X Y | at X Y] [x ZOOM]: the piece of the picture that begins at X Y, or the middle of its
    lower edge at X Y; a negative zoom mirrors"""
    out = []
    for k, part in enumerate(parts):
        name, *words = part.split()
        opt = {w: [float(v) for v in words[i + 1:i + 1 + n]] for i, w in enumerate(words) for n in [{'from': 2, 'at': 2, 'x': 1}.get(w, 0)] if n}
        svg, z = read(name), opt.get('x', [1])[0]
        w, h = size(svg)
        x, y = opt['at'] if 'at' in opt else (0, 0)
        x, y = (x - w * z / 2, y - h * abs(z)) if 'at' in opt else (-opt.get('from', (0, 0))[0] * z, -opt.get('from', (0, 0))[1] * abs(z))
        inner = svg[svg.index('>', svg.index('<svg')) + 1:svg.rindex('</svg>')]
        inner = re.sub(r'(\bid="|url\(#|href="#)', rf'\g<1>p{k}-', inner)
        out.append(f'<g transform="matrix({z} 0 0 {abs(z)} {x:.2f} {y:.2f})"><svg width="{w:g}" height="{h:g}">{inner}</svg></g>')
    return (f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 {width} {height}" width="{width}" height="{height}">\n' + '\n'.join(out) + '\n</svg>\n')


def jobs(scale):
    found = {}
    for path in glob.glob(f'{KIT}/ui/**/*.svg', recursive=True):
        found[f'embedded/{os.path.basename(path)[:-4]}.png'] = read(path[len(KIT) + 1:-4]), scale
    for key, name in DOUBLE.items(): found[f'embedded/{key}_2X.png'] = read(f'ui/{name}'), 2 * scale
    found['embedded/BUTTON_BG_GAME_CENTER.png'] = found['embedded/ButtonGameCenter.png']
    assets = 'cdn/game/assets/'
    for path in glob.glob(f'{KIT}/content/**/*.svg', recursive=True):
        name = os.path.relpath(path, f'{KIT}/content')[:-4].replace(os.sep, '/')
        if not name.startswith('parts/'): found[assets + (name if name.endswith('.jpg') else name + '.png')] = read('content/' + name), scale
    for line in open(f'{KIT}/content/composed.txt', encoding='utf-8'):
        if line.startswith('#') or not line.strip(): continue
        target, parts = (t.strip() for t in line.split('=', 1))
        target, *wide = target.split(' | ')
        parts = [p.strip() for p in parts.split(',')]
        name, *words = parts[0].split()
        if '*' in target:                                                   # the same for a whole folder
            left, right = (f'{KIT}/{name}.svg').split('*')
            for path in glob.glob(f'{left}*{right}'): found[assets + target.replace('*', path[len(left):-len(right)])] = read(path[len(KIT) + 1:-4]), scale * float((words or 'x1')[-1])
        elif wide: found[assets + target] = compose(*map(int, wide[0].split('x')), parts), scale
        else: found[assets + target] = read(name), scale * float((words or 'x1')[-1])
    return found


# ------------------------------------------------------------------ JPEG: baseline, no subsampling, so that flat colours keep their edges
LUMA = (16, 11, 10, 16, 24, 40, 51, 61, 12, 12, 14, 19, 26, 58, 60, 55, 14, 13, 16, 24, 40, 57, 69, 56, 14, 17, 22, 29, 51, 87, 80, 62,
        18, 22, 37, 56, 68, 109, 103, 77, 24, 35, 55, 64, 81, 104, 113, 92, 49, 64, 78, 87, 103, 121, 120, 101, 72, 92, 95, 98, 112, 100, 103, 99)
CHROMA = (17, 18, 24, 47, 99, 99, 99, 99, 18, 21, 26, 66, 99, 99, 99, 99, 24, 26, 56, 99, 99, 99, 99, 99, 47, 66, 99, 99, 99, 99, 99, 99) + (99,) * 32
ZIGZAG = sorted(range(64), key=lambda i: (i // 8 + i % 8, i % 8 if (i // 8 + i % 8) % 2 == 0 else i // 8))
SCALES = [1] + [math.cos(k * math.pi / 16) * math.sqrt(2) for k in range(1, 8)]
DC = (0, 1, 5, 1, 1, 1, 1, 1, 1, 0, 0, 0, 0, 0, 0, 0), bytes(range(12))
AC = (0, 2, 1, 3, 3, 2, 4, 3, 5, 5, 4, 4, 0, 0, 1, 125), bytes.fromhex(
    '01020300041105122131410613516107227114328191a1082342b1c11552d1f02433627282090a161718191a25262728292a3435363738393a434445464748494a535455565758595a63646566676869'
    '6a737475767778797a838485868788898a92939495969798999aa2a3a4a5a6a7a8a9aab2b3b4b5b6b7b8b9bac2c3c4c5c6c7c8c9cad2d3d4d5d6d7d8d9dae1e2e3e4e5e6e7e8e9eaf1f2f3f4f5f6f7f8f9fa')


def codes(counts, values):
    code, table, values = 0, {}, iter(values)
    for length, n in enumerate(counts, 1):
        for _ in range(n): table[next(values)] = code, length; code += 1
        code <<= 1
    return table


def rows(png):
    """width, bytes a pixel and the lines of a PNG"""
    i, data = 8, b''
    while i < len(png):
        n, kind = struct.unpack('>I4s', png[i:i + 8])
        if kind == b'IHDR': w, h, _, colour = struct.unpack('>IIBB', png[i + 8:i + 18])
        if kind == b'IDAT': data += png[i + 8:i + 8 + n]
        i += n + 12
    n = {2: 3, 6: 4}[colour]
    raw, step, up, out = zlib.decompress(data), n * w, bytes(n * w), []
    for y in range(h):
        kind, line = raw[y * (step + 1)], bytearray(raw[y * (step + 1) + 1:(y + 1) * (step + 1)])
        if kind == 2: line = bytes((a + b) & 255 for a, b in zip(line, up))
        elif kind:
            for x in range(step):
                a, b, c = (line[x - n], up[x], up[x - n]) if x >= n else (0, up[x], 0)
                if kind == 4:
                    p, q = b - c, a - c
                    r = abs(p + q)
                    if p < 0: p = -p
                    if q < 0: q = -q
                    a = a if p <= q and p <= r else b if q <= r else c
                elif kind == 3: a = a + b >> 1
                line[x] = line[x] + a & 255
        up = bytes(line)
        out.append(up)
    return w, n, out


def dct(v, o, s):
    a, b, c, d, e, f, g, h = v[o:o + 7 * s + 1:s]
    t0, t7, t1, t6, t2, t5, t3, t4 = a + h, a - h, b + g, b - g, c + f, c - f, d + e, d - e
    p, q, r, u = t0 + t3, t0 - t3, t1 + t2, t1 - t2
    z = (u + q) * .707106781
    v[o], v[o + 4 * s], v[o + 2 * s], v[o + 6 * s] = p + r, p - r, q + z, q - z
    p, q, r = t4 + t5, t5 + t6, t6 + t7
    z5, z3 = (p - r) * .382683433, q * .707106781
    z2, z4, y, z = .5411961 * p + z5, 1.306562965 * r + z5, t7 + z3, t7 - z3
    v[o + 5 * s], v[o + 3 * s], v[o + s], v[o + 7 * s] = z + z2, z - z2, y + z4, y - z4


def jpeg(png, quality=90):
    w, n, lines = rows(png)
    h = len(lines)
    lines = [r + r[-n:] * (-w % 8) for r in lines]
    lines += lines[-1:] * (-h % 8)
    tables = [[max(1, min(255, (v * (200 - 2 * quality) + 50) // 100)) for v in t] for t in (LUMA, CHROMA)]
    divide = [[(i, 1 / (t[i] * 8 * SCALES[i // 8] * SCALES[i % 8])) for i in ZIGZAG] for t in tables]
    dc, ac = codes(*DC), codes(*AC)

    def pack(v, k):
        """an 8 x 8 block -> its quantised mean, and the bits of the rest"""
        for o in range(0, 64, 8):
            if v[o:o + 8].count(v[o]) == 8: v[o:o + 8] = v[o] * 8, 0, 0, 0, 0, 0, 0, 0
            else: dct(v, o, 1)
        for o in range(8): dct(v, o, 8)
        z = [round(v[i] * m) for i, m in divide[k]]
        bits = length = run = 0
        end = max((i for i in range(64) if z[i]), default=0)
        for x in z[1:end + 1]:
            if not x: run += 1; continue
            for _ in range(run // 16): bits, length = bits << ac[240][1] | ac[240][0], length + ac[240][1]
            s = abs(x).bit_length()
            c, m = ac[run % 16 << 4 | s]
            bits, length, run = (bits << m | c) << s | (x if x > 0 else x + (1 << s) - 1), length + m + s, 0
        return (z[0], bits, length) if end == 63 else (z[0], bits << ac[0][1] | ac[0][0], length + ac[0][1])

    seen, last, bits, size, out = {}, [0, 0, 0], 0, 0, bytearray()
    for y in range(0, h, 8):
        for x in range(0, w * n, 8 * n):
            block = b''.join([r[x:x + 8 * n] for r in lines[y:y + 8]])
            if block not in seen:                                           # flat pictures repeat themselves
                R, G, B = block[::n], block[1::n], block[2::n]
                Y = [.299 * r + .587 * g + .114 * b for r, g, b in zip(R, G, B)]
                seen[block] = pack([v - 128 for v in Y], 0), pack([(b - v) * .564334 for b, v in zip(B, Y)], 1), pack([(r - v) * .713267 for r, v in zip(R, Y)], 1)
            for k, (v, rest, length) in enumerate(seen[block]):
                d, last[k] = v - last[k], v
                s = abs(d).bit_length()
                c, m = dc[s]
                bits, size = ((bits << m | c) << s | (d if d >= 0 else d + (1 << s) - 1)) << length | rest, size + m + s + length
        if y + 8 >= h: bits, size = bits << -size % 8 | (1 << -size % 8) - 1, size + -size % 8
        out += (bits >> size % 8).to_bytes(size // 8, 'big').replace(b'\xff', b'\xff\0')
        bits, size = bits & (1 << size % 8) - 1, size % 8

    def part(mark, data): return bytes((255, mark)) + struct.pack('>H', len(data) + 2) + data
    return (b'\xff\xd8' + part(0xe0, b'JFIF\0\1\1\0\0\1\0\1\0\0') + b''.join(part(0xdb, bytes([i] + [t[z] for z in ZIGZAG])) for i, t in enumerate(tables))
            + part(0xc0, struct.pack('>BHHB', 8, h, w, 3) + bytes((1, 17, 0, 2, 17, 1, 3, 17, 1))) + b''.join(part(0xc4, bytes([i, *t[0], *t[1]])) for i, t in ((0, DC), (16, AC)))
            + part(0xda, bytes((3, 1, 0, 2, 0, 3, 0, 0, 63, 0))) + bytes(out) + b'\xff\xd9')


# ------------------------------------------------------------------ rendering
def render(job):
    targets, svg, zoom, photo = job
    run = subprocess.run(['rsvg-convert', '-z', f'{zoom:g}'] + (['-b', 'white'] if photo else []), input=svg.encode(), capture_output=True)
    if run.returncode or run.stderr: print(targets[0], run.stderr.decode().strip())
    data = jpeg(run.stdout) if photo else run.stdout
    for t in targets:
        os.makedirs(os.path.dirname(t), exist_ok=True)
        open(t, 'wb').write(data)


def main():
    a = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    a.add_argument('out')
    a.add_argument('-s', '--scale', type=float, default=1)
    a.add_argument('-j', '--jobs', type=int, default=os.cpu_count())
    a.add_argument('--only', default='')
    a = a.parse_args()
    book = f'{a.out}/.baked{a.only}.json'
    old = json.load(open(book)) if os.path.exists(book) else {}
    new, work = {}, {}
    for target, (svg, zoom) in jobs(a.scale).items():
        if not target.startswith(a.only): continue
        photo = target.endswith('.jpg')
        new[target] = hashlib.sha1(f'{zoom:g} {photo} {svg}'.encode()).hexdigest()
        if old.get(target) != new[target] or not os.path.exists(f'{a.out}/{target}'):
            work.setdefault(new[target], ([], svg, zoom, photo))[0].append(f'{a.out}/{target}')
    for target in set(old) - set(new):
        if os.path.exists(f'{a.out}/{target}'): os.remove(f'{a.out}/{target}')
    with ProcessPoolExecutor(a.jobs) as pool:                               # the slow ones first
        list(pool.map(render, sorted(work.values(), key=lambda j: (-j[3], -len(j[1])))))
    for path in glob.glob(f'{KIT}/content/**/*.json', recursive=True):
        to = f'{a.out}/cdn/game/assets/{os.path.relpath(path, KIT + "/content")}'
        os.makedirs(os.path.dirname(to), exist_ok=True)
        open(to, 'w').write(open(path).read())
    lines = json.load(open(f'{KIT}/ui/slices.json'))
    lines.update({f'{k}_2X': {q: 2 * v for q, v in lines[n].items()} for k, n in DOUBLE.items() if n in lines}, BUTTON_BG_GAME_CENTER=lines['ButtonGameCenter'])
    os.makedirs(f'{a.out}/embedded', exist_ok=True)
    json.dump({n: {q: int(v * a.scale) for q, v in s.items()} for n, s in lines.items()}, open(f'{a.out}/embedded/slices.json', 'w'), indent=1)
    json.dump(new, open(book, 'w'))
    print(f'{sum(len(j[0]) for j in work.values())} of {len(new)} pictures rendered')


if __name__ == '__main__':
    main()
