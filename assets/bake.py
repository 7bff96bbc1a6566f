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
ROOT = os.path.dirname(KIT)
BUILD = f'{ROOT}/build'
DRAWN = f'{BUILD}/drawn'  # what the scripts have drawn, in the same folders as here
SERVED = 'content/game/assets/'  # the content server's pictures, below build/
# pictures for widgets that are drawn at scale 2: NAME_2X -> the picture that is enlarged
DOUBLE = {
    'XP_BAR_BG': 'XPBarBG',
    'XP_BAR_FRAME': 'XPBarFrame',
    'ICON_XP': 'IconXP',
    'ICON_HEALTH_LOW': 'IconHealthLow',
    'ICON_HEALTH_MEDIUM': 'IconHealthMedium',
    'ICON_HEALTH_HIGH': 'IconHealthHigh',
}


# ------------------------------------------------------------------ the cache: files by a hash ("mark") of their sources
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
    part = f'{place}.{os.getpid()}'  # nobody reads a file that is half written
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
    """removes what no work tree has needed for long"""
    oldest = time.time() - KEPT_DAYS * 24 * 60 * 60
    for path in glob.glob(f'{CACHE}/*/*'):
        if os.path.getmtime(path) < oldest:
            os.remove(path)


# ------------------------------------------------------------------ the scripts that draw
def fingerprint(*patterns):
    """a hash of all files here whose paths match; it changes when one of them does"""
    paths = [path for pattern in patterns for path in glob.glob(f'{KIT}/{pattern}', recursive=True)]
    found = hashlib.sha1()
    for path in sorted(paths):
        if os.path.isfile(path) and '__pycache__' not in path:
            found.update(os.path.relpath(path, KIT).encode() + open(path, 'rb').read())
    return found.hexdigest()


def draw():
    """fills build/drawn, if a script or a file that it reads has changed"""
    now = fingerprint(
        'drawn/**',
        'world/*.py',
        'ui/world/*',
        'content/world/**',
        '../sandbox/data/fight/species.json',
        '../sandbox/data/world/neighbours.json',
    )
    made = f'{DRAWN}/.made'  # written last, so it stands for a complete folder
    if os.path.exists(made) and open(made).read() == now:
        return
    shutil.rmtree(DRAWN, ignore_errors=True)
    kept = recall(now)
    if kept is None:
        run_scripts()
        keep(now, packed(DRAWN))
    else:
        with tarfile.open(fileobj=io.BytesIO(kept)) as pack:
            pack.extractall(DRAWN)
    open(made, 'w').write(now)


def packed(folder):
    """a whole folder as one file"""
    data = io.BytesIO()
    with tarfile.open(fileobj=data, mode='w') as pack:
        pack.add(folder, '.')
    return data.getvalue()


def run_scripts():
    """all of drawn/ at the same time, then that of the zones, which needs the sizes of the drawings"""
    running = []
    for path in glob.glob(f'{KIT}/drawn/**/*.py', recursive=True):
        if "__name__ == '__main__'" in open(path).read():
            running.append(subprocess.Popen([sys.executable, '-B', path]))
    results = [script.wait() for script in running]
    if any(results):
        sys.exit('Some pictures could not be drawn.')
    if subprocess.run([sys.executable, '-B', f'{KIT}/world/zones.py']).returncode:
        sys.exit('The zones could not be laid out.')


# ------------------------------------------------------------------ drawings: SVG files, finished ones here, others in build/drawn
def find(pattern):
    """all files that match: path below the folder -> file"""
    found = {}
    for root in (KIT, DRAWN):
        for path in glob.glob(f'{root}/{pattern}', recursive=True):
            found[os.path.relpath(path, root)] = path
    return found


def read(name):
    """the drawing with this path, without .svg"""
    for root in (KIT, DRAWN):
        path = f'{root}/{name}.svg'
        if os.path.exists(path):
            return open(path, encoding='utf-8').read()
    sys.exit(f'There is no drawing {name}.svg')


def size(svg):
    return [float(side) for side in re.search(r'viewBox="0 0 ([\d.]+) ([\d.]+)"', svg).groups()]


