"""Creatures and limbs for single moves; beasts.py has the heads, jaws and tails that many moves share"""
import math
import beasts
from blows import bang, beat, material, pen, solid
from bursts import spikes
from compose import inner, inside, mark, palette, scaled, tones, variant
from paint import Thing, arc, clamp, curve, disc, egg, filled, heap, hill, layers, lerp, mix, num
from paint import oval, parse_points, polar, puffs, put, ribbon, rope, smooth, xy
from solids import part


def enlarged(shot, colour, zoom):
    """a solid thing that is drawn small and then enlarged: its lines get as thick as those of others"""
    return Thing(beasts.kind(shot, colour), pen(shot) / zoom, pen(shot) * 0.42 / zoom)


# ------------------------------------------------------------------ whole creatures
def necks(shot):
    """a snake's neck rises out of the ground and its head snaps. of= its colour"""
    w, h, foot = shot.w - 14, shot.h - 14, shot.h / 2 - 3
    hit = shot.hit or 5
    up, snaps = clamp(shot.frame / hit), shot.frame >= hit

    # the whole neck, lowered into the ground by what has not come up yet
    high, hidden = h * 0.84, h * 0.5 * (1 - up)
    bend = '-.2,0 -.22,-.34 -.12,-.68 ' + ('.12,-.72' if snaps else '-.02,-.84')
    neck = curve(scaled(bend, w, high, 0, foot), 24)
    neck = [(x, y + hidden) for x, y in neck if y + hidden < foot - h * 0.06]

    snake = solid(shot, 'green')
    snake.add(ribbon(neck, lambda along: w * lerp(0.12, 0.085, 1 - len(neck) * (1 - along) / 25), (0, 0)))
    belly = ribbon([(x + w * 0.035, y) for x, y in neck], lambda along: w * 0.04, (0, 0))
    mark(snake, snake.colours[0], belly)

    x, y = neck[-1]
    r = min(w * 0.24, h * 0.26) * lerp(0.6, 1, up)
    x, y = clamp(x + r * 0.5, r - w / 2, w / 2 - r), max(y, r - h / 2)
    look = {'like': 'snake', 'of': shot.options.get('of', 'green'), 'open': 0.1 if snaps else 0.9}
    earth = puffs(heap(w * 0.56, h * 0.07, shot.luck(), 7), palette(shot, 'earth'), 0)
    return (
        str(snake)
        + inner(shot, r * 2.2, r * 2.2, beasts.head, x, y, play='one', **look)
        + put(earth, neck[0][0] + w * 0.04, foot)
    )


def flopper(shot):
    """a heavy swimmer throws itself down on its victim. of= its colour"""
    w, h = shot.w - 14, shot.h - 14
    blow = beat(shot)
    down = clamp((blow + 1) / 2)
    zoom = min(w, h * 1.5) * 0.44 / 100
    fish = enlarged(shot, 'blue', zoom)
    fish.add('-70,0 -98,-34! -84,2 -96,34! -60,12')  # tail
    fish.add('-66,4 -30,-34 30,-44 80,-28 97,6 70,36 10,42 -36,26')  # body
    mark(fish, mix(fish.colours[0], '#FFFFFF', 0.5), '-30,18 20,12 90,12 70,34 10,40 -30,27')  # belly
    fish.add('6,20 -6,60! 36,30')  # fin
    mark(fish, '#FFFFFF', oval(64, -12, 6, 7))
    mouth = ribbon([(60, 12), (78, 16), (92, 8)], lambda along: 2.4 * hill(along))
    mark(fish, fish.colours[3], oval(66, -11, 3.6, 5), mouth)
    star = bang(shot, w * 0.16, h * 0.26, h * 0.3) if blow == 1 else ''
    y, angle = h * lerp(-0.1, 0.16, down), 0.6 * lerp(-64, 4, down)
    return star + put(str(fish), 0, y, angle, zoom * (1 - 0.12 * (1 - down)))


def mush(shot):
    """what is left after a heavy landing: flat, but alive"""
    colours, w, h = shot.colours, shot.w - 6, shot.h - 6
    body = smooth(scaled('-.49,.2 -.3,-.3 -.1,-.44 .12,-.4 .32,-.26 .49,.22 .2,.46 -.2,.46', w, h))
    gleam = ribbon(scaled('-.3,-.08 -.1,-.24 .06,-.24', w, h), lambda along: h * 0.06 * hill(along))
    out = (
        filled(colours[0], body)
        + filled(colours[1], body, ' transform="translate(0 -1)scale(.92 .84)"')
        + filled(colours[2], gleam)
    )
    ink = mix(colours[0], '#241838', 0.6)
    for x in (-0.1, 0.12):  # crosses for eyes
        out += rope(f'M{num(w * x - 6)} {num(-h * 0.06 - 5)}l12 10m0 -10l-12 10', (ink,), (3.4,))
    mouth = f'M{num(-w * 0.05)} {num(h * 0.2)}q{num(w * 0.06)} {num(-h * 0.12)} {num(w * 0.12)} 0'
    return out + rope(mouth, (ink,), (3,))


