"""The battle backgrounds below ground and between walls: cave, arenas, temples, castle.
scenery.py has their tools, backgrounds.py their names in the game"""
import re
from draw import rgb, table
from paints import PART
from scenery import CORNER_ROCKS, CX, PEAKS, SNOW_CAPS, W, Picture, disc, oval


def cave(picture):
    picture.sky('#2A2350', (0.55, '#4A3F80'), '#6E62A6')
    far = picture.blend('r1', '#5A4E92', '#7468AC')
    walls = picture.blend('r2', '#463C78', '#5E528E')
    floor = picture.blend('floor', '#9A8FC0', (0.4, '#7E73A6'), '#544A80')
    front = picture.blend('front', '#3A3166', '#28224C')
    ceiling = picture.blend('hang', '#2E2758', '#4E4386')
    crystals = {
        'blue': picture.ball('gem', '#D6FFF8', '#5FE0D2', '#2FA4A8'),
        'violet': picture.ball('vio', '#EBD6FF', '#B082EC', '#7E52BC'),
    }
    picture.ball('stone', '#8E83B8', '#665B92', '#4A4074')

    # light at the end of the cave, the far rocks and their crystals
    picture.draw(
        oval('#8F82C8', 655, 330, 420, 200, opacity='.35'), oval('#B7ACE6', 655, 340, 250, 120, opacity='.35')
    )
    picture.area(
        far,
        'M0 300C70 250 130 292 190 262C250 300 300 330 372 322C440 350 520 352 600 340C700 356 800 348 880 326'
        'C960 332 1010 296 1070 268C1140 290 1210 246 1310 290V470H0Z',
    )
    for x, size, colour in table(
        '330 .8 violet, 420 .6 blue, 900 .6 blue, 985 .85 violet, 560 .45 blue, 770 .5 violet'
    ):
        picture.put('crystal', crystals[colour], x, 372, size)
    # the walls left and right, and their lighter edges
    picture.area(
        walls,
        'M0 0H330C250 40 262 96 214 130C226 190 168 220 176 272C140 312 176 352 230 410H0ZM1310 0H980'
        'C1060 40 1048 96 1096 130C1084 190 1142 220 1134 272C1170 312 1134 352 1080 410H1310Z',
    )
    picture.area(
        '#5F5396',
        'M0 120C60 130 80 180 66 230C110 270 90 330 130 372H0ZM1310 120C1250 130 1230 180 1244 230'
        'C1200 270 1220 330 1180 372H1310Z',
        opacity='.55',
    )
    picture.hills(floor, 770, '0 408, 300 396, 655 388, 1010 396, 1310 406')
    picture.scatter(
        'stalactite', ceiling, '40 -4 1.7, 130 -4 1.3, 230 -4 1, 330 -4 1.25, 430 -4 .7, 540 -4 .9'
    )
    picture.scatter('stalactite', ceiling, '650 -4 .55, 760 -4 .85, 880 -4 .65, 980 -4 1.2, 1080 -4 .95')
    picture.scatter('stalactite', ceiling, '1180 -4 1.35, 1276 -4 1.8')
    picture.area(ceiling, 'M0 -4H1310V20C1100 44 900 22 655 30C400 22 200 46 0 20Z')

    picture.arena('#6E6396', '#5C5288', '#C3BBD8', '#D6CFE6', '#A79DC4')
    picture.stones('#8A80AE', '#E6E0F2')
    glow = {'blue': '#7FF0E0', 'violet': '#C9A2FF'}
    near = '70 520 1.5 blue, 168 470 1 violet, 1150 468 1 blue, 1240 522 1.5 violet, 256 440 .6 blue, 1060 438 .6 violet'
    for x, y, size, colour in table(near):
        picture.draw(
            oval(glow[colour], x, round(y - 16 * size), round(86 * size), round(56 * size), opacity='.18')
        )
        picture.put('crystal', crystals[colour], x, y, size)
    picture.scatter('rock', front, CORNER_ROCKS)
    picture.dots(34, (170, 130, 1140, 380), (1.8, 2.4, 3), ('#BFFFF4', '#E4CCFF'), opacity='.75')


