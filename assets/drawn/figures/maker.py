"""The avatar maker's large pictures: the waving figure on its stand, its face and hair. Here, too, the program puts the parts
together."""
from body import BLUSH, SKIN, SKIN_INK, bare
from figure import LARGE, Figure
from head import CHIN, JAW, MOUTH, SKULL, Head, hair_colour
from kit import Drawing, document, grey, tones
from overlap import box, polygons
from paths import ellipse, placed
from walking import under


def stand(figure, top='#8CCB5E', side='#B98550'):
    """the round stand below the figure; its lower edge is the picture's lower edge"""
    figure.low.form('M-64 0V27C-64 60.25 64 60.25 64 27V0Z', side)
    figure.low.form(ellipse(0, 0, 64, 25), top)


def body(gender, dress=None):
    """two frames below each other: behind the head, before the head. dress: the function of an outfit; without it, the bare
    figure with its skull"""
    build, frame, (x, y), *_ = LARGE[gender]
    base = Figure(build, 'front', 0, gender)
    bare(base)
    if dress:
        figure = Figure(build, 'front', 0, gender)
        stand(figure)
        dress(figure)
        figure.low.below = [base.low.polygons(), polygons(figure.on_head(SKULL))]
        figure.high.below = [base.low.polygons(), base.high.polygons(), figure.low.polygons()]
    else:
        figure = base
        # stand and skull lie over the body
        stand(figure, grey(250, 232, 206, 200, 92), grey(214, 196, 168, 160, 84))
        Head(figure.low, figure.on_head, build.head).skull(SKIN)
        figure.high.below = [under(figure)]
        # the jaw lies below the near arm
        arm, figure.high.items = figure.high.items, []
        jaw(figure)
        figure.high.items += arm
    width, height = frame
    cells = [(x, y, figure.low), (x, y + height, figure.high)]
    return document(width, 2 * height, cells, None if dress else SKIN_INK, frame)


def jaw(figure):
    """the chin lies over the collar: the lower part of the skull once more, with the same shading"""
    head = Head(figure.high, figure.on_head, figure.build.head)
    head.mark(JAW, (SKIN, box(figure.on_head(SKULL))), shaded=True)
    head.mark(ellipse(-37, 52, 16, 8.5), BLUSH, 0.8)
    figure.high.line(figure.on_head(CHIN), tones(SKIN).line, figure.build.fine)
    head.line(MOUTH, '#60353A', 9)


# ---------------------------------------------------------------- the head
def new_head(gender, cell, colour=None):
    """for one cell of this size. It lies around the middle of the face"""
    large = LARGE[gender]
    build = large.build
    x = large.ground[0] + build.skull[0] - large.face[0] + cell[0] / 2
    y = large.ground[1] + build.skull[1] - large.face[1] + cell[1] / 2
    drawing = Drawing(build.heavy, build.fine)
    return Head(drawing, lambda path: placed(path, x, y, build.head), build.head, colour, large=True)


def nose(gender):
    """all that is left to draw of the head: the rest belongs to the body"""
    width, height = LARGE[gender].face_size
    head = new_head(gender, (width, height))
    head.mark(ellipse(31, 38, 7, 4.5), '#D9B3A6')
    return document(width, height, [(0, 0, head.drawing)])


def faces(gender):
    """eyes open, eyes closed"""
    width, height = LARGE[gender].face_size
    cells = []
    for column, closed in enumerate((False, True)):
        head = new_head(gender, (width, height))
        female = gender == 'female'
        head.face(female, closed, blush=False, mouth=False, tight=female)
        cells.append((column * width, 0, head.drawing))
    return document(2 * width, height, cells, None, (width, height))


def hair(gender, style):
    """two frames side by side: behind everything, over everything"""
    width, height = LARGE[gender].hair_size
    cells = []
    for column, name in enumerate(('behind', 'over')):
        head = new_head(gender, (width, height), hair_colour(style, gender))
        if hasattr(style, name):
            getattr(style, name)(head)
        if name == 'over':
            head.drawing.below = [polygons(head.put(SKULL))]
        cells.append((column * width, 0, head.drawing))
    return document(2 * width, height, cells, None, (width, height))
