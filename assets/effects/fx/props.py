"""More single things for `name=`, made for a single move; like those of solids.py drawn in a square of 200"""
from compose import mark
from paint import SOLID, arc, curve, hill, oval, parse_points, polar, ribbon, smooth
from solids import thing


# ------------------------------------------------------------------ weapons
@thing('scythe')
def scythe(look):
    tool = look.solid('steel')
    tool.add(ribbon(parse_points('-60,90 0,20 50,-60'), lambda along: 7, (0, 0)), 'wood')
    tool.add('58,-72! 10,-92 -50,-70 -94,-10! -46,-42 6,-52 46,-50!')
    return str(tool)


@thing('spear')
def spear(look):
    """a lance with a cut crystal for its point"""
    lance = look.solid('quartz')
    lance.add('M-97 -5H-8V5H-97Z', 'steel')
    lance.add('M-24 0L4 -17L52 -12L97 0L52 12L4 17Z')
    mark(lance, lance.colours[0], 'M-24 0L4 -17L52 -12L97 0Z')
    mark(lance, '#FFFFFF', 'M4 -17L52 -12L44 -3L8 -5Z')
    mark(lance, lance.colours[2], 'M4 17L52 12L97 0L40 5Z')
    return str(lance)


@thing('stinger')
def stinger(look):
    """the end of a wasp"""
    wasp = look.solid('gold')
    wasp.add('-97,-20 -60,-50 -10,-46 24,-20 24,20 -10,46 -60,50 -97,20')
    wasp.add('16,-24! 60,-14 97,6! 60,12 16,24!', 'black')
    mark(wasp, SOLID['black'][1], 'M-66 -46H-48V46H-66ZM-28 -48H-8V48H-28Z')
    return str(wasp)


@thing('cactusclub')
def cactusclub(look):
    club = look.solid('cactus')
    club.add('10,-26 20,-66 44,-70 44,-30')  # two short arms
    club.add('-30,26 -20,62 4,64 4,28')
    club.add('-97,0 -86,-26 40,-32 92,-24 97,0 92,24 40,32 -86,26')
    for x, y, _ in parse_points('-70,-8 -44,10 -16,-12 12,8 40,-12 66,8 82,-6 30,-52 -12,46'):
        mark(club, '#FFFFFF', f'M{x - 4:.0f} {y + 5:.0f}L{x:.0f} {y - 11:.0f}L{x + 4:.0f} {y + 5:.0f}Z')
    return str(club)


# ------------------------------------------------------------------ ice
@thing('icicle')
def icicle(look):
    """an icicle or dripstone, its point on the right"""
    ice, luck = look.solid('ice'), look.luck
    a, b = luck.uniform(-2, 2), luck.uniform(-3, 3)  # no two are quite alike
    upper = [(-97, -17, 1), (-60, -13 + a), (-30, -15), (10, -9 + b), (50, -6)]
    lower = [(97, 0, 1), (40, 6), (0, 10 + a), (-40, 13), (-70, 12 + b), (-97, 18, 1)]
    ice.add(smooth(upper + lower))
    mark(ice, ice.colours[2], '-92,6 -50,3 0,3 60,1! 30,6 -10,9 -50,11 -92,14')
    gleam = ribbon(parse_points('-88,-9 -40,-8 20,-4'), lambda along: 2.4 * hill(along * 0.9 + 0.05))
    mark(ice, '#FFFFFF', gleam)
    return str(ice)


@thing('iceblock')
def iceblock(look):
    ice, luck = look.solid('ice'), look.luck
    ice.add('M-88 -66L-60 -90H84L92 -62V72L70 92H-76L-92 64Z')
    mark(ice, '#FFFFFF', 'M-88 -66L-60 -90H84L62 -64H-66Z')  # its top
    mark(ice, ice.colours[2], 'M62 -64L84 -90L92 -62V72L70 92L62 70Z')  # its shaded side
    for thick in (6, 4, 3):
        x, y = luck.uniform(-66, 20), luck.uniform(-34, 40)
        crack = [(x, y + 26), (x + 18, y), (x + 14 + luck.uniform(-10, 20), y - 30)]
        mark(ice, '#FFFFFF', ribbon(crack, lambda along: thick * hill(along)))
    return str(ice)


