#!/usr/bin/env python3
"""Lays out the three sample zones: for each zones/NAME.json, the map object that the program reads, and its minimap in ../content.
The program draws them by its own rules. Reads the sizes of pictures that the build has drawn: build first."""
import json, os, random, sys
HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(f'{HERE}/../drawn')
from draw import *

POINT = json.load(open(f'{OUT}/points.json'))
EMBEDDED = {'BRINDLE_HOUSE_FLOOR': 'town_new/interiors/house floor', 'FOREST_GRASS1': 'tamlian_forest_new/tiles/grass/grass1', 'FOREST_GRASS1B': 'tamlian_forest_new/tiles/grass/grass1b', 'FOREST_GRASS1C': 'tamlian_forest_new/tiles/grass/grass1c',
            'GEMMA_DIRT1A': 'gemma/ground/dirt1a', 'GEMMA_TWL1': 'gemma/mountgemma/gemma_twl1', 'GEMMA_TC3': 'gemma/mountgemma/gemma_tc3', **{f'BEACH_WT{c.upper()}': f'beach/beach_tiles/water_transition/wt{c}' for c in 'eknoc'},
            'RK_HOUSE_DOCK': 'rookmere/town/house_dock', 'RK_TOWN_DOCK': 'rookmere/town/dock', 'BEACH_BOAT': 'beach/items/beach_boat', 'BEACH_DOCK_PLANKS': 'beach/items/dock_planks', 'BEACH_BOAT_GUIDE': 'beach/items/beach_boat_guide',
            'RK_WAVE_DECAL1': 'rookmere/town/wave-decal-1-ani', 'RK_WAVE_DECAL2': 'rookmere/town/wave-decal-2-ani', 'BEACH_WATER3': 'beach/beach_tiles/water_3', 'BEACH_WATER1': 'beach/beach_tiles/water_1', 'BEACH_DARK_W_B': 'beach/beach_tiles/water_transition/dark_w_b',
            'RK_BOATGUIDE': 'rookmere/npc/boatguide', 'JUNGLE_GRASS4': 'misc/jungle_grass_4', 'JUNGLE_GRASS1': 'misc/jungle_grass_1', 'RK_MOUNT_CUBE_W': 'misc/rk_mnt_cube_w', 'RK_MOUNT_CUBE_2': 'misc/rk_mnt_cube_2', 'RK_RAINFORESTGUARD': 'rookmere/npc/rainforestguard'}
MARGIN = 8        # empty cells behind the land: a picture hangs down from its position, so tall things have theirs far behind their feet
LAYERS = ('sky', 90), ('brink', 80), ('water', 70), ('banks', 65), ('ground', 60), ('edges', 50), ('shadows', 40), ('items', 20), ('above8', 0)
FOLDERS = 'ui/world', 'content/world/tiles', 'content/world/things', 'content/world/people', 'content/world/sky', 'content/tamlings'


def find(name):
    return next(p for p in (f'{root}/{f}/{name}.svg' for root in (f'{HERE}/..', OUT) for f in FOLDERS) if os.path.exists(p))


def server(name):
    """the path on the content server, below /game/assets/"""
    return f'world/{EMBEDDED[name[12:]]}.png' if name.startswith('ASSET') else find(name).rpartition('/content/')[2][:-4] + '.png'


def size(name): return [int(v) for v in re.search(r'viewBox="0 0 (\d+) (\d+)"', open(find(name)).read()).groups()]


