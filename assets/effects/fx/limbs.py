"""Limbs in motion: tails, tentacles, whips, cuts and claws, fists, hands, feet, pincers. Unless told otherwise they
strike to the right. bang=0 leaves out the star where a tail, tentacle, whip or pincer lands"""
import air
from blows import *
from bursts import tongues
from compose import CIRCLE, inside, mark, scaled, sway
from fire import blaze
from paint import *
from solids import thing

# ------------------------------------------------------------------ long ones: tail, tentacle, whip
# How they swing: wound up, half way, struck, followed through (-1, 0, 1 and 1.34 in `beat`). Each line tells where the limb
# is, from its root to its end, in halves of the frame
SWINGS = {
    'left': (
        '-.96,.7 -.52,.4 -.36,-.14 -.5,-.66 -.86,-.86',
        '-.96,.7 -.7,.08 -.34,-.46 .12,-.8 .58,-.84',
        '-.96,.7 -.56,.14 -.06,-.2 .44,-.1 .86,.24',
        '-.96,.7 -.5,.36 0,.26 .42,.42 .74,.76',
    ),
    'low': (
        '-.6,1 -.3,.54 -.18,-.06 -.36,-.6 -.78,-.84',
        '-.6,1 -.72,.26 -.52,-.4 .02,-.78 .52,-.72',
        '-.6,1 -.66,.2 -.34,-.34 .26,-.36 .7,.12',
        '-.6,1 -.58,.34 -.24,-.02 .24,.14 .56,.6',
    ),
    'top': (
        '-.5,-1 -.2,-.52 -.14,.04 -.36,.5 -.8,.66',
        '-.5,-1 -.7,-.36 -.44,.26 .06,.52 .5,.44',
        '-.5,-1 -.44,-.42 -.06,0 .42,.06 .84,-.06',
        '-.5,-1 -.3,-.5 .1,-.3 .5,-.42 .78,-.72',
    ),
    'whip': (
        '-.95,.84 -.74,.3 -.56,-.3 -.24,-.82 .12,-.78 .16,-.3 -.16,-.26',
        '-.95,.84 -.7,.2 -.36,-.46 .12,-.86 .56,-.76 .74,-.34 .5,-.06',
        '-.95,.84 -.62,.44 -.24,.2 .16,.1 .48,.05 .74,.02 .96,0',
        '-.95,.84 -.62,.52 -.26,.58 .1,.3 .4,.42 .66,.2 .86,.44',
    ),
    'arch': (
        '-.74,1 -.44,.54 -.34,.02 -.52,-.44 -.86,-.56',
        '-.74,1 -.84,.1 -.56,-.62 -.06,-.9 .4,-.74',
        '-.74,1 -.72,0 -.28,-.8 .4,-.66 .74,.34',
        '-.74,1 -.7,.2 -.3,-.4 .26,-.26 .5,.56',
    ),
}

# What sits on the end of a tail: forms and their colours ('' are the tail's own). The tail comes from the left and ends at
# 0,0, where half its breadth is about 1
TIPS = {
    'spike': [('tooth', '-.5,-.7! 1.9,0! -.5,.7! -.2,0')],
    'spikes': [
        ('tooth', '-.65,-.79! .99,-1.35! -.65,-.11!'),
        ('tooth', '-.2,-.34! 1.725,0! -.2,.34!'),
        ('tooth', '-.65,.11! .99,1.35! -.65,.79!'),
        ('', '-.6,-.6 .3,-.7 .7,0 .3,.7 -.6,.6'),
    ],
    'club': [('stone', '-.6,-.7 .4,-1.1 1.5,-.7 1.8,0 1.5,.7 .4,1.1 -.6,.7')],
    'fin': [('', '-.6,-.2 .4,-.5 1.8,-1.7! 1.25,0 1.8,1.7! .4,.5 -.6,.2')],
    'stinger': [('black', '-.7,-.7 .2,-1 .8,-.5 2.3,.7! .7,.5 .2,.9 -.7,.7')],
    'leaf': [('green', '-.3,0! .5,-.9 2.2,0! .5,.9')],
    'gem': [('amethyst', '-.4,-.5! .5,-1.05! 1.9,0! .5,1.05! -.4,.5!')],
    'tuft': [('brown', '-.5,-.5 .5,-1.1 2.1,-.7! 1.5,-.1 2.2,.5! .6,1 -.5,.5')],
}
# how much room a tip needs, in half breadths of the tail
TIP_ROOM = {None: 0.8, 'fire': 2.6, 'club': 2, 'fin': 2.2, 'stinger': 2.3, 'leaf': 2.4}


