"""What furnishes the places alone, and needs their brush: things that shine, and things for the sides of wide
screens."""
from .props import *


# --- Out of doors ---

def sun(p, x, y):
    p.glow(x, y, 300, "#fff8d0", 0.9)
    p.dot(x, y, 62, ("#fffde8", "glow"), 1)


@prop
def cumulus(p):
    outline = "M-96 0C-132 0 -128 -44 -90 -42C-92 -82 -44 -92 -28 -68C-14 -112 52 -104 54 -60C76 -72 98 -56 92 -36C126 -36 124 0 94 0"
    p.shape(outline, ("white", "#dcecfd"), 1)
    p.line("M-78 -30q16 -18 38 -6M20 -40q22 -16 42 4", "white", 7)


@prop
def leafy_tree(p, color="leaf", fruit=None):
    p.shadow(190)
    p.shape("M-30 0Q-12 -24 -15 -96L-52 -160L-34 -168L-2 -126L34 -176L50 -164L15 -96Q12 -24 32 0Q0 8 -30 0", "chocolate+")
    p.line("M-4 -20v-34M5 -66v-24", "chocolate", 3)
    p.lumps([(-92, -178, 38), (-50, -160, 34), (0, -172, 36), (52, -160, 34), (94, -182, 38), (0, -210, 60)], color + "-")
    p.lumps([(-84, -222, 38), (-52, -266, 40), (2, -284, 42), (54, -264, 40), (86, -222, 36), (-34, -212, 36), (32, -210, 38), (0, -240, 34)], color)
    for x, y in ((-86, -212), (-44, -262), (18, -284), (66, -236), (-12, -214), (44, -168), (-62, -160)):
        if fruit:
            p.dot(x, y, 11, fruit)
            p.shine(f"M{x - 4} {y - 4}h.1", 4)
        else:
            p.line(f"M{x - 8} {y}q8 10 16 0", color + "-", 3)


@prop
def lantern(p, color="iron"):
    if p.new:
        p.glow(0, -28, 76, "#ffe9a0", 0.8)
    p.shape("M-19 -48H19L13 -4H-13", ("glow", "honey") if p.new else "dark")
    p.shape("M-25 -48L0 -68L25 -48", color)
    p.box(-16, -6, 32, 8, color, 3)


@prop
def street_lamp(p):
    p.shadow(70)
    p.rod("M0 -20V-270", "iron", 9)
    p.shape("M-20 0L-10 -56H10L20 0", "iron")
    lantern(p, 0, -268, scale=1.15)
    p.rod("M-34 -236H34", "iron", 4)
    for x in (-34, 34) if p.new else ():
        bush(p, x, -186, "leaf", ("pink", "white", "pink"), scale=0.42)
        p.shape(f"M{x - 20} -190q20 34 40 0", "wood")


@prop
def bench(p, color="teal"):
    p.shadow(240)
    p.rod("M-92 0V-126M92 0V-126", "iron", 8)
    for y in (-132, -104):
        p.box(-110, y, 220, 21, color)
    p.box(-118, -66, 236, 20, color + "+")


@prop
def bicycle(p, color="tomato"):
    p.shadow(230)
    for x in (-66, 66):
        ring = f"M{x} -88c58 0 58 86 0 86c-58 0 -58 -86 0 -86"
        p.line(f"M{x - 42} -45h84M{x} -88v86M{x - 30} -75l60 60M{x + 30} -75l-60 60", "steel-", 2)
        p.rod(ring, "iron", 4)
    p.rod("M-66 -45L-28 -104L-4 -45H-66M-4 -45L46 -106M66 -45L40 -134h-20M-28 -104l-4 -14", color, 6)
    p.box(-54, -130, 42, 13, "chocolate", 6)
    if p.new:
        flower_row(p, 54, 112, -128)
    p.shape("M50 -130h66l-8 38h-50", "wood+")


@prop
def chalkboard(p):
    p.shadow(110)
    p.rod("M-44 0L-32 -130M44 0L32 -130", "wood", 7)
    p.shape("M-34 -132H34L43 -30H-43", "wood")
    p.shape("M-26 -123H26L33 -39H-33", "#3f5a55", 1)
    if p.new:
        p.line("M-12 -102h22q0 20 -11 20q-11 0 -11 -20M10 -98q12 2 -2 10M-2 -108q-4 -4 0 -8M-20 -68h40M-22 -54h28", "white", 3, 0.9)


@prop
def barrel(p):
    p.shadow(100)
    p.shape("M-34 0Q-52 -50 -34 -100H34Q52 -50 34 0", "wood")
    p.line("M-14 -2Q-20 -50 -14 -98M14 -2Q20 -50 14 -98", "wood--", 2.5)
    p.line("M-39 -24H39M-39 -76H39", "iron", 7)


@prop
def sunflower(p):
    if not p.new:
        return wilted(p, 0, 0, scale=2)
    p.rod("M0 0Q-8 -70 0 -140", "leaf", 4)
    for y, turn in ((-40, 60), (-66, -60)):
        leaf(p, -3, y, turn=turn, scale=0.6)
    p.lumps([(25 * math.cos(i * 0.628), -150 + 25 * math.sin(i * 0.628), 11) for i in range(10)], "honey")
    p.dot(0, -150, 18, "chocolate")


