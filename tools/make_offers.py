#!/usr/bin/env python3
"""Draws the pictures of the offers' windows and icons, with the pen of the places. Each is drawn around its own
middle; y grows downwards."""
import math
import sys

sys.dont_write_bytecode = True
from places.pen import ASSETS, Pen, svg
from places.props import (bunting, cake, cat, croissant, cup, cupcake, drink, heart, jar, leaf, loaf, sparkle, spoon,
                          star, steam, teapot)


def picture(path, width, height):
    def save(draw):
        p = Pen()
        draw(p)
        file = ASSETS / f"img/{path}.svg"
        file.parent.mkdir(exist_ok=True)
        file.write_text(svg(p.sheets, (-width / 2, -height / 2, width, height)))
        return draw
    return save


def coin(p, x, y, r=16):
    p.dot(x, y, r, "honey")
    p.dot(x, y, r * 0.58, "honey_dark", 0.45)


def berry(p, x, y, scale=1, turn=0):
    with p.at(x, y, scale, turn):
        p.shape("M0 30C-12 25 -28 7 -27 -7C-25 -20 -11 -22 0 -17C11 -22 25 -20 27 -7C28 7 12 25 0 30", "tomato")
        p.line("M-13 -2v2M0 2v2M13 -2v2M-7 13v2M7 13v2", "honey_light", 3.5)
        p.shape("M0 -11L-16 -15L-9 -21L-11 -29L0 -24L11 -29L9 -21L16 -15", "leaf")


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


# --- The money box ---

@picture("offers/pig", 380, 320)
def pig(p):
    p.rod("M-140 -6c-34 4 -44 -30 -24 -34c18 -2 12 30 -14 22", "pink", 6)
    for x in (-62, 84):
        p.box(x - 22, 80, 44, 62, "pink-", 14)
    p.shape("M96 -84Q112 -138 142 -122Q150 -90 128 -60", "pink-")
    for x in (-96, 46):
        p.box(x - 24, 84, 50, 66, "pink", 16)
    p.oval(0, 10, 150, 116, ("pink+", "pink"))
    p.shape("M34 -84Q34 -140 72 -138Q98 -112 88 -72Q56 -62 34 -84", "pink+")
    p.shape("M50 -88Q52 -118 68 -120Q80 -104 76 -84", "pink_dark", 0.45)
    p.box(-66, -94, 76, 14, "chocolate_dark", 7)
    p.oval(146, 16, 36, 42, "pink")
    p.line("M138 8v16M158 8v16", "pink_dark", 8)
    p.dot(88, -20, 11, "outline", 1)
    p.dot(85, -24, 4, "white", 1)
    p.oval(74, 22, 20, 13, "tomato", 0.3)
    p.line("M86 54q14 16 32 10")
    p.shine("M-122 -16q10 -40 46 -58", 10)
    for i in range(5):
        p.dot(-48 + 22 * math.sin(i * 1.257), 30 - 22 * math.cos(i * 1.257), 15, "white", 0.9)
    p.dot(-48, 30, 12, "honey", 1)


@picture("offers/coin_heap", 360, 170)
def coin_heap(p):
    for row, count in enumerate((2, 4, 6, 8)):
        for i in range(count):
            coin(p, (i - (count - 1) / 2) * 40, -48 + row * 33 + i % 2 * 6, 25)
    sparkles(p, (-80, -40, 1), (100, -14, 0.8))


@picture("offers/pig_shelf", 540, 400)
def pig_shelf(p):
    wall(p, 540, 400, "mint")
    bunting(p, -262, -184, 262, -184, 34, 9)
    counter(p, 540, 126, 200)
    p.shadow(300, 0, 150)
    jar(p, -222, 140, "honey", scale=1.3)
    for x, y in ((206, 140), (234, 150), (186, 160)):
        coin(p, x, y)


# --- Packs ---

@picture("offers/stove", 540, 290)
def stove(p):
    wall(p, 540, 290, "honey")
    p.rod("M70 -112H236", "steel", 5)
    for x, color in ((104, "steel+"), (150, "wood"), (196, "steel+")):
        spoon(p, x, -76, color, turn=180, scale=0.8)
    p.box(-254, -64, 96, 12, "wood", 4)
    jar(p, -230, -66)
    jar(p, -184, -66, "grape", scale=0.8)


