"""Sheets with a plan of their own: each frame shows another thing, or the whole sheet is one large picture"""
import air, fire, flora, ground, things, volt, water
from blows import material, solid
from bursts import spikes, zig
from compose import field, mark, palette, scaled, tones, variant
from paint import SOLID, Thing, arc, curve, disc, filled, heap, hill, layers, lerp, mix, poly, polar, puffs
from paint import put, ribbon
from solids import part


# ------------------------------------------------------------------ something breaks
def cut_out(name, outline, drawing, zoom):
    """the part of a drawing inside an outline, which is enlarged by zoom; every outline needs another name"""
    scissors = f'<clipPath id="{name}"><path d="{poly(outline)}"/></clipPath>'
    return put(f'{scissors}<g clip-path="url(#{name})">{put(drawing, z=1 / zoom)}</g>', z=zoom)


def heartstages(shot):
    """whole, cracked, nearly broken; then its left and its right half"""
    zoom = shot.R * 0.96 / 100
    heart = part(shot, 'heart', shot.R * 0.96, 0)
    crack = [(-6, -46), (10, -26), (-12, -4), (14, 18), (-8, 42), (0, 92)]
    if shot.frame == 0:
        return heart
    if shot.frame < 3:
        seen, thick = (crack[:4], 4) if shot.frame == 1 else (crack, 7)
        line = zig(seen, lambda along: thick * (1.2 - along))
        return heart + put(filled(shot.colours[0], line), z=zoom)
    side = -110 if shot.frame == 3 else 110
    half = [(side, -110), (-6, -110), *crack, (0, 110), (side, 110)]
    return cut_out(f'h{shot.frame}{shot.R:.0f}', half, heart, zoom)


def eggs(shot):
    """an egg, a crack, a wide crack; then its shell in three pieces"""
    r = min(shot.X / 0.8, shot.Y) * 0.98
    zoom = r / 100
    egg = part(shot, 'egg', r, 0)
    upper = [(-80, -16), (-44, -34), (-20, -8), (8, -32), (34, -10), (80, -24)]
    lower = [(-80, 30), (-40, 12), (-14, 36), (14, 14), (40, 36), (80, 22)]
    if shot.frame == 0:
        return egg
    if shot.frame < 3:
        ink = SOLID['cream'][3]
        cracks = filled(ink, zig(upper, lambda along: 3.4 * shot.frame * hill(along)))
        if shot.frame == 2:
            cracks += filled(ink, zig(lower, lambda along: 5 * hill(along)))
        return egg + put(cracks, z=zoom)
    piece = {
        3: [(-110, -110), (110, -110), *upper[::-1]],
        4: [*upper, *lower[::-1]],
        5: [*lower, (110, 110), (-110, 110)],
    }[shot.frame]
    return cut_out(f'e{shot.frame}', piece, egg, zoom)


def thenburst(shot):
    """a thing in flight, then it breaks. name= the thing, first= frames of its flight"""
    first, name = shot.whole('first', 3), shot.options['name']
    if shot.frame < first:
        return put(part(shot, name, shot.R * 0.96, 0), turn=120 * shot.frame)
    like, _, of = name.partition(':')
    pieces = {'like': like, 'of': of or 'rock', 'n': 7}
    late = variant(shot, shot.w, shot.h, shot.frame - first, shot.frames - first, 'once', **pieces)
    return ground.rubble(late)


def tusks(shot):
    """two tusks with golden caps that fall, point down; the same two stuck in the ground"""
    w, h, floor = shot.w - 10, shot.h - 8, shot.h / 2 - 3
    side, stuck = (-1 if shot.frame % 2 else 1), shot.frame > 1
    tip = (side * w * 0.42, floor + h * 0.06 * stuck)
    bend = curve([*scaled('.2,-.47 -.12,-.16 -.14,.14', side * w, h), tip], 20)

    def breadth(along):
        return w * 0.27 * (1 - along) ** 0.62 + 0.5

    seen = [(x, y) for x, y in bend if y < floor - 4] if stuck else bend
    tusk = solid(shot, 'tooth')
    tusk.add(ribbon(seen, lambda along: breadth(along * (len(seen) - 1) / 20), (0, not stuck)))
    shade = [(x + side * breadth(k / 20) * 0.5, y) for k, (x, y) in enumerate(bend[4:-3], 4)]
    mark(tusk, tusk.colours[2], ribbon(shade, lambda along: w * 0.08 * hill(along)))
    tusk.add(ribbon(bend[:3], lambda along: breadth(0.1 * along) * 1.1, (0, 0)), material(shot, 'gold'))
    if not stuck:
        return str(tusk)
    return str(tusk) + put(puffs(heap(w * 0.98, w * 0.2, shot.luck(), 6), shot.colours, 1), 0, floor)


