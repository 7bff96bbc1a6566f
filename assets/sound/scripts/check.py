"""Measures every finished file: loudness, peaks, clicks at start, end and loop point, late starts."""
import glob
import json
import os
import sys
from concurrent.futures import ProcessPoolExecutor

import numpy as np

import audio
from audio import RATE

home = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))
LOOP_FROM = {
    path[len("/game/assets/") :]: ms for path, ms in json.load(open(os.path.join(home, "loops.json"))).items()
}
ONCE = ("battle/intro", "battle/victory", "victory_02", "battle/loss", "music/heal", "arena_achievement")
LOOPS = ("/ambient/", "world/waves", "xpRoll_2sec", "tamling_xp")


def click(x, at):
    """How much the sound above 6 kHz jumps at a sample, in dB against the loudest millisecond of the 60 ms around it."""
    piece = audio.highpass(x[:, max(at - 6000, 0) : at + 6000], 6000, 4)
    middle = min(at, 6000)
    power = np.convolve((piece**2).sum(axis=0), np.ones(44) / 44, "same") + 1e-12
    here = power[middle - 22 : middle + 66].max()
    around = np.concatenate([power[middle - 1400 : middle - 60], power[middle + 110 : middle + 1400]])
    return 10 * np.log10(here / around.max())


def look(path):
    name = os.path.relpath(path, home)
    x = audio.read_mp3(path)
    top = np.abs(x).max(axis=0)
    words = [f"{name:58} {x.shape[1] / RATE:6.2f} s {audio.loudness(x):6.1f} LUFS peak {audio.peak(x):5.1f}"]
    if audio.peak(x) > -1:
        words.append("TOO HIGH")
    if "music/" in name and not any(o in name for o in ONCE) or any(o in name for o in LOOPS):
        start = int(LOOP_FROM.get(name, 0) * RATE / 1000)
        half = min(RATE, x.shape[1] // 2)
        ring = np.concatenate([x[:, -half:], x[:, start : start + half]], axis=1)
        step = np.abs(np.diff(ring, axis=1)).max(axis=0)
        seam = click(ring, half)
        words.append(
            f"loop at {start / RATE:.3f} s: step {step[half - 1]:.4f} (usual {np.percentile(step, 90):.4f}), click {seam:.1f} dB"
        )
        if seam > 3 and step[half - 1] > max(np.percentile(step, 99), 0.002):
            words.append("CLICK AT LOOP")
    elif top[-40:].max() > 0.004:
        words.append(f"ENDS AT {top[-40:].max():.3f}")
    if top[0] > 0.02:
        words.append(f"STARTS AT {top[0]:.3f}")
    if "sfx/" in name:
        late = np.argmax(top > max(top.max() * 0.02, 0.002)) / RATE * 1000
        f, p = audio.signal.welch(x, RATE, nperseg=2048)
        p = p.sum(axis=0)
        words.append(
            f"starts {late:.0f} ms, centre {np.sum(f * p) / p.sum():.0f} Hz, above 8 kHz {10 * np.log10(p[f > 8000].sum() / p.sum()):.0f} dB"
        )
        if late > 10:
            words.append("LATE")
    return "  ".join(words)


if __name__ == "__main__":
    files = [os.path.abspath(a) for a in sys.argv[1:]] or sorted(
        f
        for part in ("music", "boss", "sfx")
        for f in glob.glob(os.path.join(home, part, "**", "*.mp3"), recursive=True)
    )
    with ProcessPoolExecutor(6) as pool:
        for line in pool.map(look, files):
            print(line, flush=True)
