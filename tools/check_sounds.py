#!/usr/bin/env python3
"""Listens to the packaged sounds, and tells which of them are outside tools/sounds/limits.txt.

    tools/check_sounds.py            as ./test runs it
    tools/check_sounds.py kx_click   also prints what was measured of those that begin so
"""
import math
import multiprocessing
import pathlib
import sys

from sounds import hearing
from sounds.effects import EFFECTS
from sounds.hearing import RATE
from sounds.music import LEVEL, MENU, rubs

TOOLS = pathlib.Path(__file__).resolve().parent
SOUNDS = TOOLS.parent / "assets" / "sound"
CHANNELS = 28  # that the game has for effects
STROKE = 0.03  # seconds by which a blow may miss what is seen


def rows(file):
    lines = (TOOLS / "sounds" / file).read_text(encoding="utf-8").splitlines()
    return [line for line in lines if line and not line.startswith("#")]


LIMITS = {name: [float(word) for word in words] for name, *words in map(str.split, rows("limits.txt"))}


def judge(name, kind, sound, heard, rest=()):
    """What was measured of a sound, and of what a phone gives of it; and what is wrong with it."""
    phone = hearing.loudness(heard)
    quietest, *most = LIMITS[kind]
    values = (phone, hearing.loudness(sound), hearing.peak(sound), *rest)
    told = ("dB on a phone", "dB", "peak", "s until it begins", "s until it ends")
    faults = [
        f"{value:.2f} {what}, at most {limit}"
        for value, what, limit in zip(values, told, most)
        if value > limit
    ]
    if phone < quietest:
        faults.append(f"{phone:.1f} dB on a phone, at least {quietest}")
    return name, ", ".join(f"{value:.2f} {what}" for value, what in zip(values, told)), faults


def effect(name):
    made = EFFECTS[name]
    (sound,) = hearing.read(SOUNDS / "sfx" / f"{name}.ogg")
    heard = hearing.phone(sound)
    if made.loop:
        return judge(name, made.level_name, sound, heard)
    late = 0 if made.blow else hearing.begin(heard)
    result = judge(name, made.level_name, sound, heard, (late, len(sound) / RATE))
    if made.blow and abs(hearing.stroke(heard) - made.blow) > STROKE:
        result[2].append(f"strikes after {hearing.stroke(heard):.2f} s, and is seen to after {made.blow:.2f}")
    return result


def music(place):
    name, second = place
    left, right = hearing.read(SOUNDS / f"{name}.ogg", second, 10)
    middle = [(a + b) / 2 for a, b in zip(left, right)]
    return judge(name, "music", middle, hearing.phone(middle))


def cascade(entry):
    """Mixes what the game starts as SoundDevice does: the more sounds, the softer the next one."""
    name, lines = entry
    starts, clips = [], {}
    for line in lines:
        head, times = line.split(":")
        clip, *volume = head.split()
        (clips[clip],) = hearing.read(SOUNDS / "sfx" / f"{clip}.ogg")
        for time in times.split():
            start, _, end = time.partition("-")
            starts.append((float(start), float(end or 0), clip, float(*volume or [1])))
    out = hearing.read(SOUNDS / "kx_level_music.ogg", 20, 10)[0]
    ends, faults = [], []
    for start, end, clip, volume in sorted(starts):
        sound = clips[clip]
        if end:  # a loop
            sound = (sound * 9)[: int((end - start) * RATE)]
        else:
            ends = [other for other in ends if other > start]
            if len(ends) == CHANNELS:
                faults.append(f"no channel for {clip} at {start}")
                continue
            volume /= math.sqrt(1 + len(ends) / 4)
            ends.append(start + len(sound) / RATE)
        at = int(start * RATE)
        out[at : at + len(sound)] = [a + b * volume for a, b in zip(out[at:], sound)]
    name, measured, others = judge(name, "cascade", out, hearing.phone(out))
    return name, measured, faults + others


def cascades():
    found = {}
    for line in rows("cascades.txt"):
        if line.startswith("        "):
            found[name][-1] += line
        elif line.startswith(" "):
            found[name].append(line)
        else:
            name = line
            found[name] = []
    return found.items()


def listen(job):
    return job[0](job[1])


def main():
    jobs = [(cascade, entry) for entry in cascades()]
    # Ten seconds of either round
    jobs += [(music, (name, second)) for name in ("kx_music_menu", "kx_level_music") for second in (20, 80)]
    jobs += [(effect, name) for name in EFFECTS]
    wrong = [f"kx_music_menu: {rub}" for rub in rubs(MENU, 3)]
    wrong += [f"kx_level_music: {rub}" for rub in rubs(LEVEL, 4)]
    with multiprocessing.Pool() as pool:
        for name, measured, faults in pool.imap_unordered(listen, jobs):
            wrong += [f"{name}: {fault}" for fault in faults]
            if any(name.startswith(start) for start in sys.argv[1:]):
                print(f"{name}: {measured}")
    if wrong:
        sys.exit("Sounds that nobody wants to hear:\n  " + "\n  ".join(sorted(wrong)))


if __name__ == "__main__":
    main()
