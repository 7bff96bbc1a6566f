"""Tools for sound as arrays (2 rows, 44.1 kHz): filters, echo, loudness, limiter, MP3."""
import os
import subprocess

import numpy as np
from scipy import ndimage, signal

RATE = 44100


def db(x):
    """The factor for so many decibels."""
    return 10 ** (x / 20)


def placed(x, place):
    """Moves a sound from the middle to the left (-1) or right (1)."""
    angle = (place + 1) * np.pi / 4
    return x * np.sqrt(2) * np.array([[np.cos(angle)], [np.sin(angle)]])


# --- filters ----------------------------------------------------------------------------------------------------


def highpass(x, hz, order=2):
    return signal.sosfilt(signal.butter(order, hz, "high", fs=RATE, output="sos"), x)


def lowpass(x, hz, order=2):
    return signal.sosfilt(signal.butter(order, hz, "low", fs=RATE, output="sos"), x)


def bandpass(x, low, high, order=2):
    return signal.sosfilt(signal.butter(order, (low, high), "band", fs=RATE, output="sos"), x)


def room(seconds=1.8, bright=6000, seed=1):
    """How a synthetic room answers to a click: early echoes and a tail that loses its highs. For echo()."""
    rng = np.random.default_rng(seed)
    n = int(RATE * seconds * 1.3)
    t = np.arange(n) / RATE
    out = np.zeros((2, n))
    # the tail: noise that fades in three ranges of pitch, the highest first
    for low, high, length in ((200, 900, 1.1), (900, 3000, 0.9), (3000, bright, 0.55)):
        band = bandpass(rng.standard_normal((2, n)), low, high)
        out += band * 10 ** (-3 * t / (seconds * length)) / np.sqrt((band**2).mean())
    out *= np.minimum(t / 0.03, 1)
    # the first echoes, from the nearest walls
    for _ in range(14):
        at = int(rng.uniform(0.007, 0.06) * RATE)
        out[rng.integers(2), at] += rng.choice((-1, 1)) * 12 * np.exp(-at / RATE / 0.04)
    return out / np.sqrt((out**2).sum(axis=1, keepdims=True)) * 0.7


def echo(x, answer):
    """Only the echo of x in a room()."""
    return np.stack([signal.oaconvolve(x[side], answer[side])[: x.shape[1]] for side in (0, 1)])


# --- loudness ---------------------------------------------------------------------------------------------------