# ------------------------------------------------------------------ the arena
def crowd(picture, y, curve):
    """two rows of people; the rows curve with their stand"""
    shirts = '#F2645A', '#FFC84A', '#4FB0E8', '#7FC65A', '#B684E0', '#FF9CBE', '#FFF6DE', '#F59A3A'
    people = []
    for row in range(2):
        for seat in range(66):
            x = 4 + seat * 20 + row * 10 + picture.luck.uniform(-3, 3)
            aside = abs(x - CX) / CX
            head = y + 24 + row * 22 + curve * (1.75 * aside * aside - 0.5) + picture.luck.uniform(-2, 2)
            skin = picture.luck.choice(('#F7CFA4', '#D9A074', '#A06A48'))
            shirt = picture.luck.choice(shirts)
            left, right, shoulder, hem = f'{x - 7:.0f}', f'{x + 7:.0f}', f'{head + 3:.0f}', f'{head + 17:.0f}'
            people += (
                f'<path fill="{shirt}" d="M{left} {hem}C{left} {shoulder} {right} {shoulder} {right} {hem}Z"/>',
                disc(skin, round(x), round(head), 5.6),
            )
    picture.draw(*people)


def banners(picture):
    colours = '#E04A45', '#3F8FD8', '#4FA557', '#F59A3A', '#8F62CC'
    for k, x in enumerate(range(65, 1310, 118)):
        aside = (x - CX) / CX
        y = 352 + 22 * aside * aside
        low, notch = round(y + 50), round(y + 40)
        picture.area(colours[k % 5], f'M{x - 20} {y:.0f}H{x + 20}V{low}L{x} {notch}L{x - 20} {low}Z')
        picture.area('#FFF6DE', PART['star'], where=f'translate({x} {y + 20:.0f})')


def arena(picture):
    picture.sky('#3FA6E0', (0.4, '#9ADCF4'), '#E8F8F0')
    cloud = picture.ball('cloud1', '#FFFFFF', '#F2FBFF', '#CDEBF7')
    stand = picture.blend('stand', '#D9C6A6', '#B99C7C')
    middle_stand = picture.blend('stand2', '#C9AE8C', '#9E8068')
    wall = picture.blend('wall', '#E4D5B8', '#BFA384')
    sand = picture.blend('sand', '#F0D8A4', (0.4, '#E6C88E'), '#C49C66')
    picture.blend('roof', '#F2645A', '#C23C44')
    shade = picture.blend('shade', '#8A6E5E', '#6E5650')
    gold = picture.ball('gold', '#FFF0A8', '#FFC734', '#E8922A')

    picture.scatter('cloud', cloud, '300 30 1.2, 880 20 1.4, 610 80 .8')
    # three rings of stands, each with its crowd
    for y, curve, fill in ((150, 18, stand), (212, 26, middle_stand), (274, 34, stand)):
        picture.area(
            fill, f'M0 {y + curve}C300 {y - curve} 1010 {y - curve} 1310 {y + curve}V{y + 94 + curve}H0Z'
        )
        crowd(picture, y, curve)
    # the wall, its shadow and its upper edge
    picture.area(wall, 'M0 372C300 338 1010 338 1310 372V452C1010 412 300 412 0 452Z')
    picture.area(shade, 'M0 444C300 404 1010 404 1310 444V460C1010 420 300 420 0 460Z')
    picture.area('#F6EAD0', 'M0 366C300 332 1010 332 1310 366V378C1010 344 300 344 0 378Z')
    banners(picture)

    # the sand, and on it two rings, a line across and a paw in the middle
    picture.area(sand, 'M0 456C300 414 1010 414 1310 456V770H0Z')
    picture.draw(
        oval('#FFF6DE', 655, 562, 505, 118),
        oval('#EFD9A8', 655, 562, 488, 112),
        oval('#F6E5BE', 655, 562, 380, 84),
    )
    picture.area('#FFF6DE', 'M650 450H660V532H650ZM649 592H661V674H649Z')
    picture.draw(oval('#FFF6DE', 655, 562, 92, 31), oval('#E9C88C', 655, 562, 80, 25.5))
    picture.area('#FFF6DE', PART['paw'], where='translate(655 560) scale(3.6 1.9)')

    # posts with bowls of fire at the sides
    for x, y, size in table('96 500 1.25, 226 462 .9, 1084 462 .9, 1214 500 1.25'):

        def at(right, up):
            return f'{round(x + right * size)} {round(y - up * size)}'

        picture.draw(oval('#9C7850', x + 14, y, round(44 * size), round(8 * size), opacity='.45'))
        picture.area(shade, f'M{at(-12, 0)}L{at(-9, 90)}H{round(x + 9 * size)}L{at(12, 0)}Z')
        picture.area(gold, f'M{at(-26, 112)}H{round(x + 26 * size)}L{at(14, 88)}H{round(x - 14 * size)}Z')
        picture.flame(x, round(y - 118 * size), size, '#FF8A3E', '#FFE680')
    # in the lower corners
    shadows = 'M0 770V720C120 734 260 756 360 770ZM1310 770V720C1190 734 1050 756 950 770Z'
    picture.area('#A07C54', shadows, opacity='.4')


