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
FRAME = 1152  # samples in a piece of an MP3


def report(path):
    x = audio.read_mp3(os.path.join(home, path))
    return f"{path:58} {x.shape[1] / RATE:6.2f} s  {audio.loudness(x):6.1f} LUFS  peak {audio.peak(x):5.1f}"


def write(path, x, kbps, before=None, after=None):
    """Writes the file again, slightly softer, if the encoder has raised a peak too high."""
    if before is None:
        before = np.zeros((2, FRAME))  # silence, so that the encoder keeps the first attack
    for _ in range(4):
        audio.write_mp3(os.path.join(home, path), x, kbps, before, after)
        over = audio.peak(audio.read_mp3(os.path.join(home, path))) + 1.3
        if over <= 0:
            break
        softer = audio.db(-over - 0.2)
        x = x * softer
        before = before * softer
        if after is not None:
            after = after * softer
    return report(path)


def song(path):
    import band
    from synth import Synth

    piece = band.play(path)
    x, before, after, _ = piece.render(Synth())
    settings = piece.song.settings
    return write(settings["file"], x, int(settings.get("kbps", 96)), before, after)


def sounds():
    """The module tones, in which all files of sounds/ have entered theirs."""
    import tones

    for path in sorted(glob.glob(os.path.join(here, "sounds", "*.py"))):
        importlib.import_module(os.path.basename(path)[:-3])
    return tones


def effect(path):
    tones = sounds()
    make, loudness, options = tones.SOUNDS[path]
    tones.seed(path)
    x = tones.finish(make(), loudness, **options)
    before = after = None
    if options["loop"]:
        before = x[:, -FRAME:]
        after = x[:, :FRAME]
    return write(path + ".mp3", x, options["kbps"], before, after)


def main(words):
    if words:
        songs = [word for word in words if word.endswith(".song")]
        effects = [path for path in sounds().SOUNDS if any(word in path for word in words)]
    else:
        songs = sorted(glob.glob(os.path.join(here, "songs", "*.song")))
        effects = list(sounds().SOUNDS)
    for word in words:
        if not os.path.exists(word) and not any(word in path for path in effects):
            sys.exit(f"There is no song or sound {word}.")
    with ProcessPoolExecutor(6) as pool:
        for work, paths in ((song, songs), (effect, effects)):
            for line in pool.map(work, paths):
                print(line, flush=True)


if __name__ == "__main__":
    main(sys.argv[1:])
