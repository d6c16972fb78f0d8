"""What the simulated world outside shows: the store's and the account's dialogs, and three adverts."""
import math

from games.figures import picture
from places.props import awning, cake, cat, coin, croissant, cupcake, heart, loaf, shelf, star, steam

from .things import counter, sparkles, spots, wall


@picture("outside/store", 500, 230)
def store(p):
    wall(p, 500, 230, "blueberry")
    counter(p, 500, 76, 115)
    p.box(-44, -84, 88, 44, "steel+", 10)
    p.box(-32, -74, 64, 24, "night", 6, 1)
    heart(p, 0, -61, "mint+", 1, scale=0.6)
    p.shape("M-72 -42H72L96 44H-96", "tomato")
    spots(p, [(x, y) for y in (-18, 14) for x in (-45, -15, 15, 45)], "cream", 21)
    p.box(-106, 42, 212, 46, "honey", 10)
    p.dot(0, 65, 8, "tomato")
    with p.at(-172, 10, turn=-14):
        p.box(-56, -32, 112, 64, "mint+", 6)
        star(p, 0, 1)
    for x, y in ((160, 76), (200, 72), (178, 42)):
        coin(p, x, y, 22)
    sparkles(p, (-140, -66, 1), (170, -40, 1.2))


@picture("outside/account", 500, 230)
def account(p):
    wall(p, 500, 230, "mint")
    with p.at(-24, 0, turn=-4):
        p.box(-150, -84, 300, 168, "paper", 18)
        p.box(-128, -60, 112, 120, "sky", 14)
        cat(p, -76, 56, scale=1.02)
        p.line("M12 -40H120M12 -6H96M12 28H70", "sand", 13)
    with p.at(168, 24, turn=28):
        p.rod("M0 -20V62M0 56h22M0 34h16", "honey", 10)
        p.dot(0, -40, 32, "honey")
        p.dot(0, -44, 10, "mint+")
    sparkles(p, (-212, -60, 1), (214, -74, 0.9))


@picture("outside/letter", 500, 230)
def letter(p):
    wall(p, 500, 230, "pink")
    p.line("M-210 -20h70M-190 16h56M-216 52h86", "white", 9)
    with p.at(20, 0, turn=-8):
        p.box(-110, -70, 220, 140, "paper", 14)
        p.line("M-102 -62L0 16L102 -62", "crust", 5)
        heart(p, 0, 14, scale=2)
    heart(p, 190, -56, "pink", turn=14)
    sparkles(p, (196, 50, 1.1))


@picture("outside/stars", 500, 230)
def stars(p):
    wall(p, 500, 230, "grape")
    for i in (-2, 2, -1, 1, 0):
        star(p, 92 * i, -12 + 11 * i * i, scale=3.2 - 0.45 * abs(i), turn=12 * i)
    sparkles(p, (-170, -62, 1), (176, -58, 1.1), (0, 78, 0.8))


@picture("outside/banner", 720, 80)
def banner(p):
    """What the strip below the board shows where no network draws over it."""
    p.box(-366, -46, 732, 92, ("honey++", "peach"), 0)
    for x in range(-340, 360, 80):
        p.box(x, -40, 40, 80, "white", 0, 0.25)
    cat(p, -296, 36, scale=0.66)
    loaf(p, -196, 30, scale=0.9)
    croissant(p, -92, 30, scale=1.1)
    cupcake(p, 0, 30)
    cake(p, 96, 30, scale=0.8)
    p.box(196, -26, 130, 52, "mint", 16)
    p.line("M236 0h46M268 -13L284 0L268 13", "white", 8)


