"""Small things that many places have. Each stands on the point (x, y), and can be scaled, turned and flipped."""
import math
import random
from functools import wraps

BRIGHT = ("tomato", "honey", "mint", "blueberry", "pink")
BLOSSOMS = ("pink", "white", "honey", "tomato", "grape+")


def prop(draw):
    @wraps(draw)
    def placed(p, x, y, *details, scale=1, turn=0, flip=False, motion=None):
        place = dict(scale=scale, turn=turn, flip=flip)
        with p.moving(x, y, motion, **place) if motion else p.at(x, y, **place):
            draw(p, *details)
    return placed


def along(x0, y0, x1, y1, sag, count):
    """Points on a line that hangs through."""
    for i in range(count):
        t = (i + 0.5) / count
        yield x0 + (x1 - x0) * t, y0 + (y1 - y0) * t + 4 * sag * t * (1 - t)


# --- Signs ---

def coin(p, x, y, r=20):
    p.dot(x, y, r, ("#fff3a0", "#f7a01e"))
    p.dot(x, y, r * 0.66, "#e8820f", 0.6)
    p.dot(x, y + r * 0.06, r * 0.54, "#ffcb35", 1)
    p.line(f"M{x - r * 0.74} {y - r * 0.1}q{r * 0.06} {-r * 0.52} {r * 0.62} {-r * 0.64}", "white", r * 0.17)


@prop
def heart(p, color="tomato", a=None):
    p.shape("M0 16C-30 -4 -16 -26 0 -10C16 -26 30 -4 0 16", color, a)


@prop
def star(p, color="honey", a=None):
    corners = [(9 if i % 2 else 19, i * math.pi / 5) for i in range(10)]
    p.shape("M" + "L".join(f"{r * math.sin(t):.1f} {-r * math.cos(t):.1f}" for r, t in corners), color, a)


@prop
def sparkle(p):
    p.shape("M0 -16Q2 -2 14 0Q2 2 0 16Q-2 2 -14 0Q-2 -2 0 -16", "white", 0.95)


@prop
def spoon(p, color="steel+"):
    p.shape("M-4 -8C-24 -18 -18 -54 0 -54C18 -54 24 -18 4 -8L7 44Q0 54 -7 44", color)
    p.shine("M-8 -30q0 -12 6 -15", 3)


# --- Tools, as large as the picture of a task ---

def paint_roller(p):
    p.shape("M-78 -52H60V44Q48 62 38 44Q24 74 10 50Q-8 84 -24 48Q-40 66 -52 46Q-66 60 -78 40", "#ffb84d", 1)
    p.rod("M66 -66H92V0H20V26", "steel", 9)
    p.box(-86, -90, 154, 48, "paper", 16)
    p.box(8, 22, 25, 76, "tomato", 11)


def wallpaper_roll(p):
    p.box(-66, -104, 132, 160, "pink", 2)
    for x, y in ((-32, -70), (30, -70), (0, -28), (-32, 14), (30, 14)):
        heart(p, x, y, "white", 0.9)
    p.box(-78, 38, 156, 50, "pink", 22)
    p.dot(56, 63, 15, "paper")
    p.dot(56, 63, 5, "pink-", 1)


def pulled_weeds(p):
    weeds(p, -36, 18, scale=1.9)
    p.lumps([(-52, 26, 15), (-30, 32, 18), (-12, 24, 13)], "chocolate+")
    with p.at(48, -14, turn=24):
        p.box(-11, -84, 22, 62, "tomato", 10)
        p.rod("M0 -22V4", "steel", 7)
        p.shape("M-25 2H25V34Q22 62 0 78Q-22 62 -25 34", "steel+")


# --- Wear ---

@prop
def cobweb(p):
    with p.unfaded():
        p.line("M0 0H52M0 0L46 26M0 0L26 46M0 0V52M20 0Q15 5 17 10Q11 11 10 17Q5 15 0 20"
               "M42 0Q33 9 36 20Q24 24 20 36Q9 33 0 42", "white", 2, 0.75)