# ------------------------------------------------------------------ pictures made of several drawings
def compose(width, height, parts):
    """one SVG out of several. part: NAME [from X Y | at X Y] [x ZOOM]: the piece of the picture that begins at X Y, or the middle of its
    lower edge at X Y; a negative zoom mirrors. "WORDS" at X Y [x ZOOM]: lettering"""
    out = ''
    for number, part in enumerate(parts):
        options = part_options(part)
        if part[0] == '"':
            out += lettering(part.split('"')[1], *options['at'], *options['x']) + '\n'
        else:
            out += drawing(part.split()[0], number, options) + '\n'
    links = 'xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink"'
    return f'<svg {links} viewBox="0 0 {width} {height}" width="{width}" height="{height}">\n{out}</svg>\n'


def part_options(part):
    """'Lamp at 20 30 x 2' -> {'at': [20, 30], 'x': [2]}"""
    options = {'x': [1]}
    words = part.split()
    for place, word in enumerate(words[1:], 1):
        count = {'from': 2, 'at': 2, 'x': 1}.get(word)
        if count:
            options[word] = [float(value) for value in words[place + 1 : place + 1 + count]]
    return options


def lettering(text, x, y, zoom):
    """white letters with a dark edge"""
    form = f'x="{x:g}" y="{y:g}" font-family="Lilita One" font-size="{44 * zoom:g}" text-anchor="middle"'
    edge = f'stroke="#17343A" stroke-width="{9 * zoom:g}" stroke-linejoin="round"'
    return f'<text {form} {edge}>{text}</text><text {form} fill="#fff">{text}</text>'


def drawing(name, number, options):
    """a drawing as the part of another; number: its own in there"""
    svg = read(name)
    wide, high = size(svg)
    zoom = options['x'][0]
    if 'at' in options:
        x, y = options['at']
        left = x - wide * zoom / 2
        top = y - high * abs(zoom)
    else:
        x, y = options.get('from', (0, 0))
        left = -x * zoom
        top = -y * abs(zoom)
    inner = svg[svg.index('>', svg.index('<svg')) + 1 : svg.rindex('</svg>')]
    # names of paints and forms that no other part has
    inner = re.sub(r'(\bid="|url\(#|href="#)', rf'\g<1>p{number}-', inner)
    return (
        f'<g transform="matrix({zoom} 0 0 {abs(zoom)} {left:.2f} {top:.2f})">'
        f'<svg width="{wide:g}" height="{high:g}">{inner}</svg></g>'
    )


def composed(line):
    """the pictures that a line of composed.txt describes; its head tells how"""
    target, parts = [side.strip() for side in line.split('=', 1)]
    target, *measures = target.split(' | ')
    parts = [part.strip() for part in parts.split(',')]
    if measures:
        width, height = measures[0].split('x')
        return {SERVED + target: (compose(width, height, parts), 1)}
    name, *words = parts[0].split()
    zoom = float(words[-1].lstrip('x')) if words else 1
    if '*' not in target:
        return {SERVED + target: (read(name), zoom)}
    # the same for a whole folder: what * stands for is the same on both sides
    before, after = f'{name}.svg'.split('*')
    found = {}
    for path in find(f'{name}.svg'):
        star = path.removeprefix(before).removesuffix(after)
        found[SERVED + target.replace('*', star)] = read(path.removesuffix('.svg')), zoom
    return found


# ------------------------------------------------------------------ what there is to render: file below build/ -> (SVG, zoom)
def enlarged(pictures):
    """the same in double size, for large screens"""
    found = {}
    for path, (svg, zoom) in pictures.items():
        name, kind = os.path.splitext(path)
        found[f'{name}@2x{kind}'] = svg, 2 * zoom
    return found


def program():
    """the pictures inside the program"""
    found = {}
    for path in find('ui/**/*.svg'):
        name = path.removesuffix('.svg')
        found[f'embedded/{os.path.basename(name)}.png'] = read(name), 1
    for key, name in DOUBLE.items():
        found[f'embedded/{key}_2X.png'] = read(f'ui/{name}'), 2
    return found | enlarged(found)