# ------------------------------------------------------------------ others
@thing('candy')
def candy(look):
    sweet = look.solid('pink')
    sweet.add('M-50 0L-97 -36L-86 0L-97 36Z')  # the ends of its paper
    sweet.add('M50 0L97 -36L86 0L97 36Z')
    sweet.add(oval(0, 0, 54))
    mark(sweet, '#FFFFFF', ribbon(arc(40, 0, 400, 16, 0, 0, 6), lambda along: 6))
    return str(sweet)


@thing('ruin')
def ruin(look):
    """a block of an old wall, with a sign of the sun and a crack"""
    block = look.solid('sandstone')
    block.add('M-94 -52L-80 -84H84L94 -50V80L70 94H-84L-94 70Z')
    mark(block, block.colours[0], 'M-94 -52H94V-34H-94Z')
    mark(block, block.colours[2], oval(0, 20, 34, 34))
    mark(block, block.colours[1], oval(0, 20, 24, 24))
    mark(block, block.colours[3], 'M-5 -4H5V44H-5ZM-24 15H24V25H-24Z')
    crack = ribbon(parse_points('50,-30 64,0 52,24 74,50'), lambda along: 4 * hill(along))
    mark(block, block.colours[3], crack)
    return str(block)


@thing('mummy')
def mummy(look):
    """the head of a mummy"""
    head = look.solid('sandstone')
    head.add(smooth([polar(92 - look.lw * 0.4, 40 * k) for k in range(9)]))
    for y, slope in ((-50, 8), (-22, -6), (8, 9), (40, -7), (66, 6)):  # the edges of its bandages
        half = (92**2 - y * y) ** 0.5 * 0.92
        edge = [(-half, y - slope), (0, y + 5), (half, y + slope)]
        mark(head, head.colours[3], ribbon(edge, lambda along: 3.6, (0, 0)))
    mark(head, '#241838', oval(-24, -8, 11, 8), oval(24, -8, 11, 8))
    mark(head, '#FFE46A', oval(-22, -9, 4, 4), oval(26, -9, 4, 4))
    return str(head)


@thing('branch')
def branch(look):
    wood = look.solid('wood')
    bough = curve(parse_points('-97,26 -30,6 30,12 90,-18'), 8)
    wood.add(ribbon(bough, lambda along: 8 * (1.2 - 0.7 * along), (0, 1)))
    wood.add(ribbon(parse_points('-20,6 14,-22 40,-36'), lambda along: 5 * (1.1 - along)))
    green = look.two(('green', 'moss', 'green', 'orange', 'moss')[look.k % 5])

    def leaf(x, y, angle):
        cos, sin = polar(1, angle)
        form = parse_points('0,0! 16,-11 36,0! 16,11')
        return smooth([(x + u * cos - v * sin, y + u * sin + v * cos, corner) for u, v, corner in form])

    wood.add(leaf(40, -38, -50), green)
    wood.add(leaf(90, -20, -10), green)
    wood.add(leaf(58, 4, 50), green)
    wood.add(leaf(14, -20, -80), green)
    wood.add(leaf(-40, 10, 70), green)
    wood.add(leaf(-10, 10, 40), green)
    wood.add(leaf(66, -12, -70), green)
    return str(wood)


@thing('lips')
def lips(look):
    mouth = look.solid('red')
    mouth.add('-97,0! -50,-34 -20,-46 0,-34 20,-46 50,-34 97,0! 40,6 0,10 -40,6')
    mouth.add('-92,2! -40,10 0,14 40,10 92,2! 50,44 0,56 -50,44')
    mark(mouth, '#FFFFFF', ribbon(parse_points('-44,24 -10,34 20,32'), lambda along: 6 * hill(along)))
    return str(mouth)
