#!/usr/bin/env python3
"""Makes the game's pictures for the build. Renders only what has changed, and removes pictures whose source is gone.
All results are also kept in the user's cache folder, from which other work trees copy them.
 bake.py draw                                  runs the scripts that draw: build/drawn
 bake.py program RENDERER PACK NAME=FILE ...   packs the pictures of ui/ and these files into one file for the program
 bake.py content RENDERER                      makes the pictures of the content server: build/content
RENDERER is the program made from render.cpp"""
import fcntl, glob, hashlib, io, json, os, re, shutil, subprocess, sys, tarfile, time
from concurrent.futures import ThreadPoolExecutor
from multiprocessing import get_context

KIT = os.path.dirname(os.path.abspath(__file__))
BUILD = os.path.join(os.path.dirname(KIT), 'build')
DRAWN = f'{BUILD}/drawn'
ASSETS = 'content/game/assets/'
SERVER = f'{os.path.dirname(KIT)}/sandbox/data/config.json'  # lists the folders with double size
# names of pictures in double size, for widgets that are drawn at scale 2
DOUBLE = {
    'XP_BAR_BG': 'XPBarBG',
    'XP_BAR_FRAME': 'XPBarFrame',
    'ICON_XP': 'IconXP',
    'ICON_HEALTH_LOW': 'IconHealthLow',
    'ICON_HEALTH_MEDIUM': 'IconHealthMedium',
    'ICON_HEALTH_HIGH': 'IconHealthHigh',
}


# ------------------------------------------------------------------ the cache: files by a hash of their sources
CACHE = os.path.join(
    os.environ.get('XDG_CACHE_HOME') or os.path.expanduser('~/.cache'), 'tamlings', 'pictures'
)
KEPT_DAYS = 30


def cached(mark):
    """the path in the cache, whether the file exists or not"""
    return f'{CACHE}/{mark[:2]}/{mark[2:]}'


def keep(mark, data):
    """writes to the cache; a failure only costs time later"""
    place = cached(mark)
    part = f'{place}.{os.getpid()}'
    try:
        os.makedirs(os.path.dirname(place), exist_ok=True)
        with open(part, 'wb') as file:
            file.write(data)
        os.replace(part, place)
    except OSError as why:
        print(f'Not kept for other work trees: {why}')


def recall(mark):
    """reads from the cache, or returns None"""
    try:
        os.utime(cached(mark))  # so that tidy() keeps it
        with open(cached(mark), 'rb') as file:
            return file.read()
    except OSError:
        return None


def tidy():
    for path in glob.glob(f'{CACHE}/*/*'):
        if os.path.getmtime(path) < time.time() - KEPT_DAYS * 86400:
            os.remove(path)


# ------------------------------------------------------------------ drawings: some are finished SVG files here, scripts make the others
def fingerprint(*patterns):
    found = hashlib.sha1()
    for path in sorted(
        path for pattern in patterns for path in glob.glob(f'{KIT}/{pattern}', recursive=True)
    ):
        if os.path.isfile(path) and '__pycache__' not in path:
            found.update(os.path.relpath(path, KIT).encode() + open(path, 'rb').read())
    return found.hexdigest()


def draw():
    """runs the scripts of drawn/ in parallel, then that of the zones, which needs the sizes of the drawings"""
    zones = (
        'ui/world/*',
        'content/world/**',
        'world/*.py',
        '../sandbox/data/fight/species.json',
        '../sandbox/data/world/neighbours.json',
    )
    made, now = f'{DRAWN}/.made', fingerprint('drawn/**', *zones)
    if os.path.exists(made) and open(made).read() == now:
        return
    shutil.rmtree(DRAWN, ignore_errors=True)
    if (kept := recall(now)) is not None:
        with tarfile.open(fileobj=io.BytesIO(kept)) as all:
            all.extractall(DRAWN)
        open(made, 'w').write(now)
        return
    scripts = [
        path
        for path in glob.glob(f'{KIT}/drawn/**/*.py', recursive=True)
        if "__name__ == '__main__'" in open(path).read()
    ]
    runs = [subprocess.Popen([sys.executable, '-B', path]) for path in scripts]
    if any([run.wait() for run in runs]):
        sys.exit('Some pictures could not be drawn.')
    if subprocess.run([sys.executable, '-B', f'{KIT}/world/zones.py']).returncode:
        sys.exit('The zones could not be laid out.')
    pack = io.BytesIO()
    with tarfile.open(fileobj=pack, mode='w') as all:
        all.add(DRAWN, '.')
    keep(now, pack.getvalue())
    open(made, 'w').write(now)


