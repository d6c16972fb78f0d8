#!/usr/bin/env python3
"""Draws the pictures of the offers' windows and icons, with the pen of the places. Each is drawn around its own
middle; y grows downwards."""
import math
import sys

sys.dont_write_bytecode = True
import offers.outside
import offers.windows
from games.figures import picture
from offers.things import counter, sparkles, wall
from places.props import cake, coin, croissant, cup, cupcake, drink, heart, jar, leaf, spoon, star, teapot


def berry(p, x, y, scale=1, turn=0):
    with p.at(x, y, scale, turn):
        p.shape("M0 30C-12 25 -28 7 -27 -7C-25 -20 -11 -22 0 -17C11 -22 25 -20 27 -7C28 7 12 25 0 30", "tomato")
        p.line("M-13 -2v2M0 2v2M13 -2v2M-7 13v2M7 13v2", "honey_light", 3.5)
        p.shape("M0 -11L-16 -15L-9 -21L-11 -29L0 -24L11 -29L9 -21L16 -15", "leaf")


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


# --- Packs ---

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
    cake(p, -70, -48, scale=2.2)
    teapot(p, 116, -48, "blueberry", scale=1.7)
    for x, color in ((-130, "honey"), (0, "tomato"), (130, "grape")):
        jar(p, x, 132, color, scale=2)


@picture("offers/cloche", 300, 220)
def cloche(p):
    p.dot(0, -84, 16, "honey")
    p.shape("M-122 66C-126 -120 126 -120 122 66", ("steel_light", "steel"))
    p.shine("M-92 26Q-84 -34 -34 -52", 11)
    p.box(-142, 62, 284, 24, "honey", 12)
    star(p, 0, 14, scale=1.8)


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


@picture("offers/sale", 170, 170)
def sale(p):
    corners = [(66 if i % 2 else 80, i * math.pi / 12) for i in range(24)]
    p.shape("M" + "L".join(f"{r * math.sin(t):.1f} {-r * math.cos(t):.1f}" for r, t in corners), "honey")
    p.dot(0, 0, 57, "tomato", 1)


@picture("offers/goodbye", 540, 290)
def goodbye(p):
    wall(p, 540, 290, "violet")
    p.shape("M-200 -84C-226 -84 -222 -114 -198 -110C-194 -140 -150 -138 -146 -112C-122 -116 -118 -84 -142 -84", "steel+")
    p.line("M-200 -68l-4 12M-172 -66l-4 12M-146 -68l-4 12M-190 -42l-4 12M-162 -40l-4 12", "blueberry", 5)


@picture("offers/goodbye_front", 540, 290)
def goodbye_front(p):
    counter(p, 540, 100, 145)
    cup(p, -216, 116, "paper", scale=1.1)


# --- The others ---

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


def basket(p):
    with p.at(-110, 0):
        p.rod("M-92 10C-96 -140 96 -140 92 10", "wood", 10)
        for x, y, turn in ((-26, -34, -12), (30, -36, 14), (-62, -2, -24), (0, -2, 4), (62, -2, 22)):
            berry(p, x, y, 1.25, turn)
        p.shape("M-104 14H104L82 98H-82", "wood")
        p.line("M-94 44H94M-88 72H88M-50 18l6 76M0 18v76M50 18l-6 76", "wood--", 3.5)
        p.box(-112, 6, 224, 20, "wood+", 10)
    berry(p, 18, 82, 0.8, 30)
    leaf(p, -236, 96, turn=-40)


@picture("offers/berries", 540, 250)
def berries(p):
    wall(p, 540, 250, "mint")
    counter(p, 540, 82, 125)
    basket(p)


def mill(p):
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


@picture("offers/grinder", 540, 250)
def grinder(p):
    wall(p, 540, 250, "crust")
    counter(p, 540, 82, 125)
    mill(p)


@picture("offers/berries_low", 540, 180)
def berries_low(p):
    wall(p, 540, 180, "mint")
    counter(p, 540, 56, 90)
    with p.at(-40, 2, 0.7):
        basket(p)
    jar(p, -10, 68, scale=1.3)
    jar(p, 42, 70, "pink", scale=0.95)


@picture("offers/grinder_low", 540, 180)
def grinder_low(p):
    wall(p, 540, 180, "crust")
    counter(p, 540, 56, 90)
    with p.at(-60, 2, 0.7):
        mill(p)
    croissant(p, 20, 72)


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
    with p.at(30, 22, 0.9, -24):
        p.shape("M0 -32L20 -14V30H-20V-14", "honey")
        p.line("M-9 20L9 -6", "tomato-", 4.5)
        p.line("M-8 -3h.1M8 17h.1", "tomato-", 9)
    p.shine("M-38 12v22", 4)


@picture("icons/noads", 128, 128)
def no_adverts(p):
    """The sign of a video, which all buttons of adverts wear, crossed out."""
    p.box(-46, -36, 92, 72, "grape+", 12)
    p.shape("M-20 -26L30 0L-20 26", "white")
    sign = "M0 -52C29 -52 52 -29 52 0C52 29 29 52 0 52C-29 52 -52 29 -52 0C-52 -29 -29 -52 0 -52M-36 -36L36 36"
    p.line(sign, "outline", 14)
    p.line(sign, "tomato", 8)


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


def invitation(p, *hearts):
    p.box(-54, -30, 108, 76, "paper", 10)
    p.line("M-48 -24L0 16L48 -24", "crust", 4)
    for x, y, scale in hearts:
        heart(p, x, y, scale=scale)
    sparkles(p, (48, -42, 0.9))


@picture("hud/icons/frnd", 128, 128)
def friends_icon(p):
    invitation(p, (0, 10, 1.25))


@picture("hud/icons/frnd3", 128, 128)
def three_friends_icon(p):
    invitation(p, (-29, 22, 0.9), (29, 22, 0.9), (0, 4, 0.9))
