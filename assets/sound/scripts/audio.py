"""Tools for sound as arrays (2 rows, 44.1 kHz): filters, echo, loudness, limiter, MP3."""
import os
import subprocess

import numpy as np
from scipy import ndimage, signal

RATE = 44100


def db(x):
    return 10 ** (x / 20)


# --- filters ----------------------------------------------------------------------------------------------------


def highpass(x, hz, order=2):
    return signal.sosfilt(signal.butter(order, hz, "high", fs=RATE, output="sos"), x)


def lowpass(x, hz, order=2):
    return signal.sosfilt(signal.butter(order, hz, "low", fs=RATE, output="sos"), x)


def bandpass(x, low, high, order=2):
    return signal.sosfilt(signal.butter(order, (low, high), "band", fs=RATE, output="sos"), x)


def room(seconds=1.8, bright=6000, seed=1):
    """The impulse response of a synthetic room: early echoes and a tail that loses its highs."""
    rng, n = np.random.default_rng(seed), int(RATE * seconds * 1.3)
    t, out = np.arange(n) / RATE, np.zeros((2, n))
    for low, high, time in ((200, 900, 1.1), (900, 3000, 0.9), (3000, bright, 0.55)):
        band = bandpass(rng.standard_normal((2, n)), low, high)
        out += band * 10 ** (-3 * t / (seconds * time)) / np.sqrt((band**2).mean())
    out *= np.minimum(t / 0.03, 1)
    for _ in range(14):
        at = int(rng.uniform(0.007, 0.06) * RATE)
        out[rng.integers(2), at] += rng.choice((-1, 1)) * 12 * np.exp(-at / RATE / 0.04)
    return out / np.sqrt((out**2).sum(axis=1, keepdims=True)) * 0.7


def echo(x, answer):
    return np.stack([signal.oaconvolve(x[c], answer[c])[: x.shape[1]] for c in (0, 1)])


# --- loudness ---------------------------------------------------------------------------------------------------


def _weighting():
    k, q, high = np.tan(np.pi * 1681.974450955533 / RATE), 0.7071752369554196, db(3.999843853973347)
    band, a0 = high**0.4996667741545416, 1 + k / q + k * k
    shelf = [
        (high + band * k / q + k * k) / a0,
        2 * (k * k - high) / a0,
        (high - band * k / q + k * k) / a0,
        1,
        2 * (k * k - 1) / a0,
        (1 - k / q + k * k) / a0,
    ]
    k, q = np.tan(np.pi * 38.13547087602444 / RATE), 0.5003270373238773
    a0 = 1 + k / q + k * k
    return np.array([shelf, [1, -2, 1, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0]])


WEIGHTING = _weighting()


def loudness(x):
    """Integrated loudness in LUFS (ITU-R BS.1770)."""
    y = signal.sosfilt(WEIGHTING, x) ** 2
    hop = RATE // 10
    n = y.shape[1] // hop
    if n < 4:
        y = np.pad(y, ((0, 0), (0, 4 * hop - y.shape[1])))
        n = 4
    parts = y[:, : n * hop].reshape(2, n, hop).mean(axis=2).sum(axis=0)
    blocks = np.convolve(parts, np.ones(4) / 4, "valid")
    blocks = blocks[blocks > 10 ** ((-70 + 0.691) / 10)]
    if not len(blocks):
        return -100.0
    blocks = blocks[blocks > blocks.mean() / 10]
    return -0.691 + 10 * np.log10(blocks.mean())


def peak(x):
    """The highest value, also between the samples, in dBFS."""
    return 20 * np.log10(np.abs(signal.resample_poly(x, 4, 1, axis=1)).max() + 1e-12)


def bands(x, edges=(22, 44, 88, 177, 355, 710, 1420, 2840, 5680, 11360, 20000)):
    """The power in each octave, in dB relative to the total."""
    f, p = signal.welch(x, RATE, nperseg=8192, axis=1)
    p = p.sum(axis=0)
    power = np.array([p[(f >= a) & (f < b)].sum() for a, b in zip(edges, edges[1:])])
    return 10 * np.log10(power / power.sum() + 1e-12)


# --- level ------------------------------------------------------------------------------------------------------


