"""Zir, the last enemy, in his three battle forms.   usage: zir.py
He is drawn looking to the right, and written mirrored: creatures on the server look to the left. Each form has a function for
its body and one for its head, which is also the small tile of a creature."""
import math

from kit import Drawing, document, tones
from overlap import box
from paths import ellipse, placed
from sheets import write

INK = '#1F1238'
HEAVY, FINE = 10, 3.2  # lines
CLOAK = '#5B3FA0'
LINING = '#D2406F'
ROBE = '#3A2C6E'
GOLD = '#F5C03C'
SHADOW = '#4A2F8C'
FLAME = '#E2447A'
THROAT = '#6A1F4A'
DARK = '#24123F'  # eyes
# light, base, shade, deep shade, lines
PALE = '#F4ECFF', '#D8C8F0', '#B39ED6', '#A38DCB', '#43306E'
HAIR = '#FFFFFF', '#EDE6F7', '#C3B4DE', '#B4A3D4', '#4A3A78'
GLOW = '#F9FFC8', '#D6F24A', '#A9C92E', '#9ABB28', '#4C5A1A'
# the stolen essences: fire, lightning, nature, wind, water, earth
SHARDS = '#F6683A', '#FFD234', '#7FC944', '#A6EBDB', '#3AA5EE', '#B98550'

# ---------------------------------------------------------------- parts; 0,0 is the middle
CRYSTAL = 'M-8 6L-9-10L-1-25L8-12L7 6L-1 14Z'
CLAW = (  # an open hand
    'M-15 8C-21-1-19-11-13-17L-17-32C-10-31-5-26-2-20L2-40C9-35 12-27 11-18L24-31C26-22 23-13 17-7L29-6'
    'C25 3 18 9 11 13C2 18-9 16-15 8Z'
)
FIST = (  # a hand that hangs down
    'M-15-8C-9-16 9-17 16-9C21-2 20 8 16 14L13 27C8 24 6 20 5 16L-1 30C-5 26-7 21-7 16L-15 25'
    'C-18 18-18 10-18 4C-18-1-17-5-15-8Z'
)


def eye(drawing, x, y, size, narrow=1, iris='#D6F24A', light='#F9FFC8'):
    """narrow: how wide it is, 1 is the near eye"""

    def patch(colour, *oval):
        drawing.mark(placed(ellipse(*oval), x, y, size * narrow, size), colour)

    patch(DARK, 0, 0, 14, 18)
    patch(iris, 0, 5, 10.5, 11.5)
    patch(light, 0, 9.5, 7.5, 6)  # in the lower half of the iris
    patch(DARK, 0, 1, 4.6, 11)  # the pupil
    patch('#FFFFFF', -4, -7.5, 5.2, 6)  # two gleams
    patch('#FFFFFF', 5, 8.5, 2.6)


def shards(drawing, places):
    """the essences as crystals. places: x, y, size, turn"""
    for (x, y, size, turn), colour in zip(places, SHARDS):
        drawing.form(placed(CRYSTAL, x, y, size, turn=turn), colour)
        drawing.line(placed('M-3-14L-4 0', x, y, size, turn=turn), '#FFFFFF', 2.6)


def forms(drawing, *parts):
    """paths and their colours, from the back to the front"""
    for path, colour in parts:
        drawing.form(path, colour)


# ---------------------------------------------------------------- first form: the sorcerer. His parts are used again in zir_end.py
EAR = 'M92 106C74 98 58 82 52 62C72 62 94 72 106 88Z'
FACE = (
    'M84 110C84 78 104 62 134 62C166 62 186 80 186 110C186 132 176 144 164 154C156 166 148 176 137 178'
    'C124 170 112 162 104 152C92 142 84 130 84 110Z'
)
BEARD = 'M136 164C144 167 152 165 159 160C158 178 152 192 146 201C140 191 135 178 136 164Z'


