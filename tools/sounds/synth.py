"""Small instruments in plain Python. A sound is a list of samples between -1 and 1.

Nearly everything is made of ringing modes: one decaying sine costs two multiplications a sample, and a few
of them make wood, glass, bells or an electric piano. That keeps a minute of music at some seconds of work.
"""
import math
import random
from functools import lru_cache
from operator import add

RATE = 44100
_STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}

# (multiple of the note, strength, seconds until it has died away)
MATERIALS = {
    "piano": ((1, 1, 2.6), (2, 0.32, 1.7), (3, 0.12, 1.0), (4.02, 0.05, 0.6), (7.1, 0.035, 0.12)),
    "vibes": ((1, 1, 2.8), (3.98, 0.16, 1.0), (10.2, 0.02, 0.15)),
    "marimba": ((1, 1, 0.75), (3.93, 0.2, 0.22), (9.4, 0.05, 0.07)),
    "kalimba": ((1, 1, 1.1), (2.02, 0.12, 0.6), (5.6, 0.09, 0.16), (6.9, 0.04, 0.1)),
    "bell": ((1, 1, 1.6), (2.01, 0.3, 1.1), (3.02, 0.16, 0.7), (4.6, 0.06, 0.35)),
    "glass": ((1, 1, 0.8), (2.32, 0.3, 0.45), (4.25, 0.12, 0.22), (6.6, 0.04, 0.12)),
    "wood": ((1, 1, 0.13), (2.57, 0.4, 0.08), (4.3, 0.14, 0.04)),
    "tin": ((1, 0.8, 0.3), (1.52, 0.6, 0.26), (2.43, 0.45, 0.2), (3.9, 0.2, 0.12), (5.3, 0.1, 0.08)),
    "drum": ((1, 1, 0.32), (1.59, 0.35, 0.18), (2.3, 0.15, 0.1)),
    "bass": ((1, 1, 1.5), (2, 0.42, 0.8), (3, 0.16, 0.45), (4, 0.05, 0.25)),
}


def hz(note):
    """The frequency of a note such as "C4", "Ab3" or "C#5"; numbers pass through."""
    if not isinstance(note, str):
        return note
    step = _STEPS[note[0]] + note.count("#") - note.count("b")
    return 440 * 2 ** ((step - 9 + 12 * (int(note[-1]) - 4)) / 12)


def samples(seconds):
    return int(seconds * RATE)


def fade(sound, attack=0.0, release=0.01):
    """Rounds off both ends, so that nothing clicks."""
    first, last = min(samples(attack), len(sound)), min(samples(release), len(sound))
    for i in range(first):
        sound[i] *= 0.5 - 0.5 * math.cos(math.pi * i / first)
    for i in range(last):
        sound[-1 - i] *= 0.5 - 0.5 * math.cos(math.pi * i / last)
    return sound


def ring(frequency, strength, seconds, out):
    """Adds one decaying sine to a sound."""
    if frequency > 9000:
        return
    turn = 2 * math.pi * frequency / RATE
    decay = 10 ** (-3 / (seconds * RATE))
    a, b = 2 * decay * math.cos(turn), -decay * decay
    before, now = -strength * math.sin(turn) / decay, 0.0
    for i in range(min(len(out), samples(seconds))):
        out[i] += now
        before, now = now, a * now + b * before


@lru_cache(maxsize=None)
def _struck(material, frequency, strength, length):
    modes = MATERIALS[material]
    # Higher notes die sooner, and softer ones are duller, as on real instruments.
    shorter = min(1.6, (400 / frequency) ** 0.35)
    seconds = max(decay for _, _, decay in modes) * shorter
    out = [0.0] * samples(min(seconds, length or seconds))
    for i, (multiple, gain, decay) in enumerate(modes):
        ring(frequency * multiple, strength * gain * strength ** (0.5 * min(i, 2)), decay * shorter, out)
    return tuple(
        fade(out, 0.003 if material in ("wood", "marimba", "tin") else 0.006, 0.06 if length else 0.02)
    )


def strike(material, note, strength=1.0, length=None):
    return _struck(material, hz(note), round(strength, 2), length)


@lru_cache(maxsize=None)
def pluck(note, strength=1.0, length=1.6):
    """A nylon string: its shape runs round and loses its edge."""
    period = RATE / hz(note)
    size = int(period - 0.5)
    # The string loses its edge by a small average, 0.3 samples long; an all-pass adds what is left to tune it.
    rest = period - size - 0.3
    tune = (1 - rest) / (1 + rest)
    # A string drawn aside at a quarter of its length: mellow from the start.
    corner = size * 0.24
    string = [min(i / corner, (size - i) / (size - corner)) for i in range(size)]
    middle = sum(string) / size
    string = [(value - middle) * strength * 1.3 for value in lowpass(string, 1500 + 2500 * strength)]
    hold = 0.5 ** (period / (RATE * 0.45))
    out, last, before, tuned = [], 0.0, 0.0, 0.0
    for i in range(samples(length)):
        place = i % size
        value = string[place]
        softer = hold * (0.7 * value + 0.3 * last)
        last = value
        tuned = tune * (softer - tuned) + before
        before = softer
        string[place] = tuned
        out.append(value)
    return tuple(fade(lowpass(out, 2600), 0.002, 0.25))