def _swing(name, blow):
    """the points of a swing at a stage of the blow (see `beat`)"""
    way = clamp(blow + 1, 0, 2.34)
    step = min(int(way), 2)
    part = way - step
    if step == 2:  # the last step is shorter
        part /= 0.34
    start, end = SWINGS[name][step : step + 2]
    return [between(a, b, part) for a, b in zip(parse_points(start), parse_points(end))]


def _trail(shot, points_at, start, end, wide):
    """the trail of a limb's end between two stages of the blow; points_at(blow) tells where the limb is"""
    return smear(shot, [points_at(lerp(start, end, k / 7))[-1] for k in range(8)], wide)


def tail(shot):
    """a tail sweeps round and strikes what stands to the right. of= its colours, fat= its breadth, from= left low top
    arch, tip= spike spikes club fin stinger leaf gem tuft fire, mark= bands belly spines none, tipof= colours of tip and
    spines"""
    w, h = shot.w - 10, shot.h - 10
    fat = min(w, h) * shot.number('fat', 0.088)
    tip = shot.options.get('tip')
    room = fat * TIP_ROOM.get(tip, 1.9)  # so far its end stays away from the edge

    if shot.play == 'once':
        blow = beat(shot)
    elif shot.play == 'grow':
        blow = 2 * shot.t - 1
    elif shot.play == 'loop' and shot.hit is not None:  # it winds up and strikes, again and again
        turn = CIRCLE * (shot.frame - shot.hit) / shot.frames
        blow = 0.3 + 0.7 * math.cos(turn) + 0.3 * math.sin(turn)
    else:
        blow = 0.3 + 0.5 * sway(shot.t)

    def points_at(blow):
        """its middle line at a stage of the blow"""
        points = []
        for k, (x, y) in enumerate(_swing(shot.options.get('from', 'left'), blow)):
            x, y = x * w / 2, y * h / 2
            if k < 2:  # its root may lie on the upper or lower edge
                x = clamp(x, fat * 1.3 - w / 2, w / 2 - room)
                y = clamp(y, -h / 2, h / 2)
            else:
                x = clamp(x, fat * 1.1 - w / 2, w / 2 - room)
                y = clamp(y, room - h / 2, h / 2 - room * 0.7)
            points.append((x, y))
        return curve(points, 12)

    def wide(t):
        return fat * (1.42 - 0.92 * t)

    points = points_at(blow)
    end = points[-1]
    angle = heading(points[-2], end)
    body = solid(shot, 'orange')
    body.add(ribbon(points, wide, (0, 0)))
    _tail_marks(shot, body, points, wide)
    if tip in TIPS:
        _tail_tip(shot, body, tip, end, angle, fat * 1.1)

    out = ''
    moves = shot.play == 'once' and shot.frames > 1
    if moves and -0.5 < blow <= 1.05:
        out += _trail(shot, points_at, blow - 0.95, blow - 0.05, fat * 1.1)
    out += str(body)
    if tip == 'fire':
        out += _tail_fire(shot, end, angle, fat * 1.25)
    if moves and blow == 1 and shot.whole('bang', 1):
        r = min(w, h) * 0.17
        out += bang(shot, *inside(end[0] + fat, end[1] + fat * 0.4, r, w, h), r)
    return out


