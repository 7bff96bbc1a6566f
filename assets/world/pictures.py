"""The pictures of ground, things and people: where they lie, how large they are, on which of their points they stand"""
import json, os, re, sys, zlib
from draw import OUT, TOOLS

# the size of a cell on the screen, in pixels
CELL_WIDE = 76
CELL_HIGH = 38
# the point of each thing that stands on the ground
FOOT = json.load(open(f'{OUT}/points.json'))
PERSON_FOOT = 40, 93
FOLDERS = (
    'ui/world',
    'content/world/tiles',
    'content/world/things',
    'content/world/people',
    'content/world/sky',
    'content/tamlings',
)
# pictures ASSET_WORLD_..., which the program knows by another name, on the content server
SERVER = {
    'BRINDLE_HOUSE_FLOOR': 'town_new/interiors/house floor',
    'FOREST_GRASS1': 'tamlian_forest_new/tiles/grass/grass1',
    'FOREST_GRASS1B': 'tamlian_forest_new/tiles/grass/grass1b',
    'FOREST_GRASS1C': 'tamlian_forest_new/tiles/grass/grass1c',
    'GEMMA_DIRT1A': 'gemma/ground/dirt1a',
    'GEMMA_TWL1': 'gemma/mountgemma/gemma_twl1',
    'GEMMA_TC3': 'gemma/mountgemma/gemma_tc3',
    'BEACH_WTC': 'beach/beach_tiles/water_transition/wtc',
    'BEACH_WTE': 'beach/beach_tiles/water_transition/wte',
    'BEACH_WTK': 'beach/beach_tiles/water_transition/wtk',
    'BEACH_WTN': 'beach/beach_tiles/water_transition/wtn',
    'BEACH_WTO': 'beach/beach_tiles/water_transition/wto',
    'BEACH_DARK_W_B': 'beach/beach_tiles/water_transition/dark_w_b',
    'BEACH_WATER3': 'beach/beach_tiles/water_3',
    'BEACH_WATER1': 'beach/beach_tiles/water_1',
    'BEACH_BOAT': 'beach/items/beach_boat',
    'BEACH_DOCK_PLANKS': 'beach/items/dock_planks',
    'BEACH_BOAT_GUIDE': 'beach/items/beach_boat_guide',
    'RK_HOUSE_DOCK': 'rookmere/town/house_dock',
    'RK_TOWN_DOCK': 'rookmere/town/dock',
    'RK_WAVE_DECAL1': 'rookmere/town/wave-decal-1-ani',
    'RK_WAVE_DECAL2': 'rookmere/town/wave-decal-2-ani',
    'RK_BOATGUIDE': 'rookmere/npc/boatguide',
    'RK_RAINFORESTGUARD': 'rookmere/npc/rainforestguard',
    'JUNGLE_GRASS4': 'misc/jungle_grass_4',
    'JUNGLE_GRASS1': 'misc/jungle_grass_1',
    'RK_MOUNT_CUBE_W': 'misc/rk_mnt_cube_w',
    'RK_MOUNT_CUBE_2': 'misc/rk_mnt_cube_2',
}


def find(name):
    """the SVG file of a picture"""
    for root in (f'{TOOLS}/..', OUT):
        for folder in FOLDERS:
            path = f'{root}/{folder}/{name}.svg'
            if os.path.exists(path):
                return path
    sys.exit(f'There is no picture {name}. Has it been drawn? drawn/world.py draws the things')


def server_path(name):
    """where the finished picture lies on the content server, below /game/assets/"""
    if name.startswith('ASSET_WORLD_'):
        return f'world/{SERVER[name.removeprefix("ASSET_WORLD_")]}.png'
    return find(name).rpartition('/content/')[2].removesuffix('.svg') + '.png'


def sprite(name):
    """what the program must know of a picture. reg_x, reg_y: the point that stands on the ground"""
    path = find(name)
    width, height = map(int, re.search(r'viewBox="0 0 (\d+) (\d+)"', open(path).read()).groups())
    x, y = FOOT.get(name, (0, 0))
    if '/people/' in path or name.endswith(('GUIDE', 'GUARD')):
        x, y = PERSON_FOOT
    elif name.endswith('_house'):  # a Tamling
        x, y = width // 2, height - 3
    elif name.endswith('_back'):  # a boss, as in a fight
        x, y = 130, 250
    record = {
        'relative_path': server_path(name),
        'reg_x': x,
        'reg_y': y,
        'frame_width': width,
        'frame_height': height,
    }
    if name.endswith('_house'):
        record['type'] = 'houseTamling'
    if 'WAVE_DECAL' in name:  # four frames beside each other
        record.update(frames='0,1,2,3', frame_width=76, anim_frequency=7, sheet_dir=1)
    return record


owners = {}  # number -> name


def number(name):
    """a picture's number: the same in all zones, so that the program loads it once. It comes from the name alone, so that a new
    thing changes no other"""
    found = 5000 + zlib.crc32(name.encode()) % 1000000
    owner = owners.setdefault(found, name)
    if owner != name:
        sys.exit(f'{name} needs another name: {owner} has the same number')
    return found
