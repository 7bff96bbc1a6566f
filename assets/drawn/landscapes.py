"""The battle backgrounds out of doors. scenery.py has their tools, backgrounds.py their names in the game"""
from draw import num, table
from scenery import CORNER_ROCKS, PEAKS, SNOW_CAPS, disc, oval

# by day and by night
MEADOW_TREES = (
    '0 430 1.7 crown, 104 410 1.45 pine, 190 414 1.15 crown, 262 398 .95 pine,'
    '1050 398 1 crown, 1126 408 1.3 pine, 1212 418 1.45 crown, 1304 434 1.8 pine'
)
MEADOW_HILLS = '0 350, 240 300, 430 342, 680 296, 900 340, 1120 296, 1310 338'
MEADOW_FIELD = '0 384, 400 378, 655 372, 900 380, 1310 376'
FLOWERS = '64 500, 98 520, 130 476, 176 622, 1216 500, 1180 478, 1250 530, 1132 628'


def meadow(picture):
    picture.sky('#58BDEB', (0.6, '#A9E4F5'), '#FFF3CF')
    picture.rays()
    cloud = picture.ball('cloud1', '#FFFFFF', '#F2FBFF', '#CDEBF7')
    picture.scatter('cloud', cloud, '440 84 1.25, 850 48 1.6, 40 214 .95, 1110 166 1, 690 190 .75')

    mountains = picture.blend('far', '#8CC3DD', '#BFE4E4')
    hill = picture.blend('hill', '#8FD0A6', '#B5E3A8')
    field = picture.blend('field', '#B9E37A', (0.35, '#96D163'), '#6DB552')
    grass = picture.blend('front', '#4F9E4C', '#2F7746')
    far_leaves = picture.ball('t1', '#8ED6A0', '#62B78E', '#4B9C82')
    leaves = picture.ball('t2', '#86CF6A', '#52A95A', '#3B8C55')

    picture.area(mountains, PEAKS)
    picture.area('#E9F8FB', SNOW_CAPS)
    picture.hills(hill, 470, MEADOW_HILLS)
    picture.row(('crown', 'crown', 'pine'), far_leaves, '#6C7A68', y=384, sizes=(0.62, 0.92), step=46)
    picture.hills(field, 770, MEADOW_FIELD)
    picture.trees(leaves, '#7A6A58', '#4E9A4C', MEADOW_TREES)

    picture.arena('#5FAA4A', '#C9A063', '#E9CB94', '#F5DFB2', '#DDBA80')
    picture.stones('#BF965C', '#FFF1D0')
    picture.tufts('#5FA84A', '1240 458 .6, 1090 450 .5, 120 636 .8, 212 440 .5')
    picture.tufts('#5FA84A', '1084 684 .9, 870 698 .9, 420 700 .9, 200 690 1')
    picture.flowers(('#FFF6DE', '#FFB3C8'), FLOWERS + ', 330 428, 974 424, 214 452, 1092 446')
    picture.blades(grass)


