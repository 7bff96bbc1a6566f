"""A zone of the world, as zones.py lays it out: ground, things, people, sounds, ways. save() writes it for the program.

Places are counted in cells, x towards the lower right and y towards the lower left, from the upper corner of the zone. The
middle of a cell is at .5. AREAS are rectangles of cells, parted by commas: 'LEFT TOP RIGHT BOTTOM, LEFT TOP RIGHT BOTTOM'"""
import json, math, random, re, sys
from draw import table, write
from ground import WATER, footsteps, lay
from minimap import Minimap
from pictures import CELL_HIGH, CELL_WIDE, number, sprite

# Empty cells round the land: a picture hangs down from its position, so tall things have theirs far behind their feet.
MARGIN = 8
# names and depths of the program's layers, from the back to the front
LAYERS = {
    'sky': 90,
    'brink': 80,
    'water': 70,
    'banks': 65,
    'ground': 60,
    'edges': 50,
    'shadows': 40,
    'items': 20,
    'deco1': 19,
    'above8': 0,
}
# behind the land: picture, speed, and how far it moves along with the player
SKY = ('ParallaxSky', 0, 0.15), ('ParallaxCloudsFar', 5, 0.25), ('ParallaxCloudsNear', 11, 0.4)
CAVE = (('ParallaxCave', 0, 0.15),)

LARGE = 110  # things of this breadth in pixels, or more, have a drawn shadow of their own, and block the cells around theirs
NO_SHADOW = 'Fence|Wall|Crate|Chest|FlowerBed'
OPEN = 'ArenaGate|Fence|RuinWall|BridgeRail'  # players can walk there
# what replaces a thing that has been searched; others look the same
EMPTY = {
    'WorldBushBerries': 'WorldBushEmpty',
    'WorldChest': 'WorldChestOpen',
    'WorldAppleTree': 'WorldAppleTreeEmpty',
    'WorldGlowcaps': 'WorldGlowcapsEmpty',
    'WorldHerbs': 'WorldHerbsEmpty',
    'WorldCrystals': 'WorldCrystalsEmpty',
    'WorldOre': 'WorldOreEmpty',
}
# portraits of people whose pictures are not called World...
HEADS = {
    'ASSET_WORLD_BEACH_BOAT_GUIDE': 'Sailor',
    'ASSET_WORLD_RK_BOATGUIDE': 'Ferryman',
    'ASSET_WORLD_RK_RAINFORESTGUARD': 'JungleGuard',
}


def rectangle(left, top, right, bottom):
    """all cells in it"""
    return [(x, y) for x in range(left, right + 1) for y in range(top, bottom + 1)]


def cells(areas):
    """all cells in these AREAS"""
    return [cell for area in table(areas) for cell in rectangle(*area)]


def lines(text):
    """the first word and the rest of each line; what stands behind # is a remark"""
    for line in text.splitlines():
        name, _, rest = line.partition('#')[0].strip().partition(' ')
        if name:
            yield name, rest


def places(text):
    """lines of PICTURE X Y [mirrored] [open] [up=PIXELS], with more places behind commas -> picture, x, y, options of put().
    open: players can walk there"""
    for picture, rest in lines(text):
        for place in table(rest):
            if len(place) < 2:
                sys.exit(f'{picture} {rest}: a place is two numbers')
            options = {}
            for word in place[2:]:
                if word == 'mirrored':
                    options['mirrored'] = True
                elif word == 'open':
                    options['block'] = False
                elif re.fullmatch(r'up=\d+', str(word)):
                    options['up'] = int(word.removeprefix('up='))
                else:
                    sys.exit(f'{picture} {rest}: what is "{word}"?')
            yield picture, *place[:2], options


# ------------------------------------------------------------------ what a click on a thing does
def click(action, data, radius=3, cell=None):
    """from so many cells around the thing, or from one cell alone"""
    if cell:
        where = {'conditionType': 'location', 'conditionData': cell}
    else:
        where = {'conditionData': {'radius': radius}}
    return {**where, 'actionType': action, 'actionData': data}


def boss(element, radius=3):
    """begins the fight with the boss of an element"""
    return click('bossFight', {'element': element}, radius)


def gate(zone, name, radius=4):
    """leads into another zone"""
    return {'name': name, **click('zone', {'id': zone}, radius)}