def sorcerer_body(drawing):
    # the essences circle his head
    angles = -156, -132, -108, -76, -50, -26
    circle = [(math.cos(math.radians(angle)), math.sin(math.radians(angle)), angle) for angle in angles]
    shards(drawing, [(132 + 100 * x, 123 + 100 * y, 0.82, angle + 90) for x, y, angle in circle])

    collar = (
        'M92 182C56 160 32 124 30 86C52 92 74 104 92 122L178 122C196 104 214 94 236 88'
        'C236 128 212 162 176 184Z'
    )
    collar_inside = (
        'M98 172C74 152 52 126 47 104C66 110 84 120 98 136L176 136C190 122 204 112 220 106'
        'C216 132 196 156 172 174Z'
    )
    far_sleeve = 'M164 166C184 164 196 156 202 144C218 142 232 154 232 168C224 190 198 204 168 202Z'
    robe = (
        'M132 156C164 156 180 178 184 206C190 224 198 236 210 244C196 250 182 246 170 240'
        'C160 249 146 253 134 246C122 253 104 251 94 242C82 248 66 249 52 243C68 233 80 220 84 204'
        'C88 174 104 156 132 156Z'
    )
    robe_inside = 'M138 160C150 182 156 212 156 247C146 251 138 250 128 246C132 218 132 186 124 160Z'
    belt = 'M86 200C116 212 154 212 184 198L187 212C154 226 114 226 83 213Z'
    near_sleeve = 'M98 160C70 166 56 190 58 222C72 234 96 232 110 222C118 198 118 176 110 162Z'
    cuff = 'M58 212C74 224 94 224 112 214L110 226C94 234 72 234 57 224Z'
    forms(
        drawing,
        (collar, CLOAK),
        (collar_inside, LINING),
        (far_sleeve, CLOAK),
        (placed(CLAW, 212, 146, 0.98, turn=4), GOLD),
        (robe, ROBE),
        (robe_inside, LINING),
        (belt, GOLD),
        (ellipse(141, 216, 10, 11), GLOW),  # its buckle
        (near_sleeve, CLOAK),
        (placed(FIST, 84, 222, 0.98, turn=8), GOLD),
        (cuff, GOLD),
    )


def sorcerer_head(drawing):
    hair = (
        'M80 112C66 78 80 46 118 42C132 36 150 40 160 48C172 50 184 58 188 70C192 82 188 96 181 106'
        'C174 92 162 84 146 82C130 92 114 92 101 90C97 104 95 116 98 132C89 128 82 122 80 112Z'
    )
    forms(drawing, (EAR, PALE), (FACE, PALE), (hair, HAIR))
    drawing.line('M101 90C100 72 112 58 130 54M146 82C158 76 164 66 164 56', tones(HAIR).line, 3.2)
    eye(drawing, 128, 117, 0.9)
    eye(drawing, 168, 115, 0.86, 0.78)
    near_brow = 'M106 99C120 96 138 102 148 113L146 105C136 93 120 87 106 90Z'
    far_brow = 'M190 95C180 95 166 101 158 111L159 103C166 93 180 86 191 87Z'
    forms(drawing, (near_brow, HAIR), (far_brow, HAIR))
    nose, mouth = 'M156 122L164 135L155 137', 'M130 145C142 154 160 152 173 139'
    drawing.line(nose, tones(PALE).line, 3.2)
    drawing.line(mouth, tones(PALE).line, 4)
    drawing.form(BEARD, HAIR)


# ---------------------------------------------------------------- second form: unleashed, with flames for hair and four hands
WIDE_MOUTH = 'M122 144C138 150 160 148 177 138C178 156 166 172 148 172C134 172 124 160 122 144Z'
FANGS = 'M126 146L134 158L141 149ZM160 146L168 154L173 141Z'


def unleashed_body(drawing):
    # two hands of shadow behind him
    forms(
        drawing,
        ('M84 190C40 180 24 130 30 84L50 78C50 118 70 148 104 158Z', SHADOW),
        (placed(CLAW, 42, 68, turn=-30), SHADOW),
        ('M176 190C222 178 238 128 234 80L212 76C214 116 194 146 160 158Z', SHADOW),
        (placed(CLAW, 220, 62, turn=16), SHADOW),
    )
    collar = (
        'M96 184C70 170 52 146 46 116C68 118 86 126 100 140L172 138C186 124 202 116 222 112'
        'C218 144 200 170 172 186Z'
    )
    robe = (
        'M134 158C168 158 186 178 188 204C198 214 214 220 230 214C224 234 206 244 188 240'
        'C180 250 160 254 146 246C132 256 110 254 98 242C82 250 56 248 42 230C58 232 74 222 82 204'
        'C88 174 106 158 134 158Z'
    )
    chest = 'M112 176C126 190 150 190 166 174C170 196 160 214 142 224C124 214 110 198 112 176Z'
    forms(drawing, (collar, LINING), (robe, ROBE), (chest, GLOW))
    # the essences are his necklace
    shards(
        drawing,
        (
            (101, 207, 0.6, 128),
            (113, 222, 0.6, 146),
            (130, 231, 0.6, 168),
            (149, 231, 0.6, 192),
            (166, 222, 0.6, 214),
            (178, 207, 0.6, 232),
        ),
    )
    near_sleeve = 'M104 164C84 168 68 182 64 202C74 214 90 214 100 206C112 194 116 178 112 166Z'
    far_sleeve = 'M168 166C188 168 204 180 210 196C202 210 186 210 176 204C164 192 160 178 162 168Z'
    forms(
        drawing,
        (placed(CLAW, 66, 206, 0.96, turn=-62), GOLD),
        (near_sleeve, CLOAK),
        (placed(CLAW, 212, 196, 0.96, turn=58), GOLD),
        (far_sleeve, CLOAK),
    )


