"""Scenes without anything to rebuild: the hall of the league, and the kitchen of the fiery challenge."""
from .place import Place
from .props import *

league = Place("league_royal")
# Over the backdrop of the level, under its board.
hunger = Place("hunger_fire", order=-8)


@league.backdrop
def hall(p):
    p.box(-1000, 0, 2000, 920, ("blueberry--", "blueberry+"), 0, 1)
    checkers(p, 910, "paper", "sand+")
    p.line("M-1000 910H1000")
    for x in (-640, 0, 640):
        p.shape(f"M{x - 170} 900V440C{x - 170} 200 {x + 170} 200 {x + 170} 440V900", "honey")
        p.shape(f"M{x - 150} 900V442C{x - 150} 228 {x + 150} 228 {x + 150} 442V900", ("glow", "peach"))
    for x in (-940, -310, 310, 940):
        p.box(x - 44, 150, 88, 760, "paper", 0)
        p.line(f"M{x - 20} 200V870M{x + 20} 200V870", "cream-", 5)
        p.box(x - 60, 880, 120, 44, "honey")
        p.shape(f"M{x - 56} 330h112v230l-56 -36l-56 36", "tomato")
        spoon(p, x, 430, "honey", scale=1.2)
    p.shape("M-1010 0V130" + "q126 130 252.5 0" * 8 + "V0", "tomato-")
    p.shape("M-130 910H130L330 1610H-330", "tomato")
    p.line("M-112 914L-296 1600M112 914L296 1600", "honey", 8)
    p.shadow(560, 0, 1080)
    for x, height, color in ((-170, 110, "steel+"), (170, 80, "brick+"), (0, 170, "honey+")):
        p.box(x - 88, 1080 - height, 176, height, color, 10)
        star(p, x, 1080 - height / 2, "paper", scale=1.4)
    cake(p, -170, 968, scale=1.2)
    teapot(p, 170, 998, "teal", scale=1.2)
    p.rod("M-90 620C-190 600 -170 740 -66 750M90 620C190 600 170 740 66 750", "honey", 14)
    p.shape("M-110 580H110C110 730 60 780 20 796L30 860H-30L-20 796C-60 780 -110 730 -110 580", "honey")
    p.box(-78, 856, 156, 52, "chocolate", 10)
    p.lumps([(-56, 506, 38), (0, 480, 48), (56, 506, 38)], "white")
    p.box(-70, 526, 140, 52, "white", 8)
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
    for i, x in enumerate(range(-960, 1000, 128)):
        flame(p, x, 1470, scale=3 + i % 3 * 0.7, flip=i % 2)
    p.box(-1010, 1450, 2020, 160, "iron", 0)