def evening(picture):
    """the arena of the second land: the same stands by torchlight"""
    arena(picture)

    def dusk(match):
        colour = match[0]
        red, green, blue = rgb(colour)
        if red > 235 and green < 240 and blue < 130:
            return colour  # fire and gold keep their light
        if blue > red + 60:
            red, green, blue = red * 0.34 + 10, green * 0.34 + 8, blue * 0.5 + 26
        else:
            red, green, blue = red * 0.58 + 14, green * 0.52 + 12, blue * 0.74 + 44
        return f'#{int(red):02X}{int(green):02X}{int(blue):02X}'

    picture.paints = re.sub('#[0-9A-Fa-f]{6}', dusk, picture.paints)
    picture.forms = re.sub('#[0-9A-Fa-f]{6}', dusk, picture.forms)
    # stars right after the sky, which is the first line
    stars = Picture('Stars')
    stars.dots(70, (0, 0, 1310, 150), (1.3, 1.8, 2.4), ('#FFFFFF', '#FFF3C0'), opacity='.9')
    sky, _, rest = picture.forms.partition('\n')
    picture.forms = f'{sky}\n{stars.forms}{rest}'
    # the light of the torches, on the sand and round the flames
    picture.draw(
        oval('#FFE2A8', 655, 562, 480, 112, opacity='.2'), oval('#FFE2A8', 655, 562, 360, 76, opacity='.26')
    )
    for x, y, r in table('96 366 150, 226 352 108, 1084 352 108, 1214 366 150'):
        picture.draw(
            disc('#FFC45A', x, y, r, opacity='.1'), disc('#FFC45A', x, y, round(r * 0.56), opacity='.14')
        )


