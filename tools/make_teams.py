#!/usr/bin/env python3
"""Draws the scenes of teams and ratings: the tea party, the battle, the hall of the chests and the podiums.
In all of them x = 0 is the middle."""
import math
import random
import sys

sys.dont_write_bytecode = True
from make_races import METALS, step, trophy
from make_scenery import picture, stripes
from places import cooks, props

CHEERING = ((-66, -104), (66, -104))
WAVING = ((-50, -22), (70, -104))


def wall(p, height, colors):
    p.box(-310, 0, 620, height, colors, 0, 1)
    stripes(p, -315, 300, 0, height, 60, "white", 0.25)


def floor(p, top, height):
    p.box(-310, top, 620, height - top + 9, ("#f0c286", "#f9dcab"), 0)
    p.line("".join(f"M{x} {top + 3}L{x * 1.25} {height}" for x in range(-280, 300, 80)), "crust", 2.5, 0.5)


def beams(p, y, color, a):
    corners = [f"{720 * math.cos((i - 0.5) * math.pi / 12):.0f} {y + 720 * math.sin((i - 0.5) * math.pi / 12):.0f}" for i in range(24)]
    p.shape("z".join(f"M0 {y}L{one}L{other}" for one, other in zip(corners[::2], corners[1::2])), color, a)


def confetti(p, top, bottom, count):
    dice = random.Random(count)
    for i in range(count):
        with p.at(-285 + 570 * (i + dice.random()) / count, dice.uniform(top, bottom), turn=dice.randrange(180)):
            p.box(-6, -3, 12, 6, props.BRIGHT[i % 5], 2, 0.85)


def balloon(p, x, y, color):
    p.line(f"M{x} {y + 32}q-12 26 0 46t-2 40", "white", 2.5)
    p.shape(f"M{x} {y + 26}l7 12h-14", color)
    p.oval(x, y, 26, 31, color)
    p.shine(f"M{x - 15} {y - 6}q2 -12 11 -15", 4)


# --- Teams ---

def tea_party():
    with picture("community/table", -264, 0, 528, 276) as p:
        cooks.cook(p, -184, 214, "cat", "blueberry", "calm", WAVING, scale=0.8, turn=-5, flip=True)
        cooks.cook(p, 184, 214, "fox", "mint", "calm", WAVING, scale=0.8, turn=5)
        cooks.cook(p, 68, 204, "rabbit", "pink", "happy", scale=0.84, turn=3)
        cooks.cook(p, -62, 204, "bear", "tomato", "happy", scale=0.96, turn=-3)
        p.shape("M-236 198H236L250 254" + "q-25 28 -50 0" * 10, "paper")
        p.shape("z".join(f"M{x * 0.95} 201h24L{x + 25} 254h-25" for x in range(-237, 230, 50)), "tomato", 0.4)
        p.shape("M-239 220H239L243 238H-243", "tomato", 0.4)
        props.teapot(p, -128, 214, "honey", scale=0.85)
        props.cake(p, 4, 216, scale=0.85)
        props.cupcake(p, 128, 214, "mint", scale=0.9)
        props.cup(p, -202, 214, "white", scale=0.85)
        props.cup(p, 196, 214, "blueberry", scale=0.85)
    with picture("community/tea_room", -270, 0, 540, 300) as p:
        wall(p, 300, ("#bdeee0", "#e9fcf4"))
        props.bunting(p, -280, 4, 0, -8, 14, 6)
        props.bunting(p, 0, -8, 280, 4, 14, 6)
        floor(p, 250, 300)


def farewell():
    """The team's emblem stands between them."""
    with picture("community/farewell", -270, 0, 540, 220) as p:
        for x, kind, color in ((-176, "bear", "tomato"), (176, "rabbit", "pink")):
            p.shadow(110, x, 204)
            cooks.cook(p, x, 182, kind, color, "sad", WAVING, (-20, 20), scale=0.84, flip=x < 0)


def seeker():
    """Nothing was found."""
    with picture("community/seeker", -150, 0, 300, 270) as p:
        p.shadow(170, -10, 248)
        cooks.cook(p, -14, 222, "fox", "mint", "calm", ((-50, -22), (84, -52)), (-20, 20), scale=1.05)
        p.rod("M70 176L92 132", "chocolate+", 9)
        p.dot(104, 104, 38, "steel")
        p.dot(104, 104, 28, ("white", "sky"))
        p.shine("M87 100q3 -12 14 -14", 4)
        p.dot(74, 167, 12.5, cooks.FURS["fox"])


def arena(p, height, ground):
    for side, colors in ((-1, ("blueberry", "blueberry++")), (1, ("tomato", "tomato++"))):
        p.shape(f"M0 0H{side * 310}V{height}H0", colors, 1)
    beams(p, ground * 0.5, "white", 0.14)
    for radius in (128, 104, 80):
        p.dot(0, ground * 0.5, radius, "glow", 0.3)
    for side in (-1, 1):
        props.bunting(p, side * 310, 6, side * 60, -14, 14, 5)
    floor(p, ground, height)


