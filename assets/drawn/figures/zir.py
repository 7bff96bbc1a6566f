"""Zir, the last enemy: three battle forms and the pictures of his end.   usage: zir.py"""
import math

from kit import Drawing, affine, box, document, ellipse, tones
from sheets import write

INK = '#1F1238'
CLOAK, LINING, ROBE, GOLD = '#5B3FA0', '#D2406F', '#3A2C6E', '#F5C03C'
PALE = ('#F4ECFF', '#D8C8F0', '#B39ED6', '#A38DCB', '#43306E')
HAIR = ('#FFFFFF', '#EDE6F7', '#C3B4DE', '#B4A3D4', '#4A3A78')
# fire, lightning, nature, wind, water, earth
SHARDS = ('#F6683A', '#FFD234', '#7FC944', '#A6EBDB', '#3AA5EE', '#B98550')
GLOW = ('#F9FFC8', '#D6F24A', '#A9C92E', '#9ABB28', '#4C5A1A')


def eye(drawing, x, y, k=1, iris='#D6F24A', light='#F9FFC8', sx=1):
    at = lambda p: affine(p, x, y, k * sx, k)
    drawing.mark(at(ellipse(0, 0, 14, 18)), '=#24123F')
    drawing.mark(at(ellipse(0, 5, 10.5, 11.5)), '=' + iris)
    drawing.mark(at(ellipse(0, 9.5, 7.5, 6)), '=' + light)
    drawing.mark(at(ellipse(0, 1, 4.6, 11)), '=#24123F')
    drawing.mark(at(ellipse(-4, -7.5, 5.2, 6)), '=#FFFFFF')
    drawing.mark(at(ellipse(5, 8.5, 2.6)), '=#FFFFFF')


CRYSTAL = 'M-8 6L-9-10L-1-25L8-12L7 6L-1 14Z'


def shards(drawing, places):
    for (x, y, k, turn), colour in zip(places, SHARDS):
        if not k:
            continue
        drawing.form(affine(CRYSTAL, x, y, k, turn=turn), colour)
        drawing.line(affine('M-3-14L-4 0', x, y, k, turn=turn), '#FFFFFF', 2.6)


CLAW = (
    'M-15 8C-21-1-19-11-13-17L-17-32C-10-31-5-26-2-20L2-40C9-35 12-27 11-18L24-31C26-22 23-13 17-7L29-6C25 3 18 9 11 13'
    'C2 18-9 16-15 8Z'
)
FIST = (
    'M-15-8C-9-16 9-17 16-9C21-2 20 8 16 14L13 27C8 24 6 20 5 16L-1 30C-5 26-7 21-7 16L-15 25C-18 18-18 10-18 4'
    'C-18-1-17-5-15-8Z'
)


def halo(drawing, x, y, r, size=0.8, angles=(-150, -126, -102, -78, -54, -30)):
    """the six stolen essences circle his head"""
    shards(
        drawing,
        [
            (x + r * math.cos(math.radians(a)), y + r * math.sin(math.radians(a)), size, a + 90)
            for a in angles
        ],
    )


