"""Which letters the game's typefaces have, read from the files that src/engine/draw/Font.cpp lists."""
import re
import struct
from pathlib import Path

FOLDER = Path("/usr/share/fonts")


def letters_of(path):
    data = path.read_bytes()

    def read(form, at):
        return struct.unpack_from(">" + form, data, at)

    start = read("L", 12)[0] if data[:4] == b"ttcf" else 0
    tables = {data[at:at + 4]: read("L", at + 8)[0]
              for at in range(start + 12, start + 12 + 16 * read("H", start + 4)[0], 16)}
    maps = tables[b"cmap"]
    letters = set()
    for number in range(read("H", maps + 2)[0]):
        platform, _, offset = read("HHL", maps + 4 + 8 * number)
        at = maps + offset
        form = read("H", at)[0]
        if platform not in (0, 3):
            continue
        if form == 12:
            for group in range(read("L", at + 12)[0]):
                first, last, _ = read("LLL", at + 16 + 12 * group)
                letters.update(range(first, last + 1))
        elif form == 4:
            count = read("H", at + 6)[0] // 2
            lasts, firsts = read(f"{count}H", at + 14), read(f"{count}H", at + 16 + 2 * count)
            for first, last in zip(firsts, lasts):
                letters.update(range(first, last + 1))
    return letters - {0xFFFF}


def read_all(root):
    """The letters of each typeface in the order in which the game asks them."""
    listed = re.findall(r'\{"((?:truetype|opentype)/[^"]+)"', (root / "src/engine/draw/Font.cpp").read_text())
    return [letters_of(FOLDER / name) for name in listed]