@prop
def crack(p):
    p.line("M0 0l10 16l-9 14l13 18l-4 14M1 30l-15 8", "outline", 3, 0.6)


@prop
def plank(p, length=150):
    p.box(-length / 2, -12, length, 24, "wood", 3)
    p.line(f"M{12 - length / 2} 0h.1M{length / 2 - 12} 0h.1", "outline", 5)


@prop
def weeds(p):
    with p.unfaded():
        p.shape("M-14 0Q-16 -18 -30 -26Q-10 -24 -6 -10Q-8 -34 2 -48Q4 -26 7 -12Q14 -28 30 -30Q16 -16 14 0", "#a9b565")


@prop
def wilted(p):
    p.rod("M0 0Q-4 -44 12 -46Q24 -46 24 -28", "straw", 3)
    p.oval(24, -22, 7, 10, "chocolate+")


@prop
def stain(p):
    p.shape("M-50 0Q-56 -26 -22 -22Q0 -44 26 -22Q62 -22 50 4Q44 28 6 20Q-36 34 -50 0", "outline", 0.13)


@prop
def bare_bricks(p):
    p.shape("M-52 -10l22 -22h50l10 14h24v34l-26 16h-58l-8 -18h-14", "brick", 1)
    p.line("M-44 -10h96M-36 12h88M-10 -32v22M16 -10v22M-20 -10v22M0 12v20", "outline", 2.5, 0.45)


@prop
def crate(p, color="wood"):
    p.box(-48, -76, 96, 76, color, 4)
    p.line("M-46 -51h92M-46 -26h92M-32 -74v72M32 -74v72", color + "--", 3)


@prop
def mouse(p):
    p.line("M-18 -6q-20 4 -24 -12", "pink", 3)
    p.shape("M-20 0C-22 -30 12 -28 26 0", "steel")
    p.dot(6, -20, 8, "pink+")
    p.dot(15, -8, 2, "outline", 1)


# --- What grows and lives ---

@prop
def flower(p, color="pink"):
    p.lumps([(10 * math.sin(i * 1.257), -10 * math.cos(i * 1.257), 7.5) for i in range(5)], color)
    p.dot(0, 0, 5.5, "crust" if color == "honey" else "honey", 1)


@prop
def leaf(p, color="leaf"):
    p.shape("M0 0C-24 -20 -16 -50 0 -68C16 -50 24 -20 0 0", color)
    p.line("M0 -8V-48", color + "--", 2.5)


@prop
def bush(p, color="leaf", blossoms=()):
    p.lumps([(-46, -24, 26), (-20, -46, 32), (20, -44, 30), (48, -22, 24), (0, -24, 26)], color)
    p.line("M-36 -54q8 -14 22 -14M12 -60q12 -4 22 6", color + "+", 5)
    for (x, y), blossom in zip(((-40, -26), (-10, -48), (30, -42), (6, -18), (48, -18)), blossoms if p.new else ()):
        flower(p, x, y, blossom, scale=0.6)


@prop
def tree(p, color="leaf", fruit=None):
    p.shadow(170)
    p.shape("M-26 0Q-12 -40 -16 -150H16Q12 -40 28 0", "chocolate+")
    p.lumps([(-72, -176, 52), (-42, -246, 58), (34, -254, 62), (76, -182, 54), (0, -180, 62)], color)
    p.shape("M-116 -160Q-80 -110 -40 -136Q0 -104 40 -138Q90 -114 124 -166Q70 -146 40 -170Q0 -140 -44 -168Q-80 -146 -116 -160", color + "-", 0.6)
    p.line("M-78 -262q14 -26 42 -26M10 -290q24 -14 50 4", color + "+", 7)
    for x, y in ((-70, -190), (-30, -240), (40, -256), (70, -186), (4, -186)) if fruit else ():
        p.dot(x, y, 12, fruit)


@prop
def plant(p, pot="brick"):
    if p.new:
        for turn in (-52, 52, -24, 24, 0):
            leaf(p, 0, -44, turn=turn, scale=1.15 - abs(turn) / 200)
    else:
        wilted(p, 0, -48)
    p.shape("M-28 -44H28L20 0H-20", pot)
    p.box(-33, -54, 66, 15, pot + "+")