def forest(picture):
    picture.sky('#BDEBB4', (0.4, '#D9F5B8'), '#F6FBD0')
    farthest = picture.blend('back', '#8FCFA0', '#B9E2A6')
    far = picture.blend('mid', '#4E9F78', '#7CBF86')
    picture.blend('trunk', '#6E5A54', '#8A6C58', across=True)
    near = picture.blend('near', '#54443F', '#6E5648', across=True)
    moss = picture.blend('moss', '#9CCB66', (0.4, '#7DB856'), '#4F9148')
    grass = picture.blend('front', '#2F7A4A', '#1D5A40')
    bush = picture.ball('c1', '#6FC084', '#47996E', '#37805F')
    leaves = picture.ball('c2', '#5FB25E', '#3A8B4F', '#2A6E46')

    # trunks in the light, and before them some that are wider at the foot
    for k in range(17):
        x = -10 + k * 82 + picture.luck.uniform(-16, 16)
        half = picture.luck.uniform(13, 22)
        foot = f'{num(x - half * .7)} 400H{num(x + half * .7)}'
        picture.area(farthest, f'M{num(x - half)} 0L{foot}L{num(x + half)} 0Z')
    picture.hills('#9FD3A0', 470, '0 350, 220 336, 470 352, 700 338, 950 352, 1310 340')
    for k in range(12):
        x = 10 + k * 118 + picture.luck.uniform(-24, 24)
        half = picture.luck.uniform(18, 28)
        if 430 < x < 880:
            half *= 0.7
        left, right = num(x - half * 0.6), num(x + half * 0.6)
        picture.area(
            far,
            f'M{num(x - half)} 0C{left} 200 {left} 300 {num(x - half * 1.3)} 398H{num(x + half * 1.3)}'
            f'C{right} 300 {right} 200 {num(x + half)} 0Z',
        )
    # rays between them, and a hedge
    picture.area(
        '#FFFDE0',
        'M300 -10L520 400H700L430 -10ZM560 -10L800 400H900L640 -10ZM760 -10L1040 380H1120L820 -10Z',
        opacity='.28',
    )
    for k in range(24):
        x = k * 60 - 30 + picture.luck.uniform(-14, 14)
        picture.put('crown', bush, x, 404, picture.luck.uniform(0.42, 0.7))
    picture.hills(moss, 770, '0 396, 330 386, 655 380, 980 388, 1310 394')

    # near trunks left and right, and the roof of leaves
    for x, half, y in table('58 58 470, 214 36 428, 1118 38 430, 1262 62 474'):

        def side(part):
            """left of the middle (-1) or right of it (1), in half widths"""
            return round(x + half * part)

        picture.draw(oval('#3F7F44', x + 24, y + 4, round(half * 2.1), round(half * 0.34), opacity='.5'))
        picture.area(
            near,
            f'M{side(-.8)} 0C{side(-.5)} 240 {side(-.5)} {y - 100} {side(-1.5)} {y}'
            f'C{side(-.7)} {y - 6} {side(-.4)} {y + 8} {x} {y + 6}'
            f'C{side(.4)} {y + 10} {side(.8)} {y - 6} {side(1.5)} {y + 2}'
            f'C{side(.5)} {y - 100} {side(.5)} 240 {side(.8)} 0Z',
        )
    picture.scatter('crown', leaves, '-30 130 2.6, 110 106 2.4, 250 86 2.1, 390 66 1.9, 520 50 1.6')
    picture.scatter('crown', leaves, '1330 132 2.6, 1200 110 2.4, 1060 86 2.1, 920 64 1.9, 790 48 1.6')
    picture.put('crown', leaves, 655, 38, 1.5)

    picture.arena('#5E9E48', '#8E7A54', '#C6B98A', '#D8CDA2', '#AFA173')
    picture.stones('#8E8060', '#E4DAB4')
    cap = picture.ball('cap', '#FF9478', '#EE5A4C', '#C23C44')
    for x, y, size in table('120 560 .9, 152 572 .6, 1196 566 .9, 1164 578 .55, 302 436 .5, 1010 432 .5'):
        picture.put('mushroom', '#FFF3DA', x, y, size)
        red = 'M-24 -16C-24 -40 24 -40 24 -16C14 -10 -14 -10 -24 -16Z'
        picture.area(cap, red, where=f'translate({x} {y}) scale({size})')
    picture.tufts('#4F9148', '240 470 .6, 1070 468 .6, 90 640 1, 1220 644 1, 430 702 .9, 880 702 .9')
    picture.blades(grass)
    picture.dots(26, (160, 120, 1150, 400), (2, 2.6, 3.4), ('#FFFDE0',), opacity='.8')