def first():
    """the sorcerer"""
    drawing = Drawing(10, 3.2)
    halo(drawing, 132, 123, 100, 0.82, (-156, -132, -108, -76, -50, -26))
    # collar
    drawing.form(
        'M92 182C56 160 32 124 30 86C52 92 74 104 92 122L178 122C196 104 214 94 236 88C236 128 212 162 176 184Z',
        CLOAK,
    )
    drawing.form(
        'M98 172C74 152 52 126 47 104C66 110 84 120 98 136L176 136C190 122 204 112 220 106'
        'C216 132 196 156 172 174Z',
        LINING,
    )
    # far sleeve
    drawing.form('M164 166C184 164 196 156 202 144C218 142 232 154 232 168C224 190 198 204 168 202Z', CLOAK)
    drawing.form(affine(CLAW, 212, 146, 0.98, turn=4), GOLD)
    drawing.form(
        'M132 156C164 156 180 178 184 206C190 224 198 236 210 244C196 250 182 246 170 240C160 249 146 253 134 246'
        'C122 253 104 251 94 242C82 248 66 249 52 243C68 233 80 220 84 204C88 174 104 156 132 156Z',
        ROBE,
    )
    drawing.form('M138 160C150 182 156 212 156 247C146 251 138 250 128 246C132 218 132 186 124 160Z', LINING)
    drawing.form('M86 200C116 212 154 212 184 198L187 212C154 226 114 226 83 213Z', GOLD)
    drawing.form(ellipse(141, 216, 10, 11), GLOW)
    # near sleeve
    drawing.form('M98 160C70 166 56 190 58 222C72 234 96 232 110 222C118 198 118 176 110 162Z', CLOAK)
    drawing.form(affine(FIST, 84, 222, 0.98, turn=8), GOLD)
    drawing.form('M58 212C74 224 94 224 112 214L110 226C94 234 72 234 57 224Z', GOLD)
    drawing.head = len(drawing.items)
    # ear
    drawing.form('M92 106C74 98 58 82 52 62C72 62 94 72 106 88Z', PALE)
    drawing.form(
        'M84 110C84 78 104 62 134 62C166 62 186 80 186 110C186 132 176 144 164 154C156 166 148 176 137 178'
        'C124 170 112 162 104 152C92 142 84 130 84 110Z',
        PALE,
    )
    drawing.form(
        'M80 112C66 78 80 46 118 42C132 36 150 40 160 48C172 50 184 58 188 70C192 82 188 96 181 106'
        'C174 92 162 84 146 82C130 92 114 92 101 90C97 104 95 116 98 132C89 128 82 122 80 112Z',
        HAIR,
    )
    drawing.line('M101 90C100 72 112 58 130 54M146 82C158 76 164 66 164 56', tones(HAIR)[4], 3.2)
    eye(drawing, 128, 117, 0.9)
    eye(drawing, 168, 115, 0.86, sx=0.78)
    drawing.form('M106 99C120 96 138 102 148 113L146 105C136 93 120 87 106 90Z', HAIR)
    drawing.form('M190 95C180 95 166 101 158 111L159 103C166 93 180 86 191 87Z', HAIR)
    drawing.line('M156 122L164 135L155 137', tones(PALE)[4], 3.2)
    drawing.line('M130 145C142 154 160 152 173 139', tones(PALE)[4], 4)
    drawing.form('M136 164C144 167 152 165 159 160C158 178 152 192 146 201C140 191 135 178 136 164Z', HAIR)
    return drawing