def find(pattern):
    """name below the kit -> file"""
    return {
        os.path.relpath(path, root): path
        for root in (KIT, DRAWN)
        for path in glob.glob(f'{root}/{pattern}', recursive=True)
    }


def read(name):
    places = f'{KIT}/{name}.svg', f'{DRAWN}/{name}.svg'
    return next(open(path, encoding='utf-8').read() for path in places if os.path.exists(path))


def size(svg):
    return [float(side) for side in re.search(r'viewBox="0 0 ([\d.]+) ([\d.]+)"', svg).groups()]


def lettering(text, x, y, zoom):
    form = f'x="{x:g}" y="{y:g}" font-family="Lilita One" font-size="{44 * zoom:g}" text-anchor="middle"'
    edge = f'stroke="#17343A" stroke-width="{9 * zoom:g}" stroke-linejoin="round"'
    return f'<text {form} {edge}>{text}</text><text {form} fill="#fff">{text}</text>'


def compose(width, height, parts):
    """one SVG out of several. part: NAME [from X Y | at X Y] [x ZOOM]: the piece of the picture that begins at X Y, or the middle of its
    lower edge at X Y; a negative zoom mirrors. "WORDS" at X Y [x ZOOM]: lettering"""
    out = []
    for number, part in enumerate(parts):
        name, *words = part.split()
        options = {}
        for place, word in enumerate(words):
            count = {'from': 2, 'at': 2, 'x': 1}.get(word)
            if count:
                options[word] = [float(value) for value in words[place + 1 : place + 1 + count]]
        zoom = options.get('x', [1])[0]
        if name[0] == '"':
            out.append(lettering(part.split('"')[1], *options['at'], zoom))
            continue
        svg = read(name)
        wide, high = size(svg)
        if 'at' in options:
            x, y = options['at']
            x, y = x - wide * zoom / 2, y - high * abs(zoom)
        else:
            x, y = options.get('from', (0, 0))
            x, y = -x * zoom, -y * abs(zoom)
        inner = svg[svg.index('>', svg.index('<svg')) + 1 : svg.rindex('</svg>')]
        inner = re.sub(r'(\bid="|url\(#|href="#)', rf'\g<1>p{number}-', inner)
        out.append(
            f'<g transform="matrix({zoom} 0 0 {abs(zoom)} {x:.2f} {y:.2f})">'
            f'<svg width="{wide:g}" height="{high:g}">{inner}</svg></g>'
        )
    head = 'xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink"'
    return (
        f'<svg {head} viewBox="0 0 {width} {height}" width="{width}" height="{height}">\n'
        + '\n'.join(out)
        + '\n</svg>\n'
    )


# ------------------------------------------------------------------ what there is to render: file below build/ -> (SVG, zoom)
def program():
    found = {
        f'embedded/{os.path.basename(name)[:-4]}.png': (read(name[:-4]), 1) for name in find('ui/**/*.svg')
    }
    found.update({f'embedded/{key}_2X.png': (read(f'ui/{name}'), 2) for key, name in DOUBLE.items()})
    found.update(
        {f'{name[:-4]}@2x.png': (svg, 2 * zoom) for name, (svg, zoom) in found.items()}
    )  # for large screens
    return found


