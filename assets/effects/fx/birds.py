"""Wings, and birds that fly, run and snap to the right"""
from blows import form, material, smear, solid
from compose import CIRCLE, mark, scaled
from paint import *
from solids import thing


def _add_wing(bird, w, h, raised, feathers=6, colours=None):
    """a wing that grows out of 0,0 to the right. raised: -1 down, 1 up; colours: those of the long feathers"""
    angle = math.radians(lerp(30, -44, (raised + 1) / 2))
    flat = lerp(1, 0.8, raised**2)  # it is seen from the side when it is high or low

    def place(points):
        """points in parts of the wing, as it is raised now"""
        placed = []
        for x, y, *corner in points:
            y *= flat
            across = w * (x * math.cos(angle) - y * 0.8 * math.sin(angle))
            placed.append((across, w * x * math.sin(angle) + h * 1.2 * y * math.cos(angle), *corner))
        return placed

    front = [(0, 0.02), (0.14, -0.2), (0.42, -0.27), (0.74, -0.2)]

    # the long feathers, from the wing's tip inward
    tips = []
    for k in range(feathers):
        v = (k + 0.5) / feathers
        x, y = lerp(0.99, 0.06, v), 0.2 + 0.42 * hill(0.18 + v * 0.66)
        tips += [(x + 0.3 / feathers, y - 0.04), (x - 0.02, y + 0.02, 1), (x - 0.2 / feathers, y - 0.16, 1)]
    bird.add(smooth(place([*front, (0.99, 0.02, 1), *tips, (0.02, 0.16)])), colours)

    # the lines between them
    for k in range(1, feathers):
        v = k / feathers
        x, y = lerp(0.99, 0.06, v), 0.04 + 0.42 * hill(0.18 + v * 0.66)
        gap = place([(x + 0.03, y), (x + 0.06, y * 0.4)])
        gap = ribbon(gap, lambda t: bird.fine * 0.8 * (1.1 - t), (0, 0))
        mark(bird, (colours or bird.colours)[3], gap)

    # the short feathers that cover their roots
    short = []
    for k in range(feathers):
        v = (k + 0.5) / feathers
        x = lerp(0.84, 0.08, v)
        short += [(x, 0.13 * hill(0.2 + v * 0.6) + 0.04), (x - 0.4 / feathers, 0.02, 1)]
    bird.add(smooth(place([*front, (0.92, -0.06, 1), *short, (0.02, 0.06)])))


def _raised(shot, still=0.7):
    """how far wings are raised: in a loop they beat, else they stay as they are"""
    return math.cos(CIRCLE * shot.t) if shot.play == 'loop' else still


def wing(shot):
    """a wing that beats; it is fixed at the left. of= its colours, tips= those of the long feathers, feathers= their
    number, smear=0: without a trail"""
    w, h = shot.w - 14, shot.h - 14
    raised = _raised(shot, 0.9)
    if shot.play == 'grow':
        raised = lerp(1, -1, shot.frame / max(1, shot.frames - 1))
    elif shot.play == 'once':
        raised = lerp(1, -1, ease(shot.t * 1.1))
    tips = shot.options.get('tips')
    colours = material(shot, tips) if tips else None
    wing = solid(shot, 'white')
    _add_wing(wing, w * 0.9, h * 0.62, raised, shot.whole('feathers', 6), colours)
    out = put(str(wing), -w * 0.47, h * lerp(-0.2, 0.2, (raised + 1) / 2))
    if shot.play != 'one' and -0.6 < raised < 0.3 and shot.whole('smear', 1):
        trail = [(w * 0.4 * math.cos(a), h * 0.4 * math.sin(a)) for a in (-1.2, -0.8, -0.4, 0, 0.3)]
        out += smear(shot, trail, h * 0.05)
    return out


def bird(shot):
    """a bird flies to the right. of= its colours"""
    z = min((shot.w - 10) / 200, (shot.h - 10) / 112)
    raised = _raised(shot)
    body, yellow = solid(shot, 'red'), material(shot, 'yellow')

    body.add(form('-52,2 -96,-16! -80,0 -98,12! -74,14 -86,28! -46,14', z, z), yellow)  # tail
    body.add(form('-58,2 -20,-14 26,-18 52,-26 74,-18 80,-4 64,8 30,20 -20,18', z, z))
    body.add(form('76,-16 99,-6! 78,-1', z, z), yellow)  # beak
    body.add(form('46,-24 38,-44! 56,-34 60,-50! 66,-24', z, z), yellow)  # crest
    mark(body, '#FFFFFF', oval(66 * z, -13 * z, 4.6 * z, 5.4 * z))
    mark(body, body.colours[3], oval(67.4 * z, -12.4 * z, 2.8 * z, 3.8 * z))

    bright, base, shadow, ink = body.colours
    darker = mix(bright, shadow, 0.5), mix(base, shadow, 0.5), shadow, ink
    far = Thing(darker, body.heavy, body.fine)
    _add_wing(far, 74 * z, 40 * z, raised, 5)
    near = Thing(body.colours, body.heavy, body.fine)
    _add_wing(near, 84 * z, 44 * z, raised)
    # both wings are mirrored, so that they lie to the left
    out = put(str(far), 16 * z, -8 * z, z=-1, zy=1)
    out += str(body)
    return out + put(str(near), 22 * z, -6 * z, z=-1, zy=1)