class Zone:
    """wide, high: the land in cells. at: where its first cell lies on the program's map, which brings boats and guards to fixed
    cells. cave: rock around it instead of the sky"""

    def __init__(self, id, name, title, wide, high, at=(MARGIN, MARGIN), cave=False):
        self.id = id
        self.name = name
        self.title = title
        self.wide = wide
        self.high = high
        self.at = at
        self.cave = cave
        self.music = ''
        self.land = {}  # cell -> kind of ground
        self.dry = set()  # water cells that players can walk on
        self.blocked = set()  # cells that they cannot
        self.kept = set()  # cells on which nothing is scattered
        self.usable = []  # places of small things to click: nothing is scattered in front of them
        self.items = {layer: [] for layer in LAYERS}
        self.sprites = {}  # name -> what the program must know of the picture
        self.marks = []  # signs on the minimap: x, y, which
        self.people = {}  # number -> name
        self.spots = {}  # places to search: 'x/y' -> what search.json calls it
        self.triggers = []
        self.entries = {}  # where players arrive: 'from_ZONE' -> x, y, where they look
        self.sounds = []
        self.regions = []
        self.luck = random.Random(name)

    def cell(self, x, y):
        """a cell on the program's map"""
        return {'x': int(x) + self.at[0], 'y': int(y) + self.at[1]}

    def sprite(self, name):
        if name not in self.sprites:
            self.sprites[name] = sprite(name)
        return self.sprites[name]

    # ------------------------------------------------------------------ ground
    def ground(self, text):
        """lines of KIND AREAS; later ones cover earlier ones. 'nothing' takes land away. The kinds: see TILES in ground.py"""
        for kind, areas in lines(text):
            for cell in cells(areas):
                if kind == 'nothing':
                    self.land.pop(cell, None)
                else:
                    self.land[cell] = kind

    def cut(self, **corners):
        """removes cells from the corners N E S W (N is up on the screen) in steps, for a coast that is not straight.
        N=(3, 1): three cells of the first row, one of the second"""
        right, bottom = self.wide - 1, self.high - 1
        for corner, steps in corners.items():
            for x, step in enumerate(steps):
                for y in range(step):
                    cell = {
                        'N': (x, y),
                        'E': (right - y, x),
                        'S': (right - x, bottom - y),
                        'W': (y, bottom - x),
                    }
                    self.land.pop(cell[corner], None)

    def tile(self, layer, name, x, y, mirrored=False, up=0):
        """a picture that fills a cell, so many pixels above the ground"""
        self.sprite(name)
        return self.add(layer, {'gsid': name, **self.cell(x, y)}, mirrored, up)

    def add(self, layer, item, mirrored, up):
        if mirrored:
            item['hflip'] = 1
        if up:
            item['z'] = up
        self.items[layer].append(item)
        return item

    def pier(self, planks, areas, up=0):
        """planks over water, on which players can walk"""
        for x, y in sorted(cells(areas)):
            self.tile('shadows', planks, x, y, up=up)
            self.dry.add((x, y))

    def waves(self, places):
        """moving crests on the water: 'X Y, X Y, ...'; two forms take turns"""
        for k, (x, y) in enumerate(table(places)):
            self.tile('edges', f'ASSET_WORLD_RK_WAVE_DECAL{k % 2 + 1}', x, y)

    def rock(self, areas, up, cube='ASSET_WORLD_RK_MOUNT_CUBE_2'):
        """blocks of rock on the land, so many pixels high"""
        for x, y in cells(areas):
            if (x, y) in self.land:
                self.tile('ground', cube, x, y, up=up)
                self.blocked.add((x, y))

    # ------------------------------------------------------------------ things and people
    def put(self, picture, x, y, mirrored=False, up=0, layer='items', shadow=True, block=None, **more):
        """a thing whose ground point stands at x, y. up: so many pixels above the ground. block: how many cells around its own
        nobody can walk on; False: not even its own. more: what else the program must know, such as name, tt (what one reads
        when one points at it), intr=1 (one can click it), renderable=0 (hidden at first)"""
        sprite = self.sprite(picture)
        width = sprite['frame_width']
        foot = width - sprite['reg_x'] if mirrored else sprite['reg_x']
        column, row = x + self.at[0], y + self.at[1]
        # where the middle of its upper edge lies on the screen
        across = (column - row) * CELL_WIDE / 2 - (foot - width / 2)
        down = (column + row) * CELL_HIGH / 2 - sprite['reg_y']
        place = {'wx': round(down + across / 2, 1), 'wy': round(down - across / 2, 1)}
        item = self.add(layer, {'gsid': picture, **place}, mirrored, up)
        item.update(more)
        if layer != 'items':
            return item

        large = width >= LARGE
        if more.get('intr') and not large:
            self.usable.append((x, y))
        if shadow and not large and not re.search(NO_SHADOW, picture):
            self.put('WorldShadow', x, y, up=up, layer='shadows')
        if block is None:
            block = False if re.search(OPEN, picture) else int(large)
        if block is not False:
            x, y = int(x), int(y)
            self.blocked.update(rectangle(x - block, y - block, x + block, y + block))
        return item

    def things(self, text):
        """many things; the text: see places()"""
        for picture, x, y, options in places(text):
            self.put(picture, x, y, **options)

    def npc(self, picture, x, y, id, title, mirrored=False, stand=None, **more):
        """a person, with their number in people.json. stand: the only cell from which one can talk to them"""
        self.people[id] = title
        head = HEADS.get(picture, picture.removeprefix('World'))
        speaker = {'id': id, 'name': title, 'headPath': f'/game/assets/npc/{head}.png'}
        for door in self.items['items']:  # who lives behind a door answers it, with name and portrait
            answer = door.get('trigger', {})
            if answer.get('actionType') == 'startConversation' and answer['actionData']['id'] == id:
                answer['actionData'] = speaker
        trigger = click('startConversation', speaker, 1.5, stand and self.cell(*stand))
        return self.put(picture, x, y, mirrored, intr=1, tt=title, name=title, trigger=trigger, **more)

    def door(self, picture, x, y, title, sign=None, ui=None, talk=None, **more):
        """something to click: it opens the window `ui`, begins to talk with the person of that number, or does what `trigger`
        tells. sign: its mark on the minimap, one of SIGNS in minimap.py"""
        if sign:
            self.marks.append((x, y, sign))
        if ui:
            more['trigger'] = click('loadUI', {'name': ui})
        if talk:
            self.people[talk] = title
            more['trigger'] = click('startConversation', {'id': talk, 'name': title})
        return self.put(picture, x, y, intr=1, tt=title, name=title, **more)

    def sign(self, x, y, zone, title):
        """a signpost that points at an exit; a click on it leads there, too"""
        in_front = y > self.high / 2
        self.put('WorldSign', x, y, in_front, intr=1, tt=title, name=title, trigger=gate(zone, 'sign', 3))

    def harvest(self, picture, x, y, mirrored=False, kind=None, name=None, stand=None, **more):
        """something to search. kind: what search.json calls it; else it is called like its picture"""
        kind = kind or picture.removeprefix('World')
        cell = self.cell(x, y)
        here = f'{cell["x"]}/{cell["y"]}'
        self.spots[here] = kind
        if kind != 'Parcel':  # which the player takes along; others are replaced when they have been searched
            empty = EMPTY.get(picture, picture)
            hidden = {'intr': 0, 'renderable': 0, 'name': f'empty {here}'}
            self.put(empty, x, y, mirrored, shadow=False, block=False, **hidden)
        trigger = click('harvest', cell, 1.5, stand and self.cell(*stand))
        self.put(picture, x, y, mirrored, intr=1, name=name or f'{kind} {here}', trigger=trigger, **more)

    def harvests(self, text):
        """many things to search; the text: see places()"""
        for picture, x, y, options in places(text):
            self.harvest(picture, x, y, **options)

    # ------------------------------------------------------------------ things at random
    def keep(self, areas):
        """keeps AREAS free of scattered things"""
        self.kept.update(cells(areas))

    def scatter(self, pictures, count, kinds, gap, block=None):
        """things at random on free cells of these kinds of ground, at least `gap` cells from each other. Words, parted by blanks;
        a picture that is named twice comes twice as often"""
        pictures = pictures.split()
        choice = [cell for cell, kind in self.land.items() if kind in kinds.split()]
        taken = []
        for _ in range(4000):
            if len(taken) == count:
                break
            x, y = self.luck.choice(choice)
            if (x, y) in self.blocked or (x, y) in self.kept:
                continue
            if any(math.dist((x, y), other) < gap for other in taken):
                continue
            taken.append((x, y))
            picture = self.luck.choice(pictures)
            x = x + 0.5 + self.luck.uniform(-0.2, 0.2)
            y = y + 0.5 + self.luck.uniform(-0.2, 0.2)
            mirrored = self.luck.random() < 0.5
            if not self.hides(picture, x, y):
                self.put(picture, x, y, mirrored, block=block)

    def hides(self, picture, x, y):
        """whether a thing there would hide one that can be used"""
        high = self.sprite(picture)['reg_y'] / (CELL_HIGH / 2)  # in steps down the screen
        for other_x, other_y in self.usable:
            behind = x + y - other_x - other_y
            aside = x - y - other_x + other_y
            if 0.5 < behind < high - 1 and abs(aside) < 1.1:
                return True
        return False

    # ------------------------------------------------------------------ sounds, fights, ways
    def sound(self, clip, x, y, reach, volume=0.3, near=1):
        """a clip of sfx/world that is heard so many cells around; up to `near` cells at the full volume"""
        place = {**self.cell(x, y), 'innerRadius': near, 'outerRadius': reach}
        self.sounds.append({'type': 'ambient', 'path': f'/{clip}.mp3', **place, 'volume': volume})

    def region(self, title, background, area=None):
        """where fights have this background, and the player reads this title; else everywhere. Later ones cover earlier ones"""
        left, top, right, bottom = area or (-MARGIN, -MARGIN, self.wide + MARGIN - 1, self.high + MARGIN - 1)
        self.regions.append(
            {
                'id': len(self.regions) + 1,
                'name': title.lower(),
                'displayName': title,
                'areas': [[*self.cell(left, top).values(), *self.cell(right, bottom).values()]],
                'backgroundFight': f'/game/assets/backgrounds/{background}.jpg',
                'musicFight': '/game/assets/music/world/brindle_reach/battle_normal.mp3',
            }
        )

    def way(self, name, area, zone, sign, **more):
        """who steps into this area goes to another zone. sign: where the minimap has an arrow"""
        self.marks.append((*sign, 'way'))
        self.step(name, area, 'zone', id=zone, **more)

    def step(self, name, area, action, **data):
        """what happens when the player steps into an area"""
        left, top, right, bottom = area
        self.triggers.append(
            {
                'name': name,
                'topLeft': self.cell(left, top),
                'bottomRight': self.cell(right, bottom),
                'actions': [{'type': action, 'data': data}],
            }
        )

    # ------------------------------------------------------------------ the map object
    def save(self):
        lay(self)
        # The sky shows only where the view holds an item of its layer; these are never drawn.
        unseen = next(iter(self.sprites))
        for x in range(-MARGIN, self.wide + MARGIN, 5):
            for y in range(-MARGIN, self.high + MARGIN, 5):
                self.tile('sky', unseen, x, y)
        size = {'width': self.at[0] + self.wide + MARGIN, 'height': self.at[1] + self.high + MARGIN}
        zone = {
            'id': self.id,
            'mapName': self.title,
            'showName': 1,
            'gridBounds': size,
            'sprite_base_path': '/game/assets/',
            'zones_in': {
                name: {**self.cell(x, y), 'faceDir': face} for name, (x, y, face) in self.entries.items()
            },
            'minimap': Minimap(self).save(),
            'worldTriggers': self.triggers,
            'layers_object': self.layers(),
            'defaultMusic': f'/game/assets/music/{self.music}.mp3',
            'worldSounds': self.sounds,
            'footsteps': footsteps(self),
            'regions': self.regions,
            'sprites': {str(number(name)): sprite for name, sprite in sorted(self.sprites.items())},
            'obstructions': self.obstructions(),
            'items_object': {layer: self.numbered(layer) for layer in LAYERS if layer != 'above8'},
        }
        write(f'world/zones/{self.name.lower()}.json', json.dumps(zone))

    def numbered(self, layer):
        """the items of a layer, with the numbers of their pictures instead of the names"""
        return [{**item, 'gsid': number(item['gsid'])} for item in self.items[layer]]

    def layers(self):
        layers = [
            {'unique_id': n, 'depth': depth, 'name': name, 'sort_before_render': int(name == 'items')}
            for n, (name, depth) in enumerate(LAYERS.items())
        ]
        layers[0]['parallax'] = [
            {
                'imagePath': f'/game/assets/world/sky/{picture}.png',
                'xVel': speed,
                'yVel': 0,
                'xRatio': ratio,
                'yRatio': ratio,
            }
            for picture, speed, ratio in (CAVE if self.cave else SKY)
        ]
        return layers

    def obstructions(self):
        """where nobody can walk: water, cells under things, and a border round the land"""
        wet = {cell for cell, kind in self.land.items() if kind in WATER}
        free = set(self.land) - wet - self.blocked | self.dry
        around = {cell for x, y in free for cell in rectangle(x - 1, y - 1, x + 1, y + 1)}
        return [self.cell(x, y) for x, y in sorted((around | set(self.land)) - free)]