def composed(line):
    """the pictures that a line of composed.txt describes"""
    target, parts = (side.strip() for side in line.split('=', 1))
    target, *measures = target.split(' | ')
    parts = [part.strip() for part in parts.split(',')]
    if measures:
        return {ASSETS + target: (compose(*map(int, measures[0].split('x')), parts), 1)}
    name, *words = parts[0].split()
    zoom = float((words or 'x1')[-1].lstrip('x'))
    if '*' not in target:
        return {ASSETS + target: (read(name), zoom)}
    left, right = f'{name}.svg'.split('*')  # the same for a whole folder
    return {
        ASSETS + target.replace('*', path[len(left) : -len(right)]): (read(path[:-4]), zoom)
        for path in find(left + '*' + right)
    }


def content():
    found = {}
    for name in find('content/**/*.svg'):
        name = name[8:-4]
        if not name.startswith('parts/'):
            found[ASSETS + (name if name.endswith('.jpg') else name + '.png')] = read('content/' + name), 1
    for line in open(f'{KIT}/content/composed.txt', encoding='utf-8'):
        if line.strip() and not line.startswith('#'):
            found.update(composed(line))
    promised = tuple('content' + folder for folder in json.load(open(SERVER))['double_size'])
    for target, (svg, zoom) in list(found.items()):
        name, kind = os.path.splitext(target)
        if target.startswith(promised):
            found[f'{name}@2x{kind}'] = svg, 2 * zoom
    return found


# ------------------------------------------------------------------ rendering
def put(targets, data):
    for target in targets:
        os.makedirs(os.path.dirname(f'{BUILD}/{target}'), exist_ok=True)
        open(f'{BUILD}/{target}', 'wb').write(data)


def written(target):
    """when a finished picture was written; None if there is none"""
    try:
        return os.stat(f'{BUILD}/{target}').st_mtime_ns
    except OSError:
        return None


def up_to_date(target, mark, book):
    """whether the picture is up to date, perhaps after copying it from the cache"""
    if book.get(target) == [mark, written(target)]:
        return True
    data = recall(mark)
    if data is not None:
        put([target], data)
    return data is not None


def missing(svg):
    """references to paints and forms that do not exist: the renderer would silently leave out what uses them"""
    return set(re.findall(r'(?:url\(|href=")#([^)"]+)', svg)) - set(re.findall(r'\bid="([^"]+)"', svg))


def render(renderer, jobs):
    """renders jobs until none is left, and returns the errors"""
    bad = []
    fonts = {**os.environ, 'FONTCONFIG_FILE': f'{KIT}/font/fonts.conf'}
    with subprocess.Popen([renderer], stdin=subprocess.PIPE, stdout=subprocess.PIPE, env=fonts) as painter:
        for mark, (targets, kind, zoom, svg) in jobs:
            if lost := missing(svg):
                bad.append(f'{targets[0]}: there is no {", ".join(sorted(lost))}')
                continue
            text = svg.encode()
            painter.stdin.write(f'{kind} {zoom:g} {len(text)}\n'.encode() + text)
            painter.stdin.flush()
            word, length = painter.stdout.readline().split()
            answer = painter.stdout.read(int(length))
            if word == b'done':
                keep(mark, answer)
                put(targets, answer)
            else:
                bad.append(f'{targets[0]}: {answer.decode()}')
    return bad


def bake(renderer, book, old, new, pictures):
    """renders the pictures whose hash differs from the old one, and writes the new hashes into `book`"""
    work = {}  # hash -> files and their drawing
    for target, (svg, zoom) in pictures.items():
        kind = 'jpeg' if target.endswith('.jpg') else 'png'
        mark = hashlib.sha1(f'{kind} {zoom:g} {svg}'.encode()).hexdigest()
        new[target] = mark
        if not up_to_date(target, mark, old):
            work.setdefault(mark, ([], kind, zoom, svg))[0].append(target)
    for target in set(old) - set(new):
        if os.path.exists(f'{BUILD}/{target}'):
            os.remove(f'{BUILD}/{target}')
    if work:
        pile = iter(sorted(work.items(), key=lambda job: -len(job[1][3])))  # slow ones first
        with ThreadPoolExecutor() as pool:
            bad = sum(pool.map(lambda _: render(renderer, pile), range(os.cpu_count())), [])
        if bad:
            sys.exit('\n'.join(bad))
        tidy()
    # With the time, so that a picture which a build has changed and then not finished is not taken for the one before.
    json.dump({target: [mark, written(target)] for target, mark in new.items()}, open(book, 'w'))
    print(f'{sum(len(targets) for targets, *_ in work.values())} of {len(new)} pictures rendered')


