#!/usr/bin/env python3
"""Makes the game's pictures; the build calls it. Only what has changed is made again, and what has gone is removed.
What has been made once lies in the user's cache folder, too, so that another work tree only copies it.
 bake.py program PACK NAME=FILE ...   what the program carries, in one file: the pictures of ui/, and these files
 bake.py content JPEG                 what the content server offers: build/content. JPEG makes one of a PNG"""
import fcntl, glob, hashlib, io, json, os, re, shutil, subprocess, sys, tarfile, time
from concurrent.futures import ThreadPoolExecutor
from multiprocessing import get_context

KIT = os.path.dirname(os.path.abspath(__file__))
BUILD = os.path.join(os.path.dirname(KIT), 'build')
DRAWN = f'{BUILD}/drawn'
ASSETS = 'content/game/assets/'
SERVER = f'{os.path.dirname(KIT)}/sandbox/data/config.json'  # tells which folders have everything in double size, too
# the same pictures at double size, for widgets that are drawn at scale 2
DOUBLE = {'XP_BAR_BG': 'XPBarBG', 'XP_BAR_FRAME': 'XPBarFrame', 'ICON_XP': 'IconXP',
          'ICON_HEALTH_LOW': 'IconHealthLow', 'ICON_HEALTH_MEDIUM': 'IconHealthMedium', 'ICON_HEALTH_HIGH': 'IconHealthHigh'}


# ------------------------------------------------------------------ the cache: files by a mark of all that they were made from
CACHE = os.path.join(os.environ.get('XDG_CACHE_HOME') or os.path.expanduser('~/.cache'), 'tamlings', 'pictures')
KEPT_DAYS = 30


def cached(mark):
    """its place in the cache; whether it is there or not"""
    return f'{CACHE}/{mark[:2]}/{mark[2:]}'


def keep(mark, data):
    """a full disk or a home that cannot be written to only costs time"""
    place, part = cached(mark), f'{cached(mark)}.{os.getpid()}'
    try:
        os.makedirs(os.path.dirname(place), exist_ok=True)
        with open(part, 'wb') as file: file.write(data)
        os.replace(part, place)
    except OSError as why: print(f'Not kept for other work trees: {why}')


def recall(mark):
    """what was kept, or None"""
    try:
        os.utime(cached(mark))                                              # still of use
        with open(cached(mark), 'rb') as file: return file.read()
    except OSError: return None


def tidy():
    for path in glob.glob(f'{CACHE}/*/*'):
        if os.path.getmtime(path) < time.time() - KEPT_DAYS * 86400: os.remove(path)


# ------------------------------------------------------------------ drawings: finished ones lie here, the others come from scripts
def fingerprint(folder):
    found = hashlib.sha1()
    for path in sorted(glob.glob(f'{KIT}/{folder}/**', recursive=True)):
        if os.path.isfile(path) and '__pycache__' not in path: found.update(os.path.relpath(path, KIT).encode() + open(path, 'rb').read())
    return found.hexdigest()


def draw():
    """runs the scripts of drawn/, side by side"""
    made, now = f'{DRAWN}/.made', fingerprint('drawn')
    if os.path.exists(made) and open(made).read() == now: return
    shutil.rmtree(DRAWN, ignore_errors=True)
    if (kept := recall(now)) is not None:
        with tarfile.open(fileobj=io.BytesIO(kept)) as all: all.extractall(DRAWN)
        return open(made, 'w').write(now)
    scripts = [p for p in glob.glob(f'{KIT}/drawn/**/*.py', recursive=True) if "__name__ == '__main__'" in open(p).read()]
    runs = [subprocess.Popen([sys.executable, '-B', p]) for p in scripts]
    if any([r.wait() for r in runs]): sys.exit('Some pictures could not be drawn.')
    pack = io.BytesIO()
    with tarfile.open(fileobj=pack, mode='w') as all: all.add(DRAWN, '.')
    keep(now, pack.getvalue())
    open(made, 'w').write(now)


def find(pattern):
    """name below the kit -> file"""
    return {os.path.relpath(p, root): p for root in (KIT, DRAWN) for p in glob.glob(f'{root}/{pattern}', recursive=True)}


def read(name): return next(open(p, encoding='utf-8').read() for p in (f'{KIT}/{name}.svg', f'{DRAWN}/{name}.svg') if os.path.exists(p))
def size(svg): return [float(v) for v in re.search(r'viewBox="0 0 ([\d.]+) ([\d.]+)"', svg).groups()]