def second():
    """unleashed: flames for hair, four hands of shadow"""
    drawing = Drawing(10, 3.2)
    shadow = '#4A2F8C'
    # hands of shadow behind him
    for x, y, k, t, arm in (
        (42, 68, 1, -30, 'M84 190C40 180 24 130 30 84L50 78C50 118 70 148 104 158Z'),
        (220, 62, 1, 16, 'M176 190C222 178 238 128 234 80L212 76C214 116 194 146 160 158Z'),
    ):
        drawing.form(arm, shadow)
        drawing.form(affine(CLAW, x, y, k, turn=t), shadow)
    drawing.form(
        'M96 184C70 170 52 146 46 116C68 118 86 126 100 140L172 138C186 124 202 116 222 112'
        'C218 144 200 170 172 186Z',
        LINING,
    )
    drawing.form(
        'M134 158C168 158 186 178 188 204C198 214 214 220 230 214C224 234 206 244 188 240C180 250 160 254 146 246'
        'C132 256 110 254 98 242C82 250 56 248 42 230C58 232 74 222 82 204C88 174 106 158 134 158Z',
        ROBE,
    )
    drawing.form('M112 176C126 190 150 190 166 174C170 196 160 214 142 224C124 214 110 198 112 176Z', GLOW)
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
    drawing.form(affine(CLAW, 66, 206, 0.96, turn=-62), GOLD)
    drawing.form('M104 164C84 168 68 182 64 202C74 214 90 214 100 206C112 194 116 178 112 166Z', CLOAK)
    drawing.form(affine(CLAW, 212, 196, 0.96, turn=58), GOLD)
    drawing.form('M168 166C188 168 204 180 210 196C202 210 186 210 176 204C164 192 160 178 162 168Z', CLOAK)
    drawing.head = len(drawing.items)
    drawing.form('M92 108C70 98 54 80 50 58C72 62 94 74 106 90Z', PALE)
    drawing.form(
        'M84 112C84 80 104 64 134 64C166 64 186 82 186 112C186 136 178 150 166 160C156 172 148 180 137 182'
        'C124 176 110 166 102 156C92 146 84 132 84 112Z',
        PALE,
    )
    drawing.form(
        'M78 114C62 92 62 66 76 50C76 60 82 66 90 66C88 44 98 22 118 8C114 26 122 36 132 38C136 24 150 10 168 8'
        'C160 22 162 34 172 40C182 36 190 26 192 14C206 32 206 56 194 72C196 88 190 102 182 110C174 94 162 86 146 84'
        'C130 92 114 92 101 92C97 106 95 120 97 134C88 130 82 124 78 114Z',
        '#E2447A',
    )
    drawing.mark(
        'M92 94C86 82 88 72 96 64C98 74 106 78 112 74C108 60 112 48 120 42C120 56 130 62 140 58'
        'C142 50 148 44 154 42C154 54 162 60 172 58C178 56 182 52 184 48C186 62 182 74 176 82C164 74 150 72 138 76'
        'C122 82 106 82 92 94Z',
        '=#FFB65C',
    )
    eye(drawing, 127, 118, 0.95, '#F9FFC8', '#FFFFFF')
    eye(drawing, 168, 116, 0.9, '#F9FFC8', '#FFFFFF', sx=0.78)
    drawing.form('M104 98C120 96 138 104 149 117L147 107C137 93 120 86 104 88Z', '#E2447A')
    drawing.form('M192 94C180 94 166 102 158 114L159 105C166 92 180 84 193 85Z', '#E2447A')
    drawing.line('M156 126L163 136L155 138', tones(PALE)[4], 3.2)
    drawing.form(
        'M122 144C138 150 160 148 177 138C178 156 166 172 148 172C134 172 124 160 122 144Z', '#6A1F4A'
    )
    drawing.mark('M126 146L134 158L141 149ZM160 146L168 154L173 141Z', '=#FFFFFF')
    return drawing


