#!/usr/bin/env python3
"""Turns the level drawings of tools/levels/*.txt into assets/Static/grp_1/levels_split.json.

A level that "./play --editor" has saved there, as NUMBER.json, takes the place of the drawing of its number.
"--show FILE" only prints the level of one drawing.

A drawing file is named by the level's number and read line by line; "#" begins a comment.

    moves 20                    the number of moves
    seconds 90                  or the time, for a level against the clock
    scroll                      its sections are shown as one tall board
    colours blue green red      the plain colours that fill the board
    falls egg 8                 eggs fall among them, with weight 8 to the colours' 100
    c = cookie 2                from here on "c" draws a cookie in state 2
    h = honey_bottom + honey_top        chips on several layers of one cell
    p = plate + plate_shelf 2   on shelf number 2; sushi and its conveyor likewise
    w = blinds_red 3x2 9        a chip of 3 columns and 2 rows, and its count
    x = cashbox 2x2 25 4        size, money, hits
    s = breadslicer right 5     direction and length, with the machine's own cell
    j = shelf_with_jam red red blue     its jars; also "macaron green" and "cake_colored pink"
    m = mixer 3 1               the batteries that it needs, and its turn among the mixers

    board                       one section; the first one is the top one and is played first
    goal red 18                 a goal of this section; "all" for as many as the board gives
        _..R.._                 its rows, indented, drawn as the player sees them
        .......

Every file knows the signs of SIGNS. The highest cell of each column makes new chips; "v" makes them in the
middle of a column. A big chip is drawn by its lower left cell, the cells that it covers by ",". In the first
section, rows above a row of "~" wait above the board and fall in before new chips.

tools/measure_levels.py then lets the bot measure the win-rate curves of what is new or changed; the game
chooses a player's moves by them. "moves" counts only in lessons and for those who play without curves: with it
the bot should win lessons nearly always, others 75 to 85 times of a hundred, hard ones about 50 times.
measure_levels.py tells; with --players also how the levels come out in the end.
"""
import hashlib
import json
import pathlib
import sys

import chip_kinds

ROOT = pathlib.Path(__file__).resolve().parent.parent
SOURCES = ROOT / "tools/levels"
OUTPUT = ROOT / "assets/Static/grp_1/levels_split.json"
MARKS = ROOT / "assets/Static/grp_1/levels_probs.json"

CHIPS = chip_kinds.read()
KINDS = {name: chip.number for name, chip in CHIPS.items()}

DIRECTIONS = ["up", "right", "down", "left"]
MACARON_COLOURS = ["yellow", "green", "blue", "red"]
NO_CURVES = {"wr": [], "wr_ms": [], "mw": []}

# Where a cell holds the kind and the state of the chip on each of its layers.
COMMON, BOTTOM, TOP, HIDDEN = (0, 1), (3, 4), (6, 7), (8, 9)
FILL, PARAM, CELL_TYPE = 2, 5, 10
LAYERS = {"": COMMON, "COMMON": COMMON, "BOTTOM": BOTTOM, "TOP": TOP, "HIDDEN_BOTTOM": HIDDEN}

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


def packed(size, count="0"):
    width, height = size.split("x")
    return int(width) | int(height) << 8 | int(count) << 16


def numbers_of(name, words):
    """The state and the parameter of a chip."""
    if name.startswith("blinds") or name == "hidden_object":
        return packed(*words), 0
    if name.endswith("slicer"):
        return DIRECTIONS.index(words[0]), int(words[1])
    if name == "cashbox":
        return int(words[2]), packed(*words[:2])
    if name == "shelf_with_jam":
        return sum(KINDS[colour] << 8 * place for place, colour in enumerate(words)), 0
    if name == "macaron":
        return CHIPS[name].state, MACARON_COLOURS.index(words[0])
    if name == "cake_colored":
        return CHIPS[name].state, KINDS[words[0]] if words else 0
    if name == "mixer":
        batteries, turn = [*map(int, words), 0, 0][:2]
        return CHIPS[name].state, batteries | turn << 7
    return int(words[0]) if words else CHIPS[name].state, 0


def cell_of(description):
    cell = [0] * 12
    for name, *words in filter(None, (part.split() for part in description.split("+"))):
        layer = LAYERS[CHIPS[name].layer]
        state, parameter = numbers_of(name, words)
        cell[layer[0]], cell[layer[1]] = KINDS[name], state
        cell[PARAM] |= parameter
    return cell


