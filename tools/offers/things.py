"""Small things that the offers' pictures share."""
from places.props import prop, sparkle


def sparkles(p, *places):
    for x, y, scale in places:
        sparkle(p, x, y, scale=scale)


def wall(p, width, height, color):
    """A tinted panel with a striped wallpaper, for a scene to stand in."""
    p.box(-width / 2 + 3, -height / 2 + 3, width - 6, height - 6, (color + "++", color + "+"), 26)
    for x in range(int(-width / 2) + 30, int(width / 2) - 40, 62):
        p.box(x, -height / 2 + 6, 28, height - 12, "white", 0, 0.2)


def counter(p, width, top, bottom):
    p.shape(f"M{-width / 2 + 3} {top}H{width / 2 - 3}V{bottom - 29}q0 26 -26 26H{-width / 2 + 29}q-26 0 -26 -26", "wood")
    p.line(f"M{-width / 2 + 8} {top + 12}H{width / 2 - 8}", "wood+", 9)


def hem(width, count, depth):
    """The part of a path that runs from right to left in so many scallops."""
    return f"q{-width / count / 2} {depth} {-width / count} 0" * count


def spots(p, places, color, size, a=1):
    """Many dots as one element."""
    p.line("".join(f"M{x:.1f} {y:.1f}h.1" for x, y in places), color, size, a)


@prop
def gift(p, color="tomato", band="honey"):
    for side in (-1, 1):
        p.shape(f"M0 -62C{side * 20} -96 {side * 46} -68 0 -60", band)
    p.box(-30, -50, 60, 50, color, 5)
    p.box(-35, -62, 70, 18, color + "+", 5)
    p.box(-7, -60, 14, 58, band, 0, 1)


@prop
def balloon(p, color="tomato"):
    p.line("M0 0q-12 30 0 56q10 24 -2 50", "white", 3)
    p.shape("M0 -6l9 14h-18", color + "-")
    p.shape("M0 0C-62 -30 -52 -108 0 -108C52 -108 62 -30 0 0", color)
    p.shine("M-26 -62q0 -20 14 -28", 6)


@prop
def sleeping_cat(p, color="crust"):
    p.shape("M-70 0C-84 -84 84 -104 92 -22Q92 0 66 0", color)
    p.line("M10 -70l-3 18M34 -68l-5 18M57 -57l-8 15", color + "--", 5)
    p.rod("M84 -16Q70 8 8 -2", color + "-", 15)
    p.shape("M-92 -40L-94 -82L-68 -64Q-54 -68 -42 -65L-18 -84L-16 -42C-4 12 -104 14 -92 -40", color + "+")
    p.line("M-80 -32q7 7 14 0M-44 -33q7 7 14 0M-62 -17q4 5 7 -1q4 6 8 0", "outline", 3)
    spots(p, [(-82, -19), (-27, -20)], "tomato", 11, 0.35)
