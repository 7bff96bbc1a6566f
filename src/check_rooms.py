"""Fails when an include runs upwards. The table in README.md lists floors from the ground up, and the game's rooms from the top down."""
import pathlib, re, sys

src = pathlib.Path(__file__).parent
floors, rooms = [], {}
for place, row in enumerate(re.findall(r"^\| (`.+?`) \|", (src / "README.md").read_text(), re.M)):
    names = re.findall(r"`(.+?)`", row)
    if names[0].endswith("/"): floors.append(names[0][:-1])
    elif names[0].startswith("tamlings/"):
        for name in names: rooms["tamlings/" + name.removeprefix("tamlings/")] = -place


def height(path):
    floor = path.split("/")[0]
    while path not in rooms and "/" in path: path = path.rpartition("/")[0]
    return floors.index(floor), rooms.get(path, -1000)  # what lies in no room serves them all


wrong = False
for floor in floors:
    for path in sorted((src / floor).rglob("*.[ch]*")):
        file = str(path.relative_to(src))
        for other in re.findall(r'^#include "(.+/.+)"', path.read_text(), re.M):
            if height(other) > height(file):
                print(file, "looks upwards:", other)
                wrong = True
sys.exit(wrong)
