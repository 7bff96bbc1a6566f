"""Reads the text files that describe drawings, and names the line when one has a mistake"""
import os, re


class Line(str):
    """a line of a text file"""

    place = ''  # its file and number


def read(path):
    """the lines of a text file, without remarks and empty ones"""
    lines = []
    for number, text in enumerate(open(path, encoding='utf-8'), 1):
        line = Line(re.sub(r'(^|\s+)#(\s.*)?$', '', text).strip())
        line.place = f'{os.path.relpath(path)}:{number}'
        if line:
            lines.append(line)
    return lines


def blocks(path):
    """what a text file describes, each beginning with a line "== NAME": the rest of that line, and the lines after it"""
    lines = read(path)
    heads = [number for number, line in enumerate(lines) if line.startswith('== ')]
    ends = [*heads[1:], len(lines)]
    for head, end in zip(heads, ends):
        each.line = lines[head]
        yield lines[head][3:], lines[head + 1 : end]


def each(lines):
    """goes through lines that are drawn, so that stop() can name the one with a mistake"""
    for line in lines:
        each.line = line
        yield line


def stop(why):
    """ends the program with the line that was drawn last"""
    kind = type(why).__name__
    raise SystemExit(f'{each.line.place}: this line cannot be drawn: {each.line}\n  {kind}: {why}')


def unknown(paint, lines):
    """for a paint that is described nowhere"""
    each.line = next(line for line in lines if re.search(rf'\b{paint}\b', line))
    raise LookupError(f'there is no paint "{paint}"')