def unleashed_head(drawing):
    ear = 'M92 108C70 98 54 80 50 58C72 62 94 74 106 90Z'
    face = (
        'M84 112C84 80 104 64 134 64C166 64 186 82 186 112C186 136 178 150 166 160C156 172 148 180 137 182'
        'C124 176 110 166 102 156C92 146 84 132 84 112Z'
    )
    flames = (
        'M78 114C62 92 62 66 76 50C76 60 82 66 90 66C88 44 98 22 118 8C114 26 122 36 132 38'
        'C136 24 150 10 168 8C160 22 162 34 172 40C182 36 190 26 192 14C206 32 206 56 194 72'
        'C196 88 190 102 182 110C174 94 162 86 146 84C130 92 114 92 101 92C97 106 95 120 97 134'
        'C88 130 82 124 78 114Z'
    )
    flames_inside = (
        'M92 94C86 82 88 72 96 64C98 74 106 78 112 74C108 60 112 48 120 42C120 56 130 62 140 58'
        'C142 50 148 44 154 42C154 54 162 60 172 58C178 56 182 52 184 48C186 62 182 74 176 82'
        'C164 74 150 72 138 76C122 82 106 82 92 94Z'
    )
    forms(drawing, (ear, PALE), (face, PALE), (flames, FLAME))
    drawing.mark(flames_inside, '#FFB65C')
    eye(drawing, 127, 118, 0.95, 1, '#F9FFC8', '#FFFFFF')
    eye(drawing, 168, 116, 0.9, 0.78, '#F9FFC8', '#FFFFFF')
    near_brow = 'M104 98C120 96 138 104 149 117L147 107C137 93 120 86 104 88Z'
    far_brow = 'M192 94C180 94 166 102 158 114L159 105C166 92 180 84 193 85Z'
    forms(drawing, (near_brow, FLAME), (far_brow, FLAME))
    nose = 'M156 126L163 136L155 138'
    drawing.line(nose, tones(PALE).line, 3.2)
    drawing.form(WIDE_MOUTH, THROAT)
    drawing.mark(FANGS, '#FFFFFF')


# ---------------------------------------------------------------- third form: the monster that the essences have made of him
def monster_body(drawing):
    tail = 'M84 222C54 240 18 226 12 188C10 172 16 158 28 150C28 168 36 182 52 184C64 184 76 182 88 178Z'
    drawing.form(tail, CLOAK)
    # four essences are the spikes on his back
    shards(drawing, ((44, 168, 1.25, -74), (42, 132, 1.4, -58), (60, 98, 1.5, -40), (90, 72, 1.45, -24)))

    far_arm = 'M178 150C206 146 230 164 234 192C238 212 234 226 228 238L190 238C190 214 184 190 170 176Z'
    far_paw = (
        'M186 232C182 222 192 214 202 214C214 210 232 214 240 224C248 232 250 242 246 249L236 244L232 250'
        'L220 245L214 250L202 245L194 250C188 246 186 240 186 232Z'
    )
    leg = 'M126 206H172C176 218 176 232 172 248H130C122 236 122 220 126 206Z'
    trunk = 'M120 84C168 84 198 116 200 160C202 204 176 234 132 236C84 236 50 210 48 168C48 122 76 84 120 84Z'
    chest = 'M140 166C164 164 186 172 194 184C188 214 166 232 138 232C124 214 124 184 140 166Z'
    heart = 'M150 188L164 182L178 190L174 208L158 216L146 206Z'
    near_arm = (
        'M92 136C62 140 44 168 46 202C46 218 52 230 58 240L100 240C104 220 112 200 120 184'
        'C128 160 116 138 92 136Z'
    )
    near_paw = (
        'M44 234C42 222 54 216 66 216C80 212 98 218 106 226C114 234 114 244 110 250L98 246L92 251L80 246'
        'L72 251L62 246L52 250C46 246 44 240 44 234Z'
    )
    mane = (
        'M84 96C74 112 72 132 80 148L92 142L94 164L108 156L114 178L128 168L140 188L152 172L168 184L174 166'
        'L190 172L192 154L208 152C214 130 212 104 198 88Z'
    )
    forms(
        drawing,
        (far_arm, CLOAK),
        (far_paw, GOLD),
        (leg, CLOAK),
        (trunk, CLOAK),
        (chest, ROBE),
        (heart, GLOW),
        (near_arm, CLOAK),
        (near_paw, GOLD),
        (mane, HAIR),
    )