def compress(x, threshold, ratio=2.0, attack=0.02, release=0.2):
    """Slowly turns down everything above `threshold` (dB)."""
    hop = 64
    n = -(-x.shape[1] // hop)
    power = np.pad((x**2).mean(axis=0), (0, n * hop - x.shape[1])).reshape(n, hop).mean(axis=1)
    level, a, r, state = (
        np.empty(n),
        np.exp(-hop / RATE / attack),
        np.exp(-hop / RATE / release),
        power[:200].mean(),
    )
    for i, p in enumerate(power):
        k = a if p > state else r
        state = k * state + (1 - k) * p
        level[i] = state
    over = np.maximum(10 * np.log10(level + 1e-12) - threshold, 0)
    gain = np.interp(np.arange(x.shape[1]) / hop, np.arange(n), -over * (1 - 1 / ratio))
    return x * db(gain)


def limit(x, ceiling=-1.5, release=0.08):
    """Keeps every peak below `ceiling` (dBFS)."""
    top = np.abs(signal.resample_poly(x, 4, 1, axis=1)).max(axis=0).reshape(-1, 4).max(axis=1)[: x.shape[1]]
    if top.max() <= db(ceiling):
        return x
    need = np.minimum(1, db(ceiling) / np.maximum(top, 1e-9))
    ahead = int(0.003 * RATE)
    need = ndimage.minimum_filter1d(need, 2 * ahead + 1)
    down = -np.log(need)  # drops at once, recovers slowly
    k = np.exp(-1 / RATE / release)
    held = down.copy()
    jumps = np.flatnonzero(down > 0)
    if len(jumps):
        state = 0.0
        for i in range(jumps[0], len(down)):
            state = down[i] if down[i] > state * k else state * k
            held[i] = state
    gain = ndimage.uniform_filter1d(np.exp(-held), ahead)
    return x * np.minimum(gain, 1)


# --- MP3 --------------------------------------------------------------------------------------------------------


def _crc(data):
    crc = 0
    for byte in data:
        crc ^= byte
        for _ in range(8):
            crc = crc >> 1 ^ (0xA001 if crc & 1 else 0)
    return crc


def write_mp3(path, x, kbps=112, before=None, after=None):
    """Writes an MP3. `before` and `after` are the samples around x in a loop. They are encoded with it, and the length
    in the file's header cuts them off again, so that the loop has no gap."""
    extra = 0 if before is None else before.shape[1]
    tail = 0 if after is None else after.shape[1]
    whole = np.concatenate([p for p in (before, x, after) if p is not None], axis=1)
    mono = whole.shape[0] == 1 or np.array_equal(whole[0], whole[1])
    rng = np.random.default_rng(7)
    data = (whole[:1] if mono else whole).T * 32767
    data = np.clip(np.round(data + rng.uniform(-0.5, 0.5, data.shape)), -32768, 32767).astype("<i2")
    os.makedirs(os.path.dirname(path) or ".", exist_ok=True)
    subprocess.run(
        [
            "lame",
            "--quiet",
            "-r",
            "-s",
            "44.1",
            "--signed",
            "--bitwidth",
            "16",
            "--little-endian",
            "-m",
            "m" if mono else "j",
            "-b",
            str(kbps),
            "--cbr",
            "--resample",
            "44.1",
            "-q",
            "0",
            "--scale",
            "1.05",
            "--noreplaygain",
            "-",
            path,
        ],
        input=data.tobytes(),
        check=True,
        stderr=subprocess.DEVNULL,
    )
    if extra or tail:
        with open(path, "r+b") as f:
            head = bytearray(f.read(400))
            at = max(head.find(b"Info"), head.find(b"Xing")) + 141
            assert at > 141, "the encoder writes no mark at so few kbit/s"
            start, stop = head[at] << 4 | head[at + 1] >> 4, (head[at + 1] & 15) << 8 | head[at + 2]
            start, stop = start + extra, stop + tail
            assert start < 4096 and stop < 4096
            head[at : at + 3] = start >> 4, (start & 15) << 4 | stop >> 8, stop & 255
            crc = _crc(head[: at + 13])
            head[at + 13 : at + 15] = crc >> 8, crc & 255
            f.seek(0)
            f.write(head)


def read_mp3(path):
    raw = subprocess.run(
        ["mpg123", "-q", "-r", "44100", "--stereo", "-s", path], capture_output=True, check=True
    ).stdout
    return np.frombuffer(raw, "<i2").reshape(-1, 2).T / 32768