def third():
    """the monster that the stolen essences have made of him"""
    drawing = Drawing(10, 3.2)
    # tail
    drawing.form(
        'M84 222C54 240 18 226 12 188C10 172 16 158 28 150C28 168 36 182 52 184C64 184 76 182 88 178Z', CLOAK
    )
    shards(
        drawing,
        (
            (44, 168, 1.25, -74),
            (42, 132, 1.4, -58),
            (60, 98, 1.5, -40),
            (90, 72, 1.45, -24),
            (0, 0, 0, 0),
            (0, 0, 0, 0),
        ),
    )
    # far arm
    drawing.form(
        'M178 150C206 146 230 164 234 192C238 212 234 226 228 238L190 238C190 214 184 190 170 176Z', CLOAK
    )
    drawing.form(
        'M186 232C182 222 192 214 202 214C214 210 232 214 240 224'
        'C248 232 250 242 246 249L236 244L232 250L220 245L214 250L202 245L194 250C188 246 186 240 186 232Z',
        GOLD,
    )
    drawing.form('M126 206H172C176 218 176 232 172 248H130C122 236 122 220 126 206Z', CLOAK)
    # trunk
    drawing.form(
        'M120 84C168 84 198 116 200 160C202 204 176 234 132 236C84 236 50 210 48 168C48 122 76 84 120 84Z',
        CLOAK,
    )
    drawing.form('M140 166C164 164 186 172 194 184C188 214 166 232 138 232C124 214 124 184 140 166Z', ROBE)
    drawing.form('M150 188L164 182L178 190L174 208L158 216L146 206Z', GLOW)
    # near arm
    drawing.form(
        'M92 136C62 140 44 168 46 202C46 218 52 230 58 240L100 240C104 220 112 200 120 184'
        'C128 160 116 138 92 136Z',
        CLOAK,
    )
    drawing.form(
        'M44 234C42 222 54 216 66 216C80 212 98 218 106 226'
        'C114 234 114 244 110 250L98 246L92 251L80 246L72 251L62 246L52 250C46 246 44 240 44 234Z',
        GOLD,
    )
    # mane, horns, head
    drawing.form(
        'M84 96C74 112 72 132 80 148L92 142L94 164L108 156L114 178L128 168L140 188L152 172L168 184L174 166L190 172'
        'L192 154L208 152C214 130 212 104 198 88Z',
        HAIR,
    )
    drawing.head = len(drawing.items)
    drawing.form('M114 70C92 62 80 40 88 14C96 28 112 36 132 40C140 52 136 66 128 74Z', GOLD)
    drawing.form('M180 66C206 62 222 42 220 14C210 26 196 32 178 36C168 48 170 60 174 68Z', GOLD)
    drawing.form(
        'M98 100C98 68 122 50 152 50C186 50 210 70 210 102C214 112 214 126 206 134C196 150 176 158 154 156'
        'C130 156 110 144 106 128C100 120 98 110 98 100Z',
        PALE,
    )
    drawing.form(
        'M96 104C88 80 98 54 122 46C138 38 168 38 184 46C174 50 168 58 168 68C158 62 148 64 142 72'
        'C128 72 118 80 114 92C110 102 104 108 96 104Z',
        HAIR,
    )
    eye(drawing, 140, 98, 0.92)
    eye(drawing, 186, 95, 0.88, sx=0.8)
    drawing.form('M114 78C132 74 152 84 164 97L161 87C150 72 132 64 115 68Z', HAIR)
    drawing.form('M208 74C196 72 182 80 174 92L175 84C182 70 196 62 208 65Z', HAIR)
    drawing.mark(
        'M170 112C174 108 182 108 186 111C184 116 180 119 177 119C174 119 171 116 170 112Z', '=#43306E'
    )
    drawing.form(
        'M118 122C140 132 178 132 206 118C208 136 192 150 164 150C138 150 120 138 118 122Z', '#6A1F4A'
    )
    drawing.mark('M124 125L134 141L144 129ZM154 130L162 139L170 130ZM182 127L192 140L202 121Z', '=#FFFFFF')
    return drawing