def _tail_marks(shot, body, points, wide):
    """the pattern on a tail along the 13 points; wide(t) is half its breadth"""
    pattern = shot.options.get('mark', 'bands')
    if pattern == 'bands':
        for k in (3, 5, 7, 9):
            half = wide(k / 12) * 0.98
            band = [points[k], between(points[k], points[k + 1], 0.5)]
            mark(body, body.colours[2], ribbon(band, lambda t: half, (0, 0)))
    elif pattern == 'belly':
        low = [(x, y + wide(k / 12) * 0.5) for k, (x, y) in enumerate(points)]
        mark(body, body.colours[0], ribbon(low, lambda t: wide(t) * 0.36))
    elif pattern == 'spines':
        colours = material(shot, shot.options.get('tipof', 'tooth'))
        for k in range(1, 11):
            start, end = points[k], points[k + 1]
            out = heading(start, end) - 90  # away from the tail
            r = wide(k / 12)
            spine = polar(r * 0.8, out, *start), polar(r * 1.75, out, *start), polar(r * 0.8, out, *end)
            body.add(poly(spine), colours)


def _tail_tip(shot, body, name, end, angle, r):
    def place(text):
        return smooth(turned(scaled(text, r, r), angle, *end))

    for colours, points in TIPS[name]:
        body.add(place(points), material(shot, shot.options.get('tipof', colours)) if colours else None)
    if name == 'leaf':  # its vein
        mark(body, material(shot, 'green')[3], place('0,-.05! 1.8,0! 0,.1!'))
    elif name == 'gem':  # its gleam
        mark(body, '#FFFFFF55', place('-.2,-.4! .5,-.85! .8,0! -.1,0!'))


def _tail_fire(shot, end, angle, r):
    """a flame that burns on the end of a tail: it always rises"""
    colours = shot.colours
    if colours[0] not in COLOURS['fire'] and not shot.dusk:
        colours = COLOURS['fire']
    flame = blaze(r * 3.1, r * 3.5, colours, shot.luck('tip'), shot.frame * 0.37, 3, 0)
    return put(flame, end[0] + r * 0.3 * math.cos(math.radians(angle)), end[1] + r * 1.1)


def tentacle(shot):
    """a tentacle rises from the lower left, reaches over and slams down to the right. of= and suckers= colours, fat= its
    breadth, from= as for tails"""
    w, h = shot.w - 10, shot.h - 10
    fat = min(w, h) * shot.number('fat', 0.115)
    blow = beat(shot) if shot.play == 'once' else 2 * shot.t - 1
    points = []
    for k, (x, y) in enumerate(_swing(shot.options.get('from', 'arch'), blow)):
        # its root may lie on the lower edge
        points.append((x * (w / 2 - fat), y * (h / 2 - fat if k else h / 2)))
    points = curve(points, 14)
    if shot.play == 'once' and shot.frames > 6 and shot.frame < 2:  # it comes out of the ground
        points = [(x, lerp(h / 2, y, (0.4, 0.8)[shot.frame])) for x, y in points]

    def wide(t):
        return fat * (1.2 - 1.05 * t) + 1

    arm = solid(shot, 'violet')
    arm.add(ribbon(points, wide, (0, 1)))
    pale = material(shot, shot.options.get('suckers', 'pink'))
    suckers, _ = sides(points, lambda t: wide(t) * 0.48)
    for k in range(2, 14):
        r = wide(k / 14)
        mark(arm, pale[1], oval(*suckers[k], r * 0.34))
        mark(arm, pale[2], oval(*suckers[k], r * 0.15))

    out = str(arm)
    if blow == 1 and shot.play == 'once' and shot.whole('bang', 1):
        r = min(w, h) * 0.17
        out += bang(shot, *inside(*points[-1], r, w, h), r)
    return out


