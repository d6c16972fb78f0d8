"""What a listener makes of a sound: how loud it is, and when.

Loudness is that of the loudest 0.05 s, in decibels below full scale. A phone's small speaker gives little below
400 Hz, so that each sound is measured twice: as it is, and as a phone gives it.
"""
import ctypes
import ctypes.util
import math
import sys
from array import array
from operator import mul

from .synth import RATE


def between(part):
    """Weights of the sixteen samples around a place between the two in the middle."""
    places = [math.pi * (i - 7 - part) for i in range(16)]
    return [math.sin(x) / x * math.cos(x / 16) ** 2 for x in places]


BETWEEN = [between(part) for part in (0.25, 0.5, 0.75)]


def phone(sound):
    """What a phone's speaker leaves of a sound: four times without what lies below 180 Hz."""
    k = 1 - math.exp(-2 * math.pi * 180 / RATE)
    a = b = c = d = 0.0
    out = []
    put = out.append
    for value in sound:
        a += k * (value - a)
        value -= a
        b += k * (value - b)
        value -= b
        c += k * (value - c)
        value -= c
        d += k * (value - d)
        put(value - d)
    return out


def decibels(power):
    return 10 * math.log10(max(power, 1e-10))


def powers(sound, seconds):
    """The power of each stretch; each begins in the middle of the last one."""
    size = int(RATE * seconds)
    squares = list(map(mul, sound, sound))
    return [sum(squares[i : i + size]) / size for i in range(0, max(1, len(sound) - size // 2), size // 2)]


def loudness(sound):
    return decibels(max(powers(sound, 0.05)))


def peak(sound):
    """The true peak: a loudspeaker also passes through what lies between the samples."""
    best = top = max(max(sound), -min(sound))
    for i, value in enumerate(sound):
        if abs(value) > 0.85 * top and 8 <= i < len(sound) - 8:
            near = sound[i - 7 : i + 9]
            best = max(best, *(abs(sum(map(mul, near, weights))) for weights in BETWEEN))
    return best


def stroke(sound):
    """Seconds until a sound is loudest: what the eye takes for the moment of the blow."""
    loud = powers(sound, 0.01)
    return (loud.index(max(loud)) + 1) * 0.005


def begin(sound):
    """Seconds until it is there: less than 15 dB below its loudest moment."""
    loud = powers(sound, 0.01)
    return next(i for i, power in enumerate(loud) if power > max(loud) / 30) * 0.005


def tail(sound, level=-50):
    """Seconds after which it stays below so many decibels."""
    loud = powers(sound, 0.02)
    return next((i + 2 for i in range(len(loud) - 1, -1, -1) if decibels(loud[i]) > level), 0) * 0.01


def read(path, start=0, seconds=3600):
    """The samples of an OGG file, or of a stretch of it: one list for each side."""
    library = ctypes.CDLL(ctypes.util.find_library("vorbisfile") or "libvorbisfile.so.3")
    library.ov_info.restype = ctypes.POINTER(ctypes.c_int)
    library.ov_read.restype = ctypes.c_long
    library.ov_time_seek.argtypes = ctypes.c_void_p, ctypes.c_double
    file = ctypes.create_string_buffer(4096)  # an OggVorbis_File, which is smaller
    if library.ov_fopen(str(path).encode(), file) != 0:
        raise ValueError(f"{path} is no sound")
    channels = library.ov_info(file, -1)[1]
    part, link, data = ctypes.create_string_buffer(1 << 16), ctypes.c_int(), bytearray()
    if start:
        library.ov_time_seek(file, start)
    while len(data) < seconds * RATE * channels * 2:
        size = library.ov_read(file, part, len(part), int(sys.byteorder == "big"), 2, 1, ctypes.byref(link))
        if size <= 0:
            break
        data += part.raw[:size]
    library.ov_clear(file)
    values = [value / 32768 for value in array("h", bytes(data))]
    return [values[side::channels] for side in range(channels)]