def beach(picture):
    picture.sky('#4FB6EC', (0.45, '#A6E4F8'), (0.52, '#E4F8F4'), '#E4F8F4')
    picture.rays()
    cloud = picture.ball('cloud1', '#FFFFFF', '#F4FCFF', '#CFEDF8')
    sea = picture.blend('sea', '#2F9CD8', '#6FD2EE')
    sand = picture.blend('sand', '#FFEFC2', (0.4, '#F6DDA2'), '#E2BE7C')
    island = picture.blend('isle', '#7FC4B4', '#A6D8B6')
    leaves = picture.ball('green', '#A6E07A', '#5CB85A', '#3C9250')
    bark = picture.blend('bark', '#C99A68', '#9A6C48', across=True)
    grass = picture.blend('front', '#5FAF58', '#33844C')

    picture.scatter('cloud', cloud, '380 130 1.3, 760 90 1.55, 60 190 1, 1090 180 1.1, 620 236 .7')
    picture.area(
        island,
        'M170 356C200 316 250 322 272 336C300 306 350 318 372 356ZM930 356C950 336 980 330 1000 340'
        'C1030 316 1080 326 1104 356Z',
    )
    picture.area(sea, 'M0 354H1310V480H0Z')
    glitter = []
    for _ in range(26):
        x, y = picture.luck.uniform(20, 1270), picture.luck.uniform(366, 420)
        glitter.append(
            oval('#E6FAFF', round(x), round(y), round(picture.luck.uniform(12, 34)), 1.8, opacity='.75')
        )
    picture.draw(*glitter)
    # a boat with two sails
    picture.area('#FFFDF4', 'M560 350L560 306L592 346Z')
    picture.area('#F2645A', 'M554 350L554 318L534 346Z')
    picture.area('#8A5A40', 'M530 352H600L588 364H542Z')
    # foam and sand
    picture.area(
        '#fff', 'M0 420C120 404 240 424 360 414C500 400 640 420 780 410C920 402 1060 424 1310 408V470H0Z'
    )
    picture.area(
        sand, 'M0 430C120 414 240 434 360 424C500 410 640 430 780 420C920 412 1060 434 1310 418V770H0Z'
    )

    picture.arena('#F2D698', '#D2AC6C', '#FBEBC4', '#FFF6DC', '#EBD19C', bulge=8)
    picture.stones('#D0AC74', '#FFFFFF', '356 610 11, 668 648 10, 978 604 7, 520 484 6, 238 546 9')
    for x, y, size, look in table(
        '120 520 1.75 left, 236 452 1.1 right, 1070 450 1.15 left, 1200 524 1.8 right'
    ):
        picture.draw(oval('#B98E54', x + 40, y, round(70 * size), round(10 * size), opacity='.35'))
        angles = -160, -128, -60, -24, 12, 160, 196
        top_x, top_y = picture.palm(x, y, size, look == 'left', bark, leaves, angles)
        # two coconuts
        picture.draw(
            disc('#9A6C48', round(top_x - 6 * size), round(top_y + 8 * size), round(8 * size)),
            disc('#8A5A40', round(top_x + 9 * size), round(top_y + 10 * size), round(7 * size)),
        )
    for x, y, colour in table('300 640 #FF9C8E, 1016 646 #FFC05A, 200 560 #FF9CBE, 1120 570 #FF9C8E'):
        starfish = 'M0 -12L3.6 -4L12 -3.6L5.6 2L7.6 10.4L0 6L-7.6 10.4L-5.6 2L-12 -3.6L-3.6 -4Z'
        picture.area(colour, starfish, where=f'translate({x} {y}) scale(1 .7)')
    picture.blades(grass)