def vine(p, spots, blossoms=("pink", "white", "pink-")):
    p.lumps([(x + (-7, 8)[i % 2], y, 15 + i % 3 * 3) for i, (x, y) in enumerate(spots)], "leaf")
    for i, (x, y) in enumerate(spots[::2]):
        flower(p, x + (5, -6)[i % 2], y, blossoms[i % len(blossoms)], scale=0.62)


def fairy_lights(p, x0, y0, x1, y1, sag, count):
    for x, y in along(x0, y0, x1, y1, sag, count) if p.new else ():
        p.glow(x, y + 16, 58, "#ffd98a", 0.75)
    rope(p, x0, y0, x1, y1, sag)
    for i, (x, y) in enumerate(along(x0, y0, x1, y1, sag, count)):
        if p.new:
            p.oval(x, y + 17, 10, 13, ("white", BRIGHT[i % 5] + "+"), 1)
        elif i % 3 == 1:
            p.oval(x, y + 17, 10, 13, "dark")
        p.box(x - 5, y - 2, 10, 9, "iron", 2, 1)


# --- Indoors ---

def room_shade(p, floor):
    """A wall is darker under the ceiling and at its foot."""
    p.wash("M-1000 0H1000V420H-1000", "brick--", 0.3)
    p.wash(f"M-1000 {floor - 90}H1000V{floor}H-1000", "brick--", 0.25, upwards=True)


def floor_shade(p, top):
    p.wash(f"M-1000 {top}H1000V{top + 130}H-1000", "chocolate_dark", 0.34)


@prop
def pendant(p, color="teal", length=120):
    """Hangs from the point."""
    p.line(f"M0 0V{length}", "outline", 3)
    if p.new:
        p.glow(0, length + 56, 120, "#fff8d0", 0.9)
        p.dot(0, length + 44, 15, ("white", "glow"))
    p.shape(f"M-48 {length + 42}C-46 {length - 14} 46 {length - 14} 48 {length + 42}", color)
    p.shine(f"M-30 {length + 26}q6 -14 20 -17", 4)


@prop
def sconce(p):
    if p.new:
        p.glow(0, -40, 100, "#fff8d0", 0.9)
    p.oval(0, 14, 11, 20, "honey")
    p.rod("M0 12V-20", "honey", 5)
    p.shape("M-28 -18L-16 -62H16L28 -18", ("white", "glow") if p.new else "steel")


@prop
def clock(p, color="tomato"):
    p.dot(0, 0, 42, color)
    p.dot(0, 0, 32, ("paper", "cream"))
    p.line("M0 -25v3M0 25v-3M-25 0h3M25 0h-3M-13 -10L0 0L15 -16" if p.new else "M0 0V20M0 0L-6 14", "outline", 3.5)


@prop
def pan(p, color="brick"):
    """Hangs from the point."""
    p.rod("M0 4V44", "chocolate", 7)
    p.dot(0, 72, 31, color)
    p.dot(0, 72, 21, color + "+", 1)
    p.shine("M-14 68q2 -9 11 -11", 4)


@prop
def sack(p):
    p.shadow(110)
    p.shape("M-42 0C-58 -40 -40 -78 -20 -90L-30 -112Q0 -102 30 -112L20 -90C40 -78 58 -40 42 0", "cream_shade")
    p.line("M-20 -90H20", "tomato", 6)
    p.line("M0 -18V-62M0 -30l-11 -9M0 -30l11 -9M0 -44l-10 -9M0 -44l10 -9", "crust", 4)


@prop
def vase(p, color="blueberry"):
    if p.new:
        p.lumps([(-13, -50, 13), (13, -50, 13), (0, -60, 13)], "leaf")
        for x, y, blossom in ((-15, -54, "pink"), (15, -54, "honey"), (0, -70, "white")):
            flower(p, x, y, blossom, scale=0.6)
    p.shape("M-10 0C-24 -16 -8 -26 -10 -38H10C8 -26 24 -16 10 0", color)


def curtains(p, x, top, bottom, reach, color):
    for side in (-1, 1):
        with p.at(x, top, flip=side < 0):
            tie, foot = (bottom - top) * 0.62, bottom - top
            p.shape(f"M{reach - 96} 0H{reach}V{foot}q-22 12 -44 0L{reach - 26} {tie}Q{reach - 86} {tie * 0.7} {reach - 96} 0", color)
            p.line(f"M{reach - 62} 14Q{reach - 54} {tie * 0.6} {reach - 18} {tie - 8}M{reach - 28} 14Q{reach - 26} {tie * 0.6} {reach - 10} {tie - 8}",
                   color + "-", 4)
            p.box(reach - 32, tie - 6, 36, 13, "honey")
    p.rod(f"M{x - reach - 12} {top}H{x + reach + 12}", "honey", 8)