def _weighting():
    """The filters that hear like an ear (ITU-R BS.1770): one raises the highs, one cuts the lowest bass."""
    k = np.tan(np.pi * 1681.974450955533 / RATE)
    q = 0.7071752369554196
    high = db(3.999843853973347)
    band = high**0.4996667741545416
    a0 = 1 + k / q + k * k
    b = (high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0
    raise_highs = [*b, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0]

    k = np.tan(np.pi * 38.13547087602444 / RATE)
    q = 0.5003270373238773
    a0 = 1 + k / q + k * k
    cut_bass = [1, -2, 1, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0]
    return np.array([raise_highs, cut_bass])


WEIGHTING = _weighting()


def loudness(x):
    """Integrated loudness in LUFS (ITU-R BS.1770)."""
    power = signal.sosfilt(WEIGHTING, x) ** 2
    tenth = RATE // 10
    n = power.shape[1] // tenth
    if n < 4:
        n = 4
        power = np.pad(power, ((0, 0), (0, n * tenth - power.shape[1])))
    tenths = power[:, : n * tenth].reshape(2, n, tenth).mean(axis=2).sum(axis=0)
    blocks = np.convolve(tenths, np.ones(4) / 4, "valid")  # of 0.4 seconds
    blocks = blocks[blocks > 10 ** ((-70 + 0.691) / 10)]  # silence does not count
    if not len(blocks):
        return -100.0
    blocks = blocks[blocks > blocks.mean() / 10]  # nor do pauses
    return -0.691 + 10 * np.log10(blocks.mean())


def _between(x):
    """The sound with four samples for each, to see how high it rises between them."""
    return np.abs(signal.resample_poly(x, 4, 1, axis=1))


def peak(x):
    """The highest value, also between the samples, in dBFS."""
    return 20 * np.log10(_between(x).max() + 1e-12)


def bands(x, edges=(22, 44, 88, 177, 355, 710, 1420, 2840, 5680, 11360, 20000)):
    """The power in each octave, in dB relative to the total."""
    hz, power = signal.welch(x, RATE, nperseg=8192, axis=1)
    power = power.sum(axis=0)
    octaves = np.array([power[(hz >= low) & (hz < high)].sum() for low, high in zip(edges, edges[1:])])
    return 10 * np.log10(octaves / octaves.sum() + 1e-12)


# --- level ------------------------------------------------------------------------------------------------------


def compress(x, threshold, ratio=2.0, attack=0.02, release=0.2):
    """Slowly turns down everything above `threshold` (dB)."""
    hop = 64  # samples that are measured together
    n = -(-x.shape[1] // hop)
    power = np.pad((x**2).mean(axis=0), (0, n * hop - x.shape[1])).reshape(n, hop).mean(axis=1)
    rising = np.exp(-hop / RATE / attack)
    falling = np.exp(-hop / RATE / release)
    level = np.empty(n)
    now = power[:200].mean()
    for i, goal in enumerate(power):
        slow = rising if goal > now else falling
        now = slow * now + (1 - slow) * goal
        level[i] = now
    over = np.maximum(10 * np.log10(level + 1e-12) - threshold, 0)
    gain = np.interp(np.arange(x.shape[1]) / hop, np.arange(n), -over * (1 - 1 / ratio))
    return x * db(gain)


def limit(x, ceiling=-1.5, release=0.08):
    """Keeps every peak below `ceiling` (dBFS)."""
    top = _between(x).max(axis=0).reshape(-1, 4).max(axis=1)[: x.shape[1]]
    if top.max() <= db(ceiling):
        return x
    gain = np.minimum(1, db(ceiling) / np.maximum(top, 1e-9))
    ahead = int(0.003 * RATE)  # it turns down just before the peak
    gain = ndimage.minimum_filter1d(gain, 2 * ahead + 1)
    down = -np.log(gain)
    first = np.argmax(down > 0)
    slow = np.exp(-1 / RATE / release)
    now = 0.0
    for i in range(first, len(down)):  # drops at once, recovers slowly
        now = max(down[i], now * slow)
        down[i] = now
    gain = ndimage.uniform_filter1d(np.exp(-down), ahead)
    return x * np.minimum(gain, 1)


# --- MP3 --------------------------------------------------------------------------------------------------------

LAME = (
    "lame --quiet -r -s 44.1 --signed --bitwidth 16 --little-endian "
    "--cbr --resample 44.1 -q 0 --scale 1.05 --noreplaygain"
)


def write_mp3(path, x, kbps=112, before=None, after=None):
    """Writes an MP3. `before` and `after` are the samples around x in a loop. They are encoded with it, and the length
    in the file's header cuts them off again, so that the loop has no gap."""
    whole = np.concatenate([part for part in (before, x, after) if part is not None], axis=1)
    mono = whole.shape[0] == 1 or np.array_equal(whole[0], whole[1])
    data = (whole[:1] if mono else whole).T * 32767
    dither = np.random.default_rng(7).uniform(-0.5, 0.5, data.shape)
    data = np.clip(np.round(data + dither), -32768, 32767).astype("<i2")
    os.makedirs(os.path.dirname(path) or ".", exist_ok=True)
    command = LAME.split() + ["-m", "m" if mono else "j", "-b", str(kbps), "-", path]
    subprocess.run(command, input=data.tobytes(), check=True, stderr=subprocess.DEVNULL)
    if before is not None or after is not None:
        _cut_mp3(path, *(0 if part is None else part.shape[1] for part in (before, after)))


def _cut_mp3(path, before, after):
    """Notes in an MP3's header that players skip so many more samples at its beginning and end."""
    with open(path, "r+b") as file:
        head = bytearray(file.read(400))
        # three bytes hold both numbers, with 12 bits each
        at = max(head.find(b"Info"), head.find(b"Xing")) + 141
        assert at > 141, "the encoder writes no mark at so few kbit/s"
        both = int.from_bytes(head[at : at + 3], "big")
        start = (both >> 12) + before
        stop = (both & 4095) + after
        assert start < 4096 and stop < 4096
        head[at : at + 3] = (start << 12 | stop).to_bytes(3, "big")
        head[at + 13 : at + 15] = _crc(head[: at + 13]).to_bytes(2, "big")
        file.seek(0)
        file.write(head)


def _crc(data):
    """The checksum of the header (CRC-16)."""
    crc = 0
    for byte in data:
        crc ^= byte
        for _ in range(8):
            crc = crc >> 1 ^ (0xA001 if crc & 1 else 0)
    return crc


def read_mp3(path):
    command = ["mpg123", "-q", "-r", "44100", "--stereo", "-s", path]
    raw = subprocess.run(command, capture_output=True, check=True).stdout
    return np.frombuffer(raw, "<i2").reshape(-1, 2).T / 32768