def volcano(picture):
    picture.sky('#4A2A5E', (0.4, '#B0485E'), (0.62, '#F58A4E'), '#FFD07A')
    mountain = picture.blend('mount', '#5A3858', '#8E4A52')
    lava = picture.blend('lava', '#FFF3A0', (0.4, '#FFB23E'), '#F2542E')
    far = picture.blend('far', '#8A4660', '#C46450')
    floor = picture.blend('floor', '#8C6468', (0.4, '#704E5A'), '#46304A')
    front = picture.blend('front', '#3A2640', '#251A30')
    stone = picture.ball('stone', '#8E6A74', '#64485A', '#463048')
    smoke = picture.ball('smoke', '#C98A90', '#9A5E78', '#76446A')

    picture.draw('<g transform="translate(0 74) scale(1 .82)">')
    picture.scatter('cloud', smoke, '560 60 1.6, 690 16 2, 500 118 1.1')
    picture.area(
        far,
        'M0 340L110 270L220 326L330 262L430 330L520 300L800 306L900 258L1010 322L1120 262L1230 318'
        'L1310 290V480H0Z',
    )
    picture.area(
        mountain,
        'M330 400C450 360 540 240 590 170C610 152 626 166 646 158C668 168 690 152 712 172'
        'C760 250 860 360 980 400Z',
    )
    # its dark side, the lava that runs down, the bright crater, sparks
    picture.area(
        '#7A3F50',
        'M650 166C700 240 790 350 860 400H980C860 360 760 250 712 172C690 152 668 168 650 166Z',
        opacity='.55',
    )
    picture.area(
        lava,
        'M584 178C600 152 626 166 646 158C668 168 696 150 718 180C730 204 726 222 736 244C744 262 756 276 760 300'
        'C748 284 734 272 728 252C718 262 722 290 732 318C742 346 740 362 748 388C730 366 722 346 716 322'
        'C708 290 700 262 694 236C684 224 676 232 674 250C674 286 662 312 664 344C654 318 652 286 654 256'
        'C654 236 644 230 636 240C626 262 628 286 616 306C602 330 600 352 586 376C586 350 592 330 600 308'
        'C608 282 606 254 604 232C596 222 590 230 582 246C572 264 560 274 552 292C556 268 566 252 572 232'
        'C578 212 576 196 584 178Z',
    )
    picture.area(
        '#FFF6C0',
        'M596 180C610 166 630 174 648 168C668 174 690 164 706 182C690 192 670 186 650 192'
        'C630 186 610 192 596 180Z',
    )
    picture.dots(22, (500, 40, 810, 200), (2.4, 3.4, 4.6), ('#FFC45A', '#FF8A3E', '#FFF0A8'))
    picture.draw('</g>')

    picture.hills(floor, 770, '0 402, 300 392, 655 384, 1010 392, 1310 400')
    # rivers of lava on both sides, lighter in the middle
    river = (
        'M0 556L40 548L62 566L108 558L130 574L168 566L118 584L92 574L52 584L30 568L0 574Z'
        'M0 668L58 660L92 678L150 664L206 680L270 672L200 694L146 680L96 694L54 676L0 688Z'
    )
    for mirrored in ('', 'translate(1310 0) scale(-1 1)'):
        picture.area('#FF7A3A', river, where=mirrored)
        picture.area('#FFE27A', river, where=f'{mirrored} translate(0 3) scale(.97 .997)')

    picture.arena('#FF8A3E', '#4E3448', '#B79A92', '#CBB2A6', '#9A7C7C', bulge=12)
    picture.stones('#7E6066', '#E0CCC0')
    picture.scatter(
        'rock', stone, '40 452 1.7, 150 430 1.1, 262 412 .7, 1050 410 .7, 1160 430 1.1, 1276 452 1.7'
    )
    picture.scatter('rock', front, CORNER_ROCKS)
    picture.dots(30, (160, 200, 1150, 470), (2, 2.6, 3.4), ('#FFD25A', '#FF9A3E'), opacity='.85')


def snow(picture):
    picture.sky('#6FB6E4', (0.55, '#BFE6F7'), '#FDF6F0')
    picture.rays('0.2')
    cloud = picture.ball('cloud1', '#FFFFFF', '#F4FAFF', '#D2E6F4')
    mountains = picture.blend('far', '#8FB4D8', '#CFE4F2')
    hill = picture.blend('hill', '#C4DCEE', '#E6F2F8')
    field = picture.blend('field', '#FFFFFF', (0.4, '#EAF4FB'), '#BCD6EA')
    front = picture.blend('front', '#DCECF6', '#9EC0DA')
    far_needles = picture.ball('t1', '#8FC0C4', '#6CA2B2', '#5688A0')
    needles = picture.ball('t2', '#6CB49C', '#41897F', '#30706E')
    white = picture.blend('white', '#FFFFFF', '#E4F1FA')
    ice = picture.ball('ice', '#FFFFFF', '#BFE8F8', '#7FC0E4')

    picture.scatter('cloud', cloud, '420 90 1.2, 860 60 1.5, 70 200 .9, 1120 180 1')
    picture.area(mountains, PEAKS)
    picture.area(
        '#FFFFFF',
        'M256 180L330 244L300 236L276 262L246 238L214 254L176 256ZM824 160L920 248L880 236L848 266L812 236L770 258L728 250Z'
        'M616 250L660 276L634 274L612 286L586 276ZM1180 254L1240 290L1200 284L1176 298L1140 284Z'
        'M92 256L130 278L100 276L80 286L56 284Z',
    )
    picture.hills(hill, 470, '0 350, 240 306, 430 346, 680 304, 900 344, 1120 304, 1310 342')
    picture.row(('pine',), far_needles, '#7C7A86', y=388, sizes=(0.55, 0.85), step=52, snow=white)
    picture.hills(field, 770, '0 388, 400 382, 655 376, 900 384, 1310 380')
    pines = (
        '-4 436 1.8 pine, 100 414 1.45 pine, 190 416 1.1 pine, 262 400 .85 pine,'
        '1052 400 .9 pine, 1126 412 1.2 pine, 1212 420 1.5 pine, 1308 438 1.85 pine'
    )
    picture.trees(needles, '#7A6A68', '#9CBEDA', pines, snow=white)

    picture.arena('#FFFFFF', '#8FBEDC', '#CBE6F4', '#E2F3FB', '#AFD4EA', bulge=10)
    # three gleams on the ice
    picture.area(
        '#FFFFFF',
        'M405 532L525 506L545 512L425 540ZM745 586L885 554L901 560L765 594ZM595 622L675 604L685 609L605 628Z',
        opacity='.8',
    )
    picture.scatter('crystal', ice, '150 560 .8, 1160 566 .85, 60 600 1.1, 1262 600 1.1')
    picture.scatter(
        'rock', front, '-10 778 2.4, 120 778 1.7, 236 778 1.1, 1320 778 2.4, 1190 778 1.7, 1074 778 1.1'
    )
    picture.dots(90, (0, 0, 1310, 640), (2.2, 3, 4), ('#FFFFFF',), opacity='.85')


