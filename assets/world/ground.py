"""The ground of a zone: its tiles, how kinds of ground pass into each other, shores, and how steps sound on it"""
from itertools import groupby

WATER = 'sea', 'deep', 'pond', 'pool'
FOREST = 'ASSET_WORLD_FOREST_GRASS1'
JUNGLE = 'ASSET_WORLD_JUNGLE_GRASS1'
JUNGLE_LEAVES = 'ASSET_WORLD_JUNGLE_GRASS4'
PEBBLES = 'ASSET_WORLD_GEMMA_DIRT1A'
CALM = 'ASSET_WORLD_BEACH_WATER1'
WAVES = 'ASSET_WORLD_BEACH_WATER3'
DEEP = 'ASSET_WORLD_BEACH_DARK_W_B'
# the tiles of each kind of ground: two that alternate, one now and then, one seldom
TILES = {
    'grass': ('TileGrass', 'TileGrassB', 'TileGrassTuft', 'TileGrassFlowers'),
    'path': ('TilePath', 'TilePath', 'TilePathPebbles', 'TilePathPebbles'),
    'sand': ('TileSand', 'TileSand', 'TileSandRipples', 'TileSandShells'),
    'forest': (FOREST, f'{FOREST}B', 'TileForestClover', f'{FOREST}C'),
    'leaves': (FOREST, f'{FOREST}B', 'TileForestLeaves', 'TileForestLeaves'),
    'dirt': ('TileDirt', 'TileDirt', PEBBLES, PEBBLES),
    'jungle': (JUNGLE, JUNGLE, JUNGLE_LEAVES, JUNGLE_LEAVES),
    'pond': (CALM, CALM, 'TileWaterWaves', 'TileWaterLily'),
    'sea': (CALM, CALM, WAVES, WAVES),
    'deep': (DEEP, DEEP, DEEP, DEEP),
    'cave': ('TileCave', 'TileCaveB', 'TileCavePebbles', 'TileCaveCrack'),
    'moss': ('TileCave', 'TileCaveB', 'TileCaveMoss', 'TileCaveMoss'),
    'ruin': ('TileRuin', 'TileRuinB', 'TileRuinBroken', 'TileRuinB'),
    'rune': ('TileRuinRune', 'TileRuinRune', 'TileRuinRune', 'TileRuinRune'),
    'pool': ('TileCaveWater', 'TileCaveWater', 'TileCaveWaterGlow', 'TileCaveWaterGlow'),
}
# what one sees where the land ends in front: TileBrink...; else Grass
BRINK = {
    **dict.fromkeys(('forest', 'dirt', 'leaves', 'jungle'), 'Forest'),
    **dict.fromkeys(('cave', 'moss', 'ruin', 'rune'), 'Cave'),
    **dict.fromkeys(WATER, 'Water'),
    'sand': 'Sand',
}
# plants that grow over the edge of their neighbours
OVERGROWN = {
    'grass': 'TileEdgeGrass',
    'forest': 'TileEdgeForest',
    'leaves': 'TileEdgeForest',
    'jungle': 'TileEdgeJungle',
}
# the sides of a sea cell on which there is sand -> its tile, and whether it is mirrored
SHORE = {
    'NW': ('ASSET_WORLD_BEACH_WTE', False),
    'NE': ('ASSET_WORLD_BEACH_WTE', True),
    'SW': ('ASSET_WORLD_BEACH_WTK', False),
    'SE': ('ASSET_WORLD_BEACH_WTK', True),
    'NWNE': ('ASSET_WORLD_BEACH_WTN', False),
    'SWSE': ('ASSET_WORLD_BEACH_WTO', False),
    'NWSW': ('ASSET_WORLD_BEACH_WTC', False),
    'NESE': ('ASSET_WORLD_BEACH_WTC', True),
}
# sand at one corner only; north is up on the screen
SHORE_CORNER = {
    'N': ('TileShoreCornerN', False),
    'S': ('TileShoreCornerS', False),
    'W': ('TileShoreCornerW', False),
    'E': ('TileShoreCornerW', True),
}
# what steps sound like; else grass
STEPS = {
    **dict.fromkeys(('path', 'ruin', 'rune', 'cave'), 'stone'),
    **dict.fromkeys(WATER, 'water'),
    'sand': 'sand',
}


