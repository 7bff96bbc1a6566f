"""Fails when a file includes one of a higher level or folder. The table in README.md lists the levels from the lowest to the highest,
and the folders of tamlings/ from the highest to the lowest."""
import pathlib, re, sys

SRC = pathlib.Path(__file__).parent
LOWEST = -1000  # files of tamlings/ outside the listed folders: all others may include them

levels = []
heights = {}  # folder -> its height within tamlings/
first_cells = re.findall(r'^\| (`.+?`) \|', (SRC / 'README.md').read_text(), re.M)
for number, cell in enumerate(first_cells):
    names = re.findall(r'`(.+?)`', cell)
    if names[0].endswith('/'):
        levels.append(names[0].removesuffix('/'))
    elif names[0].startswith('tamlings/'):
        for name in names:  # they are equally high
            heights['tamlings/' + name.removeprefix('tamlings/')] = -number


def height(path):
    """the level of a file, and the height of the innermost listed folder that holds it"""
    level = levels.index(path.split('/')[0])
    while path not in heights and '/' in path:
        path = path.rpartition('/')[0]
    return level, heights.get(path, LOWEST)


wrong = False
for level in levels:
    for path in sorted((SRC / level).rglob('*.[ch]*')):
        file = str(path.relative_to(SRC))
        for included in re.findall(r'^#include "(.+/.+)"', path.read_text(), re.M):
            if height(included) > height(file):
                print(file, 'may not include', included)
                wrong = True
sys.exit(wrong)
