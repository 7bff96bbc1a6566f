"""Rings of light, sound and power"""
import math
import fire, ground, volt
from bursts import bits, ring, spikes, tongues
from compose import CIRCLE, inside, on_oval, oval_rings, sway, tones
from paint import clamp, disc, filled, hill, hole, layers, lerp, num, oval, polar, put, ribbon
from solids import part

HOLLOW = ' fill-rule="evenodd"'  # a form within another one is a hole


# ------------------------------------------------------------------ seen from the front
def rings(shot):
    """a great ring whose rim flickers"""
    out = ''
    for k, colour in enumerate(shot.colours):
        rim = tongues(21, 78 - 3 * k, 98 - 6 * k, 10, shot.new_luck(), 0.16)
        out += filled(colour, rim + hole(0, 0, 60 + 3.4 * k), HOLLOW)
    return shot.fill(put(out, turn=shot.frame * 11))


def shout(shot):
    """a cry that fills the picture: jagged rings of sound round a bright heart; the program turns it"""
    out = ''
    for r, tips, rays in ((76, 97, 22), (46, 64, 15)):
        for colour, inset in zip(shot.colours, (0, 3, 6.5, 9)):
            rim = spikes(rays, r + inset * 0.6, tips - inset, shot.luck(rays), 0.14, every=1)
            out += filled(colour, rim + hole(0, 0, r - 15 + inset * 0.9), HOLLOW)
    heart = spikes(10, 18, 36, shot.luck(1), 0.3)
    return shot.fill(out + layers(heart, shot.colours, (1, 0.78, 0.56, 0.34), 0))


def aim(shot):
    """a sight: rings and a cross"""
    colours = shot.colours
    out = ring(82, 12, colours) + ring(44, 8, colours)
    for colour, size in zip(colours, (1, 0.66, 0.36, 0.14)):
        half = num(7 * size)
        for angle in (0, 90, 180, 270):
            out += filled(colour, f'M-{half} -98H{half}V-56H-{half}Z', f' transform="rotate({angle})"')
    return shot.fit(out + disc(colours[0], 0, 0, 13) + disc(colours[2], 0, 0, 8))


def heartbeat(shot):
    """a heart beats, its beat rings out"""
    out = ''
    for way, thick in ((shot.t, 12), ((shot.t + 0.5) % 1, 9)):
        out += ring(lerp(56, 92, way), thick * (1 - way * 0.7), shot.colours)
    size = (1, 1.16, 1.05, 0.96, 0.92)[shot.frame % 5]
    return shot.fill(out) + put(part(shot, 'heart', shot.R * 0.54 * size, 0))


def gather(shot):
    """light runs together in the middle"""
    colours, out = shot.colours, ''
    for k in range(18):  # sparks with a tail, in a spiral
        way = (shot.frame / shot.frames * 1.2 + k * 0.618 % 1) % 1
        angle, r = 20 * k + 30 * (1 - way), 96 * (1 - way)
        tail = [polar(min(97, r + 26 * (1 - way) + 6), angle + 8), polar(r, angle)]
        out += filled(colours[1 + k % 3], ribbon(tail, lambda along: 4.4 * along * (1.2 - way), (1, 0)))
        out += disc(colours[3], *polar(r, angle), 3.4 * (1.1 - way * 0.5))
    grown = (shot.frame + 1) / shot.frames
    out += disc(colours[1], 0, 0, 34 * grown, ' fill-opacity=".5"')
    return shot.fill(out + layers(oval(0, 0, 24 * grown), colours[1:], (1, 0.76, 0.5), 0))


def sunarc(shot):
    """a small sun runs round the stage on a ring of light; when the ring is closed it bursts in the middle"""
    colours, w, h, luck = shot.colours, shot.w - 12, shot.h - 12, shot.luck()
    hit = shot.hit or 6

    if shot.frame < hit:
        way = clamp((shot.frame + 1) / hit)

        def place(part_of_ring):
            angle = CIRCLE * (part_of_ring * 0.98 + 0.5)
            return w * 0.4 * math.cos(angle), h * 0.33 * math.sin(angle)

        def trail(size):
            places = [place(lerp(max(0, way - 0.78), way, k / 22)) for k in range(23)]
            return ribbon(places, lambda along: h * 0.085 * size * (0.15 + 0.85 * along))

        rays = spikes(14, 62, 97, luck, 0.3, 14 * shot.frame)
        sun = put(layers(rays, colours, (1, 0.84, 0.66, 0.44), 0), *place(way), 0, h * 0.0017)
        return tones(trail, colours, (1, 0.74, 0.46, 0.2)) + sun

    late = clamp((shot.frame - hit) / (shot.frames - hit))
    rx, ry, thick = w * lerp(0.4, 0.48, late), h * lerp(0.33, 0.42, late), h * 0.1 * (1 - late)
    out = oval_rings(colours, rx, ry, thick, sizes=(1, 0.7, 0.4, 0.16))
    size = (1, 0.94, 0.76, 0.5, 0.26)[min(4, shot.frame - hit)]
    rays = spikes(18, 50 * size, 98, luck, 0.36, 5 * shot.frame)
    star = layers(rays, colours, (1, 0.8, 0.6, 0.4 * size), 0)
    out += put(star, z=h * 0.005 * lerp(0.78, 1, size), zy=h * 0.005 * size)
    if late:
        out += put(bits(12, 70, 96, 0.9 - 0.5 * late, colours, luck), z=w * 0.0048, zy=h * 0.0048)
    return out