def monster_head(drawing):
    near_horn = 'M114 70C92 62 80 40 88 14C96 28 112 36 132 40C140 52 136 66 128 74Z'
    far_horn = 'M180 66C206 62 222 42 220 14C210 26 196 32 178 36C168 48 170 60 174 68Z'
    face = (
        'M98 100C98 68 122 50 152 50C186 50 210 70 210 102C214 112 214 126 206 134C196 150 176 158 154 156'
        'C130 156 110 144 106 128C100 120 98 110 98 100Z'
    )
    hair = (
        'M96 104C88 80 98 54 122 46C138 38 168 38 184 46C174 50 168 58 168 68C158 62 148 64 142 72'
        'C128 72 118 80 114 92C110 102 104 108 96 104Z'
    )
    forms(drawing, (near_horn, GOLD), (far_horn, GOLD), (face, PALE), (hair, HAIR))
    eye(drawing, 140, 98, 0.92)
    eye(drawing, 186, 95, 0.88, 0.8)
    near_brow = 'M114 78C132 74 152 84 164 97L161 87C150 72 132 64 115 68Z'
    far_brow = 'M208 74C196 72 182 80 174 92L175 84C182 70 196 62 208 65Z'
    forms(drawing, (near_brow, HAIR), (far_brow, HAIR))
    nose = 'M170 112C174 108 182 108 186 111C184 116 180 119 177 119C174 119 171 116 170 112Z'
    drawing.mark(nose, '#43306E')
    mouth = 'M118 122C140 132 178 132 206 118C208 136 192 150 164 150C138 150 120 138 118 122Z'
    drawing.form(mouth, THROAT)
    fangs = 'M124 125L134 141L144 129ZM154 130L162 139L170 130ZM182 127L192 140L202 121Z'
    drawing.mark(fangs, '#FFFFFF')


# ---------------------------------------------------------------- pictures
def drawn(*parts):
    """these functions on one drawing"""
    drawing = Drawing(HEAVY, FINE)
    for part in parts:
        part(drawing)
    return drawing


def resized(drawing, size, heavy, fine, dx=0, dy=0, mirror=False):
    """the same drawing at another size, with the lines that belong to that size"""
    new = Drawing(heavy, fine)
    for item in drawing.items:
        width = fine if item.kind == 'form' else max(fine, item.width * size)
        path = placed(item.path, dx, dy, -size if mirror else size, size)
        new.items.append(item._replace(path=path, width=width))
    return new


def tile(head):
    """the 50 x 50 picture of a creature: its head fills a light tile with a dark frame"""
    left, upper, right, lower = box([outline for item in head.items for outline in item.path])
    size = min(43 / (right - left), 43 / (lower - upper))
    dx, dy = 25 - (left + right) / 2 * size, 25.5 - (upper + lower) / 2 * size
    svg = document(50, 50, [(0, 0, resized(head, size, 3.4, 1, dx, dy))], INK)
    light = (
        '<radialGradient id="tile" cx=".4" cy=".3" r=".75">'
        '<stop offset="0" stop-color="#F6E9FF"/><stop offset="1" stop-color="#C79DEB"/></radialGradient>\n'
    )
    ground = (
        '<rect width="50" height="50" rx="9" fill="#12263A"/>\n'
        '<rect x="2" y="2" width="46" height="46" rx="7" fill="url(#tile)"/>\n'
        '<rect x="2.75" y="2.75" width="44.5" height="44.5" rx="6.2" fill="none" stroke="#fff"'
        ' stroke-opacity=".55" stroke-width="1.5"/>\n'
    )
    return svg.replace('</defs>\n', light + '</defs>\n' + ground, 1)


if __name__ == '__main__':
    for number, body, head in (
        (1, sorcerer_body, sorcerer_head),
        (2, unleashed_body, unleashed_head),
        (3, monster_body, monster_head),
    ):
        mirrored = resized(drawn(body, head), 1, HEAVY, FINE, 260, 0, mirror=True)
        battle = document(260, 260, [(0, 0, mirrored)], INK, (260, 260))
        write(f'content/tamlings/radivo{number}_back', battle)
        write(f'content/tamlings/radivo{number}_avatar', tile(drawn(head)))

    # for the speech bubble; the middle of his head comes from 134 112 to 100 87
    size = 0.76
    dx, dy = 100 - 134 * size, 87 - 112 * size
    bust = resized(drawn(sorcerer_body, sorcerer_head), size, 6.4, 2.2, dx, dy)
    write('content/npc/Zir', document(200, 145, [(0, 0, bust)], INK))
