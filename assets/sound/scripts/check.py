"""Measures every finished file: loudness, peaks, clicks at start, end and loop point, late starts."""
import glob
import json
import os
import sys
from concurrent.futures import ProcessPoolExecutor

import numpy as np
from scipy import signal

import audio
from audio import RATE

home = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))
with open(os.path.join(home, "loops.json")) as _file:
    LOOP_FROM = {path.removeprefix("/game/assets/"): ms for path, ms in json.load(_file).items()}
# music that does not loop, and sounds that do
ONCE = "battle/intro", "battle/victory", "victory_02", "battle/loss", "music/heal", "arena_achievement"
LOOPS = "/ambient/", "world/waves", "xpRoll_2sec", "tamling_xp"


def loops(name):
    if any(part in name for part in LOOPS):
        return True
    return "music/" in name and not any(part in name for part in ONCE)


def click(x, at):
    """How much the sound above 6 kHz jumps at a sample, in dB against the loudest millisecond of the 60 ms around it."""
    piece = audio.highpass(x[:, max(at - 6000, 0) : at + 6000], 6000, 4)
    middle = min(at, 6000)
    power = np.convolve((piece**2).sum(axis=0), np.ones(44) / 44, "same") + 1e-12
    here = power[middle - 22 : middle + 66].max()
    around = np.concatenate([power[middle - 1400 : middle - 60], power[middle + 110 : middle + 1400]])
    return 10 * np.log10(here / around.max())


def seam(x, start):
    """What is heard where a loop closes: its last second, then the one that begins at the sample `start`."""
    half = min(RATE, x.shape[1] // 2)
    around = np.concatenate([x[:, -half:], x[:, start : start + half]], axis=1)
    steps = np.abs(np.diff(around, axis=1)).max(axis=0)
    step = steps[half - 1]
    jump = click(around, half)
    usual = np.percentile(steps, 90)
    yield f"loop at {start / RATE:.3f} s: step {step:.4f} (usual {usual:.4f}), click {jump:.1f} dB"
    if jump > 3 and step > max(np.percentile(steps, 99), 0.002):
        yield "CLICK AT LOOP"


def colour(x, top):
    """When a sound effect begins, and how bright it is."""
    late = np.argmax(top > max(top.max() * 0.02, 0.002)) / RATE * 1000
    hz, power = signal.welch(x, RATE, nperseg=2048)
    power = power.sum(axis=0)
    centre = np.sum(hz * power) / power.sum()
    high = 10 * np.log10(power[hz > 8000].sum() / power.sum())
    yield f"starts {late:.0f} ms, centre {centre:.0f} Hz, above 8 kHz {high:.0f} dB"
    if late > 10:
        yield "LATE"


def look(path):
    """A line about a file; what is wrong is in capitals."""
    name = os.path.relpath(path, home)
    x = audio.read_mp3(path)
    top = np.abs(x).max(axis=0)
    peak = audio.peak(x)
    words = [f"{name:58} {x.shape[1] / RATE:6.2f} s {audio.loudness(x):6.1f} LUFS peak {peak:5.1f}"]
    if peak > -1:
        words.append("TOO HIGH")
    if loops(name):
        words += seam(x, int(LOOP_FROM.get(name, 0) * RATE / 1000))
    elif top[-40:].max() > 0.004:
        words.append(f"ENDS AT {top[-40:].max():.3f}")
    if top[0] > 0.02:
        words.append(f"STARTS AT {top[0]:.3f}")
    if "sfx/" in name:
        words += colour(x, top)
    return "  ".join(words)


def all_files():
    files = []
    for part in ("music", "boss", "sfx"):
        files += glob.glob(os.path.join(home, part, "**", "*.mp3"), recursive=True)
    return sorted(files)


if __name__ == "__main__":
    files = [os.path.abspath(path) for path in sys.argv[1:]] or all_files()
    with ProcessPoolExecutor(6) as pool:
        for line in pool.map(look, files):
            print(line, flush=True)
