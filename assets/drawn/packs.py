#!/usr/bin/env python3
"""Draws the pack of Tamlings, a chest from which eyes look: its icon, the frames of its hop, and the background of the
opened pack"""
from draw import linear, num, page, polar, radial, share, table, write
from paints import PART

PAINTS = (
    radial('lid', '#FFB4CC', '#F46A94', '#C9457A', '#B23A6C', edge=0.72)
    + radial('gold', '#FFF0A8', '#FFC734', '#E8922A')
    + radial('gem', '#C9FFF4', '#4FDCCB', '#2398A4')
    + radial('white', '#FFFFFF', '#FFF6E4', '#E6CFB4')
    + linear('boxL', (0, '#8F72E6'), (1, '#7452CC'))
    + linear('boxR', (0, '#6245B4'), (1, '#4E3496'))
)
# The chest stands on 0,0 with its front lower corner.
PAW = PART['paw']
# two walls, gold at the edges, a paw on each wall
BOX = f'''<path fill="url(#boxL)" d="M-94 -118L0 -71V0L-94 -47Z"/><path fill="url(#boxR)" d="M0 -71L94 -118V-47L0 0Z"/>
<path fill="url(#gold)" d="M-94 -118L-76 -109V-38L-94 -47ZM76 -109L94 -118V-47L76 -38ZM-12 -77L0 -71L12 -77V-6L0 0L-12 -6Z"/>
<g fill="#fff" stroke="none"><path transform="matrix(1 .5 0 1 -45 -46) scale(1.7)" d="{PAW}"/><path fill-opacity=".8" transform="matrix(1 -.5 0 1 45 -46) scale(1.7)" d="{PAW}"/></g>
'''
# the dark inside of the open chest, and two pairs of eyes
INSIDE = '''<path fill="#1A1440" d="M-94 -118L0 -165L94 -118L0 -71Z"/><path fill="#1A1440" stroke="none" d="M-92 -119V-150H92V-119L0 -73Z"/>
<g stroke="none"><ellipse cx="-46" cy="-107" rx="8" ry="10" fill="#fff"/><ellipse cx="-24" cy="-97" rx="8" ry="10" fill="#fff"/><ellipse cx="-43" cy="-105" rx="3.8" ry="5.4" fill="#1A1440"/><ellipse cx="-21" cy="-95" rx="3.8" ry="5.4" fill="#1A1440"/>
<ellipse cx="30" cy="-99" rx="7" ry="9" fill="#FFE27A"/><ellipse cx="50" cy="-108" rx="7" ry="9" fill="#FFE27A"/><ellipse cx="31" cy="-97" rx="3.2" ry="5" fill="#1A1440"/><ellipse cx="51" cy="-106" rx="3.2" ry="5" fill="#1A1440"/></g>
'''
# the vault with its ribbon and its shine; the golden rim, the clasp and its gem; the bow and its knot
LID = '''<path fill="url(#lid)" d="M-104 -118C-98 -152 -52 -180 0 -180C52 -180 98 -152 104 -118L0 -62Z"/>
<path fill="url(#white)" d="M-15 -72C-18 -110 -18 -150 -12 -179H12C18 -150 18 -110 15 -72L0 -64Z"/>
<path fill="none" stroke="#FFE0EC" stroke-width="7" d="M-86 -130C-80 -144 -66 -155 -50 -162"/>
<path fill="url(#gold)" d="M-104 -120L0 -68L104 -120V-102L0 -50L-104 -102Z"/>
<path fill="url(#gold)" d="M-20 -78L0 -68L20 -78V-50L0 -34L-20 -50Z"/><path fill="url(#gem)" d="M-9 -63L0 -58.5L9 -63V-53L0 -45L-9 -53Z"/>
<path fill="url(#white)" d="M0 -156C-20 -186 -60 -196 -68 -176C-74 -156 -36 -142 0 -148ZM0 -156C20 -186 60 -196 68 -176C74 -156 36 -142 0 -148Z"/><path fill="url(#white)" d="M-15 -153C-15 -166 15 -166 15 -153C15 -139 -15 -139 -15 -153Z"/>
'''


def outlined(transform, forms, heavy, fine, ink):
    """the forms twice: heavy outline, then fine inner lines"""
    return (
        f'<g transform="{transform}" stroke-linejoin="round" stroke-linecap="round">\n'
        f'<g stroke="{ink}" stroke-width="{heavy}">\n{forms}</g>\n'
        f'<g stroke="#472A74" stroke-width="{fine}">\n{forms}</g>\n</g>\n'
    )


