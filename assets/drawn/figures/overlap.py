"""What lies over what. A piece of clothing gets the heavy outline only where it does not lie on the body: these functions
find that part of its outline."""
import math

from paths import as_path, between, straight

STEPS = 12  # a curve is tested at so many places


def point_on(start, piece, t):
    """the point of a curve at t (0 is its start, 1 its end)"""
    handle1, handle2, end = piece
    back = 1 - t
    # how much each of the four points pulls
    a, b, c, d = back * back * back, 3 * back * back * t, 3 * back * t * t, t * t * t
    x = a * start[0] + b * handle1[0] + c * handle2[0] + d * end[0]
    y = a * start[1] + b * handle1[1] + c * handle2[1] + d * end[1]
    return x, y


def cut(start, piece, first, last):
    """the part of a curve from `first` to `last` (0 to 1): its start and its piece"""

    def halves(a, b, c, d, t):
        """both parts of a curve that is cut at t"""
        ab, bc, cd = between(a, b, t), between(b, c, t), between(c, d, t)
        abc, bcd = between(ab, bc, t), between(bc, cd, t)
        middle = between(abc, bcd, t)
        return (a, ab, abc, middle), (middle, bcd, cd, d)

    curve = halves(start, *piece, last)[0]
    if first > 0 and last > 0:
        curve = halves(*curve, first / last)[1]
    return curve[0], curve[1:]


def polygons(path, steps=10):
    """the path as straight lines: for each outline its left, upper, right and lower edge, and its points"""
    found = []
    for _, start, *pieces in as_path(path):
        points = [start]
        for piece in pieces:
            points += [point_on(start, piece, k / steps) for k in range(1, steps + 1)]
            start = piece[2]
        xs, ys = zip(*points)
        found.append((min(xs), min(ys), max(xs), max(ys), points))
    return found


def moved_polygon(polygon, dx, dy):
    left, upper, right, lower, points = polygon
    return left + dx, upper + dy, right + dx, lower + dy, [(x + dx, y + dy) for x, y in points]


def box(path):
    """the left, upper, right and lower edge of a path"""
    lefts, uppers, rights, lowers, _ = zip(*polygons(path, 24))
    return min(lefts), min(uppers), max(rights), max(lowers)


def inside(x, y, shapes):
    """does a point lie in one of these polygons"""
    for left, upper, right, lower, points in shapes:
        if not (left <= x <= right and upper <= y <= lower):
            continue
        # a line from the point to the right crosses the edge an odd number of times
        odd = False
        ax, ay = points[-1]
        for bx, by in points:
            if (ay > y) != (by > y) and x < (bx - ax) * (y - ay) / (by - ay) + ax:
                odd = not odd
            ax, ay = bx, by
        if odd:
            return True
    return False


def visible_parts(start, piece, shapes):
    """the parts of one curve that do not lie on the shapes: a list of (start, piece)"""

    def seen(t):
        return not inside(*point_on(start, piece, t), shapes)

    def edge(shown, hidden):
        """where the curve disappears, between a place that is seen and one that is not"""
        for _ in range(5):
            middle = (shown + hidden) / 2
            if seen(middle):
                shown = middle
            else:
                hidden = middle
        return shown

    # each step is tested in its middle
    states = [seen((k + 0.5) / STEPS) for k in range(STEPS)]
    parts = []
    k = 0
    while k < STEPS:
        if not states[k]:
            k += 1
            continue
        first = edge((k + 0.5) / STEPS, (k - 0.5) / STEPS) if k else 0
        while k < STEPS and states[k]:
            k += 1
        last = edge((k - 0.5) / STEPS, (k + 0.5) / STEPS) if k < STEPS else 1
        if last > first:
            parts.append(cut(start, piece, first, last))
    return parts


def visible(path, shapes):
    """the parts of the path's outlines that do not lie on the shapes (polygons)"""
    found = []
    for closed, start, *pieces in as_path(path):
        first = start
        if closed and math.dist(pieces[-1][2], first) > 0.01:
            pieces.append(straight(pieces[-1][2], first))
        lines = []
        for piece in pieces:
            for part_start, part in visible_parts(start, piece, shapes):
                if lines and math.dist(lines[-1][-1][2], part_start) < 0.02:
                    lines[-1].append(part)  # it goes on
                else:
                    lines.append([False, part_start, part])
            start = piece[2]
        # the last line may run into the first one
        if lines and closed and math.dist(lines[-1][-1][2], lines[0][1]) < 0.02:
            if len(lines) == 1:
                lines[0][0] = True
            else:
                lines[0] = lines.pop() + lines[0][2:]
        found += lines
    return found