def whip(shot):
    """a whip, vine or tongue is swung back in a loop, lashes out to the right, cracks and falls. of= makes it solid, with
    thorns=1 or leaves=1, else it is drawn in flat colours; fat= its breadth"""
    w, h = shot.w - 10, shot.h - 10
    fat = min(w, h) * shot.number('fat', 0.045) * 0.9
    blow = beat(shot) if shot.play != 'loop' else 0.5 + 0.42 * sway(shot.t)

    def points_at(blow):
        """its middle line at a stage of the blow"""
        points = []
        for x, y in _swing('whip', blow):
            points.append((x * (w / 2 - fat), clamp(y * (h / 2 - fat * 1.5), -h * 0.47, h * 0.47)))
        return curve(points, 18)

    points = points_at(blow)
    out = ''
    if shot.options.get('of'):
        vine = solid(shot, 'green')
        vine.add(ribbon(points, lambda t: fat * (1.4 - 1.1 * t) + 1, (0, 1)))
        if shot.options.get('thorns'):
            for k in range(2, 17, 3):
                side = -1 if k % 2 else 1
                thorn = scaled('-1,0 .4,2.4 1,0', fat, fat * side, *points[k])
                vine.add(poly(thorn), material(shot, 'tooth'))
        if shot.options.get('leaves'):
            for k in range(2, 17, 2):
                _whip_leaf(shot, vine, *points[k], fat * 2.9, -1 if k % 4 else 1, h)
        out += str(vine)
    else:
        if shot.play != 'loop' and -0.4 < blow <= 1:
            out += _trail(shot, points_at, blow - 0.6, blow - 0.03, fat * 1.3)
        for colour, part in zip(shot.colours, (1.25, 0.92, 0.58, 0.24)):
            out += filled(colour, ribbon(points, lambda t: (fat * (1.5 - 1.3 * t) + 0.9) * part))
    if blow == 1 and shot.whole('bang', 1):
        r = min(w, h) * 0.2
        out += bang(shot, *inside(*points[-1], r, w, h), r)
    return out


def _whip_leaf(shot, vine, x, y, r, side, h):
    """side: -1 above the vine, 1 below it"""
    tip = x + r * 1.2, clamp(y + side * r, r * 0.3 - h / 2, h / 2 - r * 0.3), 1
    upper, lower = scaled('.2,.7 .9,.3', r, r * side, x, y)
    vine.add(smooth([(x, y, 1), upper, tip, lower]), material(shot, 'green'))


# ------------------------------------------------------------------ cuts
def slash(shot):
    """a cut: a thin gleam, then the full crescent, which closes after the blade. turn= degrees; n= several side by side,
    gap= how far apart; thick= their breadth, bow= how much they bend, side=-1 the other way"""
    t, colours = shot.t, shot.colours
    w, h = shot.w - 6, shot.h - 6
    n = shot.whole('n', 1)
    upright = h >= w  # it runs along the frame's longer side
    length, breadth = (h, w) if upright else (w, h)
    gap = breadth * shot.number('gap', 0.23)
    bow = breadth * shot.number('bow', 0.34) / n**0.4 * shot.number('side', 1)
    thick = breadth * shot.number('thick', 0.14) / n**0.55

    # the part that is open now, from start to end (0 and 1 are the ends of the whole cut), and how far it is open
    start, end, opened = 0, 1, 1
    if shot.play == 'grow':  # it stays open
        end, opened = lerp(0.5, 1, t), lerp(0.6, 1, t)
    elif shot.play not in ('one', 'pick'):
        start = clamp((t - 0.52) / 0.56) ** 1.1
        end = clamp(t * 2 + 0.34)
        opened = lerp(0.36, 1, clamp(t * 2.6 - 0.1)) * lerp(1, 0.5, clamp(progress(t, 0.6, 1)))

    def cut(aside):
        """the points of the cut that lies so many gaps aside"""
        points = []
        for k in range(13):
            v = lerp(start, end, k / 12) * 2 - 1  # -1 at one end, 1 at the other
            along = v * length * 0.485 * (1 - 0.1 * abs(aside))
            across = aside * gap - bow * (v * v - 0.5)
            points.append((across, along) if upright else (along, across))
        return points

    def wide(v):
        return thick * opened * hill(0.04 + 0.92 * v**1.25)

    cuts = [cut(k - (n - 1) / 2) for k in range(n)]
    out = ''
    for colour, part in zip(colours, (1, 0.76, 0.5, 0.22)):
        out += filled(colour, ''.join(ribbon(cut, lambda v: part * wide(v)) for cut in cuts))

    if n == 1 and 0.2 < t < 0.9 and shot.play == 'once':  # splinters of light
        splinter = filled(colours[1], 'M0 -11L3.4 0L0 11L-3.4 0Z')
        splinter += filled(colours[3], 'M0 -6L1.6 0L0 6L-1.6 0Z')
        for k, (x, y) in enumerate(((0.22, -0.24), (-0.2, 0.06), (0.14, 0.28), (0.28, 0.06))):
            if not upright:
                x, y = y, x
            angle = (20 if upright else 80) + 14 * k
            out += put(splinter, x * w * (1 + t * 0.4), y * h, angle, min(w, h) / 100 * (1.2 - t))
    return put(out, turn=shot.number('turn', 0))


