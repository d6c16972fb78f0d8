"""The pen of the places. It takes the same strokes, and paints them softly: every shape is outlined in a dark
tone of its own colour, has a lit and a shaded side, and casts a little shadow. So a scene has depth, and the
buttons with their brown outlines stand out from it."""
from .pen import Pen, channels, mix, number

EDGE = 3.6
SHADE = "#6b2f3a"


def shaded(color, depth=1):
    """As in warm shade. Mixing with a dark colour would turn it grey."""
    return "#" + "".join(f"{round(value * share ** depth):02x}" for value, share in zip(channels(color), (0.95, 0.9, 0.88)))


class Brush(Pen):
    @property
    def is_lively(self):
        """Whether a part may move by itself: not within one that moves already, and not where only wide screens
        would show it."""
        return self._sheet is self.sheets[0] and abs(self._point(0, 0)[0]) < 450

    def _ends(self, color):
        """The colours of a shape's lit and shaded end."""
        if isinstance(color, tuple):
            return tuple(map(self._color, color))
        return mix(self._color(color), "#fffbe6", 0.24), shaded(self._color(color))

    def _edge(self, color):
        return mix(self._ends(color)[1], "#4a1c10", 0.66)

    def _edge_width(self):
        return EDGE * min(1, 0.5 + 0.5 * self._scale()) / self._scale()

    def _fill(self, color, a):
        if a:
            return super()._fill(color, a)
        light, dark = self._ends(color)
        return f'fill="url(#g{light[1:]}{dark[1:]})" stroke="{self._edge(color)}" stroke-width="{number(self._edge_width())}"'

    def _tint(self, path, color, width, a=1):
        """A line in a colour that has been faded already."""
        with self.unfaded():
            self.line(path, color, width, a)

    def _is_large(self, *sides):
        return min(sides) * self._scale() >= 14

    def box(self, left, top, width, height, color, r=6, a=None):
        if a or not self._is_large(width, height):
            return super().box(left, top, width, height, color, r, a)
        r = min(r, width / 2, height / 2)
        is_hollow = isinstance(color, tuple) or color == "dark"
        if not is_hollow:
            foot = min(height, 2 * r + 12)
            with self.unfaded():
                super().box(left, top + height - foot + 7, width, foot, SHADE, r, 0.16)
        super().box(left, top, width, height, color, r)
        rim = min(9, min(width, height) * 0.17)
        inset = rim / 2 + 1.6
        x0, y0, x1, y1, r = left + inset, top + inset, left + width - inset, top + height - inset, max(r - inset, 0)
        upper = f"M{x0} {y1 - r - rim}V{y0 + r}Q{x0} {y0} {x0 + r} {y0}H{x1 - r - rim}"
        if is_hollow:
            return self._tint(upper, SHADE, rim, 0.14)
        self._tint(f"M{x0 + r} {y1}H{x1 - r}Q{x1} {y1} {x1} {y1 - r}V{y0 + r}", SHADE, rim, 0.15)
        self._tint(upper, "white", rim * 0.6, 0.42 if self.new else 0.15)

    def oval(self, x, y, rx, ry, color, a=None):
        super().oval(x, y, rx, ry, color, a)
        if a or isinstance(color, tuple) or color == "dark" or not self._is_large(2 * rx, 2 * ry):
            return
        rx, ry = rx - 1.5, ry - 1.5
        with self.unfaded():
            super().shape(f"M{x + rx} {y}c0 {ry * 1.33} {-2 * rx} {ry * 1.33} {-2 * rx} 0"
                          f"c{rx * 0.2} {ry * 0.95} {rx * 1.7} {ry * 0.85} {2 * rx} 0", SHADE, 0.14)

    def shape(self, path, color, a=None):
        if not a and not isinstance(color, tuple) and color != "dark":
            with self.unfaded(), self.at(0, 5):
                super().shape(path, SHADE, 0.14)
        super().shape(path, color, a)

    def rod(self, path, color, width=8):
        self._tint(path, self._edge(color), width + 2 * self._edge_width() - 0.6)
        self._tint(path, shaded(self._color(color), 1.3), width)
        if width >= 5:
            with self.at(-width * 0.14, -width * 0.14):
                self._tint(path, self._ends(color)[0], width * 0.55)

    def lumps(self, circles, color):
        base, edge = self._color(color), self._edge(color)
        # Each layer: its colour, its share of a circle, and how far it is pushed towards the light.
        layers = [(shaded(base, 1.8), 1, 0), (base, 0.85, 0.12)]
        with self.unfaded():
            for x, y, r in circles:
                self.dot(x, y, r + self._edge_width() - 0.4, edge, 1)
            for paint, share, shift in layers:
                for x, y, r in circles:
                    self.dot(x - r * shift * 0.6, y - r * shift, r * share, paint, 1)
            for x, y, r in circles:
                if self._is_large(r):
                    self.oval(x - r * 0.22, y - r * 0.38, r * 0.46, r * 0.34, mix(base, "#fffbd0", 0.3), 1)

    def shadow(self, width, x=0, y=0):
        with self.unfaded():
            self.glow(x + width * 0.04, y, width * 0.66, "#3d2a38", 0.42, (16 + width / 13) / (width * 0.66))

    def glow(self, x, y, r, color="glow", a=0.6, flat=1):
        """Light that thins out from its middle; `flat` is its height as a share of its width."""
        with self.at(x, y):
            xx, xy, yx, yy, *origin = self._place
            self._place = (xx, xy, yx * flat, yy * flat, *origin)
            self._add(f'circle r="{number(r)}" fill="url(#r{self._color(color)[1:]})" opacity="{a}"',
                      [(dx, dy) for dx in (-r, r) for dy in (-r, r)], 0)

    def wash(self, path, color, a, upwards=False):
        """A beam or a shade that thins out downwards."""
        self._path(path, f'fill="url(#{"u" if upwards else "d"}{self._color(color)[1:]})" opacity="{a}"')
