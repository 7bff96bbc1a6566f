"""content.py OUT: links the content server's sounds into the folder OUT. Every battle move gets its own,
sfx/effects/NAME.mp3, as listed in moves.txt."""
import os
import shutil
import sys

HERE = os.path.dirname(os.path.abspath(__file__))


def moves():
    """name of a move -> file below sfx/effects, and how many seconds later it is heard"""
    table, dark = {"default": ("impact_default.mp3", 0)}, []
    for line in open(f"{HERE}/moves.txt", encoding="utf-8"):
        sound, _, names = line.partition(":")
        if line.startswith("dark "):
            dark += line.split()[1:]
        elif names and not line.startswith("#"):
            for name in names.split():
                name, _, wait = name.partition("@")
                table[name] = f"library/{sound}.mp3", float(wait or 0)
    for name in dark:
        table.setdefault("dark" + name, table[name])
    return table


def later(mp3, seconds):
    """Puts silence before the sound. The first frame stays the first: it holds the exact length."""
    rates = 0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320  # kbit/s
    first = 144000 * rates[mp3[2] >> 4] // 44100 + (mp3[2] >> 1 & 1)
    assert mp3[:2] == b"\xff\xfb" and mp3[36:40] == b"Info", "a stereo file with a constant bit rate is needed"
    count = round(seconds * 44100 / 1152)
    silent = (mp3[:2] + b"\x10" + mp3[3:4]).ljust(104, b"\0")  # 32 kbit/s
    frames, size = (int.from_bytes(mp3[at:at + 4], "big") for at in (44, 48))
    length = (frames + count).to_bytes(4, "big") + (size + count * len(silent)).to_bytes(4, "big")
    return mp3[:44] + length + mp3[52:first] + silent * count + mp3[first:]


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
    for name, (file, wait) in moves().items():
        source, target = f"{HERE}/sfx/effects/{file}", f"{out}/sfx/effects/{name}.mp3"
        if not wait:
            link(source, target)
            continue
        with open(source, "rb") as sound, open(target, "wb") as made:
            made.write(later(sound.read(), wait))


if __name__ == "__main__":
    main(sys.argv[1])