def claws(shot):
    """claw marks torn across the frame: thin where they begin, ragged, open in the middle. n= their number, bow= how much
    they bend, of= puts the claws themselves in front"""
    w, h = shot.w - 8, shot.h - 8
    n = shot.whole('n', 3)
    # how far they have been torn, and how far they have closed again
    torn, closed = rush(shot.t / 0.52), clamp(progress(shot.t, 0.56, 1))
    if shot.play in ('one', 'pick'):
        torn, closed = 1, 0

    marks = []  # the points of each, how ragged it is there, and half its breadth
    for k in range(n):
        aside = (k + 0.5) / n * 2 - 1  # -1 left, 1 right
        # they neither begin nor end at the same height
        start = closed * (0.55, 0.75)[k % 2] + (0, 0.05)[k % 2]
        end = max(0.12, torn - (0.05, 0)[k % 2]) - 0.3 * closed
        if end - start < 0.06:
            continue
        points = []
        for j in range(9):
            down = lerp(start, end, j / 8)
            bend = 0.13 * math.sin(down * 3.1) * shot.number('bow', 1) + 0.1 * (0.5 - down)
            points.append((w * (aside * 0.34 + bend), h * (down - 0.5) * (0.97 - 0.1 * abs(aside))))
        luck = shot.luck(k)
        ragged = [luck.uniform(0.8, 1.2) for _ in range(9)]
        marks.append((points, ragged, min(w * 0.3 / n, h * (end - start) * 0.13) * (1 - 0.5 * closed)))

    def wide(v):
        """thin where it begins"""
        return hill(v**1.3 * 0.98 + 0.01) ** 1.15

    out = ''
    for colour, part in zip(shot.colours, (1, 0.7, 0.42, 0.16)):
        path = ''
        for points, ragged, thick in marks:
            path += ribbon(points, lambda v: part * thick * wide(v) * ragged[round(v * 8)] + 0.15)
        out += filled(colour, path)

    if shot.options.get('of') and not closed:
        paw = solid(shot, 'orange')
        r = w * 0.23 / n**0.5
        for points, _, _ in marks:
            x, y = points[-1]
            claw = form('-.1,-1.9! .62,-1.2 .56,-.2 -.2,.96! -.06,-.1 -.5,-.9', r, r, x, min(y, h / 2 - r))
            paw.add(claw, material(shot, 'tooth'))
        out += str(paw)
    return out


# ------------------------------------------------------------------ arms
def _fist(arm, r, x=0, y=0):
    """a clenched fist seen from the side, knuckles to the right"""
    back = '-.95,-.42 -.5,-.76 .1,-.82 .62,-.7 .92,-.36 .95,.3 .7,.72 .1,.82 -.5,.7 -.95,.42'
    finger = '.2,-.17 .72,-.2 .99,0 .72,.2 .2,.17 .08,0'
    thumb = '-.34,.02 .1,-.16 .52,-.02 .6,.22 .34,.36 -.1,.4 -.42,.34'
    arm.add(form(back, r, r, x, y))
    for down in (-0.56, -0.2, 0.16, 0.5):
        arm.add(form(finger, r, r, x, y + r * down))
    arm.add(form(thumb, r, r, x, y))


