"""Zir's end: what is left of him, the darkness that leaves him, and his great shadow.   usage: zir_end.py
They are shown on the enemy's side as they are, so he looks to the left there."""
from kit import Drawing, document, tones
from paths import ellipse, placed
from sheets import write
from zir import BEARD, CLOAK, EAR, FACE, FANGS, FINE, FIST, GOLD, HAIR, HEAVY, INK, LINING, PALE, ROBE, SHARDS
from zir import THROAT, WIDE_MOUTH, drawn, forms, resized, unleashed_body, unleashed_head


def fallen_body(drawing):
    """limp in the air, robbed of the essences"""
    collar = (
        'M70 166C44 150 26 126 22 100C46 98 70 106 88 122L152 130C168 118 186 112 206 114'
        'C200 140 182 162 150 172Z'
    )
    collar_inside = (
        'M78 158C58 144 44 128 38 112C56 112 74 120 90 134L148 140C162 130 174 126 188 126'
        'C180 144 164 156 144 162Z'
    )
    far_sleeve = 'M146 160C164 162 180 172 186 190C190 204 190 216 186 224L166 220C164 204 156 192 144 188Z'
    robe = (
        'M112 150C138 150 152 168 156 192C164 210 168 228 182 240C170 244 158 238 150 230'
        'C144 242 132 250 122 244C108 252 96 246 90 234C78 242 66 240 56 232C68 222 74 206 76 190'
        'C78 166 92 150 112 150Z'
    )
    robe_inside = 'M116 154C128 176 132 206 128 244C120 248 112 248 104 243C110 214 110 182 104 154Z'
    belt = 'M74 192C100 204 132 204 158 192L161 204C132 217 98 217 71 205Z'
    near_sleeve = (
        'M84 154C62 160 50 180 50 204C50 216 54 226 58 232L80 228C82 212 90 196 98 186C102 172 96 158 84 154Z'
    )
    forms(
        drawing,
        (collar, CLOAK),
        (collar_inside, LINING),
        (far_sleeve, CLOAK),
        (placed(FIST, 175, 232, 0.8, turn=-14), GOLD),
        (robe, ROBE),
        (robe_inside, LINING),
        (belt, GOLD),
        (ellipse(115, 208, 9, 10), '#7E8796'),  # its buckle does not glow any more
        (near_sleeve, CLOAK),
        (placed(FIST, 68, 240, 0.8, turn=10), GOLD),
    )


def fallen_head(drawing):
    def bowed(path):
        """the head hangs forward"""
        return placed(placed(path, -134, -118), 118, 104, turn=14)

    hair = (
        'M80 112C66 78 80 46 118 42C132 36 150 40 160 48C172 50 184 58 188 70C196 86 194 108 186 122'
        'C180 112 178 100 170 92C162 100 156 104 146 104C146 96 142 90 136 88C128 92 112 94 101 90'
        'C97 104 95 116 98 132C89 128 82 122 80 112Z'
    )
    lids = 'M114 118C120 128 134 128 142 118M158 116C164 125 174 125 180 116'
    brow = 'M112 102C120 98 132 100 140 106'
    nose_and_mouth = 'M152 124L159 135L151 137M138 149C146 144 156 143 164 146'
    forms(drawing, (bowed(EAR), PALE), (bowed(FACE), PALE), (bowed(hair), HAIR))
    drawing.line(bowed(lids), '#24123F', 4.6)
    drawing.line(bowed(brow), tones(PALE).line, 4)
    drawing.line(bowed(nose_and_mouth), tones(PALE).line, 3.6)
    drawing.form(bowed(BEARD), HAIR)


def darkness():
    """three flames with eyes that leave him: flat colours, no lines"""
    left = (
        'M86 272C40 266 4 236 6 194C8 172 18 160 8 138C4 120 10 104 22 94C22 112 32 116 36 128'
        'C42 112 54 108 58 92C74 116 66 138 72 160C84 196 104 240 86 272Z'
    )
    right = (
        'M164 272C146 240 166 196 178 160C184 138 176 116 192 92C196 108 208 112 214 128'
        'C218 112 228 112 228 94C240 104 246 120 242 138C232 160 242 172 244 194C246 236 210 266 164 272Z'
    )
    middle = (
        'M66 262C34 206 66 160 50 108C40 68 56 30 84 10C80 40 96 52 104 74C112 50 138 46 148 8'
        'C158 38 150 52 156 72C166 62 178 58 182 34C204 66 200 96 194 122C184 166 214 212 182 262Z'
    )
    drawing = Drawing()
    # x y: the point towards which the inner colours get smaller
    for path, x, y in ((left, 42, 220), (right, 208, 220), (middle, 122, 236)):
        for size, colour in ((1, '#2B1450'), (0.78, '#4A2487'), (0.52, '#7A42C2')):
            drawing.mark(placed(path, x - x * size, y - y * size, size), colour)
    left_eye, right_eye = 'M-10-5L10 3C8 10-8 9-10-5Z', 'M10-5L-10 3C-8 10 8 9 10-5Z'
    for x, y, apart, size in ((127, 96, 19, 1.1), (41, 148, 11, 0.7), (209, 148, 11, 0.7)):
        drawing.mark(placed(left_eye, x - apart, y, size), '#E9FF7A')
        drawing.mark(placed(right_eye, x + apart, y, size), '#E9FF7A')
    return drawing


def great_shadow():
    """looms above him: his second form, flat and dark; shown almost transparent"""
    drawing = Drawing()
    for item in drawn(unleashed_body, unleashed_head).items:
        if item.kind == 'form' and item.paint != THROAT and item.paint not in SHARDS:
            drawing.mark(item.path, '#1F0D3E')
    near_eye = 'M108 104C124 104 140 112 149 124C142 140 112 138 108 104Z'
    far_eye = 'M190 101C178 102 165 110 158 121C164 137 188 132 190 101Z'
    for path in (near_eye, far_eye, WIDE_MOUTH):
        drawing.mark(path, '#FFFFFF')
    drawing.mark(FANGS, '#1F0D3E')
    return drawing


if __name__ == '__main__':
    body = resized(drawn(fallen_body, fallen_head), 1, HEAVY, FINE, 224, -12, mirror=True)
    write('content/effects/action_zir3_exit/ZirBody', document(220, 290, [(0, 0, body)], INK, (220, 290)))
    # the same in his chamber, after the fight
    write('content/tamlings/radivo4_back', document(260, 260, [(25, -5, body)], INK, (260, 260)))
    write(
        'content/effects/action_zir3_exit/ZirShadows',
        document(250, 290, [(0, 0, darkness())], None, (250, 290)),
    )
    shadow = resized(great_shadow(), 1.175, 0, 0, 311, 0, mirror=True)
    write(
        'content/effects/action_zir2_enter/ZirShadow',
        document(316, 306, [(0, 0, shadow)], None, (316, 306)),
    )
