"""Splashes, blots and figures of water"""
import math
import water
from bursts import splat
from compose import CIRCLE, inner, scaled, tones, variant
from paint import arc, clamp, curve, disc, filled, heap, hill, lerp, num, oval, polar, puffs, put, ribbon
from paint import rush, smooth


def splotch(shot):
    """a small blot: a round body, arms that end in drops, and some that came loose"""
    luck, colours, r = shot.new_luck(), shot.colours, shot.R
    size = lerp(0.56, 1, (shot.frame + 1) / shot.frames) if shot.play == 'grow' else 1
    count = luck.choice((6, 7))
    arms = []
    for k in range(count):
        angle = 360 / count * k + luck.uniform(-16, 16)
        long = (1, 0.4, 0.74)[k % 3] * luck.uniform(0.86, 1)
        arms.append((angle, long))

    def blot(size, cut=0):
        path = smooth([polar(r * (0.53 + 0.06 * math.sin(a / 21)) * size, a) for a in range(360, 0, -30)])
        for angle, long in arms:
            end = polar(r * lerp(0.56, 0.84, long) - cut, angle)
            arm = [polar(0, angle), polar(r * 0.5, angle), end]
            path += ribbon(arm, lambda along: r * size * (0.2 - 0.13 * along), (0, 0))
            path += oval(*end, r * (0.13 if long > 0.6 else 0.1) * size)
        return path

    loose = ''.join(oval(*polar(r * 0.88, angle + 180 / count), r * 0.075) for angle, _ in arms[::2])
    gleam = ribbon(arc(r * 0.3, 186, 270, 5), lambda along: r * 0.075 * hill(along * 0.9 + 0.05))
    higher = f' transform="translate({num(-r * 0.02)} {num(-r * 0.03)})"'
    out = (
        filled(colours[0], blot(1) + loose)
        + filled(colours[1], blot(0.74, r * 0.02), higher)
        + filled(colours[2], gleam)
        + disc(colours[3], *polar(r * 0.3, 290), r * 0.04)
    )
    return put(out, turn=luck.uniform(-30, 30), z=size * 0.96)


def spraydrops(shot):
    """a handful of spray"""
    colours, luck, r = shot.colours, shot.luck(), shot.R
    drop = (
        filled(colours[0], water.DROP)
        + filled(colours[1], water.DROP, ' transform="translate(0 .6)scale(.78)"')
        + filled(colours[3], water.DROP, ' transform="translate(-1 3)scale(.3)"')
    )
    out = ''
    for k in range(9):
        x, y = polar(r * 0.72 * luck.uniform(0.2, 1), 40 * k)
        out += put(drop, x, y, luck.uniform(-30, 30), r / 60 * luck.uniform(0.7, 1.3))
    return out


def bigsplash(shot):
    """a column of water and a crown round its foot"""
    w, h = shot.w, shot.h
    if shot.play == 'once':
        column = inner(shot, w * 0.62, h * 0.9, water.geyser, 0, -h * 0.05)
        return column + inner(shot, w, h * 0.62, water.splash, 0, h * 0.19, n=9)
    foam = puffs(heap(w * 0.92, h * 0.1, shot.luck(), 9), shot.colours, 2)
    return inner(shot, w * 0.66, h, water.geyser) + put(foam, 0, h / 2 - 3)


def dropsplash(shot):
    """a drop falls, then it splashes. first= frames of its fall, low= pixels between the ground and the lower
    edge, side=1 it flies to the right, air=1 it bursts on a body"""
    w, h, low = shot.w, shot.h, shot.number('low', 0)
    first, side = shot.whole('first', 1), shot.whole('side', 0)
    if shot.frame < first and side:
        return inner(shot, w * 0.9, h * 0.5, water.blob, play='loop')
    if shot.frame < first:
        r = min(w, h) * 0.3
        drop = water.drop(variant(shot, r * 1.5, r * 2.1, 0, 1, 'one'))
        return put(drop, 0, h / 2 - low - r * 1.2 - 4, 0, 1, 1 + 0.08 * (shot.frame % 2))
    late = variant(shot, w, h - low, shot.frame - first, shot.frames - first, 'once', **shot.options)
    if shot.whole('air', 0):
        return put(splat(late), z=min(1, h / w) ** 0.5, zy=1)
    return put(splat(late) if side else water.splash(late), 0, -low / 2)


