"""A pen that draws SVG in the game's manner: brown outlines, light from above. The same strokes give a thing
as new or as worn out: a pen that is not `new` lets every colour fade. y grows downwards."""
import json
import math
import re
from contextlib import contextmanager
from pathlib import Path

ASSETS = Path(__file__).resolve().parents[2] / "assets"
COLORS = json.loads((ASSETS / "img/palette.json").read_text()) | {
    "leaf": "#63bb5a", "grass": "#9bd770", "sky": "#a9defc", "water": "#5cc4ea", "teal": "#46b9b4",
    "peach": "#ffc9a3", "brick": "#dc7f5b", "stone": "#d9cfc2", "wood": "#d69a58", "iron": "#555d75",
    "glow": "#fff0a6", "dark": "#463a4a", "straw": "#c2ab62"}
OUTLINE = 4.5


def channels(color):
    return [int(color[i:i + 2], 16) for i in (1, 3, 5)]


def mix(one, other, share):
    return "#" + "".join(f"{round(a + (b - a) * share):02x}" for a, b in zip(channels(one), channels(other)))


def tone(name):
    """A colour by name or as #rrggbb; each + after it makes it lighter, each - darker."""
    if name[-1] in "+-":
        return mix(tone(name[:-1]), *(("#ffffff", 0.35) if name[-1] == "+" else ("#5a2f30", 0.17)))
    return COLORS.get(name, name)


def faded(color):
    red, green, blue = channels(color)
    light = (0.3 * red + 0.55 * green + 0.15 * blue) / 255
    return mix(color, mix("#3d302c", "#e6d2b2", light), 0.6)


def number(value):
    return f"{value:.2f}".rstrip("0").rstrip(".")


def points_of(path):
    """Every point that a path of M, L, H, V, Q and C names."""
    x = y = 0
    for letter, text in re.findall(r"([A-Za-z])([^A-Za-z]*)", path):
        values = [float(value) for value in re.findall(r"-?\d*\.?\d+", text)]
        count = {"h": 1, "v": 1, "q": 4, "c": 6}.get(letter.lower(), 2)
        for start in range(0, len(values), count):
            step = values[start:start + count]
            origin = (x, y) if letter.islower() else (0, 0)
            if count == 1:
                step = [step[0], y - origin[1]] if letter in "hH" else [x - origin[0], step[0]]
            for i in range(0, len(step), 2):
                x, y = origin[0] + step[i], origin[1] + step[i + 1]
                yield x, y


class Sheet:
    """Elements that move together, and the box around them."""

    def __init__(self, pivot=(0, 0), motion=None):
        self.pivot, self.motion = pivot, motion
        self.elements = []  # each with its left, top, right and bottom

    def box(self):
        """Left, top, width and height, as far as it lies in the scene."""
        _, lefts, tops, rights, bottoms = zip(*self.elements)
        left, top = max(math.floor(min(lefts)), -1000), max(math.floor(min(tops)), 0)
        return left, top, min(math.ceil(max(rights)), 1000) - left, min(math.ceil(max(bottoms)), 1600) - top

    def within(self, box):
        """Without what can't be seen in the box."""
        x, y, width, height = box
        part = Sheet()
        part.elements = [(text, left, top, right, bottom) for text, left, top, right, bottom in self.elements
                         if right > x and left < x + width and bottom > y and top < y + height]
        return part


def thinning(name):
    """A gradient from a colour to nothing: round (r), downwards (d) or upwards (u)."""
    kind, color = name[0], name[1:]
    shares = {"r": ((0, 1), (0.35, 0.6), (0.7, 0.16), (1, 0)), "d": ((0, 1), (1, 0)), "u": ((0, 0), (1, 1))}[kind]
    stops = "".join(f'<stop offset="{at}" stop-color="#{color}" stop-opacity="{share}"/>' for at, share in shares)
    if kind == "r":
        return f'<radialGradient id="{name}">{stops}</radialGradient>\n'
    return f'<linearGradient id="{name}" x1="0%" y1="0%" x2="0%" y2="100%">{stops}</linearGradient>\n'


def svg(sheets, box, size=None):
    body = "\n".join(element[0] for sheet in sheets for element in sheet.elements)
    shadings = "".join(
        f'<linearGradient id="g{name}" x1="0%" y1="0%" x2="0%" y2="100%"><stop offset="0" stop-color="#{name[:6]}"/>'
        f'<stop offset="1" stop-color="#{name[6:]}"/></linearGradient>\n'
        for name in sorted(set(re.findall(r"url\(#g(\w+)\)", body))))
    shadings += "".join(map(thinning, sorted(set(re.findall(r"url\(#([rdu]\w+)\)", body)))))
    width, height = size or box[2:]
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="{" ".join(map(number, box))}">\n'
            f'<defs>{shadings}</defs>\n<g stroke-linejoin="round" stroke-linecap="round">\n{body}\n</g>\n</svg>\n')