# ------------------------------------------------------------------ several kinds of a thing
def powericon(shot):
    """a round badge: sword, shield, wing, star"""
    sword = 'M0 -58L12 -44V14H-12V-44ZM-30 14H30V26H-30ZM-7 26H7V56H-7Z'
    shield = 'M0 -56C20 -44 36 -42 48 -42C50 6 36 38 0 58C-36 38 -50 6 -48 -42C-36 -42 -20 -44 0 -56Z'
    wing = (
        'M-54 -6C-30 -40 10 -50 56 -46C44 -34 40 -28 50 -26'
        'C36 -12 30 -8 36 -4C20 10 10 10 14 18C-10 34 -40 28 -54 -6Z'
    )
    star = 'M0 -60L15 -19L58 -18L24 8L36 50L0 25L-36 50L-24 8L-58 -18L-15 -19Z'
    badges = (('rose', sword), ('sky', shield), ('nature', wing), ('sun', star))
    colour, sign = badges[shot.frame % 4]
    dark, middle, light, white = palette(shot, colour)
    gleam = ribbon(arc(72, 196, 280, 7), lambda along: 6 * hill(along))
    badge = disc(dark, 0, 0, 97) + disc(middle, -1, -2, 84)
    return shot.fit(badge + filled(light, gleam) + filled(white, sign))


def feathergrid(shot):
    """four kinds of feather, each in three frames"""
    stage, kind = divmod(shot.frame, 4)
    colour = ('sky', 'mist', 'wind', 'violet')[kind]
    feather = part(shot, f'feather:{colour}', shot.Y * 0.98, 0)
    return put(feather, turn=5 * (stage - 1), z=2.6, zy=1 - 0.12 * (stage % 2))


def fireworks(shot):
    """three colours of firework, five frames each"""
    stage, kind = divmod(shot.frame, 3)
    shot.t = (0.1, 0.32, 0.52, 0.74, 0.94)[stage]
    shot.seed += str(kind)
    shot.colours = palette(shot, ('rose', 'gold', 'sky')[kind])
    return things.firework(shot)


def gemspikes(shot):
    """five gem spikes that lie on their side; after each what bursts out of it, to be laid over"""
    row, bursts = divmod(shot.frame, 2)
    luck = shot.luck(row)
    w, h = (372, 205, 228, 273, 349)[row], 118
    x = 30 - shot.w / 2  # what lies before it stays in the ground
    tip, ridge = (x + w, luck.uniform(0.16, 0.28) * h), (x + w * 0.5, -h * 0.02)
    if bursts:
        out = ''
        for k in range(9):
            way = k / 8
            side = 1 if k % 2 else -1
            star = layers(spikes(8, 30, 96, luck, 0.4), palette(shot, 'quartz'), (1, 0.8, 0.6, 0.36), 0)
            y = side * h * lerp(0.36, 0.04, way) * luck.uniform(0.7, 1) + 0.2 * way * h
            out += put(star, x + w * (0.1 + 0.8 * way), y, 0, lerp(0.4, 0.2, way) * (1 if k % 3 else 0.7))
        return out
    gem = Thing(material(shot, 'amethyst'), 4, 2)
    light, middle, shade, _ = gem.colours
    top = scaled('0,-.5 .3,-.4 .66,-.16', w, h, x)
    low = scaled('.62,.28 .34,.42 0,.5', w, h, x)
    gem.add(poly([*top, tip, *low]), flat=middle)
    mark(gem, light, poly([*top, tip, ridge, (x, -h * 0.1)]))
    mark(gem, shade, poly([ridge, tip, *low[:2], (x + w * 0.2, h * 0.2)]))
    mark(gem, mix(light, '#FFFFFF', 0.5), poly([*top[:2], (x + w * 0.2, -h * 0.2), (x, -h * 0.3)]))
    return str(gem)


def ballsheet(shot):
    """the ball of lightning, then six frames of what crackles round it"""
    if shot.frame == 0:
        return volt.orb(variant(shot, shot.w, shot.h, 0, 1, 'one', arcs=0))
    luck, bolts = shot.new_luck(), []
    for k in range(5):
        angle = 72 * k + luck.uniform(-24, 24)
        bolt = [polar(r, angle + on) for r, on in ((66, 0), (84, 16), (68, 30), (88, 46), (74, 62))]
        bolts.append((bolt, 1))
    return shot.fit(volt.forked(bolts, shot.colours, 9, lambda along: hill(along * 0.9 + 0.05)))