# ------------------------------------------------------------------ temples
def temple(picture):
    picture.sky('#2E5E74', (0.5, '#4F8C98'), '#8CBCB4')
    wall = picture.blend('wall', '#3E7484', '#6BA2A4')
    marble = picture.blend('pillar', '#E8DEC4', (0.45, '#CDBE9E'), '#9C8E7C', across=True)
    floor = picture.blend('floor', '#B8AC94', (0.4, '#988C7C'), '#645E60')
    front = picture.blend('front', '#4E4C5A', '#33323F')
    cloth = picture.blend('cloth', '#F2645A', '#B23A50')
    gold = picture.ball('gold', '#FFF0A8', '#FFC734', '#E8922A')
    light = picture.blend('glow', '#FFF6C8', '#BDEBDC')

    # the far wall: three windows with frame, panes and bars, and the light that falls through them
    picture.area(wall, 'M150 0H1160V410H150Z')
    for x in (396, 655, 914):
        picture.area('#2A5668', f'M{x - 66} 330V150C{x - 66} 60 {x + 66} 60 {x + 66} 150V330Z')
        picture.area(light, f'M{x - 52} 322V152C{x - 52} 78 {x + 52} 78 {x + 52} 152V322Z')
        picture.area('#2A5668', f'M{x - 5} 80H{x + 5}V322H{x - 5}ZM{x - 54} 196H{x + 54}V206H{x - 54}Z')
    picture.area(
        '#FFFBE0',
        'M346 110L448 330L600 560H390L344 330ZM604 110L706 330L800 560H560L604 330ZM862 110L966 330L980 560H760L862 330Z',
        opacity='.2',
    )
    # two banners between the windows: cloth, rod, star
    for x in (526, 784):
        picture.area(cloth, f'M{x - 34} 80H{x + 34}V286L{x} 258L{x - 34} 286Z')
        picture.area(gold, f'M{x - 42} 72H{x + 42}V86H{x - 42}Z')
        star = 'M0 -22L6 -7L22 -6L10 4L14 20L0 11L-14 20L-10 4L-22 -6L-6 -7Z'
        picture.area(gold, star, where=f'translate({x} 160) scale(1.1)')
    # the floor and the joints of its slabs
    picture.hills(floor, 770, '0 408, 330 398, 655 392, 980 398, 1310 408')
    picture.draw(
        '<g fill="none" stroke="#7E7468" stroke-opacity=".5" stroke-width="3"><path d="M0 470H1310M0 566H1310'
        'M0 690H1310M655 392V770M430 396L160 770M880 396L1150 770M230 402L-200 770M1080 402L1510 770"/></g>'
    )
    for x, half, y in table('74 50 496, 238 32 434, 1072 32 434, 1236 50 496'):

        def upright(left, right, top, bottom):
            """a part of the pillar; left and right of its middle in half widths"""
            return f'M{round(x + half * left)} {top}H{round(x + half * right)}V{bottom}H{round(x + half * left)}Z'

        picture.draw(oval('#4E4858', x + 22, y + 10, half * 2, round(half * 0.3), opacity='.4'))
        picture.area(marble, upright(-1, 1, 0, y - 22))
        picture.area(marble, upright(-1.3, 1.3, y - 26, y + 10))  # its foot
        grooves = upright(-0.4, -0.28, 0, y - 26) + upright(0.3, 0.42, 0, y - 26)
        picture.area('#8A7C70', grooves, opacity='.5')
        picture.area(gold, upright(-1.14, 1.14, 84, round(84 + half * 0.4)))  # a ring

    picture.arena(None, '#6E6668', '#DCCFB4', '#EEE4CC', '#BCAE98', bulge=0)
    picture.draw(
        '<ellipse cx="655" cy="566" rx="452" ry="98" fill="none" stroke="#C49A54" stroke-width="7"/>'
    )
    # two bowls of fire in their glow
    for x, y, size in ((150, 600, 1.2), (1160, 600, 1.2)):
        picture.draw(
            oval('#FFE27A', x, round(y - 70 * size), round(110 * size), round(96 * size), opacity='.16')
        )
        bowl = 'M-40 -60H40L26 -34H10L16 0H-16L-10 -34H-26Z'
        picture.area(gold, bowl, where=f'translate({x} {y}) scale({size})')
        picture.flame(x, round(y - 72 * size), 1.3 * size, '#FF8A3E', '#FFE680')
    picture.scatter('rock', front, '-10 778 2, 110 778 1.3, 1320 778 2, 1200 778 1.3')


