"""Tools for everything that strikes - limbs, heads, whole animals: their colours and lines, the course of a blow, the trail
behind it and the star where it lands"""
import math
from bursts import spikes
from compose import scaled
from paint import SOLID, Thing, clamp, ease, filled, layers, lerp, put, ribbon, smooth


# ------------------------------------------------------------------ colours and lines
def material(shot, name):
    """the colours of this kind in SOLID, darker in a dark sheet"""
    return tuple(map(shot.dusk, SOLID[name])) if shot.dusk else SOLID[name]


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


# ------------------------------------------------------------------ forms
def form(text, w, h, x=0, y=0):
    """the smooth path through points as scaled() reads them"""
    return smooth(scaled(text, w, h, x, y))


def turned(points, angle, x=0, y=0):
    """the points turned round 0,0 and then moved by x y"""
    cos, sin = math.cos(math.radians(angle)), math.sin(math.radians(angle))
    return [(x + px * cos - py * sin, y + px * sin + py * cos, *corner) for px, py, *corner in points]


def heading(start, end):
    """the angle at which a line leads from start to end"""
    return math.degrees(math.atan2(end[1] - start[1], end[0] - start[0]))


# ------------------------------------------------------------------ motion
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