def whipwater(shot):
    """a jet of water winds up out of a splash, curls over like a lash and falls apart"""
    t, colours, luck, w, h, foot = shot.t, shot.colours, shot.luck(), shot.w - 8, shot.h - 8, shot.h / 2 - 3
    grown, late = rush(t / 0.55 + 0.08), clamp((t - 0.6) / 0.4)
    high, r = h * 0.86 * grown, w * 0.15 * grown

    # its way: up in two bends, then round in a curl that gets narrower
    rise = curve(scaled('-.04,0 .1,-.26 -.13,-.56 -.06,-.86', w, high, 0, foot), 14)
    x, top = rise[-1]
    way = rise + arc(r, 180, 450, 9, x + r, top, r * 0.5)[1:]

    def breadth(along):
        if late:
            return hill(along * 0.9 + 0.06) * (1 - 0.5 * late)
        return 1.15 - 0.95 * along

    def jet(size):
        left = way[int(late * 16) :]
        return ribbon(left, lambda along: w * 0.085 * size * breadth(along) + 0.2, (late > 0, 1))

    out = inner(shot, w * 0.8, h * 0.36, water.splash, 0, foot - h * 0.18, n=7, play='once')
    out += tones(jet, colours, (1, 0.74, 0.46, 0.18))
    if t <= 0.2:
        return out
    drop = filled(colours[0], water.DROP)
    drop += filled(colours[2], water.DROP, ' transform="translate(0 1)scale(.6)"')
    for k in range(8):  # what its back throws off
        x, y = way[(k * 3 + 2) % len(way)]
        side = -1 if k % 2 else 1
        size = w / 260 * luck.uniform(0.6, 1.1)
        x = clamp(x + side * w * (0.1 + 0.12 * t), 9 * size - w / 2, w / 2 - 9 * size)
        y = min(foot - 12 * size, y + h * 0.3 * late * late)
        out += put(drop, x, y, 20 * side, size)
    return out


def dancer(shot):
    """a figure of water that turns on one foot"""
    colours, w, h, foot = shot.colours, shot.w - 10, shot.h - 10, shot.h / 2 - 4
    tall = h * hill(min(1, shot.t * 0.9 + 0.12)) ** 0.6
    turn = shot.frame * 0.8
    out = ''
    for colour, size in zip(colours, (1, 0.76, 0.48, 0.2)):
        body = scaled('0,0 .02,-.2 0,-.42 .01,-.66', w, tall, 0, foot)
        out += filled(colour, ribbon(body, lambda along: w * 0.06 * size * (0.5 + hill(along))))
        skirt = []
        for k in range(10):
            angle = turn + CIRCLE * k / 10
            wide = w * 0.3 * size * (1 if k % 2 else 0.82)
            skirt.append((wide * math.cos(angle), foot - tall * 0.4 + h * 0.06 * math.sin(angle)))
        out += filled(colour, smooth(skirt))
        for side in (-1, 1):
            elbow = (side * w * 0.16 * math.cos(turn * 0.5 + (side > 0)), foot - tall * 0.72)
            hand = (side * w * 0.1 * math.cos(turn), foot - tall * 0.93)
            arm = curve([(0, foot - tall * 0.6), elbow, hand], 6)
            out += filled(colour, ribbon(arm, lambda along: w * 0.03 * size * (1.2 - along)))
        out += filled(colour, oval(0, foot - tall * 0.74, tall * 0.075 * size + 0.1))  # its head
    return out + put(puffs(heap(w * 0.5, h * 0.04, shot.luck(), 7), colours, 0), 0, foot)
