"""Fails when a file includes one of a higher level or folder. The table in README.md lists the levels from the lowest to the highest,
and the folders of tamlings/ from the highest to the lowest."""
import pathlib, re, sys

src = pathlib.Path(__file__).parent
levels, folders = [], {}
for place, row in enumerate(re.findall(r"^\| (`.+?`) \|", (src / "README.md").read_text(), re.M)):
    names = re.findall(r"`(.+?)`", row)
    if names[0].endswith("/"):
        levels.append(names[0][:-1])
    elif names[0].startswith("tamlings/"):
        for name in names:
            folders["tamlings/" + name.removeprefix("tamlings/")] = -place


def height(path):
    level = path.split("/")[0]
    while path not in folders and "/" in path:
        path = path.rpartition("/")[0]
    return levels.index(level), folders.get(
        path, -1000
    )  # a file outside the listed folders may be included by all of them


wrong = False
for level in levels:
    for path in sorted((src / level).rglob("*.[ch]*")):
        file = str(path.relative_to(src))
        for other in re.findall(r'^#include "(.+/.+)"', path.read_text(), re.M):
            if height(other) > height(file):
                print(file, "may not include", other)
                wrong = True
sys.exit(wrong)
