"""Tools for motifs that are put together out of others, and for forms that are drawn several times"""
import math
from paint import COLOURS, clamp, filled, num, parse_points, put
from shot import Shot

CIRCLE = 6.283  # a whole turn in radians; with more digits many pictures would change a little


# ------------------------------------------------------------------ another motif inside a picture
def variant(shot, w, h, frame, frames, play, seed='', colour=None, hit=None, **options):
    """the `shot` for another motif: w x h large, in the same colours unless others are named"""
    new = Shot(w, h, frame, frames, colour or shot.name, play, shot.seed + seed, hit, shot.dusk, **options)
    if not colour:
        new.colours = shot.colours
    return new


def inner(shot, w, h, motif, x=0, y=0, turn=0, play=None, **options):
    """another motif inside this picture, w x h large and at the same stage"""
    play = play or shot.play
    new = variant(shot, w, h, shot.frame, shot.frames, play, motif.__name__, hit=shot.hit, **options)
    new.t = shot.t
    return put(motif(new), x, y, turn)


def field(shot, x, y, w, h, motif, frame=0, frames=1, play='one', colour=None, **options):
    """a motif in a part of the sheet, for sheets that are one large picture; x y is its upper left corner"""
    new = variant(shot, w, h, frame, frames, play, motif.__name__, colour, **options)
    return put(motif(new), x + w / 2 - shot.w / 2, y + h / 2 - shot.h / 2)


# ------------------------------------------------------------------ colours
def palette(shot, name):
    """the colours with this name, darker in a dark sheet"""
    return tuple(map(shot.dusk, COLOURS[name])) if shot.dusk else COLOURS[name]


def tones(form, colours, sizes):
    """a form in several colours, dark ones first; form(size) returns its path, each time a smaller one"""
    return ''.join(filled(colour, form(size)) for colour, size in zip(colours, sizes))


def oval_rings(colours, rx, ry, thick, x=0, y=0, sizes=(1, 0.72, 0.42, 0.16)):
    """an oval ring in several colours, the last one thinnest"""
    place = (f' cx="{num(x)}"' if x else '') + (f' cy="{num(y)}"' if y else '')
    return ''.join(
        f'<ellipse{place} rx="{num(rx)}" ry="{num(ry)}" fill="none" stroke="{colour}"'
        f' stroke-width="{num(thick * size)}"/>'
        for colour, size in zip(colours, sizes)
    )


def mark(thing, colour, *forms):
    """flat markings on a solid thing, without a line round them"""
    for form in forms:
        thing.add(form, line=False, flat=colour)


# ------------------------------------------------------------------ places
def scaled(text, w, h, x=0, y=0):
    """points like '-.5,0 .3,.2!' in parts of w and h, seen from x y; '!' marks a corner"""
    return [(x + px * w, y + py * h, corner) for px, py, corner in parse_points(text)]


def on_oval(rx, ry, angle):
    """the point of an oval at this angle, in degrees"""
    return rx * math.cos(math.radians(angle)), ry * math.sin(math.radians(angle))


def sway(t):
    """between -1 and 1, there and back while t grows by 1"""
    return math.sin(CIRCLE * t)


def inside(x, y, r, w, h):
    """x y, moved so that a ball of radius r stays in a frame of w x h"""
    return clamp(x, r - w / 2, w / 2 - r), clamp(y, r - h / 2, h / 2 - r)