def icon():
    chest = outlined('translate(24 45) scale(.212 .225)', BOX + LID, 22, 5, '#12263A')
    write('content/packs/tamling_pack', page(48, 48, f'<defs>\n{PAINTS}</defs>\n{chest}', links=False))


FRAMES = [  # px above the ground, width, height, turn, px between box and lid, size of the shadow
    (0, 1.04, 0.94, 0, 0, 1),  # lands
    (0, 1, 1, 0, 0, 1),  # rests
    (0, 1.09, 0.86, 0, 0, 1.06),  # crouches
    (20, 0.95, 1.06, -3, 26, 0.86),  # hops
    (26, 0.98, 1, 3, 42, 0.76),  # hangs in the air with its lid open
    (14, 0.96, 1.05, 0, 24, 0.9),  # comes down
]


def hop():
    """six frames of 283 x 268 side by side"""
    chests = ''
    for frame, (above, wide, high, turn, gap, shadow) in enumerate(FRAMES):
        x, zoom = 283 * frame + 141.5, 0.86
        chests += (
            f'<ellipse cx="{num(x + 6)}" cy="240" rx="{num(92 * shadow)}" ry="{num(18 * shadow)}" fill="#1C4440"'
            f' fill-opacity="{share(.3 * shadow)}"/>\n'
        )
        # the lid rises, and turns round its left corner
        opening = f'translate(0 {-gap}) rotate({-gap / 9:.1f} -104 -118)'
        forms = f'{BOX}{INSIDE if gap else ""}<g transform="{opening}">\n{LID}</g>\n'
        where = f'translate({num(x)} {246 - above}) rotate({turn}) scale({share(wide * zoom)} {share(high * zoom)})'
        chests += outlined(where, forms, 12, 3.6, '#1A1440')
    sheet = page(283 * len(FRAMES), 268, f'<defs>\n{PAINTS}</defs>\n{chests}', links=False)
    write('content/packs/tamling_pack_box_sheet', sheet)


# ------------------------------------------------------------------ the opened pack
def clipped(corners, left, top, right, bottom):
    """the part of a form with straight edges that lies inside a rectangle"""
    for axis, edge, sign in ((0, left, 1), (0, right, -1), (1, top, 1), (1, bottom, -1)):
        kept = []
        for a, b in zip(corners, corners[1:] + corners[:1]):
            a_inside = sign * (a[axis] - edge) >= 0
            b_inside = sign * (b[axis] - edge) >= 0
            if a_inside:
                kept.append(a)
            if a_inside != b_inside:
                way = (edge - a[axis]) / (b[axis] - a[axis])
                kept.append((a[0] + (b[0] - a[0]) * way, a[1] + (b[1] - a[1]) * way))
        corners = kept
    return corners


def background():
    """rays and stars in a frame, light enough for dark names"""
    rays = ''
    for angle in range(0, 360, 15):
        # about as wide as the gaps between them
        ends = polar(620, angle, 380, 250), polar(620, angle + 7.4485, 380, 250)
        ray = [(380, 250), *[(round(x, 1), round(y, 1)) for x, y in ends]]
        corners = clipped(ray, 18, 18, 742, 462)
        rays += 'M' + 'L'.join(f'{num(x)} {num(y)}' for x, y in corners) + 'Z'
    stars = ''
    places = '90 80 1.6, 660 70 2, 700 250 1.2, 64 300 1.3, 380 52 1.4, 240 430 1.1, 540 436 1.5'
    for x, y, zoom in table(places):
        stars += f'<path transform="translate({x} {y}) scale({zoom})" d="{PART["spark"]}"/>'
    # the frame with its ink inside and outside, the light, the rays, the stars
    drawing = f'''<defs>
 <radialGradient id="light" cx=".5" cy=".52" r=".62"><stop offset="0" stop-color="#FFFBE0"/><stop offset=".5" stop-color="#B9EEF9"/><stop offset="1" stop-color="#63BDEB"/></radialGradient>
</defs>
<rect width="760" height="480" rx="18" fill="#12263A"/><rect x="2" y="2" width="756" height="476" rx="16" fill="#5CC3E6"/><rect x="4" y="4" width="752" height="472" rx="14" fill="#2A7CA3"/>
<rect x="16" y="16" width="728" height="448" rx="9" fill="#0F3147"/><rect x="18" y="18" width="724" height="444" rx="7" fill="url(#light)"/>
<path fill="#fff" fill-opacity=".3" d="{rays}"/>
<g fill="#fff">{stars}</g>
'''
    write('content/packs/tamling_pack_popup_bg', page(760, 480, drawing, links=False))


if __name__ == '__main__':
    icon()
    hop()
    background()
