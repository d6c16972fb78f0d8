"""The gestures that effects are made of, and the reader of effects.txt, which lists the effects."""
import json
import math
import pathlib

from . import synth
from .synth import (
    MATERIALS,
    RATE,
    bubbles,
    chord,
    crumbs,
    fade,
    glide,
    hz,
    lowpass,
    mix,
    noise,
    run,
    samples,
    strike,
)

# Decibels of an effect's loudest moment, as a phone gives it. What is heard all the time is quiet.
LEVELS = {"soft": -28, "quiet": -24, "normal": -20, "loud": -17}


ANIMATIONS = pathlib.Path(__file__).resolve().parents[2] / "assets" / "anim"


def around(seconds, sound):
    """A loop: what is longer than it sounds on over its beginning."""
    size = samples(seconds)
    out = [0.0] * size
    for i, value in enumerate(sound):
        out[i % size] += value
    return out


def hum(seconds, notes, wobble):
    """A steady tone for loops. Its pitches are bent a little until whole waves fit."""
    size = samples(seconds)
    out = [0.0] * size
    swell = 2 * math.pi * round(wobble * seconds) / size
    for k, note in enumerate(notes.split()):
        turn = 2 * math.pi * round(hz(note) * seconds) / size
        for i in range(size):
            out[i] += (0.7 + 0.3 * math.sin(swell * i + k)) * math.sin(turn * i) / (k + 1)
    return out


def voice(seconds, pitch, mouth):
    """A small animal's voice: overtones of a sliding pitch, shaped by an opening and closing mouth.
    `pitch` and `mouth` are points (part of the time, value...) with straight lines between them."""

    def at(points, time):
        for (t0, *a), (t1, *b) in zip(points, points[1:]):
            if time <= t1:
                part = (time - t0) / (t1 - t0)
                return [x + (y - x) * part for x, y in zip(a, b)]
        return points[-1][1:]

    count, turn, out = samples(seconds), 0.0, []
    for start in range(0, count, 128):
        time = start / count
        (note,), (first, second, open_) = at(pitch, time), at(mouth, time)
        strengths = []
        for k in range(1, int(4500 / note) + 1):
            f = k * note
            strengths.append(
                open_
                * (1 / (1 + ((f - first) / 190) ** 2) + 0.5 / (1 + ((f - second) / 260) ** 2))
                / k**0.5
            )
        for _ in range(min(128, count - start)):
            turn += 2 * math.pi * note / RATE
            out.append(sum(s * math.sin(k * turn) for k, s in enumerate(strengths, 1)))
    return fade(lowpass(out, 3000), 0.03, 0.08)


def meow():
    return voice(
        0.55,
        ((0, 480), (0.3, 690), (0.6, 640), (1, 430)),
        ((0, 350, 2300, 0.35), (0.25, 600, 2100, 0.8), (0.55, 950, 1500, 1), (1, 420, 900, 0.25)),
    )


def squeak(low, high, seconds=0.09):
    return mix(
        (0, 1, glide(low, high, seconds * 0.6, 0.012, 0.7, 0.25)),
        (seconds * 0.55, 0.7, glide(high, low * 1.2, seconds, 0.012, 1, 0.2)),
    )


def horn(notes, seconds):
    """A small vehicle's, with the overtones that a phone gives."""
    return mix(*((0, 0.5, glide(note, note, seconds, 0.01, 1, 0.4)) for note in notes.split()))


def pop(note, strength=1.0):
    """A cork, a bubble, a lid: a short upward drop of sound."""
    f = hz(note)
    return mix(
        (0, strength, glide(f * 0.8, f * 1.7, 0.07, 0.005, 0.6)),
        (0.005, 0.25 * strength, noise(0.04, 600, 2600, 0.004, 2)),
    )


# A phone gives little below 400 Hz. What is heavy has its weight there, but is heard by its knock above it.
def thud(strength=1.0):
    return mix(
        (0, 0.55 * strength, glide(230, 100, 0.2, 0.005, 0.5, 0.35)),
        (0, 0.9 * strength, strike("drum", 470, 1, 0.2)),
        (0, 1.1 * strength, noise(0.14, 450, 2200, 0.003, 4)),
    )


def boom(strength=1.0):
    return mix(
        (0, 0.5 * strength, glide(210, 60, 0.55, 0.006, 0.4, 0.45)),
        (0, 1.6 * strength, noise(0.09, 900, 3500, 0.002, 8)),
        (0, 2.0 * strength, noise(0.7, 450, 3200, 0.006, 9, 0.4)),
        (0.01, 0.6 * strength, crumbs(0.35, 420, 1500, 12, 4, "drum")),
    )


def swish(seconds):
    return noise(seconds, 500, 1900, seconds * 0.35, 6, 2.4)