def content():
    """the pictures of the content server, but for the sheets of battle moves"""
    found = {}
    for path in find('content/**/*.svg'):
        name = path.removeprefix('content/').removesuffix('.svg')
        if not name.startswith('parts/'):  # these are only in composed pictures
            target = name if name.endswith('.jpg') else f'{name}.png'
            found[SERVED + target] = read(f'content/{name}'), 1
    for line in open(f'{KIT}/content/composed.txt', encoding='utf-8'):
        if line.strip() and not line.startswith('#'):
            found.update(composed(line))
    # the server tells the program which folders have double size, too
    folders = json.load(open(f'{ROOT}/sandbox/data/config.json'))['double_size']
    promised = tuple(f'content{folder}' for folder in folders)
    return found | enlarged({path: picture for path, picture in found.items() if path.startswith(promised)})


# ------------------------------------------------------------------ rendering
# A book tells of each finished picture the mark of its drawing, and when it was written: a picture that a build has changed and
# then not finished is not taken for the one before.
def load(book):
    """what the last build has written; nothing if there was none, or if it was cut off while it wrote"""
    try:
        with open(book) as file:
            return json.load(file)
    except (OSError, ValueError):
        return {}


def written(target):
    """when a finished picture was written; None if there is none"""
    try:
        return os.stat(f'{BUILD}/{target}').st_mtime_ns
    except OSError:
        return None


def put(targets, data):
    """writes the same picture into all these files"""
    for target in targets:
        os.makedirs(os.path.dirname(f'{BUILD}/{target}'), exist_ok=True)
        open(f'{BUILD}/{target}', 'wb').write(data)


def up_to_date(target, mark, last):
    """whether the picture is up to date, perhaps after copying it from the cache"""
    if last.get(target) == [mark, written(target)]:
        return True
    data = recall(mark)
    if data is None:
        return False
    put([target], data)
    return True


def bake(renderer, book, pictures, finished):
    """renders the pictures that have changed since `book` was written, and writes it anew. finished: the marks of further pictures
    that are up to date. Returns all marks"""
    last = load(book)
    marks = dict(finished)
    work = {}  # mark -> a drawing, and the files that show it
    for target, (svg, zoom) in pictures.items():
        kind = 'jpeg' if target.endswith('.jpg') else 'png'
        mark = hashlib.sha1(f'{kind} {zoom:g} {svg}'.encode()).hexdigest()
        marks[target] = mark
        if not up_to_date(target, mark, last):
            job = work.setdefault(mark, {'kind': kind, 'zoom': zoom, 'svg': svg, 'targets': []})
            job['targets'].append(target)
    for target in last.keys() - marks.keys():  # its source is gone
        if os.path.exists(f'{BUILD}/{target}'):
            os.remove(f'{BUILD}/{target}')
    if work:
        render_all(renderer, work)
        tidy()
    json.dump({target: [mark, written(target)] for target, mark in marks.items()}, open(book, 'w'))
    count = sum(len(job['targets']) for job in work.values())
    print(f'{count} of {len(marks)} pictures rendered')
    return marks


def render_all(renderer, work):
    """with a renderer for each processor; they take from one pile, on which the slow ones lie on top"""
    pile = iter(sorted(work.items(), key=lambda entry: len(entry[1]['svg']), reverse=True))
    with ThreadPoolExecutor() as pool:
        mistakes = sum(pool.map(lambda _: render(renderer, pile), range(os.cpu_count())), [])
    if mistakes:
        sys.exit('\n'.join(mistakes))


def render(renderer, pile):
    """renders until the pile is empty, and returns the mistakes"""
    mistakes = []
    fonts = {**os.environ, 'FONTCONFIG_FILE': f'{KIT}/font/fonts.conf'}
    with subprocess.Popen([renderer], stdin=subprocess.PIPE, stdout=subprocess.PIPE, env=fonts) as painter:
        for mark, job in pile:
            name = job['targets'][0]
            if lost := missing(job['svg']):
                mistakes.append(f'{name}: there is no {", ".join(sorted(lost))}')
                continue
            svg = job['svg'].encode()
            painter.stdin.write(f'{job["kind"]} {job["zoom"]:g} {len(svg)}\n'.encode() + svg)
            painter.stdin.flush()
            word, length = painter.stdout.readline().split()
            answer = painter.stdout.read(int(length))
            if word == b'done':
                keep(mark, answer)
                put(job['targets'], answer)
            else:
                mistakes.append(f'{name}: {answer.decode()}')
    return mistakes


def missing(svg):
    """paints and forms that are used and do not exist: the renderer would silently leave out what uses them"""
    used = re.findall(r'(?:url\(|href=")#([^)"]+)', svg)
    return set(used) - set(re.findall(r'\bid="([^"]+)"', svg))