def sanctum(picture):
    """the last enemy's hall"""
    picture.sky('#140B2E', (0.5, '#3A1F5E'), '#7A3A82')
    wall = picture.blend('wall', '#2A1850', '#4A2B74')
    stone = picture.blend('pillar', '#6E4C9E', (0.5, '#4A3080'), '#2C1B58', across=True)
    floor = picture.blend('floor', '#5E4488', (0.4, '#432E6C'), '#23163F')
    front = picture.blend('front', '#1F1238', '#120A24')
    violet = picture.ball('vio', '#EBD6FF', '#A06CE0', '#6E3EB4')
    moon = picture.ball('moon', '#FFE8F4', '#F29AC8', '#C25AA0')

    picture.draw(
        disc('#F29AC8', 655, 170, 190, opacity='.12'),
        disc('#F29AC8', 655, 170, 140, opacity='.16'),
        disc(moon, 655, 170, 96),
    )
    picture.dots(60, (200, 0, 1110, 330), (1.4, 2, 2.6), ('#FFFFFF', '#F2C8FF'), opacity='.8')
    # the wall with its arched window, and the frame
    arch = 'M0 0H1310V410H0ZM420 410V190C420 -60 890 -60 890 190V410Z'
    picture.draw(f'<path fill="{wall}" d="{arch}" fill-rule="evenodd"/>')
    picture.area('#6E4C9E', 'M402 410V190C402 -86 908 -86 908 190V410H890V190C890 -60 420 -60 420 190V410Z')
    # the throne: its back with long points, the cushion in two shades, the arms
    picture.area('#1F1238', 'M560 400V250L540 130L600 200L612 96L655 40L698 96L710 200L770 130L750 250V400Z')
    picture.area('#8E2F62', 'M596 400V262C596 214 714 214 714 262V400Z')
    picture.area('#D2406F', 'M612 400V270C612 232 698 232 698 270V400Z')
    picture.area('#1F1238', 'M540 330H610V400H540ZM700 330H770V400H700Z')
    # the floor and the carpet
    picture.hills(floor, 770, '0 406, 330 396, 655 390, 980 396, 1310 406')
    picture.area('#8E2F62', 'M560 392H750L900 770H410Z', opacity='.55')

    # the six stolen essences: x y, colour, light
    essences = (
        '325 236 #F6683A #FFC9A0, 393 148 #FFD234 #FFF6B8, 465 84 #7FC944 #D8F6A0,'
        '845 84 #A6EBDB #F2FFFB, 917 148 #3AA5EE #B8ECFF, 985 236 #B98550 #F0CFA4'
    )
    for x, y, colour, light in table(essences):
        picture.draw(
            disc(colour, x, y, 42, opacity='.2'),
            f'<path fill="{colour}" d="M{x} {y - 30}L{x + 15} {y - 8}L{x + 10} {y + 20}L{x} {y + 30}L{x - 10} {y + 20}'
            f'L{x - 15} {y - 8}Z"/><path fill="{light}" d="M{x} {y - 30}L{x - 15} {y - 8}L{x - 4} {y - 4}Z"/>',
        )
    # pillars that taper towards the floor, each with its foot and a violet flame
    for x, half, y in table('70 52 500, 236 34 436, 1074 34 436, 1240 52 500'):

        def side(part):
            return round(x + half * part)

        picture.area(stone, f'M{side(-1)} 0H{side(1)}L{side(.8)} {y - 30}H{side(-.8)}Z')
        picture.area(stone, f'M{side(-1.3)} {y - 34}H{side(1.3)}L{side(1.1)} {y + 8}H{side(-1.1)}Z')
        picture.flame(x, round(y - 210 * half / 50), round(half / 22, 2), violet, '#F4E4FF')

    picture.arena('#8E5ABE', '#2C1B58', '#9C86C0', '#B4A0D2', '#7C66A4', bulge=12)
    picture.stones('#5E4488', '#D2C2E8')
    picture.scatter('crystal', violet, '70 590 1.3, 160 630 .8, 1244 590 1.3, 1150 632 .8')
    picture.scatter('rock', front, CORNER_ROCKS)