def battle():
    with picture("ratings/arena", -300, 0, 600, 250) as p:
        arena(p, 250, 204)
    with picture("ratings/rivals", -300, 0, 600, 250) as p:
        for x, kind, color in ((-222, "bear", "blueberry"), (222, "fox", "tomato")):
            p.shadow(110, x, 228)
            cooks.cook(p, x, 206, kind, color, "keen", WAVING, (-24, 24), scale=0.8, flip=x > 0)
    with picture("ratings/tug_of_war", -270, 0, 540, 400) as p:
        arena(p, 400, 290)
        with p.at(0, 108, 1.3):
            trophy(p)
        teams = (("rabbit", "bear", "blueberry"), ("cat", "fox", "tomato"))
        for flip, (last, first, color) in enumerate(teams):
            with p.at(0, 0, flip=flip):
                for x, kind, scale in ((-186, last, 0.72), (-92, first, 0.84)):
                    p.shadow(110, x + 6, 346)
                    cooks.cook(p, x, 322, kind, color, "keen", ((8, -34), (56, -26)), (-14, 44), scale=scale, turn=-9)
        p.rod("M-256 330Q-244 294 -190 294H190Q244 294 256 330", "sand", 5)
        for flip, (last, first, _) in enumerate(teams):
            with p.at(0, 0, flip=flip):
                for x, kind in ((-184, last), (-149, last), (-90, first), (-49, first)):
                    p.dot(x, 294, 10, cooks.FURS[kind])
        p.shape("M-15 290H15V338L0 326L-15 338", "mint")


def chest_hall(p, height, ground):
    p.box(-310, 0, 620, height, ("#ff9cc4", "#ffdceb"), 0, 1)
    beams(p, ground - 70, "white", 0.2)
    for x, y, scale in ((-244, 104, 0.9), (-128, 92, 0.6), (96, 100, 0.8), (250, 96, 0.6)):
        props.sparkle(p, x, y, scale=scale)
    floor(p, ground, height)


def chests():
    with picture("ratings/chest_hall", -300, 0, 600, 376) as p:
        chest_hall(p, 376, 222)
    with picture("ratings/treasurers", -270, 0, 540, 400) as p:  # the chest stands in the middle
        chest_hall(p, 400, 290)
        props.bunting(p, -280, 0, 280, 0, 22, 11)
        cooks.cook(p, 0, 236, "bear", "tomato", "happy", CHEERING, scale=0.9)
        p.shadow(250, 0, 346)
        for x, kind, color in ((-186, "rabbit", "blueberry"), (186, "fox", "mint")):
            p.shadow(110, x, 350)
            cooks.cook(p, x, 328, kind, color, "happy", WAVING, (-20, 20), scale=0.78, flip=x > 0)
        for x, y in ((-124, 196), (-106, 150), (-128, 104), (124, 196), (108, 146), (136, 108)):
            props.coin(p, x, y, 14)


# --- Ratings ---

def festival(p, height, ground):
    p.box(-310, 0, 620, height, ("#8fd0fa", "#eefaff"), 0, 1)
    beams(p, ground - 110, "white", 0.28)
    floor(p, ground, height)


def contest():
    """The players' pictures stand on the steps, their prizes in the pale fields."""
    for place, (width, height) in enumerate(((236, 176), (170, 156), (170, 144)), 1):
        with picture(f"ratings/step_{place}", 0, 0, width, height) as p:
            step(p, 2, 2, width - 4, height - 5, METALS[place - 1])
            p.box(14, height - 102, width - 28, 90, "paper", 10, 0.6)
    with picture("ratings/stage", -300, 0, 600, 372) as p:
        festival(p, 372, 330)
        confetti(p, 14, 70, 18)


def winners():
    """Seen from its lower edge up, as far as there is room."""
    with picture("ratings/winners", -300, -160, 600, 720) as p:
        with p.at(0, -160):
            festival(p, 720, 684)
        props.cloud(p, -200, 196, scale=0.8)
        props.cloud(p, 200, 130, scale=0.6)
        props.bunting(p, -310, 30, 310, 30, 36, 12)
        confetti(p, 150, 450, 26)
        for x, y, color in ((-256, 388, "pink"), (-226, 424, "honey"), (258, 388, "mint"), (-90, 150, "tomato"), (130, 236, "grape")):
            balloon(p, x, y, color)
        for place, x, top, kind, color in ((2, -126, 502, "rabbit", "blueberry"), (3, 126, 514, "bear", "mint"), (1, 0, 484, "fox", "tomato")):
            step(p, x - 66, top, 132, 552 - top, METALS[place - 1])
            cooks.cook(p, x, top - 14, kind, color, "happy", CHEERING if place == 1 else WAVING, (-20, 20), scale=0.62, flip=x < 0)
        props.star(p, 0, 529, "white", 0.9, scale=0.9)
        with p.at(244, 514, 0.72):
            trophy(p)


if __name__ == "__main__":
    for draw in (tea_party, farewell, seeker, battle, chests, contest, winners):
        draw()