# ------------------------------------------------------------------ lying on the ground
def ripples(shot):
    """a wave of pressure on the ground, again and again"""
    w, h = shot.w - 8, shot.h - 8
    out = ''
    for k in range(3):
        way = (k / 3 + shot.t) % 1
        size = 0.2 + 0.8 * way
        thick = h * 0.13 * hill(way * 0.8 + 0.16)
        out += oval_rings(shot.colours, w * 0.46 * size, h * 0.4 * size, thick, sizes=(1, 0.7, 0.4, 0.15))
    return out


def firering(shot):
    """the ring that a blow throws up from the ground"""
    return ground.roundring(shot)


def ringgate(shot):
    """a flat ring of light: the first two frames flicker, the others close it"""
    w, h, luck = shot.w - 8, shot.h - 8, shot.new_luck()
    size, thin = 1, 1
    if shot.frame >= 2:
        size = lerp(1.02, 0.3, (shot.frame - 1) / (shot.frames - 2) * 0.9)
        thin = 1 - 0.17 * (shot.frame - 1)
    rx, ry = w * 0.42 * size, h * 0.33 * size
    bolts = []
    for k in range(6):  # they leap from the ring
        angle = 60 * k + luck.uniform(-20, 20)
        zigzag = ((0.9, 0), (1.08, 5), (1.02, 10), (1.17, 15))
        bolts.append(([on_oval(rx * far, ry * far, angle + on) for far, on in zigzag], 1))
    gate = oval_rings(shot.colours, rx, ry, h * 0.16 * thin)
    return gate + volt.forked(bolts, shot.colours, h * 0.03 * thin)


# ------------------------------------------------------------------ round a creature
def halfring(shot):
    """the near or the far half of a whirl that goes up round a creature. half= front back"""
    colours, w, h = shot.colours, shot.w - 6, shot.h - 8
    turn, fade = shot.frame * 0.2, hill(shot.t * 0.9 + 0.1)
    if shot.play == 'loop':
        turn, fade = shot.t, 1
    start = 8
    if shot.options.get('half') == 'back':
        start = 188
        colours = colours[0], colours[0], colours[1], colours[1]

    def breadth(along):
        runs_on = hill((along + turn * 0.3) % 1 * 0.8 + 0.1)
        return h * 0.085 * fade * runs_on * hill(along * 0.94 + 0.03) * 1.3

    def bands(size):
        path = ''
        for k in range(3):  # the lowest is the largest
            rx, ry = w * 0.49 * (1 - 0.1 * k), h * (0.24 - 0.03 * k)
            band = []
            for j in range(11):
                x, y = on_oval(rx, ry, start + 24 * sway(turn + k / 3) + 16.4 * j)
                band.append(inside(x, y + h * (0.26 - 0.26 * k), 0, w, h))
            path += ribbon(band, lambda along: size * breadth(along))
        return path

    return tones(bands, colours, (1, 0.76, 0.46, 0.18))


def haloburst(shot):
    """the same, for sheets that play once"""
    return halfring(shot)


def summons(shot):
    """a column of light grows, through which one sees who stands in it; from frame 8 on it only flickers"""
    shot.t, shot.play = min(1, (shot.frame + 1) / 9), 'grow'
    out = f'<g opacity=".55">{fire.pillar(shot)}</g>'
    if shot.frame < 3:
        return out
    for k in range(5):  # rings rise in it
        way = (k / 5 + shot.frame * 0.13) % 1
        y = shot.h * (0.44 - 0.84 * way * shot.t)
        dark_and_light = shot.colours[0], shot.colours[2]
        rx, ry = shot.w * 0.4 * (1 - 0.3 * way), shot.w * 0.09
        out += oval_rings(dark_and_light, rx, ry, hill(way), 0, y, (12, 6))
    return out