@picture("outside/bakery", 620, 560)
def bakery(p):
    p.shadow(560, 0, 240)
    p.box(-250, -170, 500, 300, ("honey++", "peach"), 0)
    for x in (-256, 256):
        p.rod(f"M{x} -170V120", "wood", 14)
    for x in (-166, 166):
        shelf(p, x, -30, 130)
    loaf(p, -166, -32, scale=1.2)
    cupcake(p, 140, -32)
    cupcake(p, 192, -32, "mint")
    awning(p, 0, -156, 470, scale=1.26)
    cat(p, 0, 124, scale=1.9)
    p.lumps([(-17, -90, 16), (0, -102, 19), (17, -90, 16)], "white")
    p.box(-20, -78, 40, 24, "paper", 6)
    p.box(-270, 120, 540, 120, "mint", 12)
    p.box(-292, 104, 584, 30, "wood", 12)
    for x in (-180, -60, 60, 180):
        p.oval(x, 196, 17, 13, "white", 0.9)
        spots(p, [(x - 20, 176), (x - 7, 167), (x + 7, 167), (x + 20, 176)], "white", 12, 0.9)
    croissant(p, -172, 106, scale=1.5)
    cake(p, 186, 104, scale=1.2)


@picture("outside/gym", 620, 560)
def gym(p):
    p.shadow(520, 0, 244)
    p.rod("M-130 236L0 -30L130 236", "iron", 18)
    p.dot(0, -30, 220, "sky+", 0.6)
    turns = [i * math.pi / 12 for i in range(25)]
    p.line("".join(f"M0 -30l{216 * math.sin(t):.1f} {216 * math.cos(t):.1f}" for t in turns[:24:2]), "white", 7)
    rim = "M" + "L".join(f"{222 * math.sin(t):.1f} {222 * math.cos(t) - 30:.1f}" for t in turns)
    p.rod(rim, "tomato", 22)
    spots(p, [(222 * math.sin(t), 222 * math.cos(t) - 30) for t in turns[:24]], "cream", 9)
    p.dot(0, -30, 20, "honey")
    p.rod("M-50 130l-50 18M40 136l34 26", "pink+", 18)
    for x in (-62, 66):
        p.dot(x, -24, 28, "crust")
        p.dot(x, -24, 14, "pink+", 1)
    p.oval(0, 62, 104, 96, "crust+")
    p.oval(4, 96, 74, 54, "cream", 1)
    p.shape("M-84 4Q0 -22 84 4L70 -16Q0 -42 -70 -16", "blueberry")
    spots(p, [(-32, 38), (42, 38)], "outline", 17)
    spots(p, [(-60, 66), (70, 66)], "tomato", 28, 0.3)
    p.dot(5, 58, 8, "pink")
    p.line("M-14 74q10 12 19 -2q9 14 19 2", "outline", 4)
    p.rod("M-88 84l-30 -26M92 90l34 -8", "crust+", 16)
    p.shape("M134 -4q22 30 0 34q-22 -4 0 -34", "water")
    p.rod("M200 226h72", "steel", 7)
    for x in (196, 276):
        p.box(x - 13, 198, 26, 56, "grape", 9)


@picture("outside/toaster", 620, 560)
def toaster(p):
    p.shadow(440, 0, 244)
    for x, y, turn in ((-104, -130, -16), (100, -166, 14)):
        with p.at(x, y, turn=turn):
            p.line("M-30 92v30M4 92v46M36 92v26", "white", 7)
            p.shape("M-62 70V-18C-104 -92 104 -92 62 -18V70", "crust")
            p.shape("M-48 56V-22C-78 -72 78 -72 48 -22V56", "cream", 1)
            p.line("M-30 -6q8 -10 16 0M14 -6q8 -10 16 0M-14 16q14 18 28 0", "outline", 4.5)
            spots(p, [(-34, 14), (34, 14)], "tomato", 15, 0.35)
    for x in (-120, 120):
        p.box(x - 24, 216, 48, 28, "iron", 8)
    p.box(176, 80, 42, 24, "honey", 9)
    p.shape("M-180 220V70Q-180 -6 -104 -6H104Q180 -6 180 70V220", ("tomato+", "tomato"))
    p.box(-126, -14, 252, 20, "night", 10)
    p.box(-188, 198, 376, 28, "steel+", 12)
    p.shine("M-150 140V72q2 -34 30 -44", 11)
    spots(p, [(-52, 92), (52, 92)], "outline", 24)
    spots(p, [(-56, 88), (48, 88)], "white", 8)
    p.shape("M-34 122H34Q30 166 0 166Q-30 166 -34 122", "chocolate")
    steam(p, -240, 40, scale=1.6)
    sparkles(p, (246, -40, 1.5), (-236, -200, 1.2))