def night(picture):
    """the meadow by night"""
    picture.sky('#151B4A', (0.5, '#2F4688'), '#6C8CC0')
    moon = picture.ball('moon', '#FFFFFF', '#FFF6D0', '#EBD9A0')
    cloud = picture.blend('cl', '#4A60A0', '#3A4F90')
    mountains = picture.blend('far', '#33498A', '#4F6CA4')
    hill = picture.blend('hill', '#2E5A80', '#417694')
    field = picture.blend('field', '#4E8A86', (0.4, '#3A7274'), '#22505E')
    grass = picture.blend('front', '#1B4450', '#112E3C')
    far_leaves = picture.ball('t1', '#3F7488', '#2F5C78', '#244A66')
    leaves = picture.ball('t2', '#3F8474', '#2A6460', '#1E4E54')

    picture.dots(110, (0, 0, 1310, 300), (1.2, 1.6, 2.2), ('#FFFFFF', '#FFF3C0', '#CFE4FF'), opacity='.9')
    for x, y, size in table('210 90 1, 520 60 .8, 1130 120 1.1, 760 180 .7'):
        star = 'M0 -14L3 -3L14 0L3 3L0 14L-3 3L-14 0L-3 -3Z'
        picture.area('#FFFFFF', star, where=f'translate({x} {y}) scale({size})')
    # the moon in its glow, and three spots
    picture.draw(
        '<g transform="translate(-304 92)">',
        disc('#FFF6D0', 930, 130, 112, opacity='.1'),
        disc('#FFF6D0', 930, 130, 80, opacity='.16'),
        disc(moon, 930, 130, 52),
        oval('#EBDDB0', 914, 118, 10, 8),
        oval('#EBDDB0', 942, 146, 7, 5.6),
        oval('#EBDDB0', 946, 108, 4.6, 3.6),
        '</g>',
    )
    picture.scatter('cloud', cloud, '300 150 1.3, 1040 190 1.2, 60 220 1', opacity='.75')
    picture.area(mountains, PEAKS)
    picture.area('#7F9CCC', SNOW_CAPS)
    picture.hills(hill, 470, MEADOW_HILLS)
    picture.row(('crown', 'pine', 'pine'), far_leaves, '#2A4460', y=384, sizes=(0.62, 0.92), step=46)
    picture.hills(field, 770, MEADOW_FIELD)
    picture.trees(leaves, '#3A4458', '#1E4A54', MEADOW_TREES)

    picture.arena('#2A6460', '#54607E', '#8E9CB8', '#A6B4CC', '#74829F')
    picture.stones('#66738F', '#C6D2E6')
    picture.tufts('#23545A', '1240 458 .6, 120 636 .8, 212 440 .5, 1084 684 .9, 870 698 .9, 420 700 .9')
    picture.flowers(('#CFE0FF', '#E6C8FF'), FLOWERS)
    picture.blades(grass)
    fireflies = []
    for _ in range(30):
        x, y = round(picture.luck.uniform(40, 1270)), round(picture.luck.uniform(330, 700))
        fireflies += disc('#F4FFA0', x, y, 9, opacity='.22'), disc('#FBFFC8', x, y, 3)
    picture.draw(*fireflies)


