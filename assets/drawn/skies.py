#!/usr/bin/env python3
"""Draws what lies far below the zones, and moves more slowly than they do: sky, two layers of clouds, the dark of the
cave. The pictures repeat without a seam"""
import random
from draw import num, page, radial, table, write

SIZE = 384
CLOUD = (
    'M8 60C-4 44 14 28 30 34C34 10 72 2 86 26C104 12 134 24 130 46C150 46 154 66 138 70H20C14 70 10 66 8 60Z'
)


def save(name, content):
    write(name, page(SIZE, SIZE, content, links=False))


def seamless(x, y, wide, high, draw):
    """what crosses an edge goes on at the opposite one. draw(x, y) returns the drawing at a place;
    wide, high: how far it reaches from there"""
    drawing = ''
    for copy_x in (x - SIZE, x, x + SIZE):
        for copy_y in (y - SIZE, y, y + SIZE):
            if -wide < copy_x < SIZE + wide and -high < copy_y < SIZE + high:
                drawing += draw(copy_x, copy_y)
    return drawing


def background(colour, spots):
    """one colour with large soft spots. spots: x y, half the width, half the height, colour"""
    drawing = f'<rect width="{SIZE}" height="{SIZE}" fill="{colour}"/>\n'
    for x, y, rx, ry, fill in table(spots):

        def spot(x, y):
            return f'<ellipse cx="{num(x)}" cy="{num(y)}" rx="{rx}" ry="{ry}" fill="{fill}"/>\n'

        drawing += seamless(x, y, rx, ry, spot)
    return drawing


def clouds(colour, opacity, places):
    """places: x y size"""
    drawing = ''
    for x, y, zoom in table(places):

        def cloud(x, y):
            form = f'<path fill="{colour}" fill-opacity="{opacity}" d="{CLOUD}"/>'
            return f'<g transform="translate({num(x)} {num(y)}) scale({zoom})">{form}</g>\n'

        drawing += seamless(x, y, 160 * zoom, 80 * zoom, cloud)
    return drawing


def sky():
    far = (
        '80 60 150 34 #A3DFF7, 290 150 170 38 #A3DFF7, 110 250 160 36 #A3DFF7, 310 340 140 30 #A3DFF7,'
        '60 66 90 16 #B5E7FA, 300 156 100 18 #B5E7FA, 100 256 96 17 #B5E7FA'
    )
    save('ParallaxSky', background('#8FD6F4', far))
    places = '20 30 .6, 210 90 .75, 90 190 .5, 290 250 .62, 40 310 .7'
    save('ParallaxCloudsFar', clouds('#FFFFFF', 0.55, places))
    paint = radial('cloud', '#FFFFFF', '#F2FBFF', '#CDEBF7', edge=0.74)
    near = clouds('url(#cloud)', 1, '30 60 1.15, 230 180 1.35, 70 290 .9')
    save('ParallaxCloudsNear', f'<defs>\n{paint}</defs>\n{near}')


def cave():
    """the dark, with small lights"""
    spots = '90 90 120 70 #2B2452, 290 260 130 80 #2B2452, 300 60 80 44 #2F2859, 80 290 90 50 #2F2859'
    drawing = background('#231D44', spots)
    luck = random.Random(7)
    for _ in range(26):
        x, y, r = luck.uniform(14, 370), luck.uniform(14, 370), luck.choice((1.6, 2.2, 3))
        colour, opacity = luck.choice(('#6FE0D4', '#9A86E8', '#C9B4FF')), luck.choice(('.5', '.8'))
        drawing += f'<circle cx="{num(x)}" cy="{num(y)}" r="{r}" fill="{colour}" fill-opacity="{opacity}"/>\n'
    save('ParallaxCave', drawing)


if __name__ == '__main__':
    sky()
    cave()