class Pen:
    """Shapes are shaded and outlined. Given an opacity `a` they are flat and have no outline."""

    def __init__(self, new=True):
        self.new = new
        self.sheets = [Sheet()]
        self._sheet = self.sheets[0]
        self._place = (1, 0, 0, 1, 0, 0)
        self._fades = not new

    def _point(self, x, y):
        a, b, c, d, e, f = self._place
        return a * x + c * y + e, b * x + d * y + f

    def _scale(self):
        return math.hypot(*self._place[:2])

    @contextmanager
    def at(self, x, y, scale=1, turn=0, flip=False):
        """Draws around another origin. Outlines keep their width."""
        before = a, b, c, d, _, _ = self._place
        cos, sin = scale * math.cos(math.radians(turn)), scale * math.sin(math.radians(turn))
        side = -1 if flip else 1
        self._place = (side * (a * cos + c * sin), side * (b * cos + d * sin), c * cos - a * sin, d * cos - b * sin,
                       *self._point(x, y))
        yield
        self._place = before

    @contextmanager
    def moving(self, x, y, motion, **place):
        """The same, for a part that moves about that origin, in front of all that stands still."""
        before = self._sheet
        if self.new:
            self._sheet = Sheet(self._point(x, y), motion)
            self.sheets.append(self._sheet)
        with self.at(x, y, **place):
            yield
        self._sheet = before

    @contextmanager
    def unfaded(self):
        before, self._fades = self._fades, False
        yield
        self._fades = before

    def _color(self, name):
        return faded(tone(name)) if self._fades else tone(name)

    def _fill(self, color, a):
        opacity = f' opacity="{a}"' if a and a < 1 else ""
        if isinstance(color, tuple):
            top, bottom = map(self._color, color)
        elif a:
            return f'fill="{self._color(color)}"{opacity}'
        else:
            top, bottom = mix(self._color(color), "#ffffff", 0.2), mix(self._color(color), "#8a4a3a", 0.1)
        width = OUTLINE * min(1, 0.45 + 0.55 * self._scale()) / self._scale()
        outline = "" if a else f' stroke="{COLORS["outline"]}" stroke-width="{number(width)}"'
        return f'fill="url(#g{top[1:]}{bottom[1:]})"{opacity}{outline}'

    def _add(self, element, points, margin=OUTLINE):
        place = " ".join(f"{value:.3f}".rstrip("0").rstrip(".") for value in self._place)
        text = f"<{element}/>" if place == "1 0 0 1 0 0" else f'<{element} transform="matrix({place})"/>'
        xs, ys = zip(*(self._point(*point) for point in points))
        self._sheet.elements.append((text, min(xs) - margin, min(ys) - margin, max(xs) + margin, max(ys) + margin))

    def box(self, left, top, width, height, color, r=6, a=None):
        x, y, w, h = map(number, (left, top, width, height))
        self._add(f'rect x="{x}" y="{y}" width="{w}" height="{h}" rx="{number(min(r, width / 2, height / 2))}" {self._fill(color, a)}',
                  [(left + dx, top + dy) for dx in (0, width) for dy in (0, height)])

    def oval(self, x, y, rx, ry, color, a=None):
        self._add(f'ellipse cx="{number(x)}" cy="{number(y)}" rx="{number(rx)}" ry="{number(ry)}" {self._fill(color, a)}',
                  [(x + dx, y + dy) for dx in (-rx, rx) for dy in (-ry, ry)])

    def dot(self, x, y, r, color, a=None):
        self.oval(x, y, r, r, color, a)

    def _path(self, path, paint):
        path = re.sub(r"(\.\d)\d+", r"\1", path)
        self._add(f'path d="{path}z" {paint}', points_of(path))

    def shape(self, path, color, a=None):
        self._path(path, self._fill(color, a))

    def line(self, path, color="outline", width=4, a=1):
        path = re.sub(r"(\.\d)\d+", r"\1", path)
        opacity = f' opacity="{a}"' if a < 1 else ""
        stroke = COLORS[color] if color == "outline" else self._color(color)
        self._add(f'path d="{path}" fill="none" stroke="{stroke}" stroke-width="{number(width)}"{opacity}',
                  points_of(path), width * self._scale() / 2 + 1)

    def rod(self, path, color, width=8):
        """A thick line with an outline."""
        self.line(path, "outline", width + 2 * OUTLINE - 1)
        self.line(path, color, width)

    def lumps(self, circles, color):
        """Circles with one outline around them all: bushes, foam, cream."""
        for x, y, r in circles:
            self.dot(x, y, r + OUTLINE, "outline", 1)
        for x, y, r in circles:
            self.dot(x, y, r, color, 1)

    def shadow(self, width, x=0, y=0):
        self.oval(x, y, width / 2, 8 + width / 22, "outline", 0.17)

    def shine(self, path, width=5):
        if self.new:
            self.line(path, "white", width, 0.7)
