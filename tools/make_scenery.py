#!/usr/bin/env python3
"""Draws what stands behind things: the café around the board, the table of the start screen and the wallpapers of
the tabs. The pen and the props are those of the places."""
import random
import sys
from contextlib import contextmanager

sys.dont_write_bytecode = True
from places import props
from places.fittings import vase
from places.garden import pumpkin
from places.pen import Pen, svg
from places.place import write


@contextmanager
def picture(path, left, top, width, height):
    pen = Pen()
    yield pen
    box = (left, top, width, height)
    write(f"img/{path}.svg", svg([sheet.within(box) for sheet in pen.sheets], box))


def stripes(p, left, right, top, height, step, color, a):
    p.shape("".join(f"M{x} {top}h{step / 2}v{height}h{-step / 2}z" for x in range(left, right, step))[:-1], color, a)


def street_window(p, x, y):
    """Arched, standing on y."""
    with p.at(x, y, 0.66):
        p.shape("M-130 0V-330C-130 -500 130 -500 130 -330V0", "paper")
        p.shape("M-112 -14V-330C-112 -476 112 -476 112 -330V-14", ("sky", "sky++"))
        props.cloud(p, 20, -250, scale=0.62)
        p.shape("M-110 -16V-84Q-80 -136 -40 -96Q0 -150 44 -100Q84 -128 110 -92V-16", "grass", 1)
        p.rod("M0 -436V-16M-110 -310H110M-110 -164H110", "paper", 7)
        p.box(-148, -6, 296, 22, "paper", 8)


def dresser(p, x, y):
    """Two shelves, the upper one at y."""
    with p.at(x, y, 0.82):
        for at, color in ((-64, "tomato"), (-14, "honey"), (36, "grape")):
            props.jar(p, at + 14, 0, color, scale=1.1)
        props.shelf(p, 0, 0, 200)
        props.plate(p, -52, 170, "tomato", scale=1.1)
        props.teapot(p, 40, 170, "pink", scale=1.05)
        props.shelf(p, 0, 170, 200)


def picket_fence(p, y):
    p.box(-650, y + 44, 1300, 18, "paper", 0)
    p.box(-650, y + 110, 1300, 18, "paper", 0)
    for x in range(-640, 640, 64):
        p.shape(f"M{x + 12} {y + 150}V{y + 18}l20 -22l20 22V{y + 150}", "paper")


def bricks(p, color):
    p.line("".join(f"M-640 {y}H640" for y in range(936, 1280, 56)) +
           "".join(f"M{x + row % 2 * 40} {880 + row * 56}v56" for row in range(7) for x in range(-640, 641, 80)), color, 3)


def furniture(p):
    for x in (-640, 640):
        street_window(p, x, 720)
    dresser(p, -446, 520)
    dresser(p, 446, 520)


def cafe_wall(p):
    stripes(p, -620, 640, 0, 900, 80, "white", 0.13)
    p.box(-640, 880, 1280, 400, ("#b5f0e6", "#a4e9df"), 0, 1)
    bricks(p, "#86dbd1")
    p.box(-650, 866, 1300, 20, "paper", 0)
    furniture(p)


def kitchen_wall(p):
    stripes(p, -620, 640, 0, 900, 80, "white", 0.2)
    p.box(-640, 880, 1280, 400, ("#fff4dd", "#ffe8c2"), 0, 1)
    p.line("".join(f"M-640 {y}H640" for y in range(944, 1280, 64)) + "".join(f"M{x} 880V1280" for x in range(-640, 641, 64)),
           "#f2cf9a", 3)
    for x in range(-576, 640, 128):
        for y in (944, 1072):
            p.shape(f"M{x} {y - 13}l13 13l-13 13l-13 -13", "mint", 1)
    p.box(-650, 866, 1300, 20, "wood", 0)
    furniture(p)