def fallen():
    """what is left of him: limp in the air, robbed of the essences"""
    drawing = Drawing(10, 3.2)
    drawing.form(
        'M70 166C44 150 26 126 22 100C46 98 70 106 88 122L152 130C168 118 186 112 206 114'
        'C200 140 182 162 150 172Z',
        CLOAK,
    )
    drawing.form(
        'M78 158C58 144 44 128 38 112C56 112 74 120 90 134L148 140C162 130 174 126 188 126'
        'C180 144 164 156 144 162Z',
        LINING,
    )
    drawing.form(
        'M146 160C164 162 180 172 186 190C190 204 190 216 186 224L166 220C164 204 156 192 144 188Z', CLOAK
    )
    drawing.form(affine(FIST, 175, 232, 0.8, turn=-14), GOLD)
    drawing.form(
        'M112 150C138 150 152 168 156 192C164 210 168 228 182 240C170 244 158 238 150 230C144 242 132 250 122 244'
        'C108 252 96 246 90 234C78 242 66 240 56 232C68 222 74 206 76 190C78 166 92 150 112 150Z',
        ROBE,
    )
    drawing.form('M116 154C128 176 132 206 128 244C120 248 112 248 104 243C110 214 110 182 104 154Z', LINING)
    drawing.form('M74 192C100 204 132 204 158 192L161 204C132 217 98 217 71 205Z', GOLD)
    drawing.form(ellipse(115, 208, 9, 10), '#7E8796')
    drawing.form(
        'M84 154C62 160 50 180 50 204C50 216 54 226 58 232L80 228C82 212 90 196 98 186C102 172 96 158 84 154Z',
        CLOAK,
    )
    drawing.form(affine(FIST, 68, 240, 0.8, turn=10), GOLD)
    turn = lambda p: affine(affine(p, -134, -118), 118, 104, 1, turn=14)  # the head hangs forward
    form = lambda p, c: drawing.form(turn(p), c)
    form('M92 106C74 98 58 82 52 62C72 62 94 72 106 88Z', PALE)
    form(
        'M84 110C84 78 104 62 134 62C166 62 186 80 186 110C186 132 176 144 164 154C156 166 148 176 137 178'
        'C124 170 112 162 104 152C92 142 84 130 84 110Z',
        PALE,
    )
    form(
        'M80 112C66 78 80 46 118 42C132 36 150 40 160 48C172 50 184 58 188 70C196 86 194 108 186 122C180 112 178 100 170 92'
        'C162 100 156 104 146 104C146 96 142 90 136 88C128 92 112 94 101 90C97 104 95 116 98 132C89 128 82 122 80 112Z',
        HAIR,
    )
    drawing.line(turn('M114 118C120 128 134 128 142 118M158 116C164 125 174 125 180 116'), '#24123F', 4.6)
    drawing.line(turn('M112 102C120 98 132 100 140 106'), tones(PALE)[4], 4)
    drawing.line(turn('M152 124L159 135L151 137M138 149C146 144 156 143 164 146'), tones(PALE)[4], 3.6)
    form('M136 164C144 167 152 165 159 160C158 178 152 192 146 201C140 191 135 178 136 164Z', HAIR)
    return drawing


def shadows():
    """the darkness that leaves him: flat colours, no lines"""
    drawing = Drawing()
    wisps = (
        (
            'M86 272C40 266 4 236 6 194C8 172 18 160 8 138C4 120 10 104 22 94C22 112 32 116 36 128C42 112 54 108 58 92'
            'C74 116 66 138 72 160C84 196 104 240 86 272Z',
            42,
            190,
        ),
        (
            'M164 272C146 240 166 196 178 160C184 138 176 116 192 92C196 108 208 112 214 128C218 112 228 112 228 94'
            'C240 104 246 120 242 138C232 160 242 172 244 194C246 236 210 266 164 272Z',
            208,
            190,
        ),
        (
            'M66 262C34 206 66 160 50 108C40 68 56 30 84 10C80 40 96 52 104 74C112 50 138 46 148 8C158 38 150 52 156 72'
            'C166 62 178 58 182 34C204 66 200 96 194 122C184 166 214 212 182 262Z',
            122,
            206,
        ),
    )
    for path, x, y in wisps:
        for k, colour in ((1, '#2B1450'), (0.78, '#4A2487'), (0.52, '#7A42C2')):
            drawing.mark(affine(path, x - x * k, y + 30 - (y + 30) * k, k), '=' + colour)
    for x, y, k in (
        (108, 96, 1.1),
        (146, 96, 1.1),
        (30, 148, 0.7),
        (52, 148, 0.7),
        (198, 148, 0.7),
        (220, 148, 0.7),
    ):
        drawing.mark(
            affine(
                'M-10-5L10 3C8 10-8 9-10-5Z' if x in (108, 30, 198) else 'M10-5L-10 3C-8 10 8 9 10-5Z',
                x,
                y,
                k,
            ),
            '=#E9FF7A',
        )
    return drawing