@picture("offers/stove_front", 540, 290)
def stove_front(p):
    counter(p, 540, 92, 145)
    p.rod("M8 34h-18M132 34h18", "iron", 7)
    p.shape("M4 14H136V76Q136 104 108 104H32Q4 104 4 76", "tomato")
    p.box(-4, 4, 148, 18, "tomato+", 9)
    p.line("M34 52h.1M70 72h.1M104 50h.1", "white", 15)
    loaf(p, -216, 112)


@picture("offers/bag", 540, 440)
def bag(p):
    p.shadow(330, 0, 196)
    p.rod("M-70 0C-70 -110 70 -110 70 0", "crust", 10)
    p.shape("M-170 -6L-140 -40H140L170 -6", "crust-")
    p.shape("M-176 -6l25 -12l25 12l25 -12l25 12l25 -12l26 12l26 -12l25 12l25 -12l25 12l25 -12l25 12l25 -12l25 12"
            "L160 190Q0 204 -160 190", "crust+")
    p.line("M-166 44H166", "tomato", 14)
    p.line("M-164 66H164", "tomato", 5)
    p.shine("M-146 92l4 74", 8)
    sparkles(p, (-222, 20, 1.3), (226, 70, 1), (-204, 130, 0.8))


@picture("offers/trolley", 560, 480)
def trolley(p):
    p.shadow(440, 0, 212)
    p.rod("M-222 170V-150Q-222 -186 -256 -186M222 170V-96", "steel", 11)
    p.rod("M-244 -186h-18", "tomato", 16)
    for y in (-44, 136):
        p.box(-244, y, 488, 26, "wood", 10)
        p.shape(f"M-190 {y - 2}H190v30" + "q-19 20 -38 0" * 10, "paper")
        p.line(f"M-186 {y + 16}H186", "mint", 6)
    for x in (-196, 196):
        p.dot(x, 196, 34, "iron")
        p.dot(x, 196, 15, "honey")


@picture("offers/cloche", 300, 220)
def cloche(p):
    p.dot(0, -84, 16, "honey")
    p.shape("M-122 66C-126 -120 126 -120 122 66", ("steel_light", "steel"))
    p.shine("M-92 26Q-84 -34 -34 -52", 11)
    p.box(-142, 62, 284, 24, "honey", 12)
    star(p, 0, 14, scale=1.8)


@picture("offers/curtains", 540, 290)
def curtains(p):
    wall(p, 540, 290, "grape")
    for flip in (False, True):
        with p.at(0, 0, flip=flip):
            p.shape("M-241 -142H-150Q-166 -30 -232 30Q-214 80 -222 120H-267V-116q0 -26 26 -26", "tomato")
            p.line("M-226 -126q-4 90 -22 140M-188 -126q-12 80 -48 132", "tomato_dark", 4)
            p.box(-268, 22, 44, 14, "honey", 7)


@picture("offers/table_front", 540, 70)
def table_front(p):
    p.shape("M-267 -30H267V10" + "q-26.7 34 -53.4 0" * 10, "paper")
    p.line("M-262 -6H262", "honey", 7)


@picture("offers/toaster", 380, 280)
def toaster(p):
    p.rod("M-140 84C-190 80 -150 20 -178 0", "iron", 6)
    for x in (-100, 100):
        p.box(x - 20, 104, 40, 26, "iron", 8)
    p.box(146, -20, 34, 20, "tomato", 8)
    p.shape("M-148 112V-30Q-148 -96 -84 -96H84Q148 -96 148 -30V112", ("blueberry+", "blueberry"))
    p.box(-104, -102, 208, 18, "night", 9)
    p.box(-154, 90, 308, 26, "steel+", 12)
    p.shine("M-122 30V-30q2 -30 26 -38", 10)
    p.dot(0, 4, 58, "paper")
    p.shape("M10 -42L-26 10H-4L-12 50L28 -6H5", "honey")


@picture("offers/bolt", 90, 150)
def bolt(p):
    p.shape("M20 -68L-36 12H-4L-20 68L38 -16H6", ("honey_light", "honey"))


