"""The gardens of friends: one small island for all, and what each of them has put there"""
import json, os
from draw import TOOLS
from pictures import CELL_HIGH
from zone import MARGIN, Zone, cells, click

DATA = f'{TOOLS}/../../sandbox/data'
HOUSES = 'WorldCottage', 'WorldHouse', 'WorldHouseBlue', 'WorldHouseGreen'
# what a garden can hold
THINGS = '''
WorldBench WorldLamp WorldFlowerBed WorldMailbox WorldDummy WorldStall WorldHay WorldBarrel WorldCrateFruit WorldWell WorldTent
WorldCampfire WorldFountain WorldStump WorldToadstools WorldFern WorldUrn WorldGuardian WorldCrystals WorldHoneyHive
WorldAppleTree WorldPine WorldBirch WorldRock WorldNoticeBoard WorldPillar
'''.split()
TAMLING_PLACES = (4.5, 8.5), (11, 8.6), (4.4, 12), (11.4, 11.6)


def load(name):
    return json.load(open(f'{DATA}/{name}.json', encoding='utf-8'))


evolutions = {tamling['tamling_id']: tamling['evolutions'] for tamling in load('fight/species')}


def picture(evolution):
    """the picture of a Tamling in the world"""
    return os.path.basename(evolution['sprite_house']).removesuffix('.png')


def island():
    return Zone(203, 'Garden', "A Friend's Garden", 16, 16)


def garden():
    """the island without a friend. Its map tells the pictures of all that may come"""
    zone = island()
    zone.music = 'world/meadow_day'
    zone.ground(
        '''
        grass  0 0 15 15
        path   7 6 8 15, 5 9 10 10
        '''
    )
    zone.cut(N=(3, 2, 1), W=(3, 2, 1), E=(3, 2, 1), S=(3, 2, 1))
    for k in range(4):  # a fence on both sides of the path
        zone.put('WorldFence', 2.4 + k, 14.4, mirrored=True)
        zone.put('WorldFence', 10.4 + k, 14.4, mirrored=True)
    for name in (*HOUSES, *THINGS, 'WorldShadow'):
        zone.sprite(name)
    for stages in evolutions.values():
        for evolution in stages:
            zone.sprite(picture(evolution))
            zone.sprite(picture(evolution).replace('_house', '_dark_house'))
    zone.blocked.update(cells('6 3 8 5'))  # the house
    zone.sound('ambient/birds', 8, 8, 14, 0.3)
    zone.region('Garden', 'brindle_reach_01')
    zone.entries = {'default': (7, 13, 'n'), 'from_204': (7, 7, 's')}
    return zone


def houses():
    """for each friend: house, things, Tamlings and the friend, as the program adds them to the island"""
    return {friend['pid']: home(friend) for friend in load('world/neighbours')['friends']}


def home(friend):
    zone = island()
    who = {'pid': friend['pid'], 'fbid': friend['fbid']}
    zone.put(friend['house']['look'], 7.5, 4.6, name='house')
    for name, x, y in friend['house']['things']:
        zone.put(name, x, y)
    icons = []
    for (x, y), tamling in zip(TAMLING_PLACES, friend['tamlings']['brindle']):
        evolution = evolutions[tamling['tamling_id']][tamling['level'] // 10]
        name = tamling.get('name', evolution['evolution_name'])
        patient = {**who, 'player_tamling_id': tamling['player_tamling_id']}
        heal = click('healNeighborTamling', patient, radius=2)
        press = {'intr': 1, 'tt': f'Heal {name}', 'trigger': heal}  # the Tamling or its sign
        item = zone.put(picture(evolution), x, y, name=name, **press)
        icons.append(
            {
                'special': 'healIcon',
                'wx': item['wx'] - 30,
                'wy': item['wy'] - 30,
                'reg_y': zone.sprite(picture(evolution))['reg_y'] + 31,  # just in front of the patient
                **press,
            }
        )
    host = avatar(friend, who)
    high = 121  # from the ground to the upper edge of the sign above the friend
    icons.append(
        {
            'special': 'virtueIcon',
            'wx': (host['grid_x'] + 0.5) * CELL_HIGH - high,
            'wy': (host['grid_y'] + 0.5) * CELL_HIGH - high,
            'reg_y': high + 1,
            **{key: host['vars'][key] for key in ('intr', 'tt', 'trigger')},
        }
    )
    return [
        {'type': 'addEntities', 'data': {'layerName': 'items', 'entities': zone.numbered('items') + icons}},
        {'type': 'addWorldAvatar', 'data': host},
        {'type': 'addEntities', 'data': {'layerName': 'shadows', 'entities': zone.numbered('shadows')}},
    ]


def avatar(friend, who):
    """the friend, before the house"""
    name = friend['first_name']
    trigger = click('giveNeighborVirtue', who, radius=2)
    return {
        'vars': {'name': name, 'tt': f'Give {name} Virtue', 'intr': 1, 'trigger': trigger},
        'grid_x': 7 + MARGIN,
        'grid_y': 8 + MARGIN,
        'faceDir': 's',
        'gender': friend['gender'],
        'skinColor': friend['color'],
        'clothesPath': friend['body_sprite'],
        'hairPath': friend['hair_sprite'],
    }