def phoenix(shot):
    """a bird, seen from the front: right on every way that it flies. of= its colours"""
    z = min((shot.w - 10) / 200, (shot.h - 10) / 112)
    body, gold = solid(shot, 'red'), material(shot, 'yellow')

    body.add(form('-10,18 -22,50! -7,42 0,55! 7,42 22,50! 10,18', z, z), gold)  # tail
    body.add(form('-8,-38 -11,-53! -3,-46 0,-55! 3,-46 11,-53! 8,-38', z, z), gold)  # crest
    body.add(form('0,-43 13,-36 13,-22 18,-4 12,20 0,29 -12,20 -18,-4 -13,-22 -13,-36', z, z))
    body.add(form('-5,-28 0,-17! 5,-28', z, z), gold)  # beak
    for x in (-6 * z, 6 * z):
        mark(body, '#FFFFFF', oval(x, -32 * z, 3.6 * z, 4.4 * z))
        mark(body, body.colours[3], oval(x, -31.4 * z, 2.2 * z, 3 * z))

    wing = Thing(body.colours, body.heavy, body.fine)
    _add_wing(wing, 90 * z, 46 * z, _raised(shot))
    right = put(str(wing), 11 * z, -8 * z)
    left = put(str(wing), -11 * z, -8 * z, z=-1, zy=1)
    return right + left + str(body)


def chick(shot):
    """a chick runs to the right. of= its colours"""
    z = min((shot.w - 8) / 124, (shot.h - 8) / 104)
    body, orange = solid(shot, 'yellow'), material(shot, 'orange')

    for x in ((-34, 40), (-8, 14), (16, -20))[shot.frame % 3]:
        leg = scaled(f'-4,24 {x * 0.6},40 {x},47 {x + 13},45', z, z)
        body.add(ribbon(leg, lambda t: 3.6 * z, (0, 0)), orange)
    body.add(form('-30,-2 -60,-18! -52,-2 -61,8! -34,20', z, z))  # tail
    body.add(form('42,-32 61,-22! 42,-14', z, z), orange)  # beak
    body.add(form('-42,2 -22,-14 4,-24 14,-46 34,-50 48,-34 44,-10 36,16 6,32 -28,26', z, z))
    body.add(form('16,-2 -8,-8 -34,-6! -24,14 0,16', z, z), orange)  # wing
    mark(body, body.colours[3], oval(33 * z, -30 * z, 5 * z, 6.4 * z))
    mark(body, '#FFFFFF', oval(34.6 * z, -32.4 * z, 2 * z))
    return str(body)


def beak(shot):
    """a great beak dives to the right and snaps. of= its colours, head= those of the head"""
    w, h = shot.w - 10, shot.h - 10
    gape = (0.02, 0.2)[shot.frame % 2]
    beak = solid(shot, 'yellow')
    lower = f'-.12,.06! .2,{0.08 + gape} .42,{0.1 + gape * 0.7}! .16,{0.3 + gape} -.14,.34'
    beak.add(form(lower, w, h), material(shot, 'orange'))
    beak.add(form('-.1,-.3 .16,-.3 .4,-.1 .5,.14! .38,.1 .1,.08 -.1,.08', w, h))
    mark(beak, beak.colours[3], oval(w * 0.04, -h * 0.1, w * 0.016, h * 0.03))  # nostril

    head = Thing(material(shot, shot.options.get('head', 'white')), beak.heavy, beak.fine)
    feathers = '-.5,-.2! -.38,-.2 -.46,-.42! -.26,-.38 -.2,-.47 0,-.36 .02,0'
    feathers += ' -.06,.36 -.24,.4 -.44,.46! -.36,.18 -.5,.14! -.4,0'
    head.add(form(feathers, w, h))
    mark(head, '#FFFFFF', oval(-w * 0.13, -h * 0.12, h * 0.1, h * 0.11))
    mark(head, head.colours[3], oval(-w * 0.115, -h * 0.1, h * 0.055, h * 0.075))
    brow = poly(scaled('-.19,-.24 -.06,-.14 -.07,-.2 -.18,-.31', w, h))
    mark(head, head.colours[3], brow)
    return str(head) + str(beak)


@thing('wings')
def _wings(look):
    wing = look.solid('white')
    _add_wing(wing, 150, 100, 0.5)
    return put(str(wing), -74, 14)
