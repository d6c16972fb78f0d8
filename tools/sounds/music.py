"""The two pieces of music: a slow waltz for the café, a light bossa nova for the levels.

Both are written for a loop: what still rings at the end sounds on over the beginning. A player hears them for
an hour, so each has two rounds, the second with another lead and a middle part of its own, and its parts differ
in their instruments. The game begins with either round, so both are equally long.
"""
import math
import random
from array import array
from typing import NamedTuple

from .synth import RATE, add, glide, hz, lowpass, noise, pluck, room, samples, strike

# bass note, and a voicing without it
CHORDS = {
    "C6": ("C2", "E3 G3 A3 C4"),
    "C9": ("C2", "E3 Bb3 D4"),
    "Dm7": ("D2", "F3 A3 C4"),
    "D9": ("D2", "F#3 C4 E4"),
    "Em7": ("E2", "G3 B3 D4"),
    "Fmaj7": ("F2", "E3 A3 C4"),
    "Fm6": ("F2", "F3 Ab3 C4 D4"),
    "G9": ("G2", "F3 A3 B3 D4"),
    "G9sus": ("G2", "F3 A3 C4 D4"),
    "A7": ("A2", "G3 C#4 E4"),
    "Am7": ("A2", "G3 C4 E4"),
}
FIFTHS = {"C2": "G2", "D2": "A2", "E2": "B2", "F2": "C3", "G2": "D3", "A2": "E3"}


class Part(NamedTuple):
    """Eight bars: what is played below, and the melody with its instrument, place and strength."""

    chords: str
    below: str
    lead: object
    side: float
    gain: float
    melody: str


def notes_of(melody):
    """Notes as "E5:1.5", rests as "r:1", lengths in beats; bars are parted by "|". Gives when, what, how long."""
    at = 0.0
    for word in melody.replace("|", " ").split():
        note, beats = word.split(":")
        if note != "r":
            yield at, note, float(beats)
        at += float(beats)