def flower_row(p, left, right, y):
    count = max(2, round((right - left) / 32))
    spots = list(along(left, y, right, y, 0, count))
    if not p.new:
        for i, (x, _) in enumerate(spots[::2]):
            wilted(p, x + 8, y + 6, flip=i % 2)
        return
    p.lumps([(x, y - 10 - i % 2 * 10, 22) for i, (x, _) in enumerate(spots)], "leaf")
    for i, (x, _) in enumerate(spots):
        flower(p, x, y - 18 - i % 2 * 20, BLOSSOMS[i % 5], scale=0.8)


@prop
def cloud(p, color="white"):
    p.shape("M-90 0C-124 0 -120 -44 -82 -40C-80 -84 -20 -92 -4 -58C20 -84 68 -70 66 -38C108 -46 116 0 80 0", color, 0.9)


@prop
def bird(p, color="blueberry"):
    p.shape("M16 -30l15 5l-14 6", "honey")
    p.shape("M-32 -26L-12 -20C-10 -46 22 -44 20 -20C18 6 -22 6 -32 -26", color)
    p.line("M-12 -14q8 8 16 -2", color + "--", 3)
    p.dot(9, -28, 2.6, "outline", 1)


@prop
def butterfly(p, color="pink"):
    for side in (-1, 1):
        p.shape(f"M0 0C{side * 30} -34 {side * 36} 2 {side * 8} 2C{side * 28} 16 {side * 8} 26 0 4", color)


@prop
def cat(p, color="crust"):
    with p.moving(24, -10, "wag"):
        p.rod("M0 0Q32 2 28 -36", color, 9)
    p.shape("M-26 0C-36 -34 -18 -58 0 -58C18 -58 36 -34 26 0", color)
    p.oval(0, -22, 12, 19, "cream", 1)
    p.shape("M-28 -76L-28 -106L-10 -94H10L28 -106L28 -76C34 -44 -34 -44 -28 -76", color)
    p.line("M-18 -74q5 -6 10 0M8 -74q5 -6 10 0M-6 -64q3 4 6 -1q3 5 6 1", "outline", 2.6)
    p.line("M-6 -91v7M5 -91v7", color + "--", 3)


# --- To eat and drink ---

@prop
def steam(p):
    p.line("M-9 0q-9 -11 0 -21q9 -10 0 -21M11 -4q-9 -10 0 -19q8 -9 0 -17", "white", 6, 0.85)


@prop
def flame(p):
    p.shape("M-22 0C-38 -22 -16 -30 -16 -48C-8 -42 -6 -36 -4 -32C0 -48 4 -58 12 -66C12 -40 40 -28 24 0", ("honey", "tomato"), 1)
    p.shape("M-10 0C-18 -14 -2 -18 2 -32C8 -18 20 -12 12 0", "glow", 1)


@prop
def cup(p, color="blueberry"):
    p.rod("M14 -26C34 -30 32 -8 13 -10", color, 3)
    p.shape("M-19 -34H19C19 -8 12 0 0 0C-12 0 -19 -8 -19 -34", color)
    p.shine("M-11 -26q0 10 3 14", 3)


@prop
def teapot(p, color="tomato"):
    p.rod("M-26 -38C-56 -46 -52 -10 -26 -14", color, 4)
    p.rod("M26 -16Q42 -18 48 -42", color, 8)
    p.dot(0, -56, 6, "cream")
    p.shape("M-20 0C-46 -20 -30 -52 0 -52C30 -52 46 -20 20 0", color)
    p.line("M-14 -24h.1M2 -34h.1M14 -18h.1M-2 -12h.1", "white", 8)


@prop
def jar(p, color="tomato"):
    p.box(-19, -48, 38, 48, color, 10)
    p.box(-16, -58, 32, 12, "cream", 3)
    p.box(-11, -33, 22, 18, "paper", 4, 1)


@prop
def plate(p, color="blueberry"):
    p.dot(0, -30, 30, "paper")
    p.dot(0, -30, 21, color, 1)
    p.dot(0, -30, 15, "paper", 1)