def jungle(picture):
    picture.sky('#7FD8C0', (0.45, '#C9F0B4'), '#F4FBC8')
    far = picture.blend('far', '#86CFAE', '#A9DDA4')
    far_leaves = picture.blend('mid', '#4FA878', '#6FBF7E')
    floor = picture.blend('floor', '#8CC95E', (0.4, '#6BB050'), '#3F8446')
    grass = picture.blend('front', '#2C7850', '#174E40')
    bark = picture.blend('bark', '#A8845C', '#745440', across=True)
    waterfall = picture.blend('fall', '#FFFFFF', '#9FE2F2')
    leaves = picture.ball('c1', '#8EDB84', '#4FAE66', '#33865A')
    near_leaves = picture.ball('c2', '#74C85E', '#36924E', '#236E48')
    green = picture.ball('green', '#B4E86A', '#5CB852', '#33884E')
    red = picture.ball('red', '#FFB0A0', '#F2645A', '#C23C58')

    picture.hills(far, 470, '0 190, 150 150, 330 236, 520 180, 655 250, 800 176, 980 240, 1160 148, 1310 196')
    # a waterfall between the rocks, with spray at its foot
    picture.area('#6FA894', 'M566 250C600 216 710 216 744 250L764 400H546Z')
    picture.area(waterfall, 'M612 244C640 232 672 232 700 244L712 396H600Z')
    picture.area('#C6F1FF', 'M637 250H642V380H637ZM666 252H671V384H666Z')
    picture.draw(oval('#9FE2F2', 655, 392, 96, 18), oval('#fff', 655, 388, 66, 10, opacity='.8'))
    # two rows of trees, which leave the waterfall free
    for fill, y, size, free in ((far_leaves, 393, 1.5, 118), (leaves, 428, 1, 104)):
        for k in range(24):
            x = k * 58 - 20 + picture.luck.uniform(-12, 12)
            if abs(x - 655) > free:
                picture.put('crown', fill, x, y, size * picture.luck.uniform(0.8, 1.15))
    picture.hills(floor, 770, '0 404, 330 394, 655 388, 980 394, 1310 404')

    for x, y, size, look in table(
        '70 500 1.9 left, 216 446 1.25 right, 1096 444 1.25 left, 1244 504 1.95 right'
    ):
        picture.draw(oval('#2F6E44', x + 24, y, round(64 * size), round(10 * size), opacity='.4'))
        angles = -166, -134, -96, -58, -26, 10, 160, 198
        picture.palm(x, y, size, look == 'left', bark, green, angles, leaf_size=1.12)
    # the roof of leaves, and vines with blossoms
    picture.scatter('crown', near_leaves, '-30 110 2.5, 120 86 2.2, 262 64 1.9, 392 44 1.6')
    picture.scatter('crown', near_leaves, '1340 110 2.5, 1190 86 2.2, 1048 64 1.9, 918 44 1.6')
    vines = '320 190 blossom, 392 120 bare, 456 78 blossom, 918 120 bare, 990 196 blossom, 852 74 blossom'
    for x, long, end in table(vines):
        picture.forms += (
            f'<path fill="none" stroke="#36924E" stroke-width="6" stroke-linecap="round" d="M{x} 20'
            f'C{x + 16} {20 + long * .4:.0f} {x - 14} {20 + long * .7:.0f} {x} {20 + long}"/>'
        )
        for k in range(2, int(long / 26)):
            where = f'translate({x} {26 * k + 6}) rotate({24 if k % 2 else 156})'
            picture.area(green, 'M0 0C6 -10 18 -10 24 0C16 6 6 6 0 0Z', where=where)
        if end == 'blossom':
            petals = 'M0 0C-12 4 -16 16 -8 24C-2 28 2 28 8 24C16 16 12 4 0 0Z'
            picture.area(red, petals, where=f'translate({x} {18 + long})')

    picture.arena('#4C9A4C', '#9C7448', '#D9B77E', '#EBD09C', '#BE9A62')
    picture.stones('#A8814E', '#F2DDB0')
    # broad leaves at the sides
    for x, y, wide, high in table('20 640 2.1 2.1, 160 600 1.3 1.3, 1290 640 -2.1 2.1, 1150 600 -1.3 1.3'):
        for angle in (-100, -66, -32, -140):
            where = f'translate({x} {y}) scale({wide} {high}) rotate({angle})'
            picture.draw(
                f'<path fill="{green}" transform="{where}" d="M0 0C14 -24 62 -30 92 0C62 26 16 22 0 0Z"/>',
                f'<path fill="none" stroke="#33884E" stroke-width="3" transform="{where}" d="M6 0C34 -2 60 -2 82 0"/>',
            )
    picture.blades(grass)