def supply(cells, kind):
    """How many a goal of this kind can count in these cells, without what falls in or is made later."""
    def units(lying, state):
        if kind == KINDS["cookie_colored"]:
            return kind < lying <= KINDS["cookie_pink"]
        if kind == KINDS["cat"] and lying == KINDS["cat_box"]:
            return 3
        if kind != lying:
            return 0
        if kind == KINDS["shelf_with_jam"]:
            return (state.bit_length() + 7) // 8
        return min(state, most) if most > 1 else most

    most = next(chip.goal for chip in CHIPS.values() if chip.number == kind)
    return sum(units(cell[at], cell[state]) for cell in cells if cell for at, state in (COMMON, BOTTOM, TOP, HIDDEN))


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
    signs, sections, moves, groups, marks = dict(SIGNS), [], 0, [], {}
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
                    columns_of(words, signs)  # here its slips have a line to be told with
            elif words[0] == "moves":
                moves = int(words[1])
            elif words[0] == "seconds":
                moves, marks["tm"] = int(words[1]), True
            elif words[0] == "scroll":
                marks["scrll"] = True
            elif words[0] == "colours":
                groups.append(([KINDS[name] for name in words[1:]], 100))
            elif words[0] == "falls":
                groups.append(([KINDS[words[1]]], int(words[2])))
            elif words[0] == "board":
                sections.append(Section())
            elif words[0] == "goal":
                if not CHIPS[words[1]].goal:
                    raise ValueError("no goal asks for these")
                sections[-1].goals.append((KINDS[words[1]], None if words[2] == "all" else int(words[2])))
            elif words[1:2] == ["="]:
                signs[words[0]] = " ".join(words[2:])
                cell_of(signs[words[0]])
            else:
                raise ValueError("unknown word")
        except (KeyError, IndexError, ValueError) as error:
            slips = {KeyError: f"there is no {error}", IndexError: 'a word is missing, or "board" above'}
            sys.exit(f"{path.name}:{number}: {line.strip()}: {slips.get(type(error), error)}")

    if not sections or not all(section.rows for section in sections):
        sys.exit(f"{path.name}: a board without rows")
    if len({max(map(len, section.rows)) for section in sections}) > 1:
        sys.exit(f"{path.name}: its boards differ in width: fill the narrower ones up with \"{HOLE}\"")

    columns, height, goals = [], 0, []
    for index, section in enumerate(reversed(sections)):
        cells = section.cells(signs)
        goals = [trimmed([kind, supply(sum(cells, []), kind) if count is None else count, 0, index])
                 for kind, count in section.goals] + goals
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
                   for place, (chips, weight) in enumerate(groups, 1)], **marks}
    return signed(level)


def read_painted(path):
    """A level that the editor has saved."""
    try:
        saved = json.loads(path.read_text())
    except ValueError as error:
        sys.exit(f"{path.name} is no level: {error}")
    if not isinstance(saved, dict) or not saved.get("g"):
        sys.exit(f"{path.name} is no level: it has no cells")
    level = {key: value for key, value in saved.items() if key not in ("chs", "ver", "wr")}
    return signed({**level, "id": int(path.stem)})


def signed(level):
    # Curves don't depend on the moves that a level grants.
    return {**level, "chs": hashlib.md5(json.dumps({**level, "m": 0}).encode()).hexdigest(), "ver": 1}


def is_bonus(level):
    """It is played for coins: it can't be lost, and gives no star."""
    return any(goal[0] == KINDS["money"] for goal in level["t"])


def needs_curves(level):
    """Nobody chooses the moves of a level against the clock."""
    return not level.get("tm") and not is_bonus(level)


def without_traps(rates, number):
    """The curves as the game needs them. A level keeps its moves until it is won, also the few that were dealt along with
    the bombs of a winning streak; anew it deals only when they can't win. So the curves without a streak say that of all
    moves that seldom win. Hard levels stay harder than those around them: they keep their step to 0.6, which may be a little
    lower."""
    least = 0.55 if json.loads(MARKS.read_text()).get(str(number), {}).get("hard") else 0.75
    curves, enough = [], set()
    for curve in rates["wr"]:  # what is enough on a plain board is so on a simplified one
        shares = list(enumerate(curve["m"]))
        enough |= {moves for moves, share in shares if share >= min(least, curve["m"][-1])}
        curves.append({**curve, "m": [share if moves in enough else 0.0 for moves, share in shares]})
    return {**rates, "wr": curves}


def in_key_order(level):
    """The order in which the game writes a level."""
    last = ["tm", "wr", "scrll"]
    return {key: level[key] for key in [key for key in level if key not in last] + last if key in level}


def read_output():
    return [json.loads(line) for line in OUTPUT.read_text().splitlines()]


def write_output(levels):
    whole = OUTPUT.with_suffix(".tmp")  # a game that is starting never reads a half
    whole.write_text("".join(json.dumps(in_key_order(level), separators=(",", ":")) + "\n" for level in levels))
    whole.replace(OUTPUT)


def read_levels():
    """All drawings, with the curves that were measured for those that have not changed since."""
    measured = {level["chs"]: level["wr"] for level in read_output()}
    found = [*map(read_level, SOURCES.glob("*.txt")), *map(read_painted, SOURCES.glob("*.json"))]
    levels = {level["id"]: level for level in found}
    return [{**level, "wr": without_traps(measured.get(level["chs"], NO_CURVES), number)}
            for number, level in sorted(levels.items())]


def tell_of_doubles():
    drawings = {int(path.stem): path for path in SOURCES.glob("*.txt")}
    for painted in sorted(SOURCES.glob("*.json")):
        drawing = drawings.get(int(painted.stem))
        if drawing:
            newer = max(painted, drawing, key=lambda path: path.stat().st_mtime)
            print(f"{painted.name} is packed, {drawing.name} is not ({newer.name} was changed last):"
                  " delete the one that you don't want")


def main():
    if sys.argv[1:2] == ["--show"] and len(sys.argv) == 3:
        return print(json.dumps(in_key_order({**read_level(pathlib.Path(sys.argv[2])), "wr": NO_CURVES})))
    if len(sys.argv) > 1:
        sys.exit(__doc__)
    levels = read_levels()
    write_output(levels)
    print(f"{len(levels)} levels")
    tell_of_doubles()


if __name__ == "__main__":
    main()