def chargesheet(shot):
    """rows of sparks, each grows in three frames"""
    row, stage = divmod(shot.frame, 3)
    shot.options['row'], shot.t, shot.play = row, (stage + 1) / 3, 'grow'
    return volt.sparklet(shot)


# ------------------------------------------------------------------ one large picture with several things
def clouds(shot, w, colour=None):
    """a cloud that gathers: three frames in the upper left corner, one below the other"""
    return ''.join(field(shot, 0, 100 * k, w, 100, air.cloud, k, 3, 'grow', colour) for k in range(3))


def rainsheet(shot):
    """a cloud that gathers, a drop, three splashes. cloud= its colours, splash=0 without them"""
    out = clouds(shot, 183, shot.options.get('cloud')) + field(shot, 21, 334, 8, 17, water.drop)
    if shot.whole('splash', 1):
        out += ''.join(field(shot, 12 + 31 * k, 366, 31, 17, water.splash, k, 3, 'once') for k in range(3))
    return out


def springsheet(shot):
    """clouds, a rainbow that comes out, a drop, splashes"""
    out = clouds(shot, 200, 'sky')
    for k in range(5):
        end, bow = 180 + 36 * (k + 1), ''
        for j, colour in enumerate(('#E8545A', '#FF9A3C', '#FFD84A', '#7FCF58', '#4FB0F0', '#9A7CE8')):
            stripe = arc(88 - 6 * j, 180, end, 18) + arc(81.5 - 6 * j, end, 180, 18)
            bow += filled(shot.dusk(colour) if shot.dusk else colour, poly(stripe))
        out += put(bow, 0, 395 + 100 * k - shot.h / 2)
    out += field(shot, 0, 800, 28, 32, flying_drop)
    return out + ''.join(field(shot, 40 * k, 831, 40, 18, water.splash, k, 5, 'once') for k in range(5))


def flying_drop(shot):
    return put(water.drop(shot), turn=-90)


def sowsheet(shot):
    """a burst of green, a seed, two heaps of earth"""
    return (
        field(shot, 0, 0, 120, 120, scatter_leaf, play='once')
        + field(shot, 120, 0, 30, 50, seed)
        + field(shot, 150, 30, 60, 30, ground.mound, 1, 2, 'grow', 'earth')
        + field(shot, 150, 60, 60, 30, ground.mound, 0, 2, 'grow', 'earth')
    )


def seed(shot):
    return part(shot, 'seed', 24)


def scatter_leaf(shot):
    shot.t = 0.45
    return flora.scatter(shot)


def matchsheet(shot):
    """two frames of a flame, two of its smoke"""
    flames = ''.join(field(shot, 149 * k, 55, 149, 212, fire.flame, k, 2, 'loop', n=2) for k in range(2))
    smoke = ''.join(field(shot, 298 + 74 * k, 55, 74, 212, plume, k, 2, 'loop', 'smoke') for k in range(2))
    return flames + smoke


def plume(shot):
    """a thin thread of smoke that widens as it rises"""
    w, h, side = shot.w - 6, shot.h - 8, -1 if shot.frame else 1
    way = curve(scaled('0,.47 .1,.3 -.14,.08 .14,-.14 -.06,-.34', side * w, h), 14)

    def thread(size):
        return ribbon(way, lambda along: w * 0.13 * size * hill(0.1 + 0.84 * along))

    top = [(-0.06, -0.36, 0.2), (0.14, -0.3, 0.14), (0.08, -0.42, 0.13)]
    balls = [(side * w * x, h * y, w * r) for x, y, r in top]
    return tones(thread, shot.colours, (1, 0.74, 0.4)) + puffs(balls, shot.colours, 1)


def leavessheet(shot):
    """a leaf that turns over, in five frames at the right edge"""
    return ''.join(field(shot, 696, 24 * k, 24, 24, turning_leaf, k, 5, 'pick') for k in range(5))


def turning_leaf(shot):
    thin = (1, 0.7, 0.3, 0.6, 0.9)[shot.frame]
    return put(part(shot, 'leaf', 10.5), turn=40 * shot.frame, zy=thin)


def flowersheet(shot):
    """a flower in flight, and below it petals in six colours"""
    out = field(shot, 0, 0, 121, 44, things.missile, name='flower')
    for k, colour in enumerate(('rose', 'candy', 'sun', 'pink', 'violet', 'sky'), 1):
        out += field(shot, 0, 44 * k, 53, 44, turning_petal, k, 7, 'pick', colour)
    return out


def turning_petal(shot):
    return put(part(shot, 'petal', 20), turn=50 * shot.frame)
