"""content.py OUT: links the content server's sounds into the folder OUT. Every battle move gets its own,
sfx/effects/NAME.mp3, as listed in moves.txt."""
import os
import shutil
import sys

HERE = os.path.dirname(os.path.abspath(__file__))


def moves():
    """name of a move -> file below sfx/effects, and the seconds at which it is heard"""
    table, dark = {"default": ("impact_default.mp3", [0])}, []
    for line in open(f"{HERE}/moves.txt", encoding="utf-8"):
        sound, _, names = line.partition(":")
        if line.startswith("dark "):
            dark += line.split()[1:]
        elif names and not line.startswith("#"):
            for name in names.split():
                name, _, times = name.partition("@")
                table[name] = f"library/{sound}.mp3", [float(time) for time in (times or "0").split(",")]
    for name in dark:
        table.setdefault("dark" + name, table[name])
    return table


def timed(mp3, times):
    """Plays a sound at these seconds, with silence between. The first frame holds the exact length."""
    rates = 0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320  # kbit/s
    frames, at = [], 0
    while at < len(mp3):
        size = 144000 * rates[mp3[at + 2] >> 4] // 44100 + (mp3[at + 2] >> 1 & 1)
        frames.append(mp3[at : at + size])
        at += size
    head, *sound = frames
    assert (
        head[:2] == b"\xff\xfb" and head[36:40] == b"Info"
    ), "a stereo file with a constant bit rate is needed"
    silent = (head[:2] + b"\x10" + head[3:4]).ljust(104, b"\0")  # 32 kbit/s
    all = []
    for time in times:
        start = round(time * 44100 / 1152)
        all = all[:start] + [silent] * (start - len(all)) + sound
    body = b"".join(all)
    return (
        head[:44]
        + len(all).to_bytes(4, "big")
        + (len(head) + len(body)).to_bytes(4, "big")
        + head[52:]
        + body
    )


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
    for name, (file, times) in moves().items():
        source, target = f"{HERE}/sfx/effects/{file}", f"{out}/sfx/effects/{name}.mp3"
        if times == [0]:
            link(source, target)
            continue
        with open(source, "rb") as sound, open(target, "wb") as made:
            made.write(timed(sound.read(), times))


if __name__ == "__main__":
    main(sys.argv[1])