def garden_wall(p):
    for row, y in enumerate(range(150, 800, 90)):
        for x in range(-610 + row % 2 * 64, 640, 128):
            with p.at(x, y, turn=24 - row % 2 * 48):
                p.shape("M0 0C-20 -16 -14 -40 0 -56C14 -40 20 -16 0 0", "white", 0.35)
    p.lumps([(x, 852 + (0, 16, 8, 16)[x // 80 % 4], 62) for x in range(-640, 641, 80)], "leaf")
    p.box(-640, 880, 1280, 400, ("leaf", "grass"), 0, 1)
    picket_fence(p, 846)
    p.line("".join(f"M{x + row % 2 * 40} {1040 + row * 44}l-6 -16m14 16l4 -18"
                   for row in range(5) for x in range(-620, 620, 80)), "leaf", 5, 0.7)


def parlour_wall(p):
    for row, y in enumerate(range(120, 840, 90)):
        for x in range(-600 + row % 2 * 64, 640, 128):
            props.heart(p, x, y, "white", 0.4, scale=0.8)
    p.box(-650, 880, 1300, 410, "#fff0f4", 0)
    for x in range(-628, 640, 128):
        p.box(x, 912, 104, 130, "#ffdfe8", 10, 1)
    p.box(-650, 866, 1300, 20, "honey+", 0)


def pier_wall(p):
    for x, y, size in ((-430, 240, 1.2), (-150, 330, 0.9), (190, 230, 1.1), (500, 320, 1.3)):
        props.cloud(p, x, y, scale=size)
    p.box(-640, 700, 1280, 200, ("#3fa9e6", "#7fd8e6"), 0, 1)
    for row in range(4):
        waves = (f"M{x + row % 2 * 64} {736 + row * 38}q14 10 28 0q14 10 28 0" for x in range(-640, 600, 128))
        p.line("".join(waves), "white", 5, 0.7)
    p.box(-640, 880, 1280, 400, ("#f2f8f6", "#dcecee"), 0, 1)
    p.line("".join(f"M-640 {y}H640" for y in range(940, 1280, 60)), "#b5d0d6", 3)
    for x in range(-640, 641, 160):
        p.box(x - 12, 790, 24, 88, "paper", 9)
        p.rod(f"M{x} 812Q{x + 80} 862 {x + 160} 812", "sand+", 5)
    p.box(-650, 868, 1300, 18, "paper", 0)


def rooftop_wall(p):
    for i in range(60):
        p.dot(random.randrange(-630, 630), random.randrange(120, 640), 2 + i % 3, "white", 0.8)
    p.shape("M256 256C170 260 176 372 262 364Q290 358 302 336C240 356 216 286 256 256", "glow", 1)
    for color, base, step in (("#7a62b4", 650, 128), ("#5d4c9c", 740, 160)):
        for i, x in enumerate(range(-640, 640, step)):
            top = base + i * 53 % 90
            p.shape(f"M{x} 900V{top}l{step / 2} {-(i % 3) * 26}L{x + step} {top}V900", color, 1)
            for dx in (30, 70) if step > 128 else ():
                p.box(x + dx, top + 28, 22, 30, "honey+", 4, 1)
    p.box(-640, 880, 1280, 400, ("#a583b4", "#8d6da2"), 0, 1)
    bricks(p, "#7c5a88")
    p.box(-650, 862, 1300, 24, "stone+", 0)


# Behind the board, a wall for each place: its colours from the top down, and the veil over what hangs on it, with the
# height at which that ends.
WALLS = {
    "wall": (cafe_wall, ("#3fc3d6", "#8fe8d8"), "#7fdfd8", 886),
    "wall_2": (kitchen_wall, ("#fbc45c", "#ffeab0"), "#ffdd8c", 886),
    "wall_3": (garden_wall, ("#63c596", "#c4efb0"), "#a5e0a0", 1280),
    "wall_4": (parlour_wall, ("#f58fb8", "#ffcfe0"), "#ffb3cf", 886),
    "wall_5": (pier_wall, ("#58b8f5", "#cdefff"), "#9fdcf8", 886),
    "wall_6": (rooftop_wall, ("#4a448f", "#a878c4"), "#8a74c0", 886),
}


def cafe_counter(p):
    props.plant(p, -306, 2, scale=0.64)
    props.cup(p, -226, 2, "tomato", scale=1.05)
    props.loaf(p, -140, 2, 42)
    props.cake(p, 170, 2, scale=0.9)


def kitchen_counter(p):
    for x, color in ((-318, "tomato"), (-270, "honey"), (-222, "grape")):
        props.jar(p, x, 2, color, scale=0.95)
    props.teapot(p, -130, 2, "mint", scale=1.05)
    props.loaf(p, 170, 2, 46)


def garden_counter(p):
    vase(p, -310, 2, scale=0.9)
    pumpkin(p, -230, 2, scale=0.85)
    pumpkin(p, -150, 2, scale=0.6)
    props.plant(p, 140, 2, scale=0.62)
    props.plant(p, 206, 2, "blueberry", scale=0.62)


def parlour_counter(p):
    for x, color in ((-314, "pink"), (-262, "mint"), (-210, "grape")):
        props.cupcake(p, x, 2, color)
    vase(p, -136, 2, "mint", scale=0.9)
    props.cake(p, 170, 2, "grape", scale=0.9)


def pier_counter(p):
    for x, color in ((-316, "tomato"), (-266, "honey"), (-216, "mint")):
        props.drink(p, x, 2, color, scale=0.9)
    props.bird(p, -136, 2, "white", scale=1.2)
    props.plate(p, 150, 2, "blueberry", scale=0.8)
    props.cup(p, 214, 2, "honey")


def rooftop_counter(p):
    props.teapot(p, -296, 2, "grape", scale=1.05)
    for x, color in ((-216, "honey"), (-160, "pink")):
        props.cup(p, x, 2, color)
    props.cake(p, 170, 2, "honey", scale=0.9)


COUNTERS = {"counter": cafe_counter, "counter_2": kitchen_counter, "counter_3": garden_counter,
            "counter_4": parlour_counter, "counter_5": pier_counter, "counter_6": rooftop_counter}


def cafe():
    """A phone shows its middle, and the board covers that from 290 to 1000. Wider screens repeat it, so its left and
    right edge meet. What hangs on the wall is veiled in its colour: nothing may look like a chip."""
    for name, (draw, colors, veil, edge) in WALLS.items():
        with picture(f"level/{name}", -640, 0, 1280, 1280) as p:
            random.seed(name)
            p.box(-640, 0, 1280, 900, colors, 0, 1)
            draw(p)
            p.box(-640, 0, 1280, edge, veil, 0, 0.4)
    with picture("level/lights", 0, -4, 320, 100) as p:
        props.rope(p, 0, 0, 320, 0, 44)
        for i, (x, y) in enumerate(props.along(0, 0, 320, 0, 44, 5)):
            p.dot(x, y + 16, 26, "glow", 0.22)
            p.dot(x, y + 16, 18, "glow", 0.3)
            p.oval(x, y + 16, 10, 13, ("glow", props.BRIGHT[i]))
    for name, draw in COUNTERS.items():
        with picture(f"level/{name}", -640, -110, 1280, 290) as p:
            draw(p)
            props.cat(p, 290, 2, scale=0.72)
            props.teapot(p, -480, 2, "honey", scale=1.3)
            for x, color in ((440, "mint"), (490, "pink"), (540, "honey")):
                props.cupcake(p, x, 2, color)
            p.box(-650, 18, 1300, 170, ("wood-", "wood--"), 0)
            p.line("".join(f"M{x} 28V180" for x in range(-600, 640, 80)), "chocolate", 3, 0.5)
            p.box(-650, 0, 1300, 28, "wood+", 0)


def start_table():
    """A piece that is repeated."""
    with picture("preloader/table", 0, 0, 240, 760) as p:
        p.box(0, 100, 240, 660, ("#e8a566", "#b86f3e"), 0, 1)
        p.line("M0 100V760M240 100V760", "chocolate", 5, 0.4)
        p.box(22, 252, 196, 474, "chocolate", 30, 0.4)
        p.box(26, 260, 188, 466, ("#d58f52", "#c17a45"), 26, 1)
        p.line("M210 296V726", "#f0b77c", 4, 0.6)
        p.box(0, 150, 240, 84, "outline", 0, 0.14)
        for left in range(-120, 360, 120):
            p.shape(f"M{left} 140h120C{left + 120} 212 {left} 212 {left} 140", "paper")
        p.box(0, 10, 240, 138, "paper", 0, 1)
        stripes(p, 30, 240, 10, 138, 120, "tomato", 0.5)
        for y in (28, 100):
            p.box(0, y, 240, 36, "tomato", 0, 0.5)
        p.line("M-9 10H249", "outline", 6)


def start_sides():
    """What screens wider than 3:4 show beside the cook; y = 0 is the far edge of her table."""
    with picture("preloader/left", -1040, -440, 660, 540) as p:
        dresser(p, -574, -330)
        props.plant(p, -940, 70, scale=1.7)
        props.teapot(p, -730, 78, "honey", scale=2.1)
        props.cup(p, -570, 84, "tomato", scale=1.7)
        props.steam(p, -570, 16, scale=1.4)
    with picture("preloader/right", 380, -440, 660, 540) as p:
        dresser(p, 574, -330)
        props.cat(p, 560, 76, scale=1.9)
        props.cupcake(p, 730, 84, "mint", scale=1.6)
        props.cake(p, 900, 82, scale=1.8)


def sideboard(p, x, y):
    p.box(x - 250, y + 10, 500, 380, ("wood-", "wood--"), 8)
    for door in (-122, 122):
        p.box(x + door - 104, y + 44, 208, 320, "wood", 14)
        p.line(f"M{x + door * 0.3} {y + 120}v34", "chocolate", 9)
    p.box(x - 268, y, 536, 28, "wood+", 8)


def tab_sides():
    """What wide screens show beside the tabs; y counts from the top of the screen."""
    with picture("hud/side_left", -1060, 190, 580, 1100) as p:
        dresser(p, -592, 420)
        street_window(p, -850, 800)
        sideboard(p, -770, 930)
        props.plant(p, -950, 932, scale=1.3)
        props.teapot(p, -780, 934, "honey", scale=1.6)
        props.cup(p, -620, 934, "tomato", scale=1.4)
    with picture("hud/side_right", 480, 190, 580, 1100) as p:
        dresser(p, 592, 420)
        street_window(p, 850, 800)
        sideboard(p, 770, 930)
        props.cat(p, 610, 932, scale=1.3)
        props.cupcake(p, 760, 934, "mint", scale=1.3)
        props.cake(p, 910, 932, scale=1.4)


def wallpaper(name, color):
    with picture(f"hud/wallpaper_{name}", 0, 0, 240, 240) as p:
        p.box(-9, -9, 258, 258, color, 0, 1)
        stripes(p, 0, 240, -9, 258, 120, "white", 0.25)
        props.heart(p, 90, 60, "white", 0.55, scale=0.7)
        props.heart(p, 210, 180, "white", 0.55, scale=0.7)
        for x, y in ((90, 180), (210, 60)):
            p.dot(x, y, 6, "white", 0.55)


if __name__ == "__main__":
    cafe()
    start_table()
    start_sides()
    tab_sides()
    for name, color in (("cream", "#ffdfb0"), ("mint", "#b4ead0"), ("blue", "#bcdcfb"), ("lilac", "#dcc8f6")):
        wallpaper(name, color)