def rubs(parts, beats):
    """Where a melody lies half a tone above a note of its chord, which the ear takes for a mistake."""
    for number, part in enumerate(parts, 1):
        chords = part.chords.split()
        for at, note, _ in notes_of(part.melody):
            low, others = CHORDS[chords[int(at // beats)]]
            for other in (low, *others.split()):
                if round(12 * math.log2(hz(note) / hz(other))) % 12 == 1:
                    yield f"part {number}, bar {int(at // beats) + 1}: {note} over {other}"


class Loop:
    """A stretch of time that ends where it begins, with one track for each place between left and right."""

    def __init__(self, beats, tempo, seed):
        self.beat = 60 / tempo
        self.size = samples(beats * self.beat)
        self.tracks = {}
        self.chance = random.Random(seed)

    def play(self, at, sound, side=0.0, gain=1.0, loose=0.007):
        """Puts a sound at a beat; hands are never quite exact, hence `loose`."""
        if (side, gain) not in self.tracks:
            self.tracks[side, gain] = array("d", bytes(8 * self.size))
        track = self.tracks[side, gain]
        start = samples(at * self.beat + self.chance.uniform(0, loose)) % self.size
        while sound:
            part = sound[: self.size - start]
            track[start : start + len(part)] = array("d", map(add, track[start : start + len(part)], part))
            sound, start = sound[len(part) :], 0

    def touch(self, strength):
        return round(strength * self.chance.choice((0.88, 0.94, 1, 1.06)), 2)

    def melody(self, at, part):
        for beat, note, length in notes_of(part.melody):
            self.play(at + beat, part.lead(note, length), part.side, part.gain, 0.012)

    def sides(self, echo):
        """Left and right, with the room around them."""
        both = []
        for hand in (-1, 1):
            out = [0.0] * self.size
            for (side, gain), track in self.tracks.items():
                level = gain * (1 + hand * side * 0.6)
                out = [a + b * level for a, b in zip(out, track)]
            # The room is already full of the loop's end when it starts.
            lead = 2 * RATE
            wet = room(lowpass(out[-lead:] + out, 3200), 1.3, seed=1 + hand)[lead:]
            out = [dry + echo * late for dry, late in zip(out, wet)]
            # Small speakers and long notes make it dull: some air above 1500 Hz.
            low = lowpass(out[-lead:] + out, 1500)[lead:]
            both.append([value + 3 * (value - dull) for value, dull in zip(out, low)])
        return both


def vibes(note, beats):
    return strike("vibes", note, 0.8, 0.5 + beats * 0.6)


def marimba(note, beats):
    return strike("marimba", note, 0.9)


def bell(note, beats):
    return strike("bell", note, 0.5)


def kalimba(note, beats):
    return strike("kalimba", note, 0.8)


def guitar(note, beats):
    return pluck(note, 0.9, 0.6 + beats * 0.5)


AIRY = 0.6  # of the strength of brushes and shaker, which get most of the air that is added in the end
BRUSH = tuple(lowpass(noise(0.3, 1200, 4200, 0.07, 3), 5000))
BRUSH_SHORT = tuple(lowpass(noise(0.12, 1800, 5200, 0.012, 5), 5000))
SHAKER = tuple(lowpass(noise(0.075, 3000, 6500, 0.02, 7), 6500))
KICK = tuple(glide(78, 46, 0.26, 0.006, 0.5))


MENU = (
    Part(
        "C6 Am7 Dm7 G9 Em7 A7 Dm7 G9", "piano", vibes, 0.15, 0.42,
        "G4:1 C5:1 E5:1 | D5:2 C5:1 | A4:2 C5:1 | B4:3 | G4:1 B4:1 D5:1 | C#5:2 E5:1 | D5:2 F5:1 | E5:1 D5:2",
    ),
    Part(
        "C6 Am7 Dm7 G9 Em7 Am7 G9sus C6", "both", vibes, 0.15, 0.42,
        "G4:1 C5:1 E5:1 | G5:2 E5:1 | F5:1 E5:1 D5:1 | B4:3 |"
        "D5:1 B4:1 G4:1 | C5:2 E5:1 | D5:1.5 C5:.5 A4:1 | C5:3",
    ),
    Part(
        "Fmaj7 Em7 Dm7 C6 Fmaj7 Fm6 Em7 A7", "guitar", bell, -0.15, 0.8,
        "A5:2 G5:1 | G5:2 D5:1 | F5:2 E5:1 | E5:3 | C5:1 E5:1 A5:1 | Ab5:2 F5:1 | G5:2 D5:1 | E5:1 C#5:2",
    ),
    Part(
        "Dm7 G9 Em7 Am7 Dm7 G9 C6 G9sus", "both", vibes, 0.15, 0.42,
        "A4:1 D5:1 F5:1 | E5:2 D5:1 | G4:1 B4:1 E5:1 | C5:3 | F5:1 E5:1 D5:1 | B4:2 A4:1 | G4:3 | r:3",
    ),
    # The second round
    Part(
        "C6 Am7 Dm7 G9 Em7 A7 Dm7 G9", "piano", guitar, 0.2, 0.52,
        "E5:1.5 D5:.5 C5:1 | E5:2 A4:1 | F5:1.5 E5:.5 D5:1 | D5:1 B4:2 |"
        "G5:1.5 E5:.5 D5:1 | C#5:1 E5:2 | F5:1 D5:1 A4:1 | B4:3",
    ),
    Part(
        "C6 Am7 Dm7 G9 Em7 Am7 G9sus C6", "piano", guitar, 0.2, 0.52,
        "E5:1.5 G5:.5 E5:1 | C5:2 E5:1 | D5:1.5 F5:.5 D5:1 | B4:1 D5:2 |"
        "B4:1 E5:1 G5:1 | E5:2 C5:1 | A4:1 C5:1 D5:1 | C5:3",
    ),
    Part(
        "Am7 Em7 Fmaj7 C6 Am7 D9 Dm7 G9", "guitar", vibes, -0.1, 0.45,
        "E5:3 | B4:2 D5:1 | C5:2 A4:1 | G4:3 | E5:2 C5:1 | F#5:2 E5:1 | F5:2 D5:1 | D5:1 B4:2",
    ),
    Part(
        "Fmaj7 Fm6 Em7 A7 Dm7 G9 C6 G9sus", "both", bell, -0.15, 0.85,
        "A4:1 C5:1 E5:1 | D5:2 C5:1 | B4:2 G4:1 | A4:1 C#5:1 E5:1 | D5:2 F5:1 | E5:1 D5:1 B4:1 | C5:3 | r:3",
    ),
)


def menu():
    """Two rounds of thirty-two bars of three."""
    loop = Loop(24 * len(MENU), 96, 11)
    for number, part in enumerate(MENU):
        loop.melody(24 * number, part)
        for bar, name in enumerate(part.chords.split()):
            at = 24 * number + 3 * bar
            low, notes = CHORDS[name][0], CHORDS[name][1].split()
            loop.play(at, strike("bass", low, loop.touch(0.8), 1.5), 0, 0.45)
            if bar % 4 == 3:
                loop.play(at + 2, strike("bass", FIFTHS[low], loop.touch(0.55), 0.55), 0, 0.45)
            if part.below == "guitar":
                order = (notes + notes[-2:0:-1] + notes)[:6]
                for i, note in enumerate(order):
                    loop.play(at + i / 2, pluck(note, loop.touch(0.7)), 0.5, 0.42)
            else:
                for beat in ((1, 2), (1,), (1, 2.5), (1, 2))[bar % 4]:
                    for i, note in enumerate(notes):
                        key = strike("piano", note, loop.touch(0.5), 1.1)
                        loop.play(at + beat + i * 0.015, key, -0.35, 0.27)
            if part.below == "both":
                loop.play(at, pluck(notes[0], loop.touch(0.6)), 0.5, 0.45)
                loop.play(at + 1.5, pluck(notes[-1], loop.touch(0.5)), 0.5, 0.42)
            if number % 4 > 0 or bar >= 4:
                loop.play(at + 1, BRUSH, 0.25, AIRY * 0.45)
                loop.play(at + 2, BRUSH_SHORT if bar % 2 else BRUSH, 0.25, AIRY * 0.45)
            if bar == 7:
                loop.play(at + 2.5, BRUSH_SHORT, 0.25, AIRY * 0.45)
    return loop.sides(0.3)


LEVEL = (
    Part(
        "Fmaj7 Em7 Dm7 C6 Fmaj7 Am7 Dm7 G9", "guitar", marimba, 0.2, 0.5,
        "C5:1 A4:.5 C5:1 E5:1.5 | D5:1.5 B4:.5 G4:2 | A4:1 F4:.5 A4:1 C5:1.5 | C5:1.5 G4:.5 E4:2 |"
        "C5:1 A4:.5 C5:1 E5:1.5 | G5:1.5 E5:.5 C5:2 | D5:1 F5:.5 E5:1 D5:1.5 | B4:1.5 D5:.5 G4:2",
    ),
    Part(
        "Am7 Em7 Fmaj7 C6 Am7 D9 Fmaj7 G9", "piano", vibes, 0.2, 0.36,
        "E5:3 D5:1 | B4:3 r:1 | C5:2 A4:1 C5:1 | G4:3 r:1 |"
        "E5:2 G5:2 | F#5:3 E5:1 | E5:1 C5:1 A4:2 | B4:1 A4:1 B4:1 D5:1",
    ),
    Part(
        "C6 C9 Fmaj7 Fm6 Em7 A7 Dm7 G9sus", "kalimba", bell, 0.2, 0.7,
        "G5:.5 E5:.5 C5:3 | G5:.5 E5:.5 Bb4:3 | A5:.5 E5:.5 C5:3 | Ab5:.5 F5:.5 C5:3 |"
        "B4:1 D5:.5 E5:1 G5:1.5 | E5:1.5 C#5:.5 A4:2 | F5:1 E5:.5 D5:1 C5:1.5 | A4:2 r:2",
    ),
    # The second round
    Part(
        "Fmaj7 Em7 Dm7 C6 Fmaj7 Am7 Dm7 G9", "piano", kalimba, 0.2, 0.48,
        "E5:.5 C5:.5 A4:1 C5:2 | B4:.5 D5:.5 G5:1 D5:2 | F5:.5 D5:.5 A4:1 F4:2 | G4:1 E4:1 G4:2 |"
        "A4:.5 C5:.5 E5:1 C5:2 | E5:1 C5:1 A4:2 | F5:1 D5:1 C5:2 | D5:1.5 B4:.5 G4:2",
    ),
    Part(
        "Dm7 G9 Em7 Am7 Dm7 G9 C6 A7", "kalimba", vibes, 0.2, 0.34,
        "A4:1 D5:1 F5:2 | E5:1.5 D5:.5 B4:2 | G4:1 B4:1 E5:2 | C5:3 r:1 |"
        "D5:1 F5:1 A5:2 | G5:1.5 E5:.5 D5:2 | E5:3 r:1 | C#5:2 E5:2",
    ),
    Part(
        "Fmaj7 Fm6 Em7 Am7 Dm7 G9 C6 G9sus", "guitar", marimba, 0.2, 0.5,
        "A4:1 C5:.5 E5:1 C5:1.5 | D5:1.5 C5:.5 Ab4:2 | G4:1 B4:.5 D5:1 B4:1.5 | C5:1.5 E5:.5 A4:2 |"
        "F5:1 E5:.5 D5:1 A4:1.5 | B4:1.5 D5:.5 F5:2 | E5:1.5 D5:.5 C5:2 | r:4",
    ),
)


def level():
    """Two rounds of twenty-four bars of four, a little brisker and with more wood in them."""
    loop = Loop(32 * len(LEVEL), 100, 23)
    comping = ((0, 1.5, 3), (0.5, 2, 3.5), (0, 1.5, 2.5), (1, 2.5))
    for number, part in enumerate(LEVEL):
        loop.melody(32 * number, part)
        for bar, name in enumerate(part.chords.split()):
            at = 32 * number + 4 * bar
            low, notes = CHORDS[name][0], CHORDS[name][1].split()
            for beat, note, strength, length in (
                (0, low, 0.8, 0.9),
                (1.5, low, 0.5, 0.3),
                (2, FIFTHS[low], 0.7, 0.9),
            ):
                if beat != 1.5 or part.below != "kalimba":
                    loop.play(at + beat, strike("bass", note, loop.touch(strength), length), 0, 0.42)
            for beat in comping[(bar + number) % 4]:
                if part.below == "piano":
                    for i, note in enumerate(notes):
                        key = strike("piano", note, loop.touch(0.5), 0.7)
                        loop.play(at + beat + i * 0.012, key, -0.35, 0.22)
                else:
                    for i, note in enumerate(notes[-3:]):
                        loop.play(at + beat + i * 0.02, pluck(note, loop.touch(0.6), 0.9), -0.4, 0.34)
            if part.below == "kalimba" and bar < 4:
                for i in range(4):
                    note = notes[i * 2 % len(notes)]
                    loop.play(at + i + 0.5, strike("kalimba", note, loop.touch(0.5)), 0.45, 0.45)
                continue
            for i in range(8):
                loop.play(at + i / 2, SHAKER, 0.4, AIRY * (0.5 if i % 2 else 0.28))
            loop.play(at, KICK, 0, 0.3)
            loop.play(at + 2, KICK, 0, 0.3)
            loop.play(at + (1.5 if bar % 2 else 1), strike("wood", "G5", 0.35), 0.3, 0.5)
            loop.play(at + 3, strike("wood", "E5", 0.35), 0.3, 0.5)
    return loop.sides(0.24)


MUSIC = {"kx_music_menu": menu, "kx_level_music": level}