def load(book):
    """the hashes and times of the last time; none if there was no last time, or if it was cut off while it wrote them"""
    try:
        with open(book) as file:
            return json.load(file)
    except (OSError, ValueError):
        return {}


def make_program(renderer, out, *files):
    book = f'{BUILD}/.program.json'
    pictures = program()
    bake(renderer, book, load(book), {}, pictures)
    lines = json.load(open(f'{KIT}/ui/slices.json'))
    lines.update(
        {
            f'{key}_2X': {side: 2 * line for side, line in lines[name].items()}
            for key, name in DOUBLE.items()
            if name in lines
        }
    )
    entries = {os.path.basename(target)[:-4]: f'{BUILD}/{target}' for target in sorted(pictures)} | dict(
        file.split('=', 1) for file in files
    )
    head, data = '', b''
    for (
        name,
        path,
    ) in entries.items():  # NAME OFFSET SIZE [ROW COLUMN]; offsets count from the end of the head
        entry, line = open(path, 'rb').read(), lines.get(name)
        head += (
            f'{name} {len(data)} {len(entry)}' + (f' {line["row"]} {line["column"]}' if line else '') + '\n'
        )
        data += entry
    pack = head.encode() + b'\n' + data
    if not os.path.exists(out) or open(out, 'rb').read() != pack:
        open(out, 'wb').write(pack)


def draw_sheet(job):
    """draws a sheet; returns its path, its drawing, and the error"""
    package, key, entry, recipe, night = job
    try:
        return f'{ASSETS}effects/{package}/{key}.png', (sheet.draw(key, entry, recipe, night), 1), None
    except Exception as why:
        return None, None, f'effects/scenes.txt {key}: {why!r}'


def make_content(renderer):
    global sheet
    sys.path.insert(0, f'{KIT}/effects/fx')
    import sheet

    book, pictures, new = f'{BUILD}/.content.json', content(), {}
    old = load(book)
    # Sheets of battle moves are slow to draw, so draw them only after a change in their folder.
    now = fingerprint('effects/**')
    known = json.loads(recall(now) or '{}')  # sheet -> mark
    if known and all([up_to_date(name, mark, old) for name, mark in known.items()]):
        new = known
    else:
        with get_context('fork').Pool() as pool:
            looks = pool.map(draw_sheet, sheet.sheets(), chunksize=8)
        if bad := [why for *_, why in looks if why]:
            sys.exit('\n'.join(bad))
        drawn = {name: picture for name, picture, _ in looks}
        pictures.update(drawn)
    bake(renderer, book, old, new, pictures)
    if not known:
        keep(now, json.dumps({name: new[name] for name in drawn}).encode())
    for name, path in (find('content/**/*.json') | find('content/films/*')).items():
        os.makedirs(os.path.dirname(f'{BUILD}/{ASSETS}{name[8:]}'), exist_ok=True)
        shutil.copyfile(path, f'{BUILD}/{ASSETS}{name[8:]}')
    manifest = json.load(open(f'{KIT}/content/effects_manifest.json'))
    for name, package in sheet.table().items():
        images = {'images': [key + '.png' for key in package['sheets']]} if 'sheets' in package else {}
        manifest[name] = {**images, 'class': package['class']}
    rows = ',\n'.join(f' {json.dumps(name)}: {json.dumps(entry)}' for name, entry in manifest.items())
    open(f'{BUILD}/{ASSETS}effects_manifest.json', 'w').write('{\n' + rows + '\n}\n')


if __name__ == '__main__':
    if len(sys.argv) < 2:
        sys.exit(__doc__)
    os.makedirs(BUILD, exist_ok=True)
    with open(f'{BUILD}/.baking', 'w') as lock:  # several builds share the results
        fcntl.flock(lock, fcntl.LOCK_EX)
        {'draw': draw, 'program': make_program, 'content': make_content}[sys.argv[1]](*sys.argv[2:])