def beetles(shot):
    """two frames of each kind of beetle"""
    beetle = part(shot, 'beetle', min(shot.X, shot.Y) * 1.02, shot.frame // 2 * 10 + shot.frame % 2)
    return put(beetle, zy=1.22)


def butterflies(shot):
    """a flight of butterflies swirls across the frame"""
    w, h, luck = shot.w - 10, shot.h - 10, shot.luck()
    hues = [palette(shot, name) for name in ('sky', 'pink', 'sun', 'violet', 'wind')]
    out = ''
    for k in range(19):
        way = lerp(-0.1, 1.1, shot.t) + (luck.random() - 0.5) * 0.62
        r = h * 0.15 * luck.uniform(0.62, 1.1) * hill(shot.t * 0.8 + 0.12) ** 0.5
        x = lerp(-w * 0.42, w * 0.42, clamp(way)) + w * 0.03 * math.sin(9 * way + k)
        y = luck.uniform(-0.38, 0.38) * h + h * 0.13 * math.sin(7 * way + k)
        if r > 3:
            wings = abs(math.cos(shot.frame * 1.5 + k))
            out += butterfly(hues[k % 5], *inside(x, y, r, w, h), r, wings, luck.uniform(-30, 30))
    return out


def butterfly(colours, x, y, r, wings, angle):
    """wings: 0 closed, 1 wide open"""
    form = 'M2 0C20 -60 84 -96 96 -58C100 -20 40 4 2 6ZM2 4C40 4 76 22 66 56C50 82 12 50 2 8Z'
    wing = ''
    for colour, size in zip(colours, (1, 0.84, 0.56, 0.24)):
        wing += filled(colour, form, f' transform="scale({size})"')
    wide = 0.25 + 0.75 * wings
    body = filled(mix(colours[0], '#241838', 0.5), 'M-5 -30C-3 -38 3 -38 5 -30L3 40H-3Z')
    both = put(wing, z=wide, zy=1) + put(wing, z=-wide, zy=1)
    return put(both + body, x, y, angle, r / 100)


# ------------------------------------------------------------------ faces
def glare(shot):
    """a dark shape rears up and opens its eyes"""
    colours, w, h = shot.colours, shot.w - 8, shot.h - 8
    up = (shot.frame + 1) / shot.frames

    def risen(text):
        """points whose upper half has not come up yet"""
        return [(x * w, y * h * (up if y < 0 else 1), corner) for x, y, corner in parse_points(text)]

    skin = mix(colours[0], '#140C28', 0.4)
    horned = (
        '-.44,.16 -.4,-.2 -.34,-.48! -.18,-.3 0,-.36 .18,-.3 .34,-.48! .4,-.2 .44,.16 .3,.42 0,.49 -.3,.42'
    )
    face = '-.35,.12 -.2,-.2 0,-.24 .2,-.2 .35,.12 .24,.4 0,.46 -.24,.4'
    out = filled(skin, smooth(risen(horned))) + filled(colours[0], smooth(risen(face)))

    wide = clamp(up * 1.5 - 0.5)  # how far the eyes are open
    for side in (-1, 1):
        eye = [
            (side * w * 0.05, h * 0.08, True),
            (side * w * 0.14, h * (0.02 - 0.04 * wide)),
            (side * w * 0.28, -h * 0.16 * wide, True),
            (side * w * 0.24, h * (0.02 + 0.12 * wide)),
            (side * w * 0.14, h * (0.06 + 0.1 * wide)),
        ]
        middle = side * w * 0.14
        bright = [(lerp(middle, x, 0.76), lerp(h * 0.03, y, 0.7), *corner) for x, y, *corner in eye]
        out += filled('#FF7426', smooth(eye)) + filled('#FFE46A', smooth(bright))
        if wide > 0.2:
            out += egg(skin, side * w * 0.15, h * 0.05, w * 0.014, h * 0.07 * wide)
    if up > 0.7:
        teeth = ''
        for k in range(4):
            left, middle, right = (num(w * (0.1 * k + x)) for x in (-0.2, -0.15, -0.1))
            teeth += f'M{left} {num(h * 0.3)}L{middle} {num(h * 0.42)}L{right} {num(h * 0.3)}Z'
        out += filled('#FFF7CC', teeth)
    return out


def feeder(shot):
    """a great mouth comes up, bites, chews and goes. of= its colour"""
    size = (0.5, 0.8, 1, 1, 1, 0.96, 0.8, 0.6, 0.36)[min(8, shot.frame)]
    look = {'of': shot.options.get('of', 'pink'), 'teeth': 7}
    mouth = beasts.bite(variant(shot, shot.w, shot.h, min(shot.frame, 4), 6, 'once', hit=3, **look))
    return put(mouth, 0, shot.h / 2 * (1 - size), 0, size)


# the head's angle, its place, and the way of its trunk, in each frame
TOSS = (
    (14, -0.1, '44,-8 66,14 66,48 54,78 64,98'),
    (24, -0.14, '44,-8 64,14 62,46 46,70 52,92'),
    (6, 0.02, '44,-8 76,6 92,34 104,62 126,74'),
    (-30, 0.06, '44,-12 76,-14 98,-36 100,-68 82,-84'),
    (-24, 0.04, '44,-12 76,-10 98,-30 102,-62 86,-80'),
)


def trunk(shot):
    """an elephant's head goes down, thrusts its tusks under its victim and tosses it up"""
    angle, x, way = TOSS[min(4, shot.frame)]
    way = curve([(px, py) for px, py, _ in parse_points(way)], 12)
    zoom = min(shot.w, shot.h) / 300
    head = enlarged(shot, 'grey', zoom)

    def tusk(dx, dy):
        bend = curve([(32 + dx, 22 + dy), (52 + dx, 50 + dy), (82 + dx, 54 + dy), (112 + dx, 24 + dy)], 10)
        head.add(ribbon(bend, lambda along: 10 * (1 - along) ** 0.7 + 0.4, (0, 1)), material(shot, 'tooth'))

    tusk(14, -16)  # the far one
    head.add(ribbon(way, lambda along: 21 - 11 * along, (0, 0)))
    for k in (3, 5, 7, 9):  # wrinkles of the trunk
        (x0, y0), (x1, y1) = way[k], way[k + 1]
        wrinkle = [(x0, y0), (lerp(x0, x1, 0.3), lerp(y0, y1, 0.3))]
        mark(head, head.colours[2], ribbon(wrinkle, lambda along: 18 - 0.9 * k, (0, 0)))
    head.add('-62,34 -66,-14 -40,-56 -4,-70 32,-58 56,-28 60,2 44,26 34,42 0,50 -34,50')
    head.add('22,36 40,42 44,54 24,62 2,52')  # lower lip
    tusk(0, 0)
    head.add('-12,-44 -50,-66 -92,-58 -100,-16 -82,26 -54,50 -36,34 -22,8')  # ear
    mark(head, head.colours[2], '-26,-34 -52,-50 -80,-42 -84,-14 -68,16 -50,30 -38,4')
    mark(head, '#FFF6C8', oval(22, -22, 7, 9))
    mark(head, head.colours[3], oval(25, -20, 4, 6), 'M6 -38L38 -30L36 -37L8 -47Z')  # pupil and brow
    return put(str(head), x * shot.w, shot.h * 0.08, angle, zoom)


# ------------------------------------------------------------------ the lady of the forest
def dryad(shot):
    """the lady of the forest: her face looks over whoever stands before her, her gown of leaves is seen at both
    sides, vines are her arms"""
    w, h = shot.w - 8, shot.h - 8
    zoom = min(w, h) / 200 * 0.65  # only the upper third is never hidden
    head = dryad_hair(shot) + dryad_face(shot.colours)
    wreath = (
        ('pink', 15, -46, -50),
        ('sun', 12, -24, -70),
        ('rose', 16, 2, -76),
        ('sky', 12, 28, -69),
        ('pink', 14, 48, -48),
    )
    for colour, r, x, y in wreath:
        head += put(part(shot, f'flower:{colour}', r, 0), x, y)
    return dryad_gown(shot.colours, w, h) + dryad_arms(shot, w, h) + put(head, 0, 96 * zoom - h / 2, 0, zoom)


def leaf(colour, place, angle, wide, long):
    """its stalk is at the place; at angle 0 its tip is up"""
    transform = f'translate({xy(place)})rotate({num(angle)})scale({wide:.3g} {long:.3g})'
    return filled(colour, 'M0 0C-46 -30 -42 -70 0 -100C42 -70 46 -30 0 0Z', f' transform="{transform}"')


def dryad_hair(shot):
    """a mane, leaf by leaf: three rows, the lightest in front"""
    dark, green, light, _ = shot.colours
    rows = (  # how many leaves, from where to where, how wide, the colours of their edge and middle
        (17, 34, 98, 1.25, dark, mix(dark, green, 0.5)),
        (14, 28, 82, 1.2, mix(dark, green, 0.4), green),
        (11, 24, 66, 1.1, green, light),
    )
    out = ''
    for row, (count, start, end, wide, edge, middle) in enumerate(rows, 1):
        luck = shot.luck(row)
        for k in range(count):
            angle = 160 + 220 * (k + 0.5) / count + luck.uniform(-4, 4)
            long = end * luck.uniform(0.9, 1) - start
            out += leaf(edge, polar(start, angle), angle + 90, wide * 0.34, long / 100)
            out += leaf(middle, polar(start + 4, angle), angle + 90, wide * 0.22, long / 124)
    return out


def dryad_face(colours):
    ink = '#35563A'
    shade = 'M-44 -16C-46 -52 -24 -66 0 -66C24 -66 46 -52 44 -16C42 16 20 44 0 46C-20 44 -42 16 -44 -16Z'
    face = 'M-41 -18C-43 -50 -22 -63 0 -63C22 -63 41 -50 39 -18C36 12 16 38 -1 40C-18 38 -39 12 -41 -18Z'
    hair = 'M-48 -14C-54 -66 -22 -80 0 -72C22 -80 54 -66 48 -14C42 -36 28 -50 0 -42C-28 -50 -42 -36 -48 -14Z'
    gleam = 'M-43 -30C-42 -62 -18 -72 0 -66C18 -72 42 -62 43 -30C32 -50 16 -54 0 -49C-16 -54 -32 -50 -43 -30Z'
    out = (
        filled('#C99C6A', shade)
        + filled('#F6DDB0', face)
        + filled(colours[0], hair)
        + filled(colours[1], gleam)
    )
    for side in (-1, 1):
        out += (
            egg('#FFFFFF', side * 17, -14, 9, 11)
            + egg('#3E9A5A', side * 16, -12, 6.4, 9)
            + egg(ink, side * 16, -11, 3.6, 6)
            + disc('#FFFFFF', side * 16 - 2.4, -16, 2.4)
            + egg('#FFB99A', side * 27, 6, 7, 4)  # cheek
        )
        brow = [(side * 6, -25), (side * 17, -30), (side * 29, -23)]
        out += filled(ink, ribbon(brow, lambda along: 2 * hill(along * 0.9 + 0.05)))
    mouth = filled('#C9694E', 'M-11 18C-5 15 5 15 11 18C6 27 -6 27 -11 18Z')
    nose = filled('#DDB585', 'M-2 0L3 8L-3 8Z')
    return out + mouth + nose


def dryad_gown(colours, w, h):
    """rows of leaves, from the dark hem up"""
    dark, green = colours[:2]
    rows = (  # how low, how wide, in which colour
        (0.46, 0.43, dark),
        (0.3, 0.41, mix(dark, green, 0.35)),
        (0.13, 0.38, mix(dark, green, 0.7)),
        (-0.03, 0.31, green),
    )
    out = ''
    for y, wide, colour in rows:
        for k in range(11):
            side = k / 5 - 1
            place = (side * w * wide * 0.8, h * (y - 0.17 - 0.04 * (1 - side * side)))
            out += leaf(colour, place, 180 - 26 * side, w * 0.00135, h * 0.0021)
    return out


def dryad_arms(shot, w, h):
    """two vines with leaves, that reach round the fight"""
    vines = solid(shot, 'green')
    for side in (-1, 1):
        arm = curve(scaled('.16,-.16 .37,-.12 .45,.12 .36,.36', side * w, h), 12)
        curl = (20, 340) if side > 0 else (160, -160)
        arm += arc(w * 0.05, *curl, 8, side * w * 0.32, h * 0.34, w * 0.012)
        for k in (3, 5, 7, 9):
            x, y = arm[k]
            outward = w * side * (1 if k % 4 == 1 else -1)
            tip = clamp(x + outward * 0.09, -w * 0.49, w * 0.49)
            top, low = (x + outward * 0.03, y - w * 0.05), (x + outward * 0.05, y + w * 0.005)
            vines.add(smooth([(x, y, True), top, (tip, y - w * 0.045, True), low]))
        vines.add(ribbon(arm, lambda along: w * 0.027 * (1.2 - 0.8 * along)))
    return str(vines)


# ------------------------------------------------------------------ limbs
def reach(shot):
    """an arm reaches out to the right with an open hand. of= its colour"""
    w, h = shot.w - 12, shot.h - 12
    r = h * 0.46
    x = w / 2 - r * 0.98
    arm = solid(shot, 'brown')
    sleeve = [(2 - w / 2, h * 0.08), (-w * 0.1, -h * 0.02), (x - r * 0.4, 0)]
    arm.add(ribbon(sleeve, lambda along: r * lerp(0.5, 0.42, along), (0, 0)))
    grip = (0, 0.34, 0.6)[shot.frame % 3]
    for angle in (-44, -16, 12, 40):
        bent = angle + grip * 50 * (-1 if angle > 0 else 1)
        finger = [(x, 0), polar(r * 0.6, angle, x), polar(r * 0.96, bent, x)]
        arm.add(ribbon(finger, lambda along: r * 0.17 * (1.1 - 0.2 * along), (0, 0)))
    arm.add(smooth(scaled('-.5,-.34 0,-.5 .34,-.3 .4,.2 0,.46 -.5,.36', r, r, x)))  # palm
    return str(arm)


def pawarm(shot):
    """a paw with its arm: drawn back, then stretched to strike; it reaches to the right. of= its colour"""
    w, h = shot.w - 12, shot.h - 12
    r = h * 0.4
    x = w / 2 - r * 1.5
    strikes = shot.frame > 0
    arm = solid(shot, 'brown')
    foreleg = [(2 - w / 2, h * (0.1 if strikes else 0.24)), (-w * 0.16, h * 0.08), (x, 0)]
    arm.add(ribbon(foreleg, lambda along: r * lerp(0.62, 0.8, along), (0, 0)))
    claw = '.5,-.16! 1.2,-.1 1.5,.16! .5,.2!' if strikes else '.5,-.16! 1,-.1 1.24,.16! .5,.2!'
    for y in (-0.62, -0.2, 0.22, 0.62):
        arm.add(smooth(scaled(claw, r, r, x, y * r)), material(shot, 'tooth'))
    arm.add(smooth(scaled('-.6,-.7 .3,-.92 .86,-.4 .86,.4 .3,.92 -.6,.7', r, r, x)))
    return str(arm)


def clawup(shot):
    """a crab's claw comes out of the ground and snaps. of= its colour"""
    w, h, foot = shot.w - 10, shot.h - 6, shot.h / 2 - 2
    up = lerp(0.3, 1, (shot.frame + 1) / shot.frames) if shot.play == 'grow' else 1
    r = min(w * 0.5, h * 0.47)
    y = foot - (h - r * 0.9) * up
    crab = solid(shot, 'red')
    arm = [(0, foot), (w * 0.04, (foot + 2 + y) / 2), (0, y)]
    crab.add(ribbon(arm, lambda along: r * 0.24 * (1.1 - 0.3 * along), (0, 0)))
    wide = 0.1 + 0.22 * abs(math.sin(shot.frame * 1.2))  # how far it is open
    for side in (-1, 1):
        half = [
            (0.1, 0.3),
            (0.62, 0.02),
            (0.8 + wide * 0.2, -0.46),
            (0.18 + wide, -0.88, True),
            (0.34 + wide * 0.6, -0.34),
            (0.06, -0.06),
        ]
        crab.add(smooth([(side * r * px, y + r * py, *corner) for px, py, *corner in half]))
    earth = puffs(heap(w * 0.9, h * 0.09, shot.luck(), 9), palette(shot, 'earth'), 1)
    return str(crab) + put(earth, 0, foot - 1)


def frenzy(shot):
    """claws and blows rain down from all sides"""
    out = ''
    for age, thick in enumerate((11, 7.7, 4.4)):  # the last three blows, the newest in front
        blow = shot.frame - age
        if blow < 0 or shot.frame > 7 and age == 0:  # no new ones in the last frames
            continue
        angle = (35, -40, 80, -10, 60, -70, 20, -30, 50, -60, 0)[blow % 11]

        def scratches(size):
            path = ''
            for x in (-30, 0, 30):
                scratch = [(x + 6, -80), (x - 8, 0), (x + 6, 80)]
                path += ribbon(scratch, lambda along: thick * size * hill(along))
            return path

        claws = tones(scratches, shot.colours, (1, 0.76, 0.5, 0.2))
        x, y = (angle % 7 - 3) * 4, (angle % 5 - 2) * 4  # each a little beside the others
        out = put(claws, x, y, angle) + out
    if shot.frame in (2, 4, 6):
        out += layers(spikes(10, 30, 60, shot.new_luck(), 0.3), shot.colours, (1, 0.8, 0.6, 0.36), 0)
    return shot.fill(out)
