"""The kinds of chips, as the game itself knows them: src/core/ChipKinds.def explains the columns."""
import ast
import pathlib
import re
import sys
from typing import NamedTuple

CORE = pathlib.Path(__file__).resolve().parent.parent / "src/core"


class Kind(NamedTuple):
    name: str
    number: int
    layer: str  # the usual one, or "" where no level puts it
    width: int
    height: int
    goal: int
    state: int
    parameter: int


def layer_of(place):
    match place:
        case ast.Name("Nowhere"):
            return ""
        case ast.Call(ast.Name("Only" | "Usually"), [ast.Name("COMMON" | "BOTTOM" | "TOP" | "HIDDEN_BOTTOM" as layer)]):
            return layer
    raise ValueError


def read():
    """Every kind by its name in small letters. The rows of the table happen to be calls in Python too."""
    numbers = dict(re.findall(r"^    (\w+) = (\d+),", (CORE / "ChipType.h").read_text(), re.MULTILINE))
    table, kinds = CORE / "ChipKinds.def", {}
    for row in ast.parse(re.sub("//.*", "", table.read_text()), table).body:
        try:
            match row.value.func.id, row.value.args:
                case "CHIP", [ast.Name(name), place, ast.Constant(int(width)), ast.Constant(int(height)), ast.Name(),
                              ast.Name(), ast.Constant(int(goal)), ast.Constant(str()), ast.Constant(int(state)),
                              ast.Constant(int(parameter)), _, *_]:
                    kinds[name.lower()] = Kind(name, int(numbers.pop(name)), layer_of(place), width, height, goal,
                                               state, parameter)
                case _:
                    raise ValueError
        except (AttributeError, KeyError, ValueError) as error:
            missing = isinstance(error, KeyError)
            sys.exit(f"{table.name}:{row.lineno}: " +
                     (f"{error} has no number in ChipType" if missing else "a row needs every column"))
    if numbers:
        sys.exit(f"{table.name} has no row for {', '.join(numbers)}")
    return kinds