def punch(shot):
    """a fist shoots out to the right. of= its colours, arm=0: without an arm, cuff= colours of a cuff, spark=1: a large
    star where it lands, glow=1: it burns"""
    w, h = shot.w - 8, shot.h - 8
    blow = 1
    if shot.frames > 1 and (shot.play != 'loop' or shot.hit is not None):
        blow = beat(shot)
    way = clamp((blow + 1) / 2)
    spark, glow = shot.options.get('spark'), shot.options.get('glow')

    # the fist: its size and place
    r = min(h * 0.4, w * 0.3) * lerp(0.74, 1, way)
    if glow:
        r *= 0.74
    elif spark:
        r *= 0.84
    left, right = r * 1.7 - w / 2, w / 2 - r * (2 if spark else 1)
    x = lerp(left, right, clamp(lerp(-0.12, 1, way**1.6)))
    fist = solid(shot, 'orange')
    if shot.whole('arm', 1):
        arm = (pen(shot) - w / 2, h * 0.05), ((x - w / 2) / 2, h * 0.03), (x - r * 0.5, 0)
        fist.add(ribbon(arm, lambda t: r * lerp(0.4, 0.52, t), (0, 0)))
    if shot.options.get('cuff'):
        cuff = form('-1.2,-.66 -.78,-.72 -.78,.72 -1.2,.66', r, r, x)
        fist.add(cuff, material(shot, shot.options['cuff']))
    _fist(fist, r, x)

    out = ''
    if blow > -0.3 and shot.frames > 1:  # streaks above and below
        for colour, part in ((shot.colours[1], 1), (shot.colours[3], 0.45)):
            streaks = ''
            for y in (-0.42 * h, -0.3 * h, 0.32 * h, 0.44 * h):
                streaks += ribbon([(-w / 2, y), (x - r * 0.4, y * 0.8)], lambda t: h * 0.024 * part * t)
            out += filled(colour, streaks)
    if spark and blow >= 1:
        star = min(r * 1.5, h / 2)
        if blow > 1:
            star *= 0.98 - 0.5 * (blow - 1)
        out += bang(shot, w / 2 - star, 0, star, 13)
    if glow:
        flames = burning(shot.colours, tongues(15, 60, 98, -16, shot.new_luck(), 0.3), 7)
        out += put(flames, x - r * 0.06, z=r * 0.0172, zy=r * 0.0158)
    return out + str(fist)


def hand(shot):
    """an open hand slaps to the right. of= its colours"""
    w, h = shot.w - 8, shot.h - 8
    blow = beat(shot)
    r = min(w, h) * 0.44
    angle = lerp(-58, 14, clamp((blow + 1) / 2))
    if blow > 1:
        angle += 10

    palm = Thing(kind(shot, 'skin'), pen(shot) / (r / 100), 3)
    palm.add('-40,96 -34,40 34,40 40,96')  # wrist
    for x, y, length, lean in ((-46, -8, 62, -16), (-17, -22, 74, -4), (13, -22, 74, 5), (42, -10, 62, 15)):
        finger = [(x, y), polar(length * 0.5, lean - 90, x, y), polar(length, lean - 90, x, y)]
        palm.add(ribbon(finger, lambda t: 15 - 2 * t, (0, 0)))
    palm.add('-58,0 -20,-30 30,-30 58,-4 50,44 0,62 -46,48')
    palm.add(ribbon([(40, 30), (74, 14), (92, -14)], lambda t: 16 - 3 * t, (0, 0)))  # thumb

    out = ''
    if -0.4 < blow < 1.1 and shot.frames > 1:
        out += smear(shot, arc(r * 0.95, angle - 156, angle - 94, 8, 0, h * 0.1), r * 0.3)
    return out + put(str(palm), 0, h * 0.06, angle, r / 100)


def pincer(shot):
    """a crab's claw opens and snaps; its joint is at the left. of= its colours, half=top or low: one finger alone"""
    w, h = shot.w - 10, shot.h - 10
    if shot.options.get('half'):
        return _half_pincer(shot, w, h, -1 if shot.options['half'] == 'top' else 1)
    blow = -0.2
    if shot.play == 'once':
        blow = beat(shot)
    elif shot.play == 'grow':
        blow = lerp(-1, 1, shot.frame / max(1, shot.frames - 1))
    angle = clamp((1 - blow) * 17, 0, 32)
    r = min(w / 1.98, h / 1.5)

    def finger(side, size):
        """side: -1 the upper one, 1 the lower one; it turns round a point 0.4 left of the middle"""
        shape = '-.22,0 .1,.34 .6,.5 1.1,.34 1.38,-.04! 1,.04 .7,-.02 .4,-.06 0,-.14'
        return smooth(turned(scaled(shape, size, size * side), angle * side, -0.4 * size))

    claw = solid(shot, 'red')
    claw.add(finger(1, r * 0.92))
    claw.add(finger(-1, r))
    claw.add(form('-1,-.14 -.6,-.3 -.2,-.2 -.2,.2 -.6,.28 -1,.14', r, r))  # the joint
    out = str(claw)
    if blow == 1 and shot.whole('bang', 1) and shot.play == 'once':
        out += bang(shot, r * 0.46, 0, r * 0.3)
    return out


