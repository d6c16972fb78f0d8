#!/usr/bin/env python3
"""Makes the game's music and sound effects and writes them to assets/sound.

    tools/make_sounds.py                 everything (minutes; pypy3 does it in one)
    tools/make_sounds.py kx_cat kx_coin  what begins with these names

Needs Python 3 and oggenc (Debian package vorbis-tools). The same sources give the same files.
lengths.json, which tells the game how long each clip is, is brought up to date as well. tools/check_sounds.py
tells whether the new files are what a listener wants.
"""
import io
import json
import math
import multiprocessing
import pathlib
import struct
import subprocess
import sys
import wave
from array import array

from sounds import hearing
from sounds.effects import EFFECTS
from sounds.music import MUSIC
from sounds.synth import RATE, fade, lowpass, mix, room, samples

FOLDER = pathlib.Path(__file__).resolve().parent.parent / "assets" / "sound"
MUSIC_LEVEL = -25
MOST_LOWS = 4  # decibels by which an effect may be louder where its lows are heard
FADE = 0.06  # seconds in which an effect ends once it has become too soft to matter


def average(channels):
    return 10 * math.log10(sum(v * v for sound in channels for v in sound) / sum(map(len, channels)))


def struck_at(seconds, sound):
    """Moves a sound so that it is loudest just then."""
    late = samples(hearing.stroke(hearing.phone(sound)) - seconds)
    return fade(sound[late:], 0.01) if late > 0 else [0.0] * -late + sound


def rounded(value):
    """Leaves quiet sound as it is and bends what would be cut off."""
    size = abs(value)
    return value if size < 0.5 else math.copysign(0.5 + 0.4 * math.tanh((size - 0.5) / 0.4), value)


def write(name, channels, quality):
    peak = max(max(map(abs, sound)) for sound in channels)
    data = array("h", (round(rounded(value) * 32767) for frame in zip(*channels) for value in frame))
    if sys.byteorder == "big":
        data.byteswap()
    target = FOLDER / f"{name}.ogg"
    target.parent.mkdir(parents=True, exist_ok=True)
    draft = io.BytesIO()
    with wave.open(draft, "wb") as out:
        out.setnchannels(len(channels))
        out.setsampwidth(2)
        out.setframerate(RATE)
        out.writeframes(data.tobytes())
    # A fixed serial number: an unchanged sound stays an unchanged file.
    command = ["oggenc", "-Q", "-s", "1", "-q", str(quality), "-o", target, "-"]
    subprocess.run(command, input=draft.getvalue(), check=True)
    return peak


def make(name):
    if name in MUSIC:
        sides = MUSIC[name]()
        gain = 10 ** ((MUSIC_LEVEL - average(sides)) / 20)
        peak = write(name, [[value * gain for value in side] for side in sides], 2)
    else:
        effect = EFFECTS[name]
        sound = effect.sound()
        # A loop goes through twice, so that the filter has its end in mind at its beginning.
        sound = lowpass(lowpass(sound * (2 if effect.loop else 1), 9000), 9000)[-len(sound) :]
        if not effect.loop:
            sound = mix((0, 1, sound), (0, 0.16, room(sound + [0.0] * (RATE // 4), 0.5)))
        # As loud as its level says on a phone, and not much louder elsewhere.
        loud = max(hearing.loudness(hearing.phone(sound)), hearing.loudness(sound) - MOST_LOWS)
        gain = 10 ** ((effect.level - loud) / 20)
        sound = [value * gain for value in sound]
        if effect.blow:
            sound = struck_at(effect.blow, sound)
        if not effect.loop:
            # What can't be heard any more would hold a channel that others need.
            sound = fade(sound[: samples(hearing.tail(sound) + FADE)], 0, FADE)
        peak = write(f"sfx/{name}", [sound], 1)
    return name, peak


def length(path):
    """Seconds of an OGG file: its last page bears the number of samples."""
    data = path.read_bytes()
    rate = struct.unpack_from("<I", data, data.index(b"\x01vorbis") + 12)[0]
    return struct.unpack_from("<q", data, data.rindex(b"OggS") + 6)[0] / rate


def main():
    wanted = [
        name
        for name in (*MUSIC, *EFFECTS)
        if len(sys.argv) == 1 or any(name.startswith(start) for start in sys.argv[1:])
    ]
    if not wanted:
        sys.exit("no sound begins with " + " or ".join(sys.argv[1:]))
    with multiprocessing.Pool() as pool:
        for name, peak in pool.imap_unordered(make, wanted):
            if peak > 0.95:
                print(f"{name}: a peak of {peak:.2f} was rounded off")
    lengths = {
        path.relative_to(FOLDER).with_name(path.name[:-4]).as_posix(): round(length(path), 3)
        for path in sorted(FOLDER.rglob("*.ogg"))
    }
    (FOLDER / "lengths.json").write_text(
        json.dumps(lengths, indent=1, ensure_ascii=False) + "\n", encoding="utf-8"
    )
    total = sum(path.stat().st_size for path in FOLDER.rglob("*.ogg"))
    print(f"{len(wanted)} made; {len(lengths)} clips, {total / 1e6:.2f} MB")


if __name__ == "__main__":
    main()
