"""What flies or rushes across the frame, to the right unless told otherwise"""
import math
import beasts, fire, volt
from compose import inner, inside, on_oval, oval_rings, scaled, sway, tones
from paint import arc, clamp, filled, hill, lerp, num, puffs, put, ribbon, rush, smooth, wisps
from solids import part


# ------------------------------------------------------------------ things
def speedline(shot):
    """a streak: something so fast that only its wake is seen"""
    w, h = shot.w - 3, shot.h - 3

    def streaks(size):
        thick = h * 0.34 * size
        middle = scaled('-.5,0 .1,.05 .5,0', w, h)
        path = ribbon(middle, lambda along: thick * along * (2 - along) * (1 - along**12) + 0.1)
        for k, y in enumerate((-0.34, 0.36)):  # two thin ones beside it
            streak = [(w * (0.1 * k + 0.06 * shot.frame - 0.5), y * h), (w * 0.26, y * h * 0.8)]
            path += ribbon(streak, lambda along: h * 0.09 * size * hill(along))
        return path

    return tones(streaks, shot.colours, (1, 0.72, 0.42, 0.18))


def dart(shot):
    """a thin pointed thing. name= fang, needle, quill, or a thing with its colour (crystal:ruby)"""
    colours, w, h = shot.colours, shot.w - 3, shot.h - 3
    name = shot.options.get('name', 'needle')
    if ':' in name:
        return put(part(shot, name, shot.R, shot.frame), turn=90)

    def wind(size):
        path = ''
        heights = (-0.25, 0.28) if shot.frame % 2 else (-0.3, 0.34)  # it flutters
        for y in heights:
            streak = [(-w / 2, y * h), (w * 0.1, y * h * 0.7)]
            path += ribbon(streak, lambda along: h * 0.07 * size * hill(along))
        return path

    def fang(size):
        return smooth(scaled('-.3,-.42 .1,-.36 .49,.1! .05,.4 -.3,.36', w * size, h * size))

    def needle(size):
        return smooth(scaled('-.42,-.2 0,-.26 .49,0! 0,.26 -.42,.2 -.36,0', w, h * size))

    behind = tones(wind, (colours[1], colours[3]), (1, 0.5))
    if name == 'fang':
        return behind + tones(fang, colours, (1, 0.78, 0.5, 0.2))
    return behind + tones(needle, colours, (1, 0.74, 0.4, 0.16))


def spinner(shot):
    """a bone or blade whirls. name= the thing"""
    r, angle = shot.R, 90 * shot.frame

    def trails(size):
        path = ''
        for start in (angle + 20, angle + 200):
            trail = arc(r * 0.86, start, start + 74, 7)
            path += ribbon(trail, lambda along: r * 0.1 * size * along * (1.1 - along) * 3)
        return path

    thing = part(shot, shot.options['name'], r * 0.84, 0)
    return tones(trails, shot.colours[1:], (1, 0.6, 0.25)) + put(thing, turn=45 + angle)


def charger(shot):
    """a beast charges, wrapped in fire, dust or lightning. like= its head and of= its colour, as for `head`"""
    w, h = shot.w - 6, shot.h - 6
    flicker = shot.t if shot.play == 'loop' else shot.frame * 0.23
    power = 1
    if shot.play == 'once':  # grows in the first three frames, fades after the hit
        hit = shot.hit or shot.frames - 1
        late = max(0, (shot.frame - hit) / max(1, shot.frames - hit))
        power = lerp(0.55, 1, clamp(shot.frame / 3)) * (1 - 0.5 * late)
    r = min(h * 0.5, w * 0.36) * power
    x = w / 2 - r
    length = w - r * 1.1

    def wrap(size):
        front = scaled('0,-1 .6,-.6 .86,0 .6,.6 0,1', r * size, r * size, x)
        flames = []
        for k in range(5):
            y = (k + 0.5) / 5 * 2 - 1
            long = length * size**0.7 * (1 - 0.42 * abs(y)) * (0.84 + 0.16 * sway(flicker + k * 0.37))
            root = (x - r * 0.2 - long * 0.3, y * r * 0.98 * size)
            tip = (x - r * 0.3 - long * 0.92, y * r * 0.8 * size, True)
            flames += [root, tip]
        return smooth(front + flames[::-1])

    options = {'like': shot.options.get('like', 'wolf'), 'open': 0.5 + 0.4 * sway(flicker), 'bang': 0}
    if 'of' in shot.options:
        options['of'] = shot.options['of']
    head = inner(shot, r * 1.72, r * 1.72, beasts.head, x + r * 0.1, play='one', **options)
    return tones(wrap, shot.colours, (1, 0.8, 0.58, 0.34)) + head


# ------------------------------------------------------------------ wind and waves
def slicer(shot):
    """a crescent of air"""
    w, h = shot.w - 6, shot.h - 6
    r = h * 0.5
    out = ''
    for colour, size in zip(shot.colours, (1, 0.76, 0.48, 0.2)):
        wind = ''
        for k, y in enumerate((0, -0.26, 0.26)):
            way = [(w / 2 - r * 0.5, y * h), (w * 0.1, y * h * 1.04), (w * (0.1 * k - 0.5), y * h * 0.9)]
            wind += ribbon(way, lambda along: h * 0.07 * size * (1 - along) ** 0.8 + 0.1)
        front = arc(r * 0.96, -84, 84, 10, w / 2 - r, 0)
        back = [
            (x - r * 0.62 * size**0.8 * hill(k / 10) ** 0.9, y * (0.5 + 0.5 * size**0.2))
            for k, (x, y) in enumerate(front)
        ]
        top, low = (*front[0], True), (*front[-1], True)
        crescent = smooth([top, *front[1:-1], low, *back[-2:0:-1]])
        out += filled(colour, wind) + filled(colour, crescent)
    return out