def noise(seconds, low, high, attack=0.02, seed=1, to=None):
    """Soft air between two frequencies, swelling and dying away; `to` moves the band by that factor."""
    chance = random.Random(seed)
    count = samples(seconds)
    out = [0.0] * count
    a = b = c = d = 0.0
    rise = max(1, samples(attack))
    for start in range(0, count, 64):
        moved = (to or 1) ** (start / count)
        up = 1 - math.exp(-2 * math.pi * min(high * moved, 9000) / RATE)
        down = 1 - math.exp(-2 * math.pi * low * moved / RATE)
        for i in range(start, min(start + 64, count)):
            a += up * (chance.uniform(-1, 1) - a)
            b += up * (a - b)
            c += down * (b - c)
            d += down * (b - c - d)
            left = (count - i) / count
            out[i] = (b - c - d) * min(1, i / rise) * left * left
    return out


def glide(start, end, seconds, attack=0.01, bend=1.0, second=0.15):
    """A round tone that slides from one pitch to another and dies away."""
    start, end = hz(start), hz(end)
    count = samples(seconds)
    # A small speaker leaves out a low tone, but the ear adds it where its overtones are heard.
    lost = max(0, 1 - (start + end) / 1100)
    second, third = second + 0.7 * lost, 0.6 * lost
    out, turn = [], 0.0
    for i in range(count):
        at = i / count
        turn += 2 * math.pi * start * (end / start) ** (at**bend) / RATE
        left = 1 - at
        tone = math.sin(turn) + second * math.sin(2 * turn) + third * math.sin(3 * turn)
        out.append(tone * left * left)
    return fade(out, attack, 0.005)


def crumbs(seconds, low, high, count, seed=1, material="wood"):
    """Many tiny knocks, thinning out: biscuit, ice, nuts, sugar."""
    chance = random.Random(seed)
    out = [0.0] * samples(seconds + 0.15)
    for _ in range(count):
        at = chance.random() ** 1.6 * seconds
        note = low * (high / low) ** chance.random()
        put(out, at, strike(material, round(note, -1), 0.3 + 0.7 * chance.random() * (1 - at / seconds)))
    return out


def bubbles(seconds, low, high, count, seed=1):
    """Rising little drops: soda, sauce, soup."""
    chance = random.Random(seed)
    out = [0.0] * samples(seconds + 0.12)
    for i in range(count):
        note = low * (high / low) ** chance.random()
        drop = glide(note, note * 1.7, 0.05 + 0.06 * chance.random(), 0.008)
        put(out, (i + chance.random() * 0.8) / count * seconds, drop, 0.4 + 0.6 * chance.random())
    return out


def put(out, at, sound, gain=1.0):
    """Mixes a sound into a longer one, which grows when it has to."""
    start = samples(at)
    if start + len(sound) > len(out):
        out.extend([0.0] * (start + len(sound) - len(out)))
    if gain != 1:
        sound = [value * gain for value in sound]
    out[start : start + len(sound)] = map(add, out[start : start + len(sound)], sound)


def mix(*layers):
    """Layers are (start in seconds, strength, sound)."""
    out = []
    for at, gain, sound in layers:
        put(out, at, sound, gain)
    return out


def run(material, notes, step, strength=1.0, swell=0.0):
    """Notes one after the other, each louder by `swell`."""
    out = []
    for i, note in enumerate(notes.split()):
        put(out, i * step, strike(material, note, strength + i * swell))
    return out


def chord(material, notes, strength=1.0, spread=0.012):
    return run(material, notes, spread, strength)


def lowpass(sound, frequency):
    k = 1 - math.exp(-2 * math.pi * frequency / RATE)
    out, value = [], 0.0
    for sample in sound:
        value += k * (sample - value)
        out.append(value)
    return out


def room(sound, seconds, seed=0, damping=0.35):
    """The echo of a small room, without the sound itself. Another seed gives another side of the room."""
    lines = []
    for size in (1557, 1617, 1491, 1422):
        size += 23 * seed
        lines.append([0.0] * size + [10 ** (-3 * size / (seconds * RATE))])
    (a, b, c, d), out = lines, []
    ga, gb, gc, gd = (line.pop() for line in lines)
    na, nb, nc, nd = map(len, lines)
    fa = fb = fc = fd = 0.0
    smooth = [0.0] * (225 + 23 * seed)
    size = len(smooth)
    keep = 1 - damping
    for i, sample in enumerate(sound):
        pa, pb, pc, pd = i % na, i % nb, i % nc, i % nd
        va, vb, vc, vd = a[pa], b[pb], c[pc], d[pd]
        fa = va * keep + fa * damping
        fb = vb * keep + fb * damping
        fc = vc * keep + fc * damping
        fd = vd * keep + fd * damping
        a[pa] = sample + fa * ga
        b[pb] = sample + fb * gb
        c[pc] = sample + fc * gc
        d[pd] = sample + fd * gd
        wet = (va + vb + vc + vd) * 0.25
        place = i % size
        held = smooth[place]
        smooth[place] = wet + held * 0.5
        out.append(held - wet * 0.5)
    return out
