"""The picture of a zone's minimap: the land from above, with houses, trees, rocks, and signs for what a player looks for"""
import re
from draw import num, page, write
from ground import rows
from pictures import CELL_WIDE

INK = '#12263A'
GROUND = {
    'grass': '#88CC60',
    'forest': '#6FB95A',
    'leaves': '#7DB455',
    'path': '#EBCF9A',
    'dirt': '#CFA77B',
    'sand': '#F6E2B0',
    'pond': '#4DB8EA',
    'sea': '#4DB8EA',
    'deep': '#3499D2',
    'cave': '#8C82AC',
    'moss': '#7F9C98',
    'ruin': '#D6CDB9',
    'rune': '#4FDCCB',
    'pool': '#3E86B8',
    'jungle': '#4FAE74',
}
# colour and form of each sign, round 0 0
SIGNS = {
    'house': ('#EE6A4E', 'M-6 6V-1L0 -7L6 -1V6Z'),
    'shop': ('#F59A3A', 'M-5 6V-1H-7L-5 -6H5L7 -1H5V6Z'),
    'magic': ('#8F62CC', 'M0 -8L2.2 -2.6L8 -2.2L3.6 1.6L5 7.2L0 4.2L-5 7.2L-3.6 1.6L-8 -2.2L-2.2 -2.6Z'),
    'heal': ('#F2504E', 'M0 7C-7 2 -8 -1 -8 -3C-8 -8 -2 -8 0 -4C2 -8 8 -8 8 -3C8 -1 7 2 0 7Z'),
    'dojo': ('#3FAE7C', 'M-8 -2C-4 -3 -2 -5 0 -8C2 -5 4 -3 8 -2L5 0V6H-5V0Z'),
    'arena': ('#FFC734', 'M-7 -7H7V0C7 5 3 7 0 8C-3 7 -7 5 -7 0Z'),
    'well': ('#4DB8EA', 'M0 -8C4 -3 6 0 6 3C6 7 3 8 0 8C-3 8 -6 7 -6 3C-6 0 -4 -3 0 -8Z'),
    'gate': ('#E8407E', 'M-6 -4L-3 -8H3L6 -4L0 7Z'),
    'cave': ('#4A3C80', 'M-7 6V0C-7 -8 7 -8 7 0V6Z'),
    'way': ('#78C435', 'M-8 -3H1V-8L8 0L1 8V3H-8Z'),
    'boat': ('#3FA0E6', 'M-8 2H8L5 7H-5ZM0 -8L6 0H0Z'),
}
# two walls and a roof
HUT = (
    '<path fill="#FFF1CF" d="M-9 -1L0 4V-6L-9 -10Z"/><path fill="#D9B98C" d="M0 4L9 -1V-10L4 -16L0 -6Z"/>'
    '<path fill="#EE6A4E" d="M-11 -9L0 -4L5 -16L-6 -21Z"/>'
)


