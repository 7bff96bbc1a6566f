"""Single things: weapons, tools, instruments. Long ones lie, their point or head on the right. solids.py tells how things are
made"""
from paint import *
from solids import line, thing


# ------------------------------------------------------------------ weapons
@thing('hammer')
def hammer(look):
    """a stone hammer, its head bound twice"""
    solid = look.solid('stone')
    solid.add('M-97 -8H40V8H-97Z', 'wood')
    solid.add('24,-48 84,-50 97,-30 97,30 84,50 24,48 16,30 16,-30')
    solid.add('M30 -49H44V49H30ZM70 -50H82V50H70Z', line=False, flat=solid.colours[2])
    return str(solid)


@thing('axe')
def axe(look):
    solid = look.solid('steel')
    solid.add('M-97 -6H84V6H-97Z', 'wood')
    solid.add('30,-6! 20,-44 34,-80! 62,-74 92,-46! 76,-30 70,-6!')  # the blade
    solid.add('30,6! 24,26 40,40! 66,30 70,6!', 'red')  # the back of its head
    solid.add('34,-80! 62,-74 92,-46! 72,-60 52,-70', line=False, flat='#FFFFFF')  # its edge
    return str(solid)


@thing('sword', 'blade')
def sword(look):
    solid = look.solid('steel')
    solid.add('M-97 -7H-58V7H-97Z', 'brown')  # the grip
    solid.add('-62,-26 -50,-28 -46,0 -50,28 -62,26 -58,0', 'gold')  # the guard
    solid.add('M-50 -14L66 -13L97 0L66 13L-50 14Z')
    solid.add('M-50 -14L66 -13L97 0H-50Z', line=False, flat=solid.colours[0])
    return str(solid)


@thing('leafblade')
def leafblade(look):
    """a sword whose blade is a leaf"""
    solid = look.solid('green')
    solid.add('M-97 -5L-40 -4V4L-97 5Z', 'wood')
    solid.add('-56,0! -20,-30 40,-28 97,0! 40,26 -20,28')
    solid.add('M-50 0L80 -2V2Z', line=False, flat=solid.colours[3])
    solid.add('-44,-4! -10,-22 40,-20 80,-4!', line=False, flat=solid.colours[0])
    return str(solid)


@thing('staff')
def staff(look):
    """a wizard's staff: a crooked stick that holds a gem"""
    solid = look.solid('wood')
    solid.add(ribbon([(-97, 4), (-40, -3), (20, 4), (60, 0)], lambda v: 7, (0, 0)))
    solid.add('48,-10 58,-34 84,-38 72,-16 97,0! 72,16 84,38 58,34 48,10')
    solid.add(oval(72, 0, 14), ('#FFD0FF', '#E07CF0', '#A040C0', solid.colours[3]))
    return str(solid)


@thing('bamboo')
def bamboo(look):
    """a bamboo stick with four joints"""
    solid = look.solid('bamboo')
    solid.add('M-97 -9H97V9H-97Z')
    for x in (-60, -20, 20, 60):
        solid.add(f'M{x - 4} -11H{x + 4}V11H{x - 4}Z')
    solid.add('M-94 -6H94V-2H-94Z', line=False, flat=solid.colours[0])
    return str(solid)


@thing('bat')
def bat(look):
    """a club of bamboo, thicker and thicker"""
    solid = look.solid('bamboo')
    solid.add(ribbon([(-97, 0), (-40, 0), (20, 0), (97, 0)], lambda v: 9 + 17 * v, (0, 0)))
    for x, r in ((-62, 14), (-14, 20), (40, 25), (88, 28)):  # its joints
        solid.add(f'{x - 5},{-r} {x + 5},{-r - 1} {x + 6},{r + 1} {x - 4},{r}')
    gleam = ribbon([(-90, -3), (-20, -7), (84, -15)], lambda v: 2 + 3 * v)
    solid.add(gleam, line=False, flat=solid.colours[0])
    return str(solid)


@thing('trident')
def trident(look):
    solid = look.solid('gold')
    solid.add('M-97 -4H34V4H-97Z', 'blue')
    solid.add('M30 -4H60L97 0L60 4H30Z')
    # the outer prongs
    solid.add('26,-4! 30,-20 50,-24 88,-17! 52,-15 42,-10 42,10 52,15 88,17! 50,24 30,20 26,4!')
    return str(solid)


@thing('arrow')
def arrow(look):
    """an arrow whose tip is a heart, or a plain one in steel"""
    solid = look.solid('pink')
    solid.add('M-84 -3H60V3H-84Z', 'wood')
    solid.add('M-97 -13L-68 -13L-54 0L-68 13L-97 13L-84 0Z', 'white')
    solid.add('M54 -18L97 0L54 18L64 0Z' if look.kind == 'steel' else '50,0! 56,-22 74,-24 97,0! 74,24 56,22')
    return str(solid)


@thing('rocket')
def rocket(look):
    solid = look.solid('white')
    solid.add('M-74 -26L-97 -48L-50 -40L-30 -22ZM-74 26L-97 48L-50 40L-30 22Z', 'red')  # its fins
    solid.add('M-86 -17H-66V17H-86Z', 'steel')
    solid.add('-70,-26! 0,-32 60,-24 97,0! 60,24 0,32 -70,26!')
    solid.add('50,-26! 76,-16 97,0! 76,16 50,26! 56,0', 'red')  # its nose
    solid.add(oval(14, -2, 13), 'blue')
    return str(solid)


