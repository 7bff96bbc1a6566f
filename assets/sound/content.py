"""content.py OUT: links the content server's sounds into the folder OUT. Every battle move gets its own,
sfx/effects/NAME.mp3, as listed in moves.txt."""
import os
import shutil
import sys

HERE = os.path.dirname(os.path.abspath(__file__))


def moves():
    """name of a move -> file below sfx/effects"""
    table, dark = {"default": "impact_default.mp3"}, []
    for line in open(f"{HERE}/moves.txt", encoding="utf-8"):
        sound, _, names = line.partition(":")
        if line.startswith("dark "):
            dark += line.split()[1:]
        elif names and not line.startswith("#"):
            table.update({name: f"library/{sound}.mp3" for name in names.split()})
    for name in dark:
        table.setdefault("dark" + name, table[name])
    return table


def link(source, target):
    try:
        os.link(source, target)
    except OSError:  # OUT is on another disk
        shutil.copyfile(source, target)


def main(out):
    os.makedirs(out, exist_ok=True)
    for folder in ("music", "boss", "sfx"):
        shutil.rmtree(f"{out}/{folder}", ignore_errors=True)
        shutil.copytree(f"{HERE}/{folder}", f"{out}/{folder}", copy_function=link)
    for name, file in moves().items():
        link(f"{HERE}/sfx/effects/{file}", f"{out}/sfx/effects/{name}.mp3")


if __name__ == "__main__":
    main(sys.argv[1])