def sink(seconds):
    return noise(seconds, 500, 1900, seconds * 0.35, 6, 0.42)


def sparkle(notes, step=0.05, strength=0.35, swell=0.0):
    return run("bell", notes, step, strength, swell)


def match(notes):
    """The sound of a matched colour: the same tap, each colour with two notes of its own."""
    return mix(
        (0, 0.8, run("marimba", notes, 0.055, 0.8)),
        (0.02, 0.35, run("kalimba", notes, 0.055, 0.6)),
        (0, 0.25, pop("C5")),
    )


def crunch(seconds, seed, low=500, high=2300, count=16):
    return mix(
        (0, 1, crumbs(seconds, low, high, count, seed)),
        (0, 0.5, noise(seconds * 0.8, 700, 3000, 0.006, seed)),
    )


def clink(notes, strength=0.8):
    return run("glass", notes, 0.035, strength)


def coins(notes, step=0.06):
    return mix((0, 1, run("glass", notes, step, 0.7)), (0.012, 0.5, run("bell", notes, step, 0.4)))


def fanfare(first, last, step=0.13):
    """A few rising notes and a chord that stays."""
    count = len(first.split())
    return mix(
        (0, 0.8, run("vibes", first, step, 0.7, 0.05)),
        (0, 0.6, run("marimba", first, step, 0.8)),
        (count * step, 0.7, chord("vibes", last, 0.7, 0.02)),
        (count * step, 0.45, chord("bell", last, 0.5, 0.035)),
        (count * step, 0.5, strike("bass", "C3", 0.8)),
    )


def lid(notes, air=swish):
    return mix(
        (0, 0.5, air(0.16)),
        (0.04, 1, run("wood", notes, 0.06, 0.9)),
        (0.05, 0.3, run("marimba", notes, 0.06, 0.5)),
    )


def shut(notes):
    return lid(notes, sink)


def whirr():
    """The coffee grinder's propeller, gaining speed."""
    return mix(
        *((i * 0.045, 0.55 + 0.05 * i, noise(0.06, 300 + 60 * i, 1500 + 150 * i, 0.012, i)) for i in range(8))
    )


def saw():
    return mix(*((i * 0.1, 0.7 + 0.3 * (i % 2), noise(0.15, 350, 1700, 0.04, 40 + i)) for i in range(8)))


def grind():
    return mix(*((i * 0.1, 1, crumbs(0.1, 900, 2600, 5, 50 + i, "glass")) for i in range(8)))


def nibble():
    return mix(*((i * 0.085, 1, crunch(0.045, 46 + i, 700, 2000, 4)) for i in range(4)))


def value(word):
    """Numbers, and lists of notes, which the instruments take with spaces."""
    try:
        return float(word) if "." in word else int(word)
    except ValueError:
        return word.replace(",", " ")


def blow(file, *clips):
    """Seconds until a figure of assets/anim strikes, when it plays these clips one after the other; numbers are
    added as they are. A part that strikes moves ever faster until then (InQuad)."""
    figure = json.loads((ANIMATIONS / f"{file}.json").read_text(encoding="utf-8"))["clips"]
    seconds = 0
    for clip in clips:
        if clip not in figure:
            seconds += float(clip)
            continue
        keys = [key for way in figure[clip]["parts"]["hand"].values() for key in way.split("; ")]
        strokes = [float(key.split()[0]) for key in keys if key.endswith("InQuad")]
        seconds += max(strokes, default=figure[clip]["length"])
    return seconds


class Effect:
    def __init__(self, text):
        head, self.layers = text.split(":")
        self.name, level, *rest = head.split()
        self.level_name, self.level = level, LEVELS[level]
        self.loop = float(rest[1]) if rest[:1] == ["loop"] else None
        self.blow = blow(*rest[1:]) if rest[:1] == ["strikes"] else None

    def sound(self):
        out = mix(*map(self.layer, self.layers.split(" + ")))
        return around(self.loop, out) if self.loop else out

    @staticmethod
    def layer(text):
        name, *words = text.split()
        place = {"at": 0, "x": 1}
        while len(words) > 1 and words[-2] in place:
            place[words[-2]] = float(words[-1])
            words = words[:-2]
        values = map(value, words)
        made = (
            strike(name, *values)
            if name in MATERIALS
            else (globals().get(name) or getattr(synth, name))(*values)
        )
        return place["at"], place["x"], made


def read():
    lines = pathlib.Path(__file__).with_suffix(".txt").read_text(encoding="utf-8").splitlines()
    text = "\n".join(line for line in lines if line and not line.startswith("#")).replace("\n    ", " ")
    return {effect.name: effect for effect in map(Effect, text.splitlines())}


EFFECTS = read()
