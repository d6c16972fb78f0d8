#!/usr/bin/env python3
"""Turns the level drawings of tools/levels/*.txt into assets/Static/grp_1/levels_split.json.

A drawing file is named by the level's number and read line by line; "#" begins a comment.

    moves 20                    the number of moves
    colours blue green red      the plain colours that fill the board
    falls egg 8                 eggs fall among them, with weight 8 to the colours' 100
    c = cookie 2                from here on "c" draws a cookie in state 2
    h = honey_bottom + honey_top        chips on several layers of one cell
    w = blinds_red 3x2 9        a chip of 3 columns and 2 rows, and its count

    board                       one section; the first one is the top one and is played first
    goal red 18                 a goal of this section
        _..R.._                 its rows, indented, drawn as the player sees them
        .......

Every file knows the signs of SIGNS. The highest cell of each column makes new chips; "v" makes them in the
middle of a column. A big chip is drawn by its lower left cell, the cells that it covers by ",". In the first
section, rows above a row of "~" wait above the board and fall in before new chips.

"./play --trial 500" tells afterwards how often the bot wins each level, and with how many moves to spare. It
should win the first five nearly always, later ones 80 to 90 times of a hundred, hard ones 50 to 70 times.
"""
import hashlib
import json
import pathlib
import re
import sys

ROOT = pathlib.Path(__file__).resolve().parent.parent
SOURCES = ROOT / "tools/levels"
OUTPUT = ROOT / "assets/Static/grp_1/levels_split.json"

KINDS = {
    "blue": 1, "green": 2, "red": 3, "yellow": 4, "pink": 5,
    "horizontal_bomb": 10, "vertical_bomb": 11, "propeller": 12, "tnt": 13, "lightball": 14,
    "cookie": 20, "rice": 21, "egg": 23, "milk": 24, "ice": 25, "muffin_monster": 31, "avocado": 32,
    "hidden_object": 37, "cookie_colored": 40, "cookie_blue": 41, "cookie_green": 42, "cookie_red": 43,
    "cookie_yellow": 44, "cookie_pink": 45, "blinds_blue": 51, "blinds_green": 52, "blinds_red": 53,
    "blinds_yellow": 54, "blinds_pink": 55, "soda": 59, "chocolate_bear": 70, "nut": 71,
    "honey_bottom": 72, "honey_top": 73, "no_chip": 999,
}

# Where a cell holds the kind and the state of the chip on each of its layers.
COMMON, BOTTOM, TOP, HIDDEN = (0, 1), (3, 4), (6, 7), (8, 9)
FILL, CELL_TYPE = 2, 10
LAYERS = {"rice": BOTTOM, "honey_bottom": BOTTOM, "honey_top": TOP, "hidden_object": HIDDEN}

SIGNS = {
    ".": "", ",": "", "v": "", "o": "no_chip",
    "B": "blue", "G": "green", "R": "red", "Y": "yellow", "P": "pink",
    "=": "horizontal_bomb", "|": "vertical_bomb", "+": "propeller", "@": "tnt", "*": "lightball",
}
HOLE = "_"

BORDER_CELL = [0] * CELL_TYPE + [1]
ROWS_BETWEEN_SECTIONS = 8


def trimmed(values):
    while values and values[-1] == 0:
        values = values[:-1]
    return values


def state_of(words):
    """A state is a plain number, or the size of a big chip followed by its count."""
    if not words:
        return 0
    size = re.fullmatch(r"(\d+)x(\d+)", words[0])
    if not size:
        return int(words[0])
    return int(size[1]) | int(size[2]) << 8 | (int(words[1]) if len(words) > 1 else 0) << 16


def cell_of(description):
    cell = [0] * 12
    for chip in filter(None, (part.split() for part in description.split("+"))):
        name, state = chip[0], state_of(chip[1:])
        layer = TOP if name.startswith("blinds") else LAYERS.get(name, COMMON)
        cell[layer[0]], cell[layer[1]] = KINDS[name], state
    return cell


def columns_of(rows, signs):
    """The cells of one section as columns from the left, each from the bottom row up."""
    width = max(map(len, rows))
    rows = [row.ljust(width, HOLE) for row in reversed(rows)]
    columns = []
    for x in range(width):
        column = [None if row[x] == HOLE else cell_of(signs[row[x]]) for row in rows]
        for row, cell in zip(rows, column):
            if row[x] == "v":
                cell[FILL] = 1
        columns.append(column)
    return columns


class Section:
    def __init__(self):
        self.goals, self.waiting, self.rows = [], [], []

    def cells(self, signs):
        columns = columns_of(self.rows, signs)
        for column in columns:
            for cell in reversed(column):
                if cell:
                    cell[FILL] = 1
                    break
        if self.waiting:
            for column, waiting in zip(columns, columns_of(self.waiting, signs)):
                column += waiting
        return columns


def read_level(path):
    signs, sections, moves, groups = dict(SIGNS), [], 0, []
    for number, line in enumerate(path.read_text().splitlines(), 1):
        line = line.split("#")[0].rstrip()
        words = line.split()
        try:
            if not words:
                continue
            if line[0].isspace():
                section = sections[-1]
                if set(words[0]) == {"~"}:
                    section.waiting, section.rows = section.rows, []
                else:
                    section.rows.append(words[0])
            elif words[0] == "moves":
                moves = int(words[1])
            elif words[0] == "colours":
                groups.append(([KINDS[name] for name in words[1:]], 100))
            elif words[0] == "falls":
                groups.append(([KINDS[words[1]]], int(words[2])))
            elif words[0] == "board":
                sections.append(Section())
            elif words[0] == "goal":
                sections[-1].goals.append((KINDS[words[1]], int(words[2])))
            elif words[1] == "=":
                signs[words[0]] = " ".join(words[2:])
            else:
                raise ValueError("unknown word")
        except (KeyError, IndexError, ValueError) as error:
            sys.exit(f"{path.name}:{number}: {line.strip()}: {error!r}")

    columns, height, goals = [], 0, []
    for index, section in enumerate(reversed(sections)):
        goals = [trimmed([kind, count, 0, index]) for kind, count in section.goals] + goals
        cells = section.cells(signs)
        if index == 0:
            columns = [[] for _ in cells]
        else:
            for column in columns:
                column += [BORDER_CELL] + [None] * ROWS_BETWEEN_SECTIONS + [BORDER_CELL]
            height += ROWS_BETWEEN_SECTIONS + 2
        for column, upper in zip(columns, cells, strict=True):
            column += [cell and trimmed(cell) for cell in upper]
        height += len(section.rows)

    level = {"id": int(path.stem), "m": moves, "w": len(columns), "h": height, "hp": len(columns[0]),
             "g": columns, "t": goals,
             "r": [{"id": place, "c": chips, "prc": weight, "f": 1, "CanFall": True}
                   for place, (chips, weight) in enumerate(groups, 1)]}
    level["chs"] = hashlib.md5(json.dumps(level).encode()).hexdigest()
    level["ver"] = 1
    level["wr"] = {"wr": [], "wr_ms": [], "mw": []}
    return level


def main():
    levels = [read_level(path) for path in sorted(SOURCES.glob("*.txt"))]
    OUTPUT.write_text("".join(json.dumps(level, separators=(",", ":")) + "\n" for level in levels))
    print(f"{len(levels)} levels")


if __name__ == "__main__":
    main()