def prayer_flags(picture, x1, y1, x2, y2):
    """a line that hangs from a rock down to a post, with eight little flags"""
    middle_x, middle_y, end_y = (x1 + x2) / 2, y2 + 18, y2 - 30
    forms = [
        f'<path fill="none" stroke="#7A6A68" stroke-width="2.6" d="M{x1} {y1}Q{middle_x:.0f} {middle_y} {x2} {end_y}"/>'
    ]
    for k in range(1, 9):
        way = k / 9
        x = (1 - way) ** 2 * x1 + 2 * way * (1 - way) * middle_x + way * way * x2
        y = (1 - way) ** 2 * y1 + 2 * way * (1 - way) * middle_y + way * way * end_y
        colour = ('#4FB0E8', '#FFFFFF', '#F2645A', '#7FC65A', '#FFC84A')[k % 5]
        forms.append(
            f'<path fill="{colour}"'
            f' d="M{x - 9:.0f} {y:.0f}H{x + 9:.0f}V{y + 20:.0f}L{x:.0f} {y + 15:.0f}L{x - 9:.0f} {y + 20:.0f}Z"/>'
        )
    post = f'<path fill="#7A6A68" d="M{x2 - 4} {y2 - 40}H{x2 + 4}V{y2 + 6}H{x2 - 4}Z"/>'
    picture.draw(*forms, post)


def mountain(picture):
    picture.sky('#5CB4E8', (0.5, '#B4E4F4'), '#FFF0D4')
    picture.rays()
    cloud = picture.ball('cloud1', '#FFFFFF', '#F4FBFF', '#D0E8F4')
    far = picture.blend('far', '#9CB8D8', '#D8E8F0')
    rock = picture.blend('mid', '#8498B8', '#B0C4D4')
    shade = picture.blend('shade', '#6A7EA2', '#94AAC0')
    field = picture.blend('field', '#C2CBAA', (0.4, '#A4B08C'), '#77856C')
    grass = picture.blend('front', '#6E8268', '#46604E')
    stone = picture.ball('stone', '#D6DEE2', '#A6B2BC', '#7E8C9C')
    needles = picture.ball('t2', '#78BC8A', '#458C72', '#2F6C62')
    roof = picture.ball('roof', '#FF9C84', '#E65A4C', '#B23C48')

    picture.scatter('cloud', cloud, '470 70 1.3, 1000 60 1.5, 60 130 1')
    picture.area(
        far,
        'M0 300L120 190L210 262L330 120L470 290L560 224L655 300L760 210L850 284L980 110L1120 280L1210 206'
        'L1310 290V470H0Z',
    )
    picture.area(
        '#fff',
        'M330 120L386 188L356 176L332 204L306 174L278 182ZM980 110L1042 186L1010 172L984 204L954 170L918 184Z',
    )
    # the sea of clouds, and the near rocks with their shade and snow
    picture.scatter('cloud', cloud, '60 243 1.5, 318 245 1.7, 652 232 1.8, 970 245 1.5')
    picture.area(
        rock,
        'M0 220L70 150L130 210L176 180L250 320L330 404H0ZM1310 210L1250 140L1180 214L1130 184L1064 320L980 404H1310Z',
    )
    picture.area(
        shade,
        'M70 150L130 210L176 180L250 320L330 404H210L150 300L110 240ZM1250 140L1310 210V404H1240L1220 290L1262 230Z',
        opacity='.7',
    )
    picture.area(
        '#fff',
        'M70 150L106 186L84 182L68 204L50 182L34 186ZM1250 140L1290 186L1262 180L1246 206L1226 182L1206 188Z',
    )
    # a hermitage on the ridge: wall, door and roof, and the same above without a door
    picture.area(rock, 'M120 330C130 296 150 294 196 294C250 294 262 300 276 340Z')
    picture.draw(
        '<g transform="translate(196 296)"><path fill="#FFF1CF" d="M-34 0V-34H34V0Z"/>',
        '<path fill="#8A5A40" d="M-8 0V-22H8V0Z"/>',
        f'<path fill="{roof}" d="M-52 -30C-34 -34 -22 -46 -16 -58H16C22 -46 34 -34 52 -30Z"/>',
        '<path fill="#FFF1CF" d="M-14 -58V-72H14V-58Z"/>',
        f'<path fill="{roof}" d="M-30 -70C-16 -74 -6 -86 0 -98C6 -86 16 -74 30 -70Z"/></g>',
    )
    picture.hills(field, 770, '0 404, 330 392, 655 384, 980 392, 1310 402')
    prayer_flags(picture, 150, 330, 470, 400)
    prayer_flags(picture, 1150, 330, 850, 400)
    pines = '20 452 1.6 pine, 130 430 1.2 pine, 1186 430 1.25 pine, 1296 456 1.7 pine'
    picture.trees(needles, '#7A6A68', '#7C8A70', pines)

    picture.arena('#93A07C', '#8792A0', '#D3DADD', '#E6ECEC', '#B4BEC6', bulge=9)
    picture.stones('#96A2AE', '#F2F6F6')
    picture.scatter('rock', stone, '70 560 1.2, 1240 562 1.3, 160 590 .7, 1150 592 .7')
    picture.tufts('#7F8E66', '240 470 .6, 1070 468 .6, 120 646 .9, 1200 650 .9, 430 702 .9, 880 702 .9')
    picture.blades(grass)