def lay(zone):
    """puts tiles on all cells, from the back to the front"""
    for (x, y), kind in sorted(zone.land.items(), key=lambda entry: sum(entry[0])):
        near = neighbours(zone.land, x, y)
        tile, mirrored = surface(x, y, kind, near)
        zone.tile('water' if kind in WATER else 'ground', tile, x, y, mirrored)
        if kind in ('pond', 'pool'):
            banks(zone, x, y, kind, near)
        if kind not in OVERGROWN:
            plants(zone, x, y, kind, near)
        for side, end in (('SW', 'L'), ('SE', 'R')):
            if near[side] is None:
                zone.tile('brink', f'TileBrink{BRINK.get(kind, "Grass")}{end}', x, y)


def neighbours(land, x, y):
    """the ground on all sides of a cell, as one sees it on the screen; None where there is no land"""
    return {
        'NW': land.get((x - 1, y)),
        'NE': land.get((x, y - 1)),
        'SW': land.get((x, y + 1)),
        'SE': land.get((x + 1, y)),
        'N': land.get((x - 1, y - 1)),
        'S': land.get((x + 1, y + 1)),
        'W': land.get((x - 1, y + 1)),
        'E': land.get((x + 1, y - 1)),
    }


def surface(x, y, kind, near):
    """a cell's tile, and whether it is mirrored"""
    if kind == 'sea':
        sides = ''.join(side for side in ('NW', 'NE', 'SW', 'SE') if near[side] == 'sand')
        if sides in SHORE:
            return SHORE[sides]
        for corner in SHORE_CORNER:
            if near[corner] == 'sand':
                return SHORE_CORNER[corner]
    first, second, now_and_then, seldom = TILES[kind]
    luck = (x * 73856093 ^ y * 19349663) % 23  # looks random, but is the same each time
    if luck < 2:
        return seldom, False
    if luck < (9 if kind in WATER else 5):
        return now_and_then, False
    return (second if (x + y) % 2 else first), False


def banks(zone, x, y, kind, near):
    """the banks of a pond: earth at the back, foam in front"""
    for side, other, mirrored in (('NW', 'NE', False), ('NE', 'NW', True)):
        if near[side] is None or near[side] in WATER:
            continue
        if kind == 'pool':
            bank = 'TileEdgeCaveBankNW'
        elif near['N'] in WATER and near[other] in WATER:
            bank = 'TileEdgeBankEndNW'
        else:
            bank = 'TileEdgeBankNW'
        zone.tile('banks', bank, x, y, mirrored)
    for side, mirrored in (('SW', False), ('SE', True)):
        if kind == 'pond' and near[side] is not None and near[side] not in WATER:
            zone.tile('banks', 'TileEdgeFoamSW', x, y, mirrored)


def plants(zone, x, y, kind, near):
    """grass and leaves that hang over this cell from its neighbours; over water only from those in front"""
    for side, part, mirrored in (
        ('NW', 'NW', False),
        ('NE', 'NW', True),
        ('SW', 'SW', False),
        ('SE', 'SW', True),
    ):
        if near[side] in OVERGROWN and not (kind in WATER and part == 'NW'):
            zone.tile('edges', OVERGROWN[near[side]] + part, x, y, mirrored)


def rows(land, wide, high):
    """cells of the same kind beside each other: kind, first column, last column, row"""
    for y in range(high):
        for kind, columns in groupby(range(wide), lambda x: land.get((x, y))):
            columns = list(columns)
            if kind:
                yield kind, columns[0], columns[-1], y


def footsteps(zone):
    """the sounds of steps, and the rectangles of cells where each is heard"""
    sounds = {cell: STEPS.get(kind, 'grass') for cell, kind in zone.land.items()}
    sounds.update(dict.fromkeys(zone.dry & sounds.keys(), 'wood'))
    areas = {}  # sound -> [left, top, right, bottom] of each rectangle
    for sound, first, last, y in rows(sounds, zone.wide, zone.high):
        left, top = zone.cell(first, y).values()
        right = zone.cell(last, y)['x']
        found = areas.setdefault(sound, [])
        for area in found:
            if area[0] == left and area[2] == right and area[3] == top - 1:
                area[3] = top  # the rectangle above grows by this row
                break
        else:
            found.append([left, top, right, top])
    folder = '/game/assets/sfx/world/footsteps'
    return {
        'soundsByType': {sound: [f'{folder}/{sound}_{n}.mp3' for n in range(1, 5)] for sound in areas},
        'regions': [
            {'id': n, 'name': sound, 'type': sound, 'areas': found}
            for n, (sound, found) in enumerate(areas.items(), 1)
        ],
    }