@picture("offers/night", 540, 520)
def night(p):
    p.box(-267, -257, 534, 514, ("night", "violet"), 26)
    sparkles(p, (-224, -200, 1), (214, -60, 0.8), (-40, -226, 0.6), (-236, 0, 0.7), (120, -224, 0.7))
    counter(p, 540, 190, 260)


@picture("offers/sale", 170, 170)
def sale(p):
    corners = [(66 if i % 2 else 80, i * math.pi / 12) for i in range(24)]
    p.shape("M" + "L".join(f"{r * math.sin(t):.1f} {-r * math.cos(t):.1f}" for r, t in corners), "tomato")
    p.dot(0, 0, 56, "white", 0.18)


# --- The others ---

@picture("offers/quiet", 540, 230)
def quiet(p):
    wall(p, 540, 230, "blueberry")
    counter(p, 540, 70, 115)
    p.rod("M-130 -64l-30 -32M-124 -64l34 -32", "steel", 3)
    p.box(-220, -66, 190, 144, "mint", 24)
    p.box(-204, -50, 128, 110, "night", 18)
    p.line("M-54 -30h.1M-54 0h.1", "cream", 17)
    p.line("M-168 -14h26l-26 34h26M-130 -30h18l-18 22h18", "blueberry_light", 6)
    p.oval(96, 78, 70, 18, "pink")
    cat(p, 96, 76, scale=1.45)
    cup(p, 214, 86, "tomato", scale=1.2)
    steam(p, 214, 36)


@picture("offers/friends", 540, 190)
def friends(p):
    wall(p, 540, 190, "pink")
    cup(p, -92, 66, "blueberry", scale=2.9, turn=14, flip=True)
    cup(p, 92, 66, "honey", scale=2.9, turn=-14)
    heart(p, 0, -56, scale=1.5)
    heart(p, -214, -34, "pink", turn=-16)
    heart(p, 222, 30, "pink", turn=14)
    sparkles(p, (-226, 46, 1), (204, -50, 1.1))


@picture("offers/treat_1", 128, 128)
def treat_1(p):
    teapot(p, -6, 40, scale=1.05)
    cupcake(p, 34, 56, scale=0.8)


@picture("offers/treat_2", 128, 128)
def treat_2(p):
    p.oval(0, 44, 60, 12, "paper")
    cake(p, 0, 42, scale=1.15)


@picture("offers/treat_3", 128, 128)
def treat_3(p):
    p.oval(0, 50, 60, 10, "honey")
    cake(p, 0, 50, "chocolate+", scale=1.1)
    cake(p, 0, -10, "mint", scale=0.68)
    drink(p, 46, 58, scale=0.7)
    croissant(p, -38, 58, scale=0.6)


@picture("offers/berries", 540, 250)
def berries(p):
    wall(p, 540, 250, "mint")
    counter(p, 540, 82, 125)
    with p.at(-110, 0):
        p.rod("M-92 10C-96 -140 96 -140 92 10", "wood", 10)
        for x, y, turn in ((-26, -34, -12), (30, -36, 14), (-62, -2, -24), (0, -2, 4), (62, -2, 22)):
            berry(p, x, y, 1.25, turn)
        p.shape("M-104 14H104L82 98H-82", "wood")
        p.line("M-94 44H94M-88 72H88M-50 18l6 76M0 18v76M50 18l-6 76", "wood--", 3.5)
        p.box(-112, 6, 224, 20, "wood+", 10)
    berry(p, 18, 82, 0.8, 30)
    leaf(p, -236, 96, turn=-40)


@picture("offers/grinder", 540, 250)
def grinder(p):
    wall(p, 540, 250, "crust")
    counter(p, 540, 82, 125)
    with p.at(-130, 0):
        p.rod("M0 -50V-76", "iron", 7)
        p.shape("M-62 -52H62Q56 -4 18 4H-18Q-56 -4 -62 -52", "honey")
        p.box(-66, 8, 132, 88, "chocolate+", 8)
        p.box(-76, 0, 152, 16, "chocolate", 6)
        p.box(-42, 38, 84, 42, "wood", 6)
        p.dot(0, 59, 7, "honey")
    cup(p, -14, 100, "paper", scale=1.3)
    for x, y in ((-226, 100), (-244, 92), (38, 104)):
        p.oval(x, y, 10, 7, "chocolate")


