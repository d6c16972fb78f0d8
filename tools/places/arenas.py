"""Scenes without anything to rebuild: the hall of the league, and the kitchen of the fiery challenge."""
from .fittings import *
from .folk import guest
from .place import Place

league = Place("league_royal")
# Over the backdrop of the level, under its board.
hunger = Place("hunger_fire", order=-8)


@league.backdrop
def hall(p):
    p.box(-1000, 0, 2000, 920, ("blueberry--", "blueberry+"), 0, 1)
    checkers(p, 910, "paper", "sand+")
    for row, y in enumerate(range(240, 860, 80)):
        for x in range(-1000 + row % 2 * 40, 1000, 80):
            p.shape(f"M{x} {y - 12}l8 12l-8 12l-8 -12", "white", 0.12)
    floor_shade(p, 910)
    p.box(-1010, 890, 2020, 24, "honey", 0)
    for x in (-640, 0, 640):
        p.shape(f"M{x - 170} 900V440C{x - 170} 200 {x + 170} 200 {x + 170} 440V900", "honey")
        p.shape(f"M{x - 150} 900V442C{x - 150} 228 {x + 150} 228 {x + 150} 442V900", ("night", "violet") if x == 0 else ("sky", "peach+"))
        if x:
            cumulus(p, x - 30, 560, scale=0.8)
            p.shape(f"M{x - 148} 898V760Q{x - 40} 690 {x + 30} 760Q{x + 90} 730 {x + 148} 750V898", "mint+", 1)
            p.rod(f"M{x} 286V896M{x - 148} 450h296M{x - 148} 670h296", "honey", 7)
    p.glow(0, 640, 300, "#fff0b0", 0.9)
    for x in (-940, -310, 310, 940):
        p.box(x - 44, 150, 88, 760, "paper", 0)
        p.line(f"M{x - 20} 200V870M{x + 20} 200V870", "cream-", 5)
        p.box(x - 60, 880, 120, 44, "honey")
        p.shape(f"M{x - 56} 330h112v230l-56 -36l-56 36", "tomato")
        spoon(p, x, 430, "honey", scale=1.2)
    p.shape("M-1010 0V130" + "q126 130 252.5 0" * 8 + "V0", "tomato-")
    p.shape("M-130 910H130L330 1610H-330", "tomato")
    p.line("M-112 914L-296 1600M112 914L296 1600", "honey", 8)
    for x, kind, shirt in ((-800, "owl", "teal"), (-660, "fox", "blueberry"), (-530, "hamster", "tomato"),
                           (530, "cat", "honey"), (670, "bear", "mint"), (810, "rabbit", "grape")):
        guest(p, x, 1060 + x % 3 * 14, kind, shirt, "waves" if x % 20 else "stands", "cook", scale=1.25, flip=x > 0)
    p.shadow(560, 0, 1080)
    for x, height, color in ((-170, 110, "steel+"), (170, 80, "brick+"), (0, 170, "honey+")):
        p.box(x - 88, 1080 - height, 176, height, color, 10)
        star(p, x, 1080 - height / 2, "paper", scale=1.4)
    cake(p, -170, 968, scale=1.2)
    teapot(p, 170, 998, "teal", scale=1.2)
    p.rod("M-90 620C-190 600 -170 740 -66 750M90 620C190 600 170 740 66 750", "honey", 14)
    p.shape("M-110 580H110C110 730 60 780 20 796L30 860H-30L-20 796C-60 780 -110 730 -110 580", "honey")
    p.shape("M70 584H107C106 730 58 776 18 794Q78 730 70 584", "honey_dark", 0.45)
    p.box(-120, 570, 240, 22, "honey+", 11)
    p.box(-78, 856, 156, 52, "chocolate", 10)
    p.lumps([(-56, 506, 38), (0, 480, 48), (56, 506, 38)], "white")
    p.box(-70, 522, 140, 48, "white", 8)
    p.shine("M-80 610q4 84 40 124", 9)
    spoon(p, 0, 684, "paper", scale=1.2)
    for x, y in ((-130, 520), (140, 780), (120, 440)):
        sparkle(p, x, y, scale=1.4, motion="twinkle")


@hunger.backdrop
def furnace(p):
    p.box(-1000, 0, 2000, 1600, ("#4a2434", "#c2502f"), 0, 1)
    for row, y in enumerate(range(0, 1400, 70)):
        for x in range(-1000 - row % 2 * 75, 1000, 150):
            p.box(x + 4, y + 4, 142, 62, "brick", 10, random.choice((0.12, 0.2, 0.28)))
    rope(p, -1000, 230, 1000, 230, 40)
    for i, (x, y) in enumerate(along(-1000, 230, 1000, 230, 40, 22)):
        p.shape(f"M{x - 13} {y + 8}C{x - 20} {y + 50} {x} {y + 76} {x + 18} {y + 84}C{x + 6} {y + 56} {x + 20} {y + 30} {x + 13} {y + 8}",
                "honey" if i % 3 == 0 else "tomato")
        p.oval(x, y + 6, 15, 8, "leaf")
    p.wash("M-1000 1050H1000V1460H-1000", "honey_dark", 0.6, upwards=True)
    for _ in range(40):
        p.dot(random.randrange(-1000, 1000), random.randrange(900, 1320), random.choice((2, 3, 5)), "honey+", 0.7)
    for i, x in enumerate(range(-960, 1000, 128)):
        flame(p, x, 1470, scale=3 + i % 3 * 0.7, flip=i % 2)
    p.box(-1010, 1450, 2020, 160, "iron-", 0)
    p.box(-1010, 1440, 2020, 30, "iron", 0)
    for x in range(-900, 1000, 150):
        p.dot(x, 1535, 26, "honey")
        p.line(f"M{x} 1535l10 -14", "honey---", 6)