# ------------------------------------------------------------------ what the build calls
def make_program(renderer, out, *files):
    """files: NAME=FILE, packed as they are"""
    pictures = program()
    bake(renderer, f'{BUILD}/.program.json', pictures, finished={})

    # the row and the column of each picture that stretch
    slices = json.load(open(f'{KIT}/ui/slices.json'))
    for key, name in DOUBLE.items():
        if name in slices:
            slices[f'{key}_2X'] = {side: 2 * line for side, line in slices[name].items()}

    entries = {}  # name -> file
    for target in sorted(pictures):
        entries[os.path.basename(target).removesuffix('.png')] = f'{BUILD}/{target}'
    entries.update(file.split('=', 1) for file in files)

    # first a line for each entry: NAME OFFSET SIZE [ROW COLUMN]; an empty line; then all data, from which the offsets count
    head = ''
    data = b''
    for name, path in entries.items():
        entry = open(path, 'rb').read()
        head += f'{name} {len(data)} {len(entry)}'
        if name in slices:
            head += f' {slices[name]["row"]} {slices[name]["column"]}'
        head += '\n'
        data += entry
    pack = head.encode() + b'\n' + data
    if not os.path.exists(out) or open(out, 'rb').read() != pack:
        open(out, 'wb').write(pack)


def draw_sheet(job):
    """draws the sheet of a battle move; returns its path, its drawing, and the mistake"""
    package, key, entry, recipe, night = job
    try:
        return f'{SERVED}effects/{package}/{key}.png', (sheet.draw(key, entry, recipe, night), 1), None
    except KeyError as missing:
        return None, None, f'effects/scenes.txt {key}: there is no {missing}'
    except Exception as why:
        return None, None, f'effects/scenes.txt {key}: {why!r}'


def draw_sheets():
    """all sheets: path -> (SVG, zoom)"""
    with get_context('fork').Pool() as pool:
        sheets = pool.map(draw_sheet, sheet.sheets(), chunksize=8)
    if mistakes := [mistake for *_, mistake in sheets if mistake]:
        sys.exit('\n'.join(mistakes))
    return {path: picture for path, picture, _ in sheets}


def make_content(renderer):
    global sheet
    sys.path.insert(0, f'{KIT}/effects/fx')
    import sheet

    book = f'{BUILD}/.content.json'
    # Sheets are slow to draw. So the cache has their marks as well, by the state of their folder.
    now = fingerprint('effects/**')
    known = json.loads(recall(now) or '{}')  # path -> mark
    last = load(book)
    if known and all([up_to_date(path, mark, last) for path, mark in known.items()]):
        bake(renderer, book, content(), finished=known)
    else:
        sheets = draw_sheets()
        marks = bake(renderer, book, content() | sheets, finished={})
        keep(now, json.dumps({path: marks[path] for path in sheets}).encode())

    for path, file in (find('content/**/*.json') | find('content/films/*')).items():
        target = f'{BUILD}/{SERVED}{path.removeprefix("content/")}'
        os.makedirs(os.path.dirname(target), exist_ok=True)
        shutil.copyfile(file, target)
    write_manifest()


def write_manifest():
    """tells the program the class and the sheets of each battle move"""
    manifest = json.load(open(f'{KIT}/content/effects_manifest.json'))
    for name, package in sheet.table().items():
        entry = {}
        if 'sheets' in package:
            entry['images'] = [f'{key}.png' for key in package['sheets']]
        entry['class'] = package['class']
        manifest[name] = entry
    rows = [f' {json.dumps(name)}: {json.dumps(entry)}' for name, entry in manifest.items()]
    open(f'{BUILD}/{SERVED}effects_manifest.json', 'w').write('{\n' + ',\n'.join(rows) + '\n}\n')


COMMANDS = {'draw': draw, 'program': make_program, 'content': make_content}

if __name__ == '__main__':
    if len(sys.argv) < 2:
        sys.exit(__doc__)
    command, *arguments = sys.argv[1:]
    os.makedirs(BUILD, exist_ok=True)
    with open(f'{BUILD}/.baking', 'w') as lock:  # several builds share the results
        fcntl.flock(lock, fcntl.LOCK_EX)
        COMMANDS[command](*arguments)