@prop
def cupcake(p, color="pink"):
    p.lumps([(-13, -28, 10), (13, -28, 10), (0, -36, 14)], color + "+")
    p.shape("M-21 -23H21L14 0H-14", "crust")
    p.dot(0, -53, 6, "tomato")


@prop
def cake(p, color="pink"):
    p.box(-42, -50, 84, 50, "crust+", 8)
    p.line("M-38 -14h76", color + "-", 6)
    p.shape("M-45 -34V-48Q-45 -58 -34 -58H34Q45 -58 45 -48V-34q-11 14 -22 0q-12 16 -23 0q-11 14 -23 0q-11 16 -22 0", color)
    for x in (-24, 0, 24):
        p.dot(x, -63, 7, "tomato")


@prop
def croissant(p):
    p.shape("M-36 0C-40 -46 40 -46 36 0Q24 2 18 -9Q0 -2 -18 -9Q-24 2 -36 0", "crust")
    p.line("M-18 -9l-6 -17M-7 -7l-2 -26M7 -7l2 -26M18 -9l6 -17", "crust--", 2.5)


@prop
def loaf(p, length=36):
    p.shape(f"M{-length} 0C{-length - 10} -44 {length + 10} -44 {length} 0", "crust")
    p.line("M-18 -14l7 -11M-3 -14l7 -13M12 -13l7 -11", "cream", 4)


@prop
def drink(p, color="honey"):
    p.line("M4 -30l8 -30l10 -2", "tomato", 4)
    p.shape("M-15 -42H15L11 0H-11", color)
    p.shine("M-7 -34l2 24", 3)


# --- Furniture and fittings ---

@prop
def awning(p, width, color="tomato", stripes=7):
    step, top = width / stripes, (width - 44) / stripes
    for i in range(stripes):
        torn = 0 if p.new else (0, -26, 8, -42, 0, 12, -18)[i % 7]
        hem = f"q{-step / 2} 30 {-step} 0" if p.new else f"l{-step / 3} 14l{-step / 3} -16l{-step / 3} 10"
        p.shape(f"M{22 - width / 2 + i * top} -74h{top}L{-width / 2 + (i + 1) * step} {torn - 10}v14{hem}v-14",
                "paper" if i % 2 else color)
    p.box(14 - width / 2, -84, width - 28, 16, color + "-", 8)


@prop
def window(p, width, height, frame="paper", glass=("sky+", "sky")):
    left = -width / 2
    p.box(left, -height, width, height, frame, 10)
    p.box(left + 11, 11 - height, width - 22, height - 22, glass if p.new else "dark", 5)
    p.shine(f"M{left + 22} {52 - height}l24 -28")
    p.rod(f"M0 {14 - height}V-14M{left + 14} {-height / 2}H{-left - 14}", frame, 4)
    p.box(left - 9, -4, width + 18, 15, frame)


@prop
def chair(p, color="mint", cushion="cream"):
    """From the side, facing right."""
    p.rod("M-26 0L-22 -62L-32 -136M26 0L22 -58M-23 -28H23", color, 7)
    p.box(-42, -146, 22, 62, color, 11)
    p.box(-30, -72, 62, 17, cushion, 8)


@prop
def table(p, cloth="paper", trim="tomato"):
    p.rod("M0 -80V-14M-32 0Q0 -30 32 0", "iron", 8)
    if not p.new:
        p.oval(0, -92, 76, 16, "wood")
        return
    p.shape("M-76 -96L-82 -58q16 16 32 6q17 15 34 4q16 12 32 0q17 11 34 -4q16 10 32 -6L76 -96", cloth)
    p.line("M-76 -70Q0 -48 76 -70", trim, 6)
    p.oval(0, -96, 76, 17, cloth)