def comawave(shot):
    """a blast rolls out of the left edge to the right, again and again"""
    colours, w, h = shot.colours, shot.w - 10, shot.h - 10

    def crescents(size):
        """three of them, the larger the farther they came"""
        path = ''
        for k in range(3):
            way = (k + shot.frame / shot.frames) / 3 % 1
            r = h * (0.12 + 0.38 * way)
            x = -w / 2 + (w - r * 0.7) * way + r * 0.1
            crescent = arc(r, -74, 74, 9, x - r * 0.42)
            swell = 0.4 + 0.8 * hill(way * 0.8 + 0.12)
            path += ribbon(crescent, lambda along: w * 0.026 * size * hill(along * 0.9 + 0.05) * swell)
        return path

    out = tones(crescents, colours, (1, 0.8, 0.56, 0.26))
    for k in range(6):  # thin rays between them
        way = (k / 6 + shot.frame * 0.2) % 1
        slope = math.sin(k * 2)
        start = (w * 0.86 * way * 0.6 - w / 2, h * 0.38 * way * slope)
        end = (w * 0.92 * way - w / 2, h * 0.42 * way * slope)
        out += filled(colours[2 + k % 2], ribbon([start, end], lambda along: h * 0.012 * hill(along)))
    return out


def blowpuff(shot):
    """a breath: it leaves the left edge as a thread, swells to the right, and tears"""
    colours, luck, w, h = shot.colours, shot.luck(), shot.w - 8, shot.h - 8
    front = rush(shot.t / 0.6)
    torn = clamp((shot.t - 0.58) / 0.42)
    balls = []
    for k in range(13):
        way = (k + 0.5) / 13
        if way > front:
            break
        r = min(h * 0.4, w * 0.2) * (0.14 + 0.86 * way**0.9) * luck.uniform(0.84, 1)
        y = (0.34 if k % 2 else -0.34) * h * way * luck.uniform(0.6, 1)
        balls.append((*inside(w * (way - 0.5), y, r, w, h), r))
    if torn:
        left = [(x, y, r) for x, y, r in balls if x > w * (torn * 0.7 - 0.5)]
        return wisps(left, colours, torn * 0.8, -w, 0)
    threads = ''
    for y in (-0.46, 0.46):
        thread = [(-w / 2, 0), (-w * 0.2, y * h * 0.34), (w * (front * 0.9 - 0.5), y * h)]
        threads += ribbon(thread, lambda along: h * 0.018 * hill(along))
    return filled(colours[2], threads) + puffs(balls, colours, 4)


# ------------------------------------------------------------------ rings
def standring(shot):
    """a ring seen from its edge"""
    w, h = shot.w - 6, shot.h - 6
    middle, rx, ry = w * 0.12, w * 0.26, h * 0.4
    trails = ''
    for k in reversed(range(5)):
        x, y = on_oval(rx, ry, 72 * k + 360 * shot.t / 5)
        x += middle
        trail = ribbon([(x, y), (max(-w / 2, x - w * 0.42), y * 0.9)], lambda along: h * 0.035 * (1 - along))
        trails += filled(shot.colours[1], trail)
    return trails + oval_rings(shot.colours, rx, ry, min(w, h) * 0.2, middle)


def hoop(shot):
    """a burning hoop flies downwards, its flames trail behind it"""
    w, h, luck = shot.w - 8, shot.h - 8, shot.luck()
    rx, ry, thick = w * 0.42, w * 0.17, w * 0.13
    middle = h / 2 - ry - thick / 2
    out = ''
    for k in range(9):  # flames along the far half
        x, y = on_oval(rx * 0.86, ry, 180 + 22.5 * k)
        tall = h * luck.uniform(0.5, 0.72) * (0.75 + 0.25 * hill(k / 8))
        flicker = luck.uniform(0, 6.3)
        for colour, wide, high in zip(shot.colours, (1, 0.72, 0.4), (1, 0.8, 0.5)):
            flame = fire.lick(tall * high, w * 0.3 * wide, shot.t, 0, flicker)
            out += filled(colour, flame, f' transform="translate({num(x)} {num(middle + y)})"')
    return out + oval_rings(shot.colours, rx, ry, thick, 0, middle)


# ------------------------------------------------------------------ from corner to corner
def diagonal(shot):
    """a bolt out of the lower left corner to the upper right"""
    w, h, luck = shot.w - 8, shot.h - 8, shot.new_luck()
    far, thick = 1, min(w, h) * 0.075
    if shot.play == 'once' and shot.t <= 0.3:  # on its way
        far = 0.6
    if shot.play == 'once' and shot.t >= 0.8:  # going out
        thick *= 0.5
    bolt = volt.path((-w / 2, h / 2), (w * (far - 0.5), h * (0.5 - far)), 5, min(w, h) * 0.13, luck)
    x, y = bolt[2]
    branch = volt.path((x, y), (min(w * 0.48, x + w * 0.26), y - h * 0.02), 2, 4, luck)

    def breadth(along):
        return 0 if along > 0.99 else 1.2 - 0.7 * along

    return volt.forked([(bolt, 1), (branch, 0.6)], shot.colours, thick, breadth)


def breath(shot):
    """a cone of fire from the upper left down to the lower right"""
    length, angle = math.hypot(shot.w, shot.h) * 0.93, math.degrees(math.atan2(shot.h, shot.w))
    return inner(shot, length, min(shot.w, shot.h) * 0.62, fire.jet, turn=angle)
