"""How much room an outline takes"""
import math, re

# how many numbers follow each letter of path data
NUMBERS = {'M': 2, 'L': 2, 'T': 2, 'H': 1, 'V': 1, 'C': 6, 'S': 4, 'Q': 4, 'A': 7, 'Z': 0}


def steps(path):
    """path data -> its steps: a letter and the numbers after it. 'L1 2 3 4' are two steps"""
    words = re.findall(r'[A-Za-z]|-?(?:\d+\.?\d*|\.\d+)(?:e-?\d+)?', path)
    at, letter = 0, ''
    while at < len(words):
        if words[at].isalpha():
            letter = words[at]
            at += 1
        count = NUMBERS[letter.upper()]
        yield letter, [float(word) for word in words[at : at + count]]
        at += count
        # points that follow a move without a letter are lines
        letter = {'M': 'L', 'm': 'l'}.get(letter, letter)


def reach(start, pull1, pull2, end):
    """the values where a curve begins, ends and turns back, along one axis"""
    turns = [0, 1]
    # The curve turns where a t^2 + b t + c is zero.
    a = -start + 3 * pull1 - 3 * pull2 + end
    b = 2 * (start - 2 * pull1 + pull2)
    c = pull1 - start
    if abs(a) >= 1e-9:
        inside = b * b - 4 * a * c
        if inside >= 0:
            turns += [(-b + math.sqrt(inside)) / (2 * a), (-b - math.sqrt(inside)) / (2 * a)]
    elif abs(b) > 1e-9:
        turns.append(-c / b)
    return [
        (1 - t) ** 3 * start + 3 * (1 - t) ** 2 * t * pull1 + 3 * (1 - t) * t * t * pull2 + t**3 * end
        for t in turns
        if 0 <= t <= 1
    ]


def bbox(path):
    """the box round an outline: left, top, right, bottom. Of an arc (A) only its end counts"""
    xs, ys = [], []
    x, y = 0, 0
    begin = 0, 0
    pull_x, pull_y = 0, 0  # the last point that a curve was pulled towards; S goes on from it
    for letter, numbers in steps(path):
        kind = letter.upper()
        from_x, from_y = (x, y) if letter.islower() else (0, 0)
        if kind == 'Z':
            x, y = begin
            continue
        if kind in 'CSQ':
            curve = [value + (from_y if k % 2 else from_x) for k, value in enumerate(numbers)]
            if kind == 'S':
                curve = [2 * x - pull_x, 2 * y - pull_y] + curve
            if kind == 'Q':
                middle_x, middle_y, end_x, end_y = curve
                curve = [
                    x + (middle_x - x) * 2 / 3,
                    y + (middle_y - y) * 2 / 3,
                    end_x + (middle_x - end_x) * 2 / 3,
                    end_y + (middle_y - end_y) * 2 / 3,
                    end_x,
                    end_y,
                ]
            xs += reach(x, *curve[0::2])
            ys += reach(y, *curve[1::2])
            pull_x, pull_y, x, y = curve[2:]
            continue
        if kind == 'H':
            x = numbers[0] + from_x
        elif kind == 'V':
            y = numbers[0] + from_y
        else:
            x, y = numbers[-2] + from_x, numbers[-1] + from_y
        if kind == 'M':
            begin = x, y
        xs.append(x)
        ys.append(y)
    return min(xs), min(ys), max(xs), max(ys)