@prop
def parasol(p, color="honey", height=270):
    if not p.new:
        p.rod(f"M0 0V{70 - height}l34 -46", "wood", 6)
        p.shape(f"M34 {20 - height}l76 60l-30 0l4 32l-28 -16l-14 26", color)
        return
    p.rod(f"M0 0V{-height}", "paper", 6)
    edges = (-135, -84, -30, 30, 84, 135)
    for i, (left, right) in enumerate(zip(edges, edges[1:])):
        p.shape(f"M0 {-height}Q{left * 0.8} {8 - height} {left} {78 - height}Q{(left + right) / 2} {100 - height} {right} {78 - height}"
                f"Q{right * 0.8} {8 - height} 0 {-height}", "paper" if i % 2 else color)
    p.dot(0, -height - 5, 8, color)


@prop
def shelf(p, width, color="wood"):
    for side in (-1, 1):
        p.shape(f"M{side * (width / 2 - 22)} 12v28l{-side * 26} -28", color + "-")
    p.box(-width / 2, 0, width, 15, color)


@prop
def cupboard(p, width, height, color, top="paper"):
    p.box(-width / 2, -height, width, height, color, 8)
    doors = max(1, round(width / 100))
    step = (width - 14) / doors
    for i in range(doors):
        p.box(14 - width / 2 + i * step, 24 - height, step - 14, height - 44, color + "+", 8)
        p.dot(14 - width / 2 + i * step + (14 if i % 2 else step - 28), 52 - height, 5, "honey")
    p.box(-width / 2 - 9, -height - 14, width + 18, 22, top, 8)


def rope(p, x0, y0, x1, y1, sag):
    p.line(f"M{x0} {y0}Q{(x0 + x1) / 2} {(y0 + y1) / 2 + 2 * sag} {x1} {y1}", "outline", 3)


def bunting(p, x0, y0, x1, y1, sag, count):
    rope(p, x0, y0, x1, y1, sag)
    for i, (x, y) in enumerate(along(x0, y0, x1, y1, sag, count)):
        if p.new or i % 4 == 1:
            p.shape(f"M{x - 17} {y}h34l-17 40", BRIGHT[i % 5])


def bulbs(p, x0, y0, x1, y1, sag, count):
    rope(p, x0, y0, x1, y1, sag)
    for i, (x, y) in enumerate(along(x0, y0, x1, y1, sag, count)):
        if p.new:
            p.dot(x, y + 16, 27, "glow", 0.22)
        if p.new or i % 3 == 1:
            p.oval(x, y + 16, 10, 13, ("glow", BRIGHT[i % 5] + "+") if p.new else "dark")


# --- Grounds ---

def sky(p, top, bottom, horizon):
    """It ends at the horizon: the ground must begin there."""
    p.box(-1000, 0, 2000, horizon, (top, bottom), 0, 1)


def checkers(p, top, one, other):
    """A floor of tiles that runs towards the viewer."""
    p.box(-1000, top, 2000, 1600 - top, one, 0, 1)
    y, height, row = top, 52, 0
    while y < 1600:
        near, far = 96 + (y + height - top) * 0.13, 96 + (y - top) * 0.13
        for i in range(-11 + row % 2, 11, 2):
            p.shape(f"M{i * far:.0f} {y}h{far:.0f}L{(i + 1) * near:.0f} {y + height}h{-near:.0f}", other, 1)
        y, height, row = y + height, round(height * 1.17), row + 1


def boards(p, top, color):
    p.box(-1000, top, 2000, 1600 - top, (color + "-", color), 0, 1)
    y, height = top, 40
    while y < 1600:
        p.line(f"M-1000 {y}H1000", color + "--", 3)
        for x in range(-1000 + random.randrange(300), 1000, 380):
            p.box(x, y + 2, 190, height - 4, "white", 0, 0.08)
            p.line(f"M{x} {y}v{height}M{x + 60} {y + height // 2}h70", color + "--", 2.5, 0.7)
        y, height = y + height, round(height * 1.1)


def litter(p, top):
    """What gathers on a floor that nobody sweeps."""
    for _ in range(26):
        x, y = random.randrange(-950, 950), random.randrange(top + 50, 1450)
        random.choice((stain, stain, crack))(p, x, y, scale=random.uniform(0.9, 1.5), turn=random.choice((0, 8, 172)))