def heaven(picture):
    """islands between the clouds"""
    picture.sky('#5C8FE0', (0.45, '#9CD0F6'), (0.75, '#FCE4E8'), '#FFF4DC')
    picture.rays('0.2')
    cloud = picture.ball('cloud1', '#FFFFFF', '#F8F6FF', '#DCD8F4')
    pink_cloud = picture.ball('cloud2', '#FFF6F4', '#F6DCEC', '#D8BEE4')
    rock = picture.blend('rock', '#C0A0B4', '#8A7098')
    grass = picture.blend('grass', '#C8F08A', '#86CC6A')
    leaves = picture.ball('t1', '#D0F6B0', '#8CD68C', '#5CB084')

    picture.scatter(
        'cloud', pink_cloud, '80 250 1.6, 540 300 1.3, 990 260 1.7, 760 60 .9, 300 50 1.1', opacity='.8'
    )
    # islands that float in the distance, each with two trees
    for x, y, size in table('226 196 1, 1070 168 1.15, 560 144 .55, 800 232 .5'):
        picture.draw(
            f'<g transform="translate({x} {y}) scale({size})"><path fill="{rock}" d="M-96 0'
            f'C-70 30 -56 34 -44 62C-30 66 -22 96 -6 118C8 96 16 72 34 60C48 40 76 34 96 0Z"/>'
            f'<path fill="{grass}" d="M-104 2C-104 -16 -50 -22 0 -22C50 -22 104 -16 104 2C90 14 74 6 60 14'
            f'C44 22 30 8 12 16C-6 24 -24 8 -42 16C-62 22 -88 14 -104 2Z"/></g>'
        )
        picture.tree('crown', leaves, '#9A7C84', x - 30 * size, y - 24 * size, 0.8 * size)
        picture.tree('crown', leaves, '#9A7C84', x + 36 * size, y - 20 * size, 0.55 * size)
    picture.scatter('cloud', cloud, '-70 392 2.2, 170 360 1.5, 410 342 1.3, 630 336 1.4')
    picture.scatter('cloud', cloud, '850 348 1.4, 1050 370 1.9, 1170 410 1.6')
    picture.area('#FFFFFF', 'M0 470C200 440 420 452 655 440C900 452 1110 440 1310 470V770H0Z')

    # the island the fighters stand on
    picture.area(rock, 'M155 582C225 692 325 732 405 772H915C995 732 1085 692 1155 582Z')
    picture.arena('#86CC6A', '#BFA6B4', '#F2E2DC', '#FFF4EC', '#DCC4C8')
    picture.stones('#C4A8B4', '#FFFFFF')
    picture.scatter(
        'cloud', cloud, '-70 650 2.2, 130 676 1.7, 330 704 1.3, 880 704 1.3, 1010 676 1.7, 1150 650 2.2'
    )