def compose(width, height, parts):
    """one SVG out of several. part: NAME [from X Y | at X Y] [x ZOOM]: the piece of the picture that begins at X Y, or the middle of its
    lower edge at X Y; a negative zoom mirrors. "WORD" at X Y: lettering"""
    out = []
    for k, part in enumerate(parts):
        name, *words = part.split()
        opt = {w: [float(v) for v in words[i + 1:i + 1 + n]] for i, w in enumerate(words) for n in [{'from': 2, 'at': 2, 'x': 1}.get(w, 0)] if n}
        if name[0] == '"':
            text = f'x="{opt["at"][0]:g}" y="{opt["at"][1]:g}" font-family="Lilita One" font-size="44" text-anchor="middle"'
            out.append(f'<text {text} stroke="#17343A" stroke-width="9" stroke-linejoin="round">{name[1:-1]}</text><text {text} fill="#fff">{name[1:-1]}</text>')
            continue
        svg, z = read(name), opt.get('x', [1])[0]
        w, h = size(svg)
        x, y = opt['at'] if 'at' in opt else (0, 0)
        x, y = (x - w * z / 2, y - h * abs(z)) if 'at' in opt else (-opt.get('from', (0, 0))[0] * z, -opt.get('from', (0, 0))[1] * abs(z))
        inner = svg[svg.index('>', svg.index('<svg')) + 1:svg.rindex('</svg>')]
        inner = re.sub(r'(\bid="|url\(#|href="#)', rf'\g<1>p{k}-', inner)
        out.append(f'<g transform="matrix({z} 0 0 {abs(z)} {x:.2f} {y:.2f})"><svg width="{w:g}" height="{h:g}">{inner}</svg></g>')
    return (f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 {width} {height}" width="{width}" height="{height}">\n' + '\n'.join(out) + '\n</svg>\n')


# ------------------------------------------------------------------ what there is to render: file below build/ -> (SVG, zoom)
def program():
    found = {f'embedded/{os.path.basename(name)[:-4]}.png': (read(name[:-4]), 1) for name in find('ui/**/*.svg')}
    found.update({f'embedded/{key}_2X.png': (read(f'ui/{name}'), 2) for key, name in DOUBLE.items()})
    found.update({f'{name[:-4]}@2x.png': (svg, 2 * zoom) for name, (svg, zoom) in found.items()})  # for large screens
    return found


def content():
    found = {}
    for name in find('content/**/*.svg'):
        name = name[8:-4]
        if not name.startswith('parts/'): found[ASSETS + (name if name.endswith('.jpg') else name + '.png')] = read('content/' + name), 1
    for line in open(f'{KIT}/content/composed.txt', encoding='utf-8'):
        if line.startswith('#') or not line.strip(): continue
        target, parts = (t.strip() for t in line.split('=', 1))
        target, *wide = target.split(' | ')
        parts = [p.strip() for p in parts.split(',')]
        name, *words = parts[0].split()
        zoom = float((words or 'x1')[-1].lstrip('x'))
        if '*' in target:                                                   # the same for a whole folder
            left, right = f'{name}.svg'.split('*')
            for path in find(left + '*' + right): found[ASSETS + target.replace('*', path[len(left):-len(right)])] = read(path[:-4]), zoom
        elif wide: found[ASSETS + target] = compose(*map(int, wide[0].split('x')), parts), 1
        else: found[ASSETS + target] = read(name), zoom
    promised = tuple('content' + folder for folder in json.load(open(SERVER))['double_size'])
    for target, (svg, zoom) in list(found.items()):
        name, kind = os.path.splitext(target)
        if target.startswith(promised): found[f'{name}@2x{kind}'] = svg, 2 * zoom
    return found


# ------------------------------------------------------------------ rendering
def mark(svg, zoom, photo): return hashlib.sha1(f'{zoom:g} {"jpeg " if photo else ""}{svg}'.encode()).hexdigest()


def put(targets, data):
    for t in targets:
        os.makedirs(os.path.dirname(f'{BUILD}/{t}'), exist_ok=True)
        open(f'{BUILD}/{t}', 'wb').write(data)


def there(target, mark, book):
    """the picture is here, or could be brought from the cache"""
    if book.get(target) == mark and os.path.exists(f'{BUILD}/{target}'): return True
    data = recall(mark)
    if data is not None: put([target], data)
    return data is not None


def missing(svg):
    """paints and forms that it uses without having them: rsvg-convert leaves out what is drawn with them, and says nothing"""
    return set(re.findall(r'(?:url\(|href=")#([^)"]+)', svg)) - set(re.findall(r'\bid="([^"]+)"', svg))


def render(job):
    mark, targets, svg, zoom, jpeg = job
    if lost := missing(svg): return f'{targets[0]}: there is no {", ".join(sorted(lost))}'
    tools = [['rsvg-convert', '-z', f'{zoom:g}'] + (['-b', 'white'] if jpeg else [])] + ([[jpeg]] if jpeg else [])
    data = svg.encode()
    for tool in tools:
        run = subprocess.run(tool, input=data, capture_output=True, env={**os.environ, 'FONTCONFIG_FILE': f'{KIT}/font/fonts.conf'})
        if run.returncode or run.stderr: return f'{targets[0]}: {run.stderr.decode().strip() or tool[0] + " failed"}'
        data = run.stdout
    keep(mark, data)
    put(targets, data)


def bake(book, old, new, pictures, jpeg=None):
    """renders what is not in the old book as it is in the new one"""
    work = {}
    for target, (svg, zoom) in pictures.items():
        photo = jpeg if target.endswith('.jpg') else None
        new[target] = mark(svg, zoom, photo)
        if not there(target, new[target], old): work.setdefault(new[target], (new[target], [], svg, zoom, photo))[1].append(target)
    for target in set(old) - set(new):
        if os.path.exists(f'{BUILD}/{target}'): os.remove(f'{BUILD}/{target}')
    with ThreadPoolExecutor(os.cpu_count()) as pool:                        # the slow ones first
        bad = [e for e in pool.map(render, sorted(work.values(), key=lambda j: -len(j[2]))) if e]
    if bad: sys.exit('\n'.join(bad))
    json.dump(new, open(book, 'w'))
    if work: tidy()
    print(f'{sum(len(j[1]) for j in work.values())} of {len(new)} pictures rendered')


def load(book): return json.load(open(book)) if os.path.exists(book) else {}


def make_program(out, *files):
    book = f'{BUILD}/.program.json'
    pictures = program()
    bake(book, load(book), {}, pictures)
    lines = json.load(open(f'{KIT}/ui/slices.json'))
    lines.update({f'{k}_2X': {q: 2 * v for q, v in lines[n].items()} for k, n in DOUBLE.items() if n in lines})
    entries = {os.path.basename(t)[:-4]: f'{BUILD}/{t}' for t in sorted(pictures)} | dict(f.split('=', 1) for f in files)
    head, data = '', b''
    for name, path in entries.items():                                      # NAME OFFSET SIZE [ROW COLUMN]; offsets count from the end of the head
        one, line = open(path, 'rb').read(), lines.get(name)
        head += f'{name} {len(data)} {len(one)}' + (f' {line["row"]} {line["column"]}' if line else '') + '\n'
        data += one
    pack = head.encode() + b'\n' + data
    if not os.path.exists(out) or open(out, 'rb').read() != pack: open(out, 'wb').write(pack)


def look(job):
    """its file, what there is to render, and what went wrong"""
    package, key, entry, recipe, night = job
    try: return f'{ASSETS}effects/{package}/{key}.png', (sheet.draw(key, entry, recipe, night), 1), None
    except Exception as why: return None, None, f'effects/scenes.txt {key}: {why!r}'


def make_content(jpeg):
    global sheet
    sys.path.insert(0, f'{KIT}/effects/fx')
    import sheet
    book, pictures, new = f'{BUILD}/.content.json', content(), {}
    old = load(book)
    # The sheets of the battle moves take long to draw: only if something has changed among them.
    now = fingerprint('effects')
    known = json.loads(recall(now) or '{}')                                 # sheet -> mark
    if known and all([there(name, mark, old) for name, mark in known.items()]): new = known
    else:
        with get_context('fork').Pool() as pool: looks = pool.map(look, sheet.sheets(), chunksize=8)
        if bad := [why for *_, why in looks if why]: sys.exit('\n'.join(bad))
        drawn = {name: picture for name, picture, _ in looks}
        pictures.update(drawn)
    bake(book, old, new, pictures, jpeg)
    if not known: keep(now, json.dumps({name: new[name] for name in drawn}).encode())
    for name, path in (find('content/**/*.json') | find('content/films/*')).items():
        os.makedirs(os.path.dirname(f'{BUILD}/{ASSETS}{name[8:]}'), exist_ok=True)
        shutil.copyfile(path, f'{BUILD}/{ASSETS}{name[8:]}')
    manifest = json.load(open(f'{KIT}/content/effects_manifest.json'))
    for package, p in sheet.table().items(): manifest[package] = {**({'images': [k + '.png' for k in p['sheets']]} if 'sheets' in p else {}), 'class': p['class']}
    open(f'{BUILD}/{ASSETS}effects_manifest.json', 'w').write('{\n' + ',\n'.join(f' {json.dumps(k)}: {json.dumps(v)}' for k, v in manifest.items()) + '\n}\n')


if __name__ == '__main__':
    if len(sys.argv) < 3: sys.exit(__doc__)
    os.makedirs(BUILD, exist_ok=True)
    with open(f'{BUILD}/.baking', 'w') as lock:                             # several build folders share the results
        fcntl.flock(lock, fcntl.LOCK_EX)
        draw()
        {'program': make_program, 'content': make_content}[sys.argv[1]](*sys.argv[2:])