class Zone:
    def __init__(self, number, name, title, side, sky, clouds=()):
        self.id, self.name, self.title, self.side, self.sky, self.clouds = number, name, title, side, sky, clouds
        self.land, self.items, self.sprites, self.blocked, self.marks, self.triggers = {}, {l: [] for l, _ in LAYERS}, {}, set(), [], []
        self.entries, self.rand, self.sounds, self.fights = {}, random.Random(name), [], {}

    # ---- ground: rectangles of cells, later ones cover earlier ones
    def fill(self, kind, x0, y0, x1, y1):
        for x in range(x0, x1 + 1):
            for y in range(y0, y1 + 1): self.land[x, y] = kind
        return self

    def cut(self, *corners):
        """takes cells off a corner, in steps: the coast need not be straight"""
        n = self.side - 1
        for corner, steps in corners:
            for a, s in enumerate(steps):
                for b in range(s):
                    self.land.pop({'N': (a, b), 'E': (n - b, a), 'S': (n - a, n - b), 'W': (b, n - a)}[corner], None)

    def sprite(self, name):
        if name not in self.sprites:
            w, h = size(name)
            rx, ry = POINT.get(name, [0, 0])
            if '/people/' in find(name) or name.endswith(('GUIDE', 'GUARD')): rx, ry = 40, 93
            r = {'relative_path': server(name), 'reg_x': rx, 'reg_y': ry, 'frame_width': w, 'frame_height': h}
            if name.endswith('_house'): r.update(reg_x=w // 2, reg_y=h - 3, type='houseTamling')
            if 'WAVE_DECAL' in name: r.update(frames='0,1,2,3', frame_width=76, anim_frequency=7, sheet_dir=1)
            self.sprites[name] = r
        return self.sprites[name]

    def tile(self, layer, name, x, y, flip=False, z=0):
        self.sprite(name)
        i = {'gsid': name, 'x': x + MARGIN, 'y': y + MARGIN}
        if flip: i['hflip'] = 1
        if z: i['z'] = z
        self.items[layer].append(i)

    def put(self, what, x, y, flip=False, z=0, layer='items', shadow=None, block=None, **more):
        """a thing whose ground point stands at x, y (in cells; a cell's middle is at .5)"""
        s = self.sprite(what)
        w, rx, ry = s['frame_width'], s['reg_x'], s['reg_y']
        if flip: rx = w - rx
        sx, sy = (x - y) * 38 - (rx - w / 2), (x + y + 2 * MARGIN) * 19 - ry          # where the middle of its upper edge lies
        i = {'gsid': what, 'wx': round(sy + sx / 2, 1), 'wy': round(sy - sx / 2, 1)}
        if flip: i['hflip'] = 1
        if z: i['z'] = z
        self.items[layer].append({**i, **more})
        if layer == 'items':
            if shadow is None: shadow = w < 110 and 'Fence' not in what and 'Wall' not in what
            if shadow: self.put('WorldShadow', x, y, z=z, layer='shadows')
            if block is None: block = 0 if w < 110 else 1
            if block is not False:
                for a in range(int(x) - block, int(x) + block + 1):
                    for b in range(int(y) - block, int(y) + block + 1): self.blocked.add((a, b))
        return self

    def npc(self, what, x, y, number, title, flip=False):
        head = {'ASSET_WORLD_BEACH_BOAT_GUIDE': 'Sailor', 'ASSET_WORLD_RK_BOATGUIDE': 'Ferryman', 'ASSET_WORLD_RK_RAINFORESTGUARD': 'JungleGuard'}.get(what, what[5:])
        return self.put(what, x, y, flip, intr=1, tt=title, name=title, trigger={'actionType': 'startConversation', 'actionData': {'id': number, 'name': title, 'headPath': f'/game/assets/npc/{head}.png'}})

    def door(self, what, x, y, title, mark, flip=False, ui=None, talk=None, **more):
        self.marks.append((x, y, mark))
        if ui: more['trigger'] = {'conditionData': {'radius': 3}, 'actionType': 'loadUI', 'actionData': {'name': ui}}
        if talk: more['trigger'] = {'conditionData': {'radius': 3}, 'actionType': 'startConversation', 'actionData': {'id': talk, 'name': title}}
        return self.put(what, x, y, flip, intr=1, tt=title, name=title, **more)

    def harvest(self, name, x, y, flip=False):
        return self.put(name, x, y, flip, intr=1, trigger={'actionType': 'harvest', 'actionData': {'x': int(x) + MARGIN, 'y': int(y) + MARGIN}})

    def keep(self, x0, y0, x1, y1):
        """nothing is scattered here"""
        self.free = getattr(self, 'free', set()) | {(x, y) for x in range(x0, x1 + 1) for y in range(y0, y1 + 1)}
        return self

    def scatter(self, names, count, where, gap=1.1, block=None):
        """things at random on free cells of the given kinds, never nearer than gap to another"""
        taken = [(i['wx'], i['wy']) for i in ()]
        done = tries = 0
        while done < count and tries < 4000:
            tries += 1
            x, y = self.rand.choice([c for c in self.land if self.land[c] in where])
            if (x, y) in self.blocked or (x, y) in getattr(self, 'free', ()) or any((x + .5 - a) ** 2 + (y + .5 - b) ** 2 < gap * gap for a, b in taken): continue
            n = self.rand.choice(names)
            self.put(n, x + .5 + self.rand.uniform(-.2, .2), y + .5 + self.rand.uniform(-.2, .2), self.rand.random() < .5, block=block)
            taken.append((x + .5, y + .5)); done += 1

    # ---- what it sounds like
    def sound(self, path, x, y, reach, volume=.3, near=1):
        """a clip of sfx/world that is heard so many cells around; from near on at the volume given"""
        self.sounds.append({'type': 'ambient', 'path': f'/{path}.mp3', 'x': x + MARGIN, 'y': y + MARGIN, 'innerRadius': near, 'outerRadius': reach, 'volume': volume})
        return self

    STEPS = {'path': 'stone', 'ruin': 'stone', 'rune': 'stone', 'cave': 'stone', 'sand': 'sand', 'sea': 'water', 'deep': 'water', 'pond': 'water', 'pool': 'water'}    # else grass

    def footsteps(self):
        """for each ground the rectangles of cells that it covers"""
        on = {c: 'wood' if c in self.dry else self.STEPS.get(k, 'grass') for c, k in self.land.items()}
        regions = {}
        for y in range(self.side):
            x = 0
            while x < self.side:
                kind, a = on.get((x, y)), x
                while x < self.side and on.get((x, y)) == kind: x += 1
                if not kind: continue
                areas, run = regions.setdefault(kind, []), [a + MARGIN, y + MARGIN, x - 1 + MARGIN, y + MARGIN]
                above = next((r for r in areas if r[0] == run[0] and r[2] == run[2] and r[3] == run[1] - 1), None)
                if above: above[3] += 1
                else: areas.append(run)
        return {'soundsByType': {k: [f'/game/assets/sfx/world/footsteps/{k}_{n}.mp3' for n in range(1, 5)] for k in regions},
                'regions': [{'id': n, 'name': k, 'type': k, 'areas': a} for n, (k, a) in enumerate(regions.items(), 1)]}

    # ---- tiles, edges and shores for the ground
    LOOK = {'grass': ('TileGrass', 'TileGrassB', 'TileGrassTuft', 'TileGrassFlowers'), 'path': ('TilePath', 'TilePath', 'TilePathPebbles', 'TilePathPebbles'), 'sand': ('TileSand', 'TileSand', 'TileSandRipples', 'TileSandShells'),
            'forest': ('ASSET_WORLD_FOREST_GRASS1', 'ASSET_WORLD_FOREST_GRASS1B', 'TileForestClover', 'ASSET_WORLD_FOREST_GRASS1C'), 'dirt': ('TileDirt', 'TileDirt', 'ASSET_WORLD_GEMMA_DIRT1A', 'ASSET_WORLD_GEMMA_DIRT1A'),
            'leaves': ('ASSET_WORLD_FOREST_GRASS1', 'ASSET_WORLD_FOREST_GRASS1B', 'TileForestLeaves', 'TileForestLeaves'), 'jungle': ('ASSET_WORLD_JUNGLE_GRASS1',) * 2 + ('ASSET_WORLD_JUNGLE_GRASS4',) * 2,
            'pond': ('ASSET_WORLD_BEACH_WATER1', 'ASSET_WORLD_BEACH_WATER1', 'TileWaterWaves', 'TileWaterLily'), 'sea': ('ASSET_WORLD_BEACH_WATER1', 'ASSET_WORLD_BEACH_WATER1', 'ASSET_WORLD_BEACH_WATER3', 'ASSET_WORLD_BEACH_WATER3'), 'deep': ('ASSET_WORLD_BEACH_DARK_W_B',) * 4,
            'cave': ('TileCave', 'TileCaveB', 'TileCavePebbles', 'TileCaveCrack'), 'moss': ('TileCave', 'TileCaveB', 'TileCaveMoss', 'TileCaveMoss'), 'ruin': ('TileRuin', 'TileRuinB', 'TileRuinBroken', 'TileRuinB'), 'rune': ('TileRuinRune',) * 4,
            'pool': ('TileCaveWater', 'TileCaveWater', 'TileCaveWaterGlow', 'TileCaveWaterGlow')}
    BRINK = {'forest': 'Forest', 'dirt': 'Forest', 'leaves': 'Forest', 'jungle': 'Forest', 'sand': 'Sand', 'sea': 'Water', 'deep': 'Water', 'pond': 'Water', 'pool': 'Water', 'cave': 'Cave', 'moss': 'Cave', 'ruin': 'Cave', 'rune': 'Cave'}
    SHORE = {'NW': ('WTE', 0), 'NE': ('WTE', 1), 'SW': ('WTK', 0), 'SE': ('WTK', 1), 'NWNE': ('WTN', 0), 'SWSE': ('WTO', 0), 'NWSW': ('WTC', 0), 'NESE': ('WTC', 1)}

    def ground(self):
        wet = 'sea', 'deep', 'pond', 'pool'
        for (x, y), kind in sorted(self.land.items(), key=lambda c: sum(c[0])):
            k = (x * 73856093 ^ y * 19349663) % 23
            look = self.LOOK[kind]
            name, flip = look[3 if k < 2 else 2 if k < (9 if kind in wet else 5) else (x + y) % 2], False
            at = {'NW': (x - 1, y), 'NE': (x, y - 1), 'SW': (x, y + 1), 'SE': (x + 1, y), 'N': (x - 1, y - 1), 'S': (x + 1, y + 1), 'W': (x - 1, y + 1), 'E': (x + 1, y - 1)}
            near = {d: self.land.get(c) for d, c in at.items()}
            if kind == 'sea':
                sides = ''.join(d for d in ('NW', 'NE', 'SW', 'SE') if near[d] == 'sand')
                corner = next((d for d in 'NSWE' if near[d] == 'sand'), None)
                if sides in self.SHORE: name, flip = 'ASSET_WORLD_BEACH_' + self.SHORE[sides][0], self.SHORE[sides][1]
                elif corner: name, flip = 'TileShoreCorner' + corner.replace('E', 'W'), corner == 'E'
            self.tile('water' if kind in wet else 'ground', name, x, y, flip)
            if kind in ('pond', 'pool'):
                for d, f in (('NW', False), ('NE', True)):
                    if near[d] not in wet and near[d]: self.tile('banks', 'TileEdgeBankNW' if kind == 'pond' else 'TileEdgeCaveBankNW', x, y, f)
            green = {'grass': 'TileEdgeGrass', 'forest': 'TileEdgeForest', 'leaves': 'TileEdgeForest', 'sand': None}
            for d, part, f in (('NW', 'NW', False), ('NE', 'NW', True), ('SW', 'SW', False), ('SE', 'SW', True)):
                over = green.get(near[d])
                if over and kind not in green or over and kind == 'sand':
                    if kind in wet and part == 'NW': continue
                    self.tile('edges', over + part, x, y, f)
            brink = self.BRINK.get(kind, 'Grass')
            for d, part in (('SW', 'L'), ('SE', 'R')):
                if near[d] is None: self.tile('brink', f'TileBrink{brink}{part}', x, y)

    def wet(self): return {c for c, k in self.land.items() if k in ('sea', 'deep', 'pond', 'pool')}

    # ---- the map object
    def save(self):
        self.ground()
        number = {n: k for k, n in enumerate(sorted(self.sprites), 100 * self.id)}
        all_side = self.side + MARGIN
        for x in range(0, all_side, 5):                    # a parallax layer shows only where the view holds one of its items; they are never drawn
            for y in range(0, all_side, 5): self.items['sky'].append({'gsid': next(iter(self.sprites)), 'x': x, 'y': y})
        fixed = {l: [{**i, 'gsid': number[i['gsid']]} for i in items] for l, items in self.items.items() if l != 'above8'}
        layers = [{'unique_id': k, 'depth': d, 'name': n, 'sort_before_render': int(n == 'items')} for k, (n, d) in enumerate(LAYERS)]
        rows = [(self.sky, 0, 0, .15)] + [(c, v, 0, r) for c, v, r in self.clouds]
        layers[0]['parallax'] = [{'imagePath': f'/game/assets/world/sky/{i}.png', 'xVel': xv, 'yVel': yv, 'xRatio': r, 'yRatio': r} for i, xv, yv, r in rows]
        free = {c for c in self.land} - self.wet() | set(self.dry)
        blocked = sorted({(x, y) for x in range(-MARGIN, self.side) for y in range(-MARGIN, self.side)} - free | {b for b in self.blocked if max(b) < self.side and b not in self.dry})
        top = self.minimap()
        out = {'id': self.id, 'mapName': self.title, 'showName': 1, 'gridBounds': {'width': all_side, 'height': all_side}, 'sprite_base_path': '/game/assets/',
               'zones_in': {k: {'x': x + MARGIN, 'y': y + MARGIN, 'faceDir': d} for k, (x, y, d) in self.entries.items()},
               'minimap': {'top': top, 'ratio': RATIO, 'path': f'/game/assets/world/maps/Minimap{self.name}.png'}, 'worldTriggers': self.triggers, 'layers_object': layers,
               'defaultMusic': f'/game/assets/music/world/{self.music}.mp3', 'worldSounds': self.sounds, 'footsteps': self.footsteps(),
               'regions': [{'id': 1, 'name': self.name.lower(), 'displayName': self.title, 'areas': [[0, 0, all_side - 1, all_side - 1]], **self.fights}],
               'sprites': {str(number[n]): s for n, s in sorted(self.sprites.items())}, 'obstructions': [{'x': x + MARGIN, 'y': y + MARGIN} for x, y in blocked], 'items_object': fixed}
        text = json.dumps(out, separators=(',', ':'))
        text = re.sub(r'(,"(?:sprites|obstructions|items_object|layers_object|zones_in|worldTriggers|minimap|defaultMusic|worldSounds|footsteps|regions)":)', r'\n\1', text).replace('},{"gsid"', '},\n{"gsid"').replace('},"' + str(100 * self.id)[0], '},\n"' + str(100 * self.id)[0])
        open(f'{HERE}/zones/{self.name.lower()}.json', 'w').write(text + '\n')

    def way(self, name, x0, y0, x1, y1, target):
        self.triggers.append({'name': name, 'topLeft': {'x': x0 + MARGIN, 'y': y0 + MARGIN}, 'bottomRight': {'x': x1 + MARGIN, 'y': y1 + MARGIN}, 'actions': [{'type': 'zone', 'data': {'id': target}}]})

    # ---- minimap
    COLOUR = {'grass': '#88CC60', 'forest': '#6FB95A', 'leaves': '#7DB455', 'path': '#EBCF9A', 'dirt': '#CFA77B', 'sand': '#F6E2B0', 'pond': '#4DB8EA', 'sea': '#4DB8EA', 'deep': '#3499D2', 'cave': '#8C82AC', 'moss': '#7F9C98',
              'ruin': '#D6CDB9', 'rune': '#4FDCCB', 'pool': '#3E86B8', 'jungle': '#4FAE74'}

    def minimap(self):
        t = 38 * RATIO
        w, h = int(2 * self.side * t) + 20, int(self.side * t) + 52
        ox, oy = w / 2, 24 - MARGIN * t

        def at(x, y): return ox + (x - y) * t, oy + (x + y + 2 * MARGIN) * t / 2

        def diamond(x0, x1, y, dy=0, grow=.4):
            q = [at(x0, y), at(x1, y), at(x1, y + 1), at(x0, y + 1)]
            for k, (a, b) in enumerate(((0, -grow / 2), (grow, 0), (0, grow / 2), (-grow, 0))): q[k] = q[k][0] + a, q[k][1] + b + dy
            return 'M' + 'L'.join(f'{num(a)} {num(b)}' for a, b in q) + 'Z'

        def runs(keep):
            for y in range(self.side):
                x = 0
                while x < self.side:
                    if not keep(self.land.get((x, y))): x += 1; continue
                    a, kind = x, self.land[x, y]
                    while keep(self.land.get((x, y))) and (self.land[x, y] == kind or keep is any_land): x += 1
                    yield kind, a, x, y
        def any_land(k): return k is not None
        o = f'<rect width="{w}" height="{h}" rx="14" fill="#12263A"/><rect x="2" y="2" width="{w - 4}" height="{h - 4}" rx="12" fill="#5CC3E6"/><rect x="4" y="4" width="{w - 8}" height="{h - 8}" rx="10" fill="#2A7CA3"/>\n'
        o += f'<rect x="12" y="12" width="{w - 24}" height="{h - 24}" rx="6" fill="#0F3147"/><rect x="12" y="14" width="{w - 24}" height="{h - 26}" rx="6" fill="{"#2B2452" if "Cave" in self.sky else "#7CCBEC"}"/>\n'
        whole = ''.join(diamond(a, b, y) for _, a, b, y in runs(any_land))
        rim, side = ('#1B1636', '#4A4170') if 'Cave' in self.sky else ('#12263A', '#A06F49')
        o += f'<path fill="{rim}" stroke="{rim}" stroke-width="5" stroke-linejoin="round" d="{whole}"/><path fill="{side}" stroke="{rim}" stroke-width="5" stroke-linejoin="round" transform="translate(0 7)" d="{whole}"/><path fill="{side}" transform="translate(0 7)" d="{whole}"/>\n'
        by = {}
        for kind, a, b, y in runs(lambda k: k is not None): by.setdefault(self.COLOUR[kind], []).append(diamond(a, b, y))
        o += ''.join(f'<path fill="{c}" d="{"".join(d)}"/>\n' for c, d in by.items())
        trees, rocks, huts = [], [], []
        for i in self.items['items']:
            n = i['gsid']
            s = self.sprites[n]
            x, y = (i['wx'] + i['wy']) / 2, (i['wx'] - i['wy'])
            gy = (x + s['reg_y']) * 2 * RATIO / 2
            px, py = ox + (y + (s['frame_width'] - s['reg_x'] if i.get('hflip') else s['reg_x']) - s['frame_width'] / 2) * RATIO, oy + gy
            if re.search(r'House|Cottage|Shop[IR]|Dojo$|DOCK', n): huts.append((px, py))
            if re.search(r'Tree|Pine|Birch|Oak', n): trees.append((px, py, '#2F8A5A' if 'Pine' in n else '#3C9447'))
            if re.search(r'CaveWall|Crystals|Ore|Rock', n): rocks.append((px, py))
        for x, y in sorted(huts, key=lambda t: t[1]): o += f'<g transform="translate({num(x)} {num(y)})" stroke="#1C3040" stroke-width="1.4" stroke-linejoin="round"><path fill="#FFF1CF" d="M-9 -1L0 4V-6L-9 -10Z"/><path fill="#D9B98C" d="M0 4L9 -1V-10L4 -16L0 -6Z"/><path fill="#EE6A4E" d="M-11 -9L0 -4L5 -16L-6 -21Z"/></g>\n'
        for x, y, c in sorted(trees, key=lambda t: t[1]):
            shape = f'M{num(x)} {num(y - 15)}L{num(x + 5.4)} {num(y)}H{num(x - 5.4)}Z' if c == '#2F8A5A' else f'M{num(x - 5.4)} {num(y - 5)}a5.4 5.4 0 1 1 10.8 0a5.4 5.4 0 1 1 -10.8 0Z'
            o += f'<path fill="{c}" stroke="#17343A" stroke-width="1.3" stroke-linejoin="round" d="{shape}"/>'
        o += '\n'
        for x, y in sorted(rocks, key=lambda t: t[1]): o += f'<circle cx="{num(x)}" cy="{num(y - 2)}" r="3.4" fill="{"#5A5082" if "Cave" in self.sky else "#B3C4CE"}" stroke="#1C3040" stroke-width="1"/>'
        glyph = {'house': ('#EE6A4E', 'M-6 6V-1L0 -7L6 -1V6Z'), 'shop': ('#F59A3A', 'M-5 6V-1H-7L-5 -6H5L7 -1H5V6Z'), 'magic': ('#8F62CC', 'M0 -8L2.2 -2.6L8 -2.2L3.6 1.6L5 7.2L0 4.2L-5 7.2L-3.6 1.6L-8 -2.2L-2.2 -2.6Z'),
                 'heal': ('#F2504E', 'M0 7C-7 2 -8 -1 -8 -3C-8 -8 -2 -8 0 -4C2 -8 8 -8 8 -3C8 -1 7 2 0 7Z'), 'dojo': ('#3FAE7C', 'M-8 -2C-4 -3 -2 -5 0 -8C2 -5 4 -3 8 -2L5 0V6H-5V0Z'), 'arena': ('#FFC734', 'M-7 -7H7V0C7 5 3 7 0 8C-3 7 -7 5 -7 0Z'),
                 'well': ('#4DB8EA', 'M0 -8C4 -3 6 0 6 3C6 7 3 8 0 8C-3 8 -6 7 -6 3C-6 0 -4 -3 0 -8Z'), 'gate': ('#E8407E', 'M-6 -4L-3 -8H3L6 -4L0 7Z'), 'cave': ('#4A3C80', 'M-7 6V0C-7 -8 7 -8 7 0V6Z'), 'way': ('#78C435', 'M-8 -3H1V-8L8 0L1 8V3H-8Z'), 'boat': ('#3FA0E6', 'M-8 2H8L5 7H-5ZM0 -8L6 0H0Z')}
        o += '\n'
        for x, y, m in sorted(self.marks, key=lambda m: m[0] + m[1]):
            X, Y = at(x, y)
            c, d = glyph[m]
            o += f'<g transform="translate({num(X)} {num(Y - 5)})"><circle r="11" fill="#12263A"/><circle r="9.4" fill="#FFF6DE"/><path fill="{c}" stroke="#12263A" stroke-width="1.5" stroke-linejoin="round" transform="scale(.82)" d="{d}"/></g>\n'
        write(f'{HERE}/../content/world/maps/Minimap{self.name}', f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {w} {h}" width="{w}" height="{h}">\n{o}</svg>\n')
        return {'x': round(ox), 'y': round(oy)}


RATIO = .25


def village():
    z = Zone(1, 'Village', 'Appleford', 30, 'ParallaxSky', (('ParallaxCloudsFar', 5, .25), ('ParallaxCloudsNear', 11, .4)))
    z.fill('grass', 0, 0, 29, 29).fill('sea', 26, 0, 29, 29).fill('sand', 24, 0, 25, 29).fill('sand', 23, 7, 26, 12).fill('sea', 25, 21, 25, 26)
    z.fill('path', 11, 0, 12, 29).fill('path', 0, 15, 23, 16).fill('path', 8, 12, 16, 19).fill('path', 20, 8, 20, 14).fill('path', 13, 9, 20, 9).fill('path', 6, 24, 10, 24).fill('path', 13, 25, 21, 25).fill('path', 6, 11, 7, 14)
    z.fill('pond', 2, 19, 5, 21).fill('deep', 29, 0, 29, 29).fill('deep', 28, 11, 28, 18)
    z.cut(('N', (5, 3, 2, 1, 1)), ('W', (5, 4, 2, 1, 1)), ('E', (4, 2, 1, 1)), ('S', (5, 4, 2, 1, 1)))
    z.dry = {(x, 15) for x in range(24, 29)}
    for x in range(24, 28): z.tile('shadows', 'ASSET_WORLD_BEACH_DOCK_PLANKS' if x < 26 else 'ASSET_WORLD_RK_TOWN_DOCK', x, 15, z=0 if x < 26 else 7)
    # the road to the back leads through the arena gate
    z.door('WorldArenaGate', 12, 2.4, 'Arena', 'arena', ui='loadBattleArenaUI', block=False)
    z.door('WorldHealerHouse', 7.4, 8.2, 'Healer', 'heal', talk=11).door('WorldShopItems', 3.2, 12.2, 'Item shop', 'shop', ui='loadItemShopUI').door('WorldDojo', 20.4, 5.4, 'Dojo', 'dojo', ui='loadTrainingUI').door('WorldShopRelics', 6.6, 22, 'Relics and magic', 'magic', ui='loadRelicShopUI')
    z.door('WorldHouseBlue', 16.4, 22.6, 'Your house', 'house', ui='loadHouseUI').door('WorldWell', 16, 14.2, 'Wishing well', 'well', talk=22)
    z.put('WorldCottage', 6, 2.4).put('WorldHouseGreen', 20.8, 13.2 - .6).put('WorldHouse', 21.2, 20.6)
    z.put('WorldFountain', 12.4, 15.4, shadow=False)
    for x, y in ((8.4, 12.4), (16.6, 12.4), (8.4, 19.6), (10.5, 25.5), (13.5, 5.5)): z.put('WorldLamp', x, y)
    z.put('WorldBench', 10.3, 12.6).put('WorldBench', 14.4, 12.8).put('WorldFlowerBed', 9.4, 14.2, shadow=False).put('WorldFlowerBed', 9.3, 16.7, shadow=False).put('WorldStall', 9.4, 18.2, shadow=False).put('WorldCrateFruit', 10.6, 18.9, shadow=False)
    z.put('WorldBarrel', 5.1, 13.8).put('WorldCrate', 5.6, 12.6, shadow=False).put('WorldNoticeBoard', 13.5, 12.2).put('WorldMailbox', 18.4, 24).put('WorldDummy', 23, 5.8).put('WorldDummy', 22.6, 7.6).put('WorldSign', 13.5, 28.2).put('WorldHay', 9.4, 27.4).put('WorldHay', 8.6, 27.9)
    for k in range(5): z.put('WorldFence', 1.4 + k, 18.2, True, block=False)
    # people and their Tamlings
    z.npc('WorldHealer', 7.2, 10.6, 11, 'Rosa').npc('WorldShopkeeper', 2.6, 14.6, 12, 'Bram').npc('WorldDojoMaster', 20.4, 8.6, 13, 'Master Ono').npc('WorldWizard', 7.3, 24.6, 14, 'Wendolin').npc('WorldHerald', 10.4, 4.6, 15, 'Tilo', True)
    z.npc('WorldGrandma', 14, 17.4, 16, 'Grandma Ida').npc('WorldGirl', 10.4, 16.4, 17, 'Nia').npc('WorldFarmer', 10.4, 26.4, 18, 'Hannes', True).npc('WorldScholar', 18.6, 16.3, 19, 'Mara', True).npc('ASSET_WORLD_BEACH_BOAT_GUIDE', 24.4, 14.3, 20, 'Jory')
    z.npc('ASSET_WORLD_RK_BOATGUIDE', 24.6, 17.2, 21, 'Captain Brine', True)
    z.put('fizzlet_house', 11.4, 12.7).put('sizzlund_house', 12.2, 24).put('thistlecrow_house', 10.4, 23.4).put('kettleclaw_house', 25, 9.4, True).put('wadelet_house', 5.4, 18.9).put('turretoise_house', 22.2, 9.8).put('nimbelle_house', 14.8, 10.4, True).put('lumbug_house', 6.2, 16.4, z=10)
    z.put('ASSET_WORLD_RK_HOUSE_DOCK', 27.4, 23.2, shadow=False).put('ASSET_WORLD_BEACH_BOAT', 27.6, 12.6, shadow=False, block=False)
    for x, y, n in ((27, 4, 1), (28, 8, 2), (27, 11, 1), (28, 17, 2), (27, 19, 1), (28, 25, 2), (28, 15, 1), (27, 27, 1), (26, 17, 2)): z.tile('edges', f'ASSET_WORLD_RK_WAVE_DECAL{n}', x, y)
    z.harvest('WorldBushBerries', 2.4, 25.6).harvest('WorldAppleTree', 16.4, 27.6).harvest('WorldAppleTree', 19, 27.4).harvest('WorldHerbs', 18.6, 18.8).harvest('WorldBushBerries', 17.6, 11.6)
    for x, y, n, f in ((2.6, 6.4, 'Tree', 0), (5.2, 5.6, 'Birch', 0), (1.6, 9.6, 'Pine', 0), (9.4, 1.5, 'Pine', 1), (15.4, 1.4, 'Tree', 1), (17, 1.2, 'Pine', 0), (22.6, 1.8, 'Birch', 0), (15.2, 6.6, 'Tree', 0), (17, 6, 'Pine', 0), (1.2, 23, 'Tree', 0), (4.4, 27, 'Pine', 0), (5.6, 28.6, 'Birch', 1),
                       (14.6, 29.2, 'Pine', 0), (22.4, 24.4, 'Tree', 1), (22.6, 27, 'Birch', 0), (9, 21.4, 'Birch', 0), (1.3, 17.3, 'Pine', 1), (22.4, 17.6, 'Tree', 0)): z.put(f'World{n}', x, y, bool(f))
    z.put('WorldRock', 20.6, 28.6).put('WorldRock', 1.4, 20.4)
    for y in (4, 16, 27): z.sound('waves', 26, y, 11, .35)
    z.sound('ambient/brook', 12.4, 15.4, 6, .3).sound('ambient/birds', 4, 6, 12, .25).sound('ambient/birds', 16, 26, 12, .25)
    z.music, z.fights = 'village', {'backgroundFight': '/game/assets/backgrounds/brindle_reach_01.jpg', 'musicFight': '/game/assets/music/world/brindle_reach/battle_normal.mp3'}
    z.entries = {'default': (11, 22, 's'), 'from_2': (12, 27, 'n')}
    z.way('toForest', 11, 29, 12, 29, 2)
    z.marks += [(12, 29, 'way'), (27.4, 13.4, 'boat')]
    return z


def forest():
    z = Zone(2, 'Forest', 'Mumblewood', 28, 'ParallaxSky', (('ParallaxCloudsFar', 5, .25), ('ParallaxCloudsNear', 11, .4)))
    z.fill('forest', 0, 0, 27, 27).fill('leaves', 14, 14, 27, 27).fill('leaves', 0, 16, 8, 22)
    z.fill('dirt', 8, 20, 9, 27).fill('dirt', 8, 18, 19, 19).fill('dirt', 18, 9, 19, 19).fill('dirt', 9, 8, 19, 9).fill('dirt', 9, 4, 10, 9).fill('dirt', 20, 13, 27, 14)
    z.fill('pond', 0, 13, 27, 14).fill('pond', 12, 13, 13, 16).fill('pond', 11, 14, 14, 16)
    z.fill('dirt', 4, 23, 7, 25).fill('forest', 22, 13, 27, 14).fill('pond', 22, 11, 23, 14).fill('pond', 22, 8, 27, 11)
    z.cut(('N', (4, 3, 1, 1)), ('W', (5, 3, 2, 1, 1)), ('E', (5, 3, 1, 1)), ('S', (6, 4, 2, 1, 1)))
    z.dry = {(18, 13), (19, 13), (18, 14), (19, 14)}
    z.put('WorldBridge', 19, 14, True, layer='shadows')
    # a terrace of mountain cubes with the old shrine
    for x in range(14, 20):
        for y in range(2, 6): z.tile('ground', 'ASSET_WORLD_RK_MOUNT_CUBE_2', x, y, z=38); z.blocked.add((x, y))
    for x, y, h in ((16, 6, 19), (17, 6, 19), (20, 2, 38), (20, 3, 19)): z.tile('ground', 'ASSET_WORLD_RK_MOUNT_CUBE_W', x, y, z=h); z.blocked.add((x, y))
    z.put('WorldShrine', 17, 3.6, z=38).put('WorldPine', 15.6, 2.8, z=38).put('WorldPine', 18.6, 2.6, z=38).put('WorldFern', 16, 4.6, z=38).put('WorldToadstools', 18.5, 4.4, z=38)
    z.door('WorldCaveEntrance', 9.9, 2.6, 'Hollowstone', 'cave', trigger={'name': 'cave', 'conditionData': {'radius': 4}, 'actionType': 'zone', 'actionData': {'id': 3}})
    z.put('WorldOak', 25, 18.6).put('WorldTent', 5, 22.6, shadow=False).put('WorldCampfire', 6.4, 24.6).put('WorldLog', 4.4, 25.4).put('WorldStump', 7.6, 22.7).put('WorldSign', 10.4, 20.6).put('WorldSign', 17.4, 10.6)
    z.npc('WorldForestGuard', 10.6, 24.2, 31, 'Linde').npc('WorldChild', 5.6, 24.1, 32, 'Finn').npc('ASSET_WORLD_RK_RAINFORESTGUARD', 11.4, 6.4, 33, 'Oba', True).npc('WorldMiner', 20.8, 9.5, 34, 'Gruff', True)
    for n, x, y, f in (('WorldBushBerries', 12, 21.2, 0), ('WorldBushBerries', 15.5, 17, 1), ('WorldGlowcaps', 21.6, 18.4, 0), ('WorldGlowcaps', 4.5, 17.4, 1), ('WorldHerbs', 12.4, 10.8, 0), ('WorldHerbs', 6.6, 9.4, 0), ('WorldAppleTree', 15.4, 21.8, 0), ('WorldAppleTree', 5.4, 5.6, 1),
                       ('WorldHoneyHive', 16.4, 12, 0), ('WorldBushBerries', 7.4, 11.6, 0), ('WorldGlowcaps', 20.6, 22.4, 0), ('WorldHerbs', 17.6, 23.6, 0)): z.harvest(n, x, y, f)
    z.put('mossnout_house', 13.5, 22.8, True).put('acornick_house', 22, 19.4).put('stumbear_house', 3.6, 8.6).put('snailberry_house', 14.6, 11).put('dandelowl_house', 8.4, 6.6).put('breezle_house', 7.3, 25.8, True)
    z.keep(6, 2, 13, 8).keep(12, 1, 22, 9).keep(2, 21, 11, 27).keep(16, 11, 22, 17)
    z.scatter(('WorldTree', 'WorldPine', 'WorldPine', 'WorldBirch', 'WorldTree'), 62, ('forest', 'leaves'), 1.5)
    z.scatter(('WorldFern', 'WorldToadstools', 'WorldStump', 'WorldRock', 'WorldFern', 'WorldBushEmpty'), 20, ('forest', 'leaves'), 1.6, block=False)
    for x in (2, 10, 18, 25): z.sound('ambient/brook', x, 13.6, 7, .35)
    z.sound('ambient/fire', 6.4, 24.6, 5, .4, .5).sound('ambient/birds', 6, 8, 14, .3).sound('ambient/birds', 21, 22, 14, .3)
    z.music, z.fights = 'tamlian_forest/zone_pre_boss', {'backgroundFight': '/game/assets/backgrounds/Forest_1.jpg', 'musicFight': '/game/assets/music/world/brindle_reach/battle_normal.mp3'}
    z.entries = {'default': (8, 25, 'n'), 'from_1': (8, 25, 'n'), 'from_3': (9, 5, 's')}
    z.way('toVillage', 8, 27, 9, 27, 1)
    z.marks += [(9, 27, 'way'), (17, 3, 'magic')]
    return z


def ruins():
    z = Zone(3, 'Ruins', 'Hollowstone', 26, 'ParallaxCave')
    z.fill('cave', 0, 0, 25, 25).fill('moss', 0, 12, 8, 25).fill('ruin', 11, 4, 14, 25).fill('ruin', 8, 4, 17, 10).fill('ruin', 14, 16, 22, 18).fill('rune', 12, 12, 13, 12).fill('rune', 12, 20, 13, 20)
    z.fill('pool', 2, 14, 6, 17).fill('pool', 3, 18, 5, 18).fill('pool', 19, 8, 22, 11).fill('pool', 20, 12, 21, 12)
    z.cut(('N', (4, 2, 1, 1)), ('W', (6, 4, 3, 1, 1)), ('E', (6, 4, 2, 1, 1)), ('S', (5, 3, 2, 1)))
    z.dry = set()
    for x in range(26):        # rock along the two back sides
        for y in (0, 1):
            if (x, y) in z.land and not 10 < x < 15: z.put('WorldCaveWall' + 'AB'[(x + y) % 2], x + .5, y + .5, z.rand.random() < .5)
    for y in range(2, 26):
        if (0, y) in z.land and y % 1 == 0: z.put('WorldCaveWall' + 'BA'[y % 2], .5, y + .5, z.rand.random() < .5)
    z.door('WorldBossGate', 13, 3.4, 'Sealed gate', 'gate', trigger={'conditionData': {'radius': 3}, 'actionType': 'bossFight', 'actionData': {'element': 'earth'}})
    for y in (6.5, 9.5, 13.5, 17.5, 21.5):
        z.put('WorldPillar' if y not in (9.5, 17.5) else 'WorldPillarBroken', 10.4, y).put('WorldPillar' if y not in (13.5,) else 'WorldPillarBroken', 15.6, y)
    z.put('WorldGuardian', 10.2, 4.9, True).put('WorldGuardian', 17.4, 4.6).put('WorldTorch', 10.5, 11.4).put('WorldTorch', 15.5, 11.4).put('WorldTorch', 10.5, 19.5).put('WorldTorch', 15.5, 19.5)
    for k in range(3): z.put('WorldRuinWallL', 17.6 + k, 14.8, block=False)
    for k in range(2): z.put('WorldRuinWallR', 23.4, 15.6 + k, block=False)
    z.put('WorldRubble', 21, 14.9).put('WorldChest', 21.6, 16.8, shadow=False, intr=1, tt='Platinum chest', name='chest', trigger={'actionType': 'startConversation', 'actionData': {'id': 42, 'name': 'Platinum chest'}}).put('WorldUrn', 22.5, 15.9).put('WorldUrn', 19.4, 15.8).put('WorldRubble', 16.8, 8.4).put('WorldRubble', 8.8, 8.6, True)
    z.door('WorldStairs', 13, 24, 'To the forest', 'way', shadow=False, block=False, trigger={'name': 'stairs', 'actionType': 'zone', 'actionData': {'id': 2}})
    for n, x, y, f in (('WorldCrystals', 7.4, 13.2, 0), ('WorldCrystals', 18.4, 12.6, 1), ('WorldCrystals', 3.4, 20.8, 0), ('WorldOre', 5.5, 6.5, 0), ('WorldOre', 18.8, 21.4, 1), ('WorldOre', 21.5, 5.4, 0), ('WorldGlowcaps', 7.6, 18.5, 0), ('WorldGlowcaps', 3.3, 12.4, 1), ('WorldCrystals', 19.5, 4.5, 0), ('WorldOre', 8.4, 22.6, 0)): z.harvest(n, x, y, f)
    z.put('grubble_house', 9, 15.4).put('coaldillo_house', 19.2, 19.6, True).put('jaradder_house', 20.6, 17.6).put('jellantern_house', 20.4, 9.8, z=14, block=False).npc('WorldMiner', 16.8, 22.4, 41, 'Pell', True)
    z.scatter(('WorldStalagmites', 'WorldStalagmites', 'WorldCaveWallB', 'WorldRubble'), 22, ('cave', 'moss'), 2)
    for x, y in ((10.5, 11.4), (15.5, 11.4), (10.5, 19.5), (15.5, 19.5)): z.sound('ambient/fire', x, y, 4, .35, .5)
    z.sound('ambient/cave', 13, 13, 26, .3, 8)
    z.music, z.fights = 'cave', {'backgroundFight': '/game/assets/backgrounds/cave_of_mists.jpg', 'musicFight': '/game/assets/music/world/brindle_reach/battle_normal.mp3'}
    z.entries = {'default': (12, 21, 'n'), 'from_2': (12, 21, 'n')}
    return z


if __name__ == '__main__':
    for make in (village, forest, ruins): make().save()