@thing('cannon')
def cannon(look):
    """an old pistol: a barrel on a wooden grip"""
    solid = look.solid('steel')
    solid.add('-97,10 -90,-4 -60,-10 0,-8 10,10 -40,14 -70,34 -94,34', 'wood')
    solid.add('M-40 -16H90V-1H-40Z')
    solid.add('M82 -20H97V3H82Z')
    solid.add('M-44 -16L-40 -30L-26 -16Z')
    return str(solid)


@thing('clawgun')
def clawgun(look):
    """a crab's claw that shoots"""
    solid = look.solid('red')
    solid.add('-97,20 -80,-34 -30,-46 10,-30 16,20 -20,44 -76,46')
    solid.add('0,-36! 50,-44 97,-14! 56,-16 12,-6!')
    solid.add('4,34! 50,44 94,22! 56,18 12,6!')
    solid.add('M6 -10H44V10H6Z', 'black')  # the barrel between its fingers
    return str(solid)


# ------------------------------------------------------------------ tools
@thing('drill')
def drill(look):
    """a drill; its number turns the thread"""
    solid, turn = look.solid('steel'), look.k % 4 / 4
    solid.add('M-97 -26H-58V26H-97Z', 'red')
    solid.add('M-62 -42H-44V42H-62Z')
    solid.add('-46,-40! 20,-22 97,0! 20,22 -46,40!')
    for k in range(5):
        x = -40 + (k + turn) * 26
        if x < 78:
            h = 38 * (1 - (x + 46) / 143) ** 0.9  # the cone gets thinner
            thread = ribbon([(x, -h), (x + 9, 0), (x + 2, h)], lambda v: 4.6 * hill(v * 0.8 + 0.1))
            solid.add(thread, line=False, flat=solid.colours[2])
    return str(solid)


@thing('screwdriver')
def screwdriver(look):
    solid = look.solid('steel')
    solid.add('M-20 -6H84L97 -10V10L84 6H-20Z')
    solid.add('-97,-17 -80,-21 -30,-18 -16,-9 -16,9 -30,18 -80,21 -97,17', 'orange')  # its handle
    solid.add('M-88 -9H-34V-4H-88ZM-88 4H-34V9H-88Z', line=False, flat=SOLID['orange'][2])
    return str(solid)


@thing('torch')
def torch(look):
    """a torch that does not burn"""
    solid = look.solid('wood')
    solid.add('M-97 -10L40 -17V17L-97 10Z')
    solid.add('M34 -26L62 -30V30L34 26Z', 'gold')
    solid.add('M-70 -12L-58 -13V13L-70 12Z', line=False, flat=solid.colours[2])
    return str(solid)


# ------------------------------------------------------------------ instruments and ornaments
@thing('pipe')
def pipe(look):
    """a great horn, its bell on the right"""
    solid = look.solid('gold')
    tube = curve([(-90, -30), (-74, 24), (-20, 40), (30, 10)], 8)
    solid.add(ribbon(tube, lambda v: 9 + 12 * v, (0, 0)))
    solid.add('18,26 34,-10 56,-50 84,-74 97,-40 94,20 70,60 44,50')
    solid.add('70,-62 90,-70 96,-30 90,24 72,54 66,10', 'brown')  # one looks into the bell
    solid.add('M-97 -44H-76V-26H-97Z', 'wood')  # the mouthpiece
    return str(solid)


@thing('chime')
def chime(look):
    """five tubes that hang from a board"""
    solid = look.solid('gold')
    solid.add('M-80 -90H80V-72H-80Z', 'wood')
    for x, length in ((-60, 120), (-30, 146), (0, 160), (30, 140), (60, 112)):
        end = length - 66
        solid.add(f'M{x - 9} -66H{x + 9}V{end}H{x - 9}Z')
        solid.add(f'M{x - 6} -62H{x - 2}V{end - 6}H{x - 6}Z', line=False, flat='#FFFFFF')
    return str(solid)


@thing('bell')
def bell(look):
    solid = look.solid('gold')
    solid.add(oval(0, 74, 16), 'brown')  # its clapper
    solid.add('0,-94 30,-80 46,-20 60,40 92,70! -92,70! -60,40 -46,-20 -30,-80')
    solid.add('M-86 56H86L92 70H-92Z', line=False, flat=solid.colours[2])
    return str(solid)


@thing('totem')
def totem(look):
    """three faces on top of each other, with wings"""
    solid = look.solid('wood')
    ink = solid.colours[3]
    solid.add('-96,-46! -50,-60 -34,-40 34,-40 50,-60 96,-46! 60,-24 36,-18 -36,-18 -60,-24', 'teal')
    solid.add('M-42 -96H42L46 -34H-46Z')
    solid.add('M-46 -34H46V34H-46Z', 'red')
    solid.add('M-44 34H44L38 97H-38Z')
    for y in (-70, 0, 62):
        for x in (-19, 19):
            solid.add(oval(x, y - 6, 11, 9), line=False, flat='#FFF0A0')
            solid.add(oval(x, y - 5, 5, 6), line=False, flat=ink)
        solid.add(f'M-20 {y + 12}H20L14 {y + 22}H-14Z', line=False, flat=ink)  # the mouth
    return str(solid)


@thing('bauble')
def bauble(look):
    """a glass ball for a tree, with a golden band"""
    solid = look.solid('red')
    solid.add('M-16 -86H16V-64H-16Z', 'gold')
    solid.add(oval(0, 12, 78 - look.lw))
    band = '-76,0 -40,12 0,4 40,12 76,0 72,24 40,36 0,28 -40,36 -72,24'
    solid.add(band, 'gold', line=False)
    solid.add(line(arc(52, 200, 258, 6, 0, 12), 8), line=False, flat='#FFFFFF')
    return str(solid)