def looming():
    """the great shadow above him: his second form, flat and dark; shown almost transparent"""
    drawing = Drawing()
    for kind, path, paint, *_ in second().items:
        if kind == 'form' and paint != '#6A1F4A' and paint not in SHARDS:
            drawing.mark(path, '=#1F0D3E')
    for p in (
        'M108 104C124 104 140 112 149 124C142 140 112 138 108 104Z',
        'M190 101C178 102 165 110 158 121C164 137 188 132 190 101Z',
    ):
        drawing.mark(p, '=#FFFFFF')
    drawing.mark(
        'M122 144C138 150 160 148 177 138C178 156 166 172 148 172C134 172 124 160 122 144Z', '=#FFFFFF'
    )
    drawing.mark('M126 146L134 158L141 149ZM160 146L168 154L173 141Z', '=#1F0D3E')
    return drawing


def resized(drawing, k, heavy, fine, dx=0, dy=0, mirror=False):
    """the same drawing at another size, with the lines that belong to that size"""
    new = Drawing(heavy, fine)
    for kind, path, paint, w, h in drawing.items:
        path = affine(path, dx, dy, -k if mirror else k, k)
        new.items.append(
            (kind, path, paint, w if kind == 'mark' else fine if kind == 'form' else max(fine, w * k), h)
        )
    return new


def tile(name, drawing):
    """the 50 x 50 picture of a creature: the head fills the tile"""
    drawing.items = drawing.items[drawing.head :]
    x0, y0, x1, y1 = box([sub for _, path, *_ in drawing.items for sub in path])
    k = min(43 / (x1 - x0), 43 / (y1 - y0))
    head = resized(drawing, k, 3.4, 1, 25 - (x0 + x1) / 2 * k, 25.5 - (y0 + y1) / 2 * k)
    svg = document(50, 50, [(0, 0, head)], INK)
    defs, body = svg.index('</defs>'), svg.index('<g stroke-linejoin')
    write(
        f'content/tamlings/{name}',
        svg[:defs] + '<radialGradient id="tile" cx=".4" cy=".3" r=".75">'
        '<stop offset="0" stop-color="#F6E9FF"/><stop offset="1" stop-color="#C79DEB"/></radialGradient>\n</defs>\n'
        '<rect'
        ' width="50" height="50" rx="9" fill="#12263A"/>\n<rect x="2" y="2" width="46" height="46" rx="7"'
        ' fill="url(#tile)"/>\n'
        '<rect x="2.75" y="2.75" width="44.5" height="44.5" rx="6.2" fill="none" stroke="#fff"'
        ' stroke-opacity=".55" stroke-width="1.5"/>\n' + svg[body:],
    )


if __name__ == '__main__':
    for n, draw in enumerate((first, second, third), 1):  # looks to the left, as every creature on the server
        d = draw()
        write(
            f'content/tamlings/radivo{n}_back',
            document(260, 260, [(0, 0, resized(d, 1, 10, 3.2, 260, 0, mirror=True))], INK, (260, 260)),
        )
        tile(f'radivo{n}_avatar', d)
    write(
        'content/npc/Zir',
        document(
            200, 145, [(0, 0, resized(first(), 0.76, 6.4, 2.2, 100 - 134 * 0.76, 87 - 112 * 0.76))], INK
        ),
    )
    # these three are shown on the enemy's side as they are: he looks to the left there
    write(
        'content/effects/action_zir3_exit/ZirBody',
        document(220, 290, [(0, 0, resized(fallen(), 1, 10, 3.2, 224, -12, mirror=True))], INK, (220, 290)),
    )
    write(
        'content/effects/action_zir3_exit/ZirShadows',
        document(250, 290, [(0, 0, shadows())], None, (250, 290)),
    )
    write(
        'content/effects/action_zir2_enter/ZirShadow',
        document(316, 306, [(0, 0, resized(looming(), 1.175, 0, 0, 311, 0, mirror=True))], None, (316, 306)),
    )