class Minimap:
    def __init__(self, zone):
        self.zone = zone
        self.ratio = 0.25 if zone.wide + zone.high < 75 else 0.18  # of the size on the screen
        self.cell = CELL_WIDE / 2 * self.ratio  # half of a cell's breadth
        across = (zone.wide + zone.high) * self.cell
        self.width = int(across) + 20
        self.height = int(across / 2) + 52
        # where the first cell of the map would lie
        column, row = zone.at
        self.left = zone.high * self.cell + 10 - (column - row) * self.cell
        self.top = 24 - (column + row) * self.cell / 2

    def save(self):
        """writes the picture, and returns what the program must know of it"""
        name = f'Minimap{self.zone.name}'
        drawing = self.frame() + self.land() + self.huts() + self.trees() + self.rocks() + '\n' + self.signs()
        write(f'content/world/maps/{name}', page(self.width, self.height, drawing, links=False))
        return {
            'top': {'x': round(self.left), 'y': round(self.top)},
            'ratio': self.ratio,
            'path': f'/game/assets/world/maps/{name}.png',
        }

    def place(self, x, y):
        """where a place of the zone lies in the picture"""
        column, row = self.zone.at
        across = x + column - y - row
        down = x + y + column + row
        return self.left + across * self.cell, self.top + down * self.cell / 2

    # ---- frame and land
    def frame(self):
        def plate(inset, radius, fill, down=0):
            place = f'x="{inset}" y="{inset + down}" ' if inset else ''
            width = self.width - 2 * inset
            height = self.height - 2 * inset - down
            return f'<rect {place}width="{width}" height="{height}" rx="{radius}" fill="{fill}"/>'

        border = plate(0, 14, INK) + plate(2, 12, '#5CC3E6') + plate(4, 10, '#2A7CA3')
        sky = '#2B2452' if self.zone.cave else '#7CCBEC'
        return border + '\n' + plate(12, 6, '#0F3147') + plate(12, 6, sky, down=2) + '\n'

    def strip(self, first, last, y):
        """the path of a row of cells, a little larger, so that no gaps show"""
        corners = (
            (first, y, 0, -0.2),
            (last + 1, y, 0.4, 0),
            (last + 1, y + 1, 0, 0.2),
            (first, y + 1, -0.4, 0),
        )
        points = []
        for column, row, right, down in corners:
            x, y = self.place(column, row)
            points.append(f'{num(x + right)} {num(y + down)}')
        return 'M' + 'L'.join(points) + 'Z'

    def land(self):
        """a floating island: a dark rim, its side below, and the kinds of ground on top"""
        zone = self.zone
        whole = ''
        for _, first, last, y in rows(dict.fromkeys(zone.land, 'any'), zone.wide, zone.high):
            whole += self.strip(first, last, y)
        rim, side = ('#1B1636', '#4A4170') if zone.cave else (INK, '#A06F49')
        edge = f'stroke="{rim}" stroke-width="5" stroke-linejoin="round"'
        lower = 'transform="translate(0 7)"'
        out = f'<path fill="{rim}" {edge} d="{whole}"/><path fill="{side}" {edge} {lower} d="{whole}"/>'
        out += f'<path fill="{side}" {lower} d="{whole}"/>\n'
        areas = {}  # colour -> path
        for kind, first, last, y in rows(zone.land, zone.wide, zone.high):
            colour = GROUND[kind]
            areas[colour] = areas.get(colour, '') + self.strip(first, last, y)
        return out + ''.join(f'<path fill="{colour}" d="{path}"/>\n' for colour, path in areas.items())

    # ---- what stands there, from the back to the front
    def things(self, names):
        """the places of all things whose names match, and the names"""
        found = []
        for item in self.zone.items['items']:
            name = item['gsid']
            if 'wx' in item and re.search(names, name):
                sprite = self.zone.sprites[name]
                width = sprite['frame_width']
                foot = width - sprite['reg_x'] if item.get('hflip') else sprite['reg_x']
                x = self.left + (item['wx'] - item['wy'] + foot - width / 2) * self.ratio
                y = self.top + ((item['wx'] + item['wy']) / 2 + sprite['reg_y']) * self.ratio
                found.append((x, y, name))
        return sorted(found, key=lambda thing: thing[1])

    def huts(self):
        edge = 'stroke="#1C3040" stroke-width="1.4" stroke-linejoin="round"'
        out = ''
        for x, y, _ in self.things('House|Cottage|Shop[IR]|Dojo$|DOCK'):
            out += f'<g transform="translate({num(x)} {num(y)})" {edge}>{HUT}</g>\n'
        return out

    def trees(self):
        edge = 'stroke="#17343A" stroke-width="1.3" stroke-linejoin="round"'
        out = ''
        for x, y, name in self.things('Tree|Pine|Birch|Oak'):
            if 'Pine' in name:
                colour = '#2F8A5A'
                form = f'M{num(x)} {num(y - 15)}L{num(x + 5.4)} {num(y)}H{num(x - 5.4)}Z'
            else:
                colour = '#3C9447'
                form = f'M{num(x - 5.4)} {num(y - 5)}a5.4 5.4 0 1 1 10.8 0a5.4 5.4 0 1 1 -10.8 0Z'
            out += f'<path fill="{colour}" {edge} d="{form}"/>'
        return out + '\n'

    def rocks(self):
        colour = '#5A5082' if self.zone.cave else '#B3C4CE'
        out = ''
        for x, y, _ in self.things('CaveWall|Crystals|Ore|Rock'):
            out += f'<circle cx="{num(x)}" cy="{num(y - 2)}" r="3.4" fill="{colour}" stroke="#1C3040" stroke-width="1"/>'
        return out

    # ---- signs
    def signs(self):
        out = ''
        for x, y, sign in sorted(self.zone.marks, key=lambda mark: mark[0] + mark[1]):
            right, down = self.place(x, y)
            colour, form = SIGNS[sign]
            turn = f'rotate({self.way_out(x, y)}) ' if sign == 'way' else ''
            edge = f'stroke="{INK}" stroke-width="1.5" stroke-linejoin="round"'
            out += f'<g transform="translate({num(right)} {num(down - 5)})"><circle r="11" fill="{INK}"/>'
            out += '<circle r="9.4" fill="#FFF6DE"/>'
            out += f'<path fill="{colour}" {edge} transform="{turn}scale(.82)" d="{form}"/></g>\n'
        return out

    def way_out(self, x, y):
        """the angle of an arrow that leads off the land, over its nearest edge"""
        edges = (y, -27), (self.zone.wide - x, 27), (self.zone.high - y, 153), (x, 207)
        return min(edges)[1]