def _half_pincer(shot, w, h, side):
    """side: -1 the upper finger, 1 the lower one"""
    shape = '-.3,.36 .1,.46 .38,.26 .5,-.36! .26,-.02 .04,-.04 -.1,-.16 -.24,-.08 -.4,-.3'
    claw = solid(shot, 'red')
    claw.add(smooth([(2 - w / 2, -h * 0.1 * side), *scaled(shape, w, h * side)]))
    gleam = ribbon(scaled('-.3,.16 0,.28 .26,.14', w, h * side), lambda t: h * 0.04 * hill(t))
    mark(claw, claw.colours[0], gleam)
    return str(claw)


# ------------------------------------------------------------------ legs
def foot(shot):
    """a foot that stamps: it comes down on the lower edge. of= its colours, like= foot hoof paw, leg=1 a thick one out of a
    cloud"""
    w, h = shot.w - 10, shot.h - 8
    hit = hit_frame(shot, 1)
    lifted = 0
    if shot.frames > 1 and shot.play != 'pick':
        lifted = max(0, 1 - shot.frame / max(1, hit))
    r = min(w * 0.42, h * 0.8)
    sole = h / 2 - lifted * h * 0.3
    like, leg = shot.options.get('like', 'foot'), shot.whole('leg', 0)
    out = str(_hoof(shot, r, sole, -h / 2) if like == 'hoof' else _sole(shot, r, sole, h))

    if like == 'foot' and not leg:  # a little cloud where the leg begins
        balls = []
        for k in range(4):
            down, size = ((0.07, 0.13), (0.11, 0.16))[k % 2]
            balls.append((r * lerp(-0.66, -0.02, k / 3), r * down - h / 2, r * size))
        out += puffs(balls, shot.colours, 0)
    if leg:
        high = h * 0.27
        cloud = [(x, y + high - h / 2, size) for x, y, size in air.heap(w, high, shot.luck())]
        out += puffs(cloud, shot.colours)
    if shot.frames > 1 and shot.frame >= hit and shot.play == 'once':  # dust flies to both sides
        late = (shot.frame - hit + 0.6) / max(1, shot.frames - hit)
        balls = []
        for side in (-1, 1):
            for k in range(3):
                x = side * w * (0.3 + 0.17 * late) * (0.7 + 0.1 * k)
                size = h * 0.09 * (1 - 0.4 * late) * (1.2 - 0.2 * k)
                balls.append((*inside(x, h / 2 - h * 0.07 * (1 + k * 0.6), size, w, h), size))
        out += puffs(balls, shot.colours, 0)
    return out


def _hoof(shot, r, sole, top):
    """from the front, with a tuft over the hoof"""
    foot, black = solid(shot, 'orange'), material(shot, 'black')
    ankle = scaled('.24,-.9 .36,-.5 -.36,-.5 -.24,-.9', r, r, 0, sole)
    foot.add(smooth([(-r * 0.3, top, 1), (r * 0.3, top, 1), *ankle]))
    foot.add(form('-.44,-.5! .44,-.5! .66,-.03! -.66,-.03!', r, r, 0, sole), black)
    gleam = form('-.4,-.4 -.33,-.47 -.46,-.08 -.54,-.08', r, r, 0, sole)
    mark(foot, black[0], gleam)
    high, low = num(sole - r * 0.3), num(sole - r * 0.03)
    cleft = f'M{num(-r * 0.03)} {high}L{num(r * 0.03)} {high}L{num(r * 0.08)} {low}H{num(-r * 0.08)}Z'
    mark(foot, black[3], cleft)
    tuft = '-.5,-.5! -.38,-.86 0,-.94 .38,-.86 .5,-.5! .28,-.34! .14,-.5 0,-.3! -.14,-.5 -.28,-.34!'
    foot.add(form(tuft, r, r, 0, sole), material(shot, 'cream'))
    return foot


