"""make.py                      everything
make.py songs/meadow.song ...  these pieces of music
make.py flame_burst cave_open ...   the sounds whose paths contain one of these words"""
import glob
import importlib
import os
import sys
from concurrent.futures import ProcessPoolExecutor

import numpy as np

import audio
from audio import RATE

here = os.path.dirname(os.path.abspath(__file__))
home = os.path.dirname(here)
sys.path.insert(0, os.path.join(here, "sounds"))


def report(path):
    x = audio.read_mp3(os.path.join(home, path))
    return f"{path:58} {x.shape[1] / RATE:6.2f} s  {audio.loudness(x):6.1f} LUFS  peak {audio.peak(x):5.1f}"


def write(path, x, kbps, before=None, after=None):
    """Writes the file again, slightly softer, if the encoder has raised a peak too high."""
    if before is None:
        before = np.zeros((2, 1152))  # silence, so that the encoder keeps the first attack
    for _ in range(4):
        audio.write_mp3(os.path.join(home, path), x, kbps, before, after)
        over = audio.peak(audio.read_mp3(os.path.join(home, path))) + 1.3
        if over <= 0:
            break
        x, before, after = (
            part if part is None else part * audio.db(-over - 0.2) for part in (x, before, after)
        )
    return report(path)


def song(path):
    import band
    from synth import Synth

    piece = band.play(path)
    x, before, after, _ = piece.render(Synth())
    return write(piece.song.settings["file"], x, int(piece.song.settings.get("kbps", 96)), before, after)


def sounds():
    import tones

    for path in sorted(glob.glob(os.path.join(here, "sounds", "*.py"))):
        importlib.import_module(os.path.basename(path)[:-3])
    return tones


def effect(path):
    tones = sounds()
    make, loudness, options = tones.SOUNDS[path]
    tones.seed(path)
    x = tones.finish(make(), loudness, **options)
    around = (x[:, -1152:], x[:, :1152]) if options["loop"] else (None, None)
    return write(path + ".mp3", x, options["kbps"], *around)


def main(words):
    songs = (
        [w for w in words if w.endswith(".song")]
        if words
        else sorted(glob.glob(os.path.join(here, "songs", "*.song")))
    )
    wanted = [p for p in sounds().SOUNDS if not words or any(w in p for w in words)]
    for w in words:
        if not os.path.exists(w) and not any(w in p for p in wanted):
            sys.exit(f"There is no song or sound {w}.")
    with ProcessPoolExecutor(6) as pool:
        for work, names in ((song, songs), (effect, wanted)):
            for line in pool.map(work, names):
                print(line, flush=True)


if __name__ == "__main__":
    main(sys.argv[1:])