# --- Icons ---

@picture("hud/icons/sp", 128, 128)
def starter_icon(p):
    spoon(p, 26, -26, "wood", turn=24, scale=0.9)
    coin(p, -24, -22, 20)
    coin(p, 2, -30, 18)
    p.rod("M-44 10h-12M44 10h12", "iron", 5)
    p.shape("M-46 -4H46V32Q46 52 26 52H-26Q-46 52 -46 32", "tomato")
    p.box(-52, -12, 104, 15, "tomato+", 7)
    star(p, 0, 27, scale=0.9)


@picture("hud/icons/gift", 128, 128)
def any_offer_icon(p):
    """For an offer that brings no picture: a cake box with a price tag."""
    p.box(-48, -14, 88, 66, "mint", 8)
    p.box(-46, -8, 84, 12, "mint--", 0, 0.5)
    p.box(-55, -28, 102, 24, "mint+", 8)
    p.box(-14, -28, 20, 80, "pink", 2)
    for side in (-1, 1):
        p.shape(f"M-4 -29C{side * 16 - 4} -72 {side * 58 - 4} -46 {side * 26 - 4} -30", "pink")
    p.dot(-4, -31, 8, "pink+")
    with p.at(36, 22, turn=-24):
        p.shape("M0 -32L20 -14V30H-20V-14", "honey")
        p.line("M-9 20L9 -6", "tomato-", 4.5)
        p.line("M-8 -3h.1M8 17h.1", "tomato-", 9)
    p.shine("M-38 12v22", 4)


@picture("hud/icons/noads", 128, 128)
def no_adverts_icon(p):
    """A television, fast asleep."""
    p.rod("M-6 -28L-26 -52M-2 -28L12 -50M-34 46l-5 9M26 46l5 9", "steel", 3)
    p.box(-56, -30, 104, 78, "grape", 16)
    p.box(-47, -21, 70, 60, "cream", 14)
    p.line("M-36 2q7 8 14 0M-2 2q7 8 14 0M-16 20q4 4 8 0", "outline", 3.5)
    p.line("M-37 16h.1M13 16h.1", "pink", 9, 0.7)
    p.line("M35 -10h.1M35 6h.1", "honey", 9)
    p.dot(38, 36, 22, "paper")
    p.line("M38 20C59 20 59 52 38 52C17 52 17 20 38 20M27 25L49 47", "tomato", 7)
    p.rod("M34 -56h18l-18 18h18", "white", 4)


@picture("hud/icons/pickaxes", 128, 128)
def pickaxes_icon(p):
    """Two of them in a beach bucket."""
    for side in (-1, 1):
        with p.at(side * 6, 10, turn=side * 27):
            p.box(-5, -56, 10, 70, "wood", 4)
            p.shape("M-30 -40Q0 -78 30 -40Q0 -54 -30 -40", "steel+")
    p.lumps([(-18, 6, 12), (2, 2, 14), (20, 6, 11)], "honey+")
    p.shape("M-38 10H38L29 56H-29", "teal")
    p.box(-43, 4, 86, 14, "teal+", 7)
    star(p, 0, 38, "tomato+", scale=0.75, turn=14)


@picture("hud/icons/ladder", 128, 128)
def ladder_icon(p):
    for i, color in enumerate(("mint", "blueberry", "pink")):
        p.box(-57 + 38 * i, 30 - 24 * i, 38, 26 + 24 * i, color, 5)
    coin(p, -38, 12, 13)
    heart(p, 0, -12, scale=0.85)
    star(p, 36, -39, scale=1.15)


@picture("hud/icons/to", 128, 128)
def team_icon(p):
    treat_2(p)
    heart(p, 34, -42, scale=0.95, turn=14)


@picture("hud/icons/frnd", 128, 128)
def friends_icon(p):
    p.box(-54, -30, 108, 76, "paper", 10)
    p.line("M-48 -24L0 16L48 -24", "crust", 4)
    heart(p, 0, 10, scale=1.25)
    sparkles(p, (48, -42, 0.9))
