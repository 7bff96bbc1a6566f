"""Tools for everything that strikes - limbs, heads, whole animals: their colours and lines, the course of a blow, the trail
behind it and the star where it lands"""
import math
from bursts import spikes
from paint import COLOURS, SOLID, Thing
from paint import clamp, ease, filled, layers, lerp, parse_points, put, ribbon, smooth

CIRCLE = 6.283  # a whole turn in radians; with more digits some pictures would change a little


# ------------------------------------------------------------------ colours and lines
def material(shot, name):
    """the colours of this kind in SOLID, darker in a dark sheet"""
    return tuple(map(shot.dusk, SOLID[name])) if shot.dusk else SOLID[name]


def palette(shot, name):
    """the same for flat colours, those in COLOURS"""
    return tuple(map(shot.dusk, COLOURS[name])) if shot.dusk else COLOURS[name]


def kind(shot, default):
    """the colours that the option of= names"""
    return material(shot, shot.options.get('of', default))


def pen(shot):
    """how broad the heavy line of a solid thing is: broader in large pictures"""
    return clamp(1 + 0.013 * min(shot.w, shot.h), 1.2, 6.4)


def solid(shot, default, zoom=1):
    """a solid thing, still empty, in the colours that of= names. zoom: it will be enlarged so many times, but not its
    lines"""
    heavy = pen(shot) / zoom
    return Thing(kind(shot, default), heavy, heavy * 0.42)


def mark(thing, colour, *forms):
    """flat markings on a solid thing, without a line round them"""
    for path in forms:
        thing.add(path, line=False, flat=colour)


# ------------------------------------------------------------------ forms
def scaled(text, w, h, x=0, y=0):
    """points like '-.5,0 .3,.2!' in parts of w and h, seen from x y; '!' marks a corner"""
    return [(x + px * w, y + py * h, corner) for px, py, corner in parse_points(text)]


def form(text, w, h, x=0, y=0):
    """the smooth path through such points"""
    return smooth(scaled(text, w, h, x, y))


def turned(points, angle, x=0, y=0):
    """the points turned round 0,0 and then moved by x y"""
    cos, sin = math.cos(math.radians(angle)), math.sin(math.radians(angle))
    return [(x + px * cos - py * sin, y + px * sin + py * cos, *corner) for px, py, *corner in points]


def heading(start, end):
    """the angle at which a line leads from start to end"""
    return math.degrees(math.atan2(end[1] - start[1], end[0] - start[0]))


def inside(x, y, r, w, h):
    """x y, moved so that a ball of radius r stays in a frame of w x h"""
    return clamp(x, r - w / 2, w / 2 - r), clamp(y, r - h / 2, h / 2 - r)


# ------------------------------------------------------------------ motion
def sway(t):
    """between -1 and 1, there and back while t grows by 1"""
    return math.sin(CIRCLE * t)


def hit_frame(shot, default):
    """the frame that strikes"""
    return default if shot.hit is None else shot.hit


def beat(shot):
    """how far a blow has come: -1 wound up, 1 struck, above 1 following through"""
    hit = hit_frame(shot, max(1, round(shot.frames * 0.5)))
    if shot.frames == 1 or shot.frame == hit:
        return 1
    if shot.frame > hit:
        return 1 + 0.34 * ease((shot.frame - hit) / max(1, shot.frames - 1 - hit))
    if hit == 1:
        return -0.6
    return lerp(-1, 0.62, (shot.frame / hit) ** 1.7)


def smear(shot, points, wide, colours=None):
    """the trail that a fast thing leaves along the points; wide: half its breadth"""
    # it begins where the thing begins to move
    while len(points) > 3 and math.dist(points[0][:2], points[1][:2]) < 1:
        points = points[1:]
    out = ''
    for colour, part in zip((colours or shot.colours)[1:], (1, 0.64, 0.3)):
        out += filled(colour, ribbon(points, lambda t: wide * part * t**0.8 * (1 - t**9)))
    return out


def bang(shot, x, y, r, rays=10):
    """the star where a blow lands"""
    star = spikes(rays, 44, 98, shot.luck('bang'), 0.3)
    return put(layers(star, shot.colours, (1, 0.8, 0.6, 0.34), 0), x, y, z=r / 100)


def burning(colours, flames, turn):
    """a ring of flames (the path that `tongues` makes) in all colours, each smaller and turned a little more"""
    out = ''
    for k, (colour, size) in enumerate(zip(colours, (1, 0.9, 0.8, 0.7))):
        out += filled(colour, flames, f' transform="rotate({turn * k})scale({size})"')
    return out
