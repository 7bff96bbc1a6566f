"""The sheets of the player's figure that walks through the world. Body and head are sheets of their own, which the program
puts together; so it can change clothes and hair."""
from body import SKIN, SKIN_INK, bare
from figure import HEAD, WORLD, Figure
from head import NAPE, SKULL, Head, hair_colour
from kit import Drawing, document
from overlap import moved_polygon, polygons
from paths import ellipse, placed

COLUMNS = 9  # standing, then eight steps
CELL, GROUND = (72, 72), (36, 47)  # a cell of the body, and where the figure stands in it
SKULL_CELL, HAIR_CELL = (48, 96), (68, 108)
VIEWS = 'front', 'back'


def under(figure):
    """where clothes will lie below the near arm"""
    low, figure.low = figure.low, Drawing()
    figure.trunk(SKIN, hem=90, grow=-0.4)
    clothes, figure.low = figure.low, low
    return clothes.polygons()


def body(gender, dress=None):
    """9 columns by 4 rows: front, back, then for both what lies over the head. dress: the function of an outfit; without it,
    the bare body"""
    cells = []
    for row, view in enumerate(VIEWS):
        for column in range(COLUMNS):
            figure = base = Figure(WORLD, view, column, gender)
            bare(base)
            if dress:
                figure = Figure(WORLD, view, column, gender)
                dress(figure)
                figure.low.below = [base.low.polygons()]
                figure.high.below = [base.low.polygons(), base.high.polygons(), figure.low.polygons()]
            else:
                figure.high.below = [under(figure)]
            if view == 'back':
                figure.low.below.append(polygons(figure.on_head(NAPE)))
            x, y = column * CELL[0] + GROUND[0], row * CELL[1] + GROUND[1]
            cells += [(x, y, figure.low), (x, y + 2 * CELL[1], figure.high)]
    return document(COLUMNS * CELL[0], 4 * CELL[1], cells, None if dress else SKIN_INK, CELL)


def shadow():
    """9 columns by 2 rows of 67 pixels; the ground lies at 45 in the first row, at 43 in the second"""
    cells = []
    for row in range(2):
        for column in range(COLUMNS):
            in_the_air = column in (3, 7)
            if column == 0:
                rx = 17
            else:
                rx = 15.5 if in_the_air else 18.5
            drawing = Drawing()
            spot = ellipse(GROUND[0] + 4, 45 - 2 * row + 0.5, rx, rx * 0.4)
            drawing.mark(spot, '#1C4440', 0.24 if in_the_air else 0.3)
            cells.append((column * CELL[0], row * 67, drawing))
    return document(COLUMNS * CELL[0], 134, cells)


# ---------------------------------------------------------------- the head
def head_at(gender, view, cell):
    """what brings head units into a cell of this size, so that the program puts the head on the neck"""
    across, down = HEAD[gender, view]
    x = cell[0] / 2 + WORLD.skull[0] - across[0]
    y = cell[1] / 2 + WORLD.skull[1] - down[0] + GROUND[1] - CELL[1] / 2
    return lambda path: placed(path, x, y, WORLD.head)


def skulls(gender):
    """front, back"""
    width, height = SKULL_CELL
    cells = []
    for row, view in enumerate(VIEWS):
        put = head_at(gender, view, SKULL_CELL)
        drawing = Drawing(WORLD.heavy, WORLD.fine)
        Head(drawing, put, WORLD.head).skull(SKIN, view == 'front')
        if view == 'front':  # the chin lies on the chest: no heavy line there
            drawing.below = [polygons(put('M-46 80C-36 150 48 150 58 80Z'))]
        cells.append((0, row * height, drawing))
    return document(width, 2 * height, cells, SKIN_INK, SKULL_CELL)


def faces(gender):
    """eyes open, eyes closed"""
    width, height = SKULL_CELL
    cells = []
    for column, closed in enumerate((False, True)):
        drawing = Drawing(WORLD.heavy, WORLD.fine)
        Head(drawing, head_at(gender, 'front', SKULL_CELL), WORLD.head).face(gender == 'female', closed)
        cells.append((column * width, 0, drawing))
    return document(2 * width, height, cells, None, SKULL_CELL)


def hair(gender, style):
    """from the front: behind the body, over all; below that from the back: over all, behind the body"""
    width, height = HAIR_CELL
    cells = []
    for name, view, column, row in (
        ('behind', 'front', 0, 0),
        ('over', 'front', 1, 0),
        ('back_behind', 'back', 1, 1),
        ('back_over', 'back', 0, 1),
    ):
        put = head_at(gender, view, HAIR_CELL)
        drawing = Drawing(WORLD.heavy, WORLD.fine)
        if hasattr(style, name):
            getattr(style, name)(Head(drawing, put, WORLD.head, hair_colour(style, gender)))
        if name.endswith('over'):
            figure = Figure(WORLD, view, 0, gender)
            bare(figure)
            x, y = put('M0 0')[0][1]
            dx, dy = x - WORLD.skull[0], y - WORLD.skull[1]
            trunk = [moved_polygon(polygon, dx, dy) for polygon in figure.low.polygons()]
            drawing.below = [polygons(put(SKULL if view == 'front' else NAPE)), trunk]
        cells.append((column * width, row * height, drawing))
    return document(2 * width, 2 * height, cells, None, HAIR_CELL)