def _sole(shot, r, sole, h):
    """a foot or paw from the side, its toes to the right"""
    foot = solid(shot, 'orange')
    if shot.whole('leg', 0):
        top = -h * 0.33
        leg = (-r * 0.82, top, 1), (r * 0.4, top, 1), (r * 0.3, sole - r * 0.82)
    else:
        top = -h / 2
        leg = (-r * 0.62, top, 1), (-r * 0.06, top, 1), (0, sole - r * 0.52)
    foot.add(smooth([*leg, *scaled('.5,-.42 .96,-.24 1,-.04 .8,0! -.6,0! -.84,-.22', r, r, 0, sole)]))
    for x in (0.5, 0.7, 0.9):
        toe = form('-.12,-.2 .06,-.24 .16,-.02! -.06,-.02', r, r, r * x, sole)
        foot.add(toe, material(shot, 'tooth') if shot.options.get('like') == 'paw' else None)
    return foot


def kick(shot):
    """a leg kicks to the right. of= and shoe= colours"""
    w, h = shot.w - 12, shot.h - 12
    blow = beat(shot)
    way = clamp((blow + 1) / 2)
    wide = min(w, h) * 0.1

    def place(start, end):
        """where a joint is, between its places before and after the kick, in halves of the frame"""
        x, y = between(start, end, way)
        return x * w / 2, y * h / 2

    hip = place((-0.7, 0.1), (-0.74, 0.26))
    knee = place((-0.2, -0.34), (-0.06, 0.06))
    heel = place((-0.3, 0.42), (0.56, -0.14))
    if blow > 1:
        heel = heel[0], heel[1] + h * 0.06

    leg = solid(shot, 'orange')
    # calf and thigh bulge a little
    x, y = between(knee, heel, 0.5)
    leg.add(ribbon([knee, (x, y + wide * 0.3), heel], lambda t: wide * (1.1 - 0.25 * t), (0, 0)))
    x, y = between(hip, knee, 0.5)
    leg.add(ribbon([hip, (x, y - wide * 0.2), knee], lambda t: wide * (1.5 - 0.4 * t), (0, 0)))
    shoe = scaled('-.5,-1.1 .5,-2.5 1.3,-2.6 1.6,-1.8 1.3,0 1.2,1 -.5,1.1', wide, wide)
    shoe = turned(shoe, heading(knee, heel), *heel)
    leg.add(smooth(shoe), material(shot, shot.options.get('shoe', 'red')))

    out = ''
    if way > 0.3 and blow < 1.1:
        trail = []
        for k in range(8):
            x, y = between((-0.1, 0.62), (0.62, -0.1), k / 7)
            trail.append((x * w / 2, (y + 0.12 * hill(k / 7)) * h / 2))
        out += smear(shot, trail, wide * 1.2)
    if blow == 1:
        r = min(w, h) * 0.2
        out += bang(shot, *inside(w / 2, heel[1] - wide * 0.4, r, w, h), r)
    return out + str(leg)


# ------------------------------------------------------------------ single things
@thing('fist')
def _fist_thing(look):
    fist = look.solid('orange')
    _fist(fist, 96 - look.lw)
    return str(fist)


@thing('claw')
def _claw(look):
    return str(look.solid('tooth').add(f'-64,-80! 30,-90! 66,-20 30,{94 - look.lw}! 22,10 -20,-36'))


@thing('leg')
def _leg(look):
    """a leg stretched out to the right, its sole ahead"""
    leg = look.solid('skin')
    leg.add(poly([(-96, -8), (52, -10), (52, 18), (-96, 16)]))
    leg.add('44,-30 84,-32 96,-22 86,-4 84,12 86,30! 44,30!', SOLID['red'])
    return str(leg)