# ------------------------------------------------------------------ the castle
def tower(picture, x, y, half, high, wall, roof, flag):
    """half: of its width; all its parts grow with it"""

    def side(part):
        return round(x + half * part)

    def above(start, part):
        """so many half widths above a height"""
        return round(start - half * part)

    eaves = y - high
    picture.area(wall, f'M{x - half} {y}V{eaves}H{x + half}V{y}Z')
    # battlements
    tooth, gap = above(eaves, 0.7), above(eaves, 0.35)
    picture.area(
        wall,
        f'M{side(-1.25)} {eaves + 14}V{tooth}H{side(-.8)}V{gap}H{side(-.25)}V{tooth}H{side(.25)}'
        f'V{gap}H{side(.8)}V{tooth}H{side(1.25)}V{eaves + 14}Z',
    )
    top = eaves - half * 0.33
    picture.area(roof, f'M{side(-.95)} {top:.0f}L{x} {above(top, 2.5)}L{side(.95)} {top:.0f}Z')
    # the pole and the flag in the wind
    picture.area('#8A5A40', f'M{x - 2} {above(top, 2.4)}H{x + 2}V{above(top, 3.4)}H{x - 2}Z')
    picture.area(
        flag,
        f'M{x + 2} {above(top, 3.4)}'
        f'C{side(.6)} {above(top, 3.7)} {side(.8)} {above(top, 3.1)} {side(1.5)} {above(top, 3.3)}'
        f'L{side(1.2)} {above(top, 2.9)}L{side(1.5)} {above(top, 2.5)}'
        f'C{side(.8)} {above(top, 2.4)} {side(.6)} {above(top, 2.9)} {x + 2} {above(top, 2.7)}Z',
    )
    # two windows, a third and two thirds up
    for part in (0.34, 0.66):
        sill = y - high * part
        left, right, arch, crown = side(-0.22), side(0.22), above(sill, 0.5), above(sill, 0.85)
        picture.area(
            '#5A7C96', f'M{left} {sill:.0f}V{arch}C{left} {crown} {right} {crown} {right} {arch}V{sill:.0f}Z'
        )


def splash(picture):
    """behind the account chooser, which covers the middle, so the castles are at the edges"""
    picture.sky('#3FA3E4', (0.5, '#9ADCF4'), '#FFF3CF')
    picture.rays()
    cloud = picture.ball('cloud1', '#FFFFFF', '#F2FBFF', '#CDEBF7')
    mountains = picture.blend('far', '#8CC3DD', '#BFE4E4')
    hill = picture.blend('hill', '#8FD0A6', '#B5E3A8')
    field = picture.blend('field', '#B9E37A', (0.35, '#96D163'), '#5FA84A')
    grass = picture.blend('front', '#4F9E4C', '#2F7746')
    far_leaves = picture.ball('t1', '#8ED6A0', '#62B78E', '#4B9C82')
    leaves = picture.ball('t2', '#86CF6A', '#52A95A', '#3B8C55')
    wall = picture.blend('wall', '#FFFBEA', (0.5, '#F3E4C4'), (0.52, '#DCC498'), '#C9AE84', across=True)
    roof = picture.blend('roof', '#FF9C84', (0.5, '#EE5A4C'), (0.52, '#C8433F'), '#B23A40', across=True)
    picture.ball('gold', '#FFF0A8', '#FFC734', '#E8922A')

    picture.scatter('cloud', cloud, '210 60 1.3, 640 30 1.5, 960 96 1.1, 420 170 .8')
    picture.area(mountains, PEAKS)
    picture.area('#E9F8FB', SNOW_CAPS)
    picture.hills(hill, 500, '0 380, 240 320, 430 362, 680 316, 900 360, 1120 316, 1310 368')
    picture.row(('crown', 'crown', 'pine'), far_leaves, '#6C7A68', y=424, sizes=(0.62, 0.92), step=46)
    picture.hills(field, 770, '0 430, 330 412, 655 404, 980 412, 1310 430')
    # the way
    picture.area(
        '#F5DFB2',
        'M560 770C600 680 520 620 600 560C660 510 620 470 655 406H672C650 470 720 510 700 570'
        'C690 640 780 690 790 770Z',
    )
    for edge, inwards in ((0, 1), (W, -1)):  # a castle on the left, and its mirror image on the right

        def at(distance):
            return edge + inwards * distance

        tower(picture, at(178), 500, 26, 150, wall, roof, '#4FB0E8')
        tower(picture, at(30), 510, 30, 190, wall, roof, '#FFC84A')
        picture.area(wall, f'M{at(0)} 540V430H{at(210)}V540Z')
        tower(picture, at(104), 560, 46, 250, wall, roof, '#F2645A')
        picture.scatter('crown', leaves, f'{at(20)} 600 1.9, {at(196)} 590 1.3, {at(250)} 596 .9')
    picture.flowers(
        ('#FFF6DE', '#FFB3C8'), '300 660, 360 700, 90 690, 960 660, 1020 704, 1210 690, 460 640, 870 640'
    )
    picture.blades(grass)
