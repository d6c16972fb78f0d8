#!/usr/bin/env python3
"""Draws the small scenes that stand in windows, into assets/img/stages. They are backdrops: the window puts its
figures and numbers on them, so they stay pale wherever a text may lie. Kit/Scene rounds their corners."""
import math
import sys

sys.dont_write_bytecode = True
from make_scenery import picture, stripes
from places import props

WIDTH = 540
LEFT, RIGHT = -WIDTH // 2, WIDTH // 2


def stage(name, height):
    """x = 0 is its middle, y = 0 its upper edge."""
    return picture(f"stages/{name}", LEFT, 0, WIDTH, height)


def band(p, top, height, color, a=1):
    p.box(LEFT - 9, top, WIDTH + 18, height, color, 0, a)


def edge(p, y):
    p.line(f"M{LEFT} {y}H{RIGHT}", "outline", 4)


def stars(p, places):
    for x, y, scale in places:
        props.star(p, x, y, "glow", 1, scale=scale, turn=x)


def moon(p, x, y, scale):
    with p.at(x, y, scale):
        p.shape("M8 -30C-40 -30 -40 34 8 32Q24 30 30 18C-4 26 -18 -12 8 -30", "glow", 1)


def floor(p, top, height):
    band(p, top - 16, 16, "paper")
    p.line(f"M{LEFT} {top - 16}H{RIGHT}", "sand", 3)
    band(p, top, height - top, ("#e9b474", "#f5cd94"))
    p.line("".join(f"M{x} {top}L{x * 1.2:.0f} {height}" for x in range(-240, 270, 80)), "crust-", 2.5, 0.45)
    p.line(f"M{LEFT} {top}H{RIGHT}", "crust-", 3)


def tiles(p, height, colors):
    band(p, 0, height, colors)
    rows = range(0, height, 44)
    p.line("".join(f"M{LEFT} {y}H{RIGHT}" for y in rows) +
           "".join(f"M{x + y // 44 % 2 * 36} {y}v44" for y in rows for x in range(LEFT, RIGHT, 72)), "white", 3, 0.55)


def gingham(p, top, height, color):
    band(p, top, height - top, "paper")
    stripes(p, LEFT + 14, RIGHT, top, height - top, 54, color, 0.42)
    for y in range(top + 10, height, 40):
        band(p, y, 20, color, 0.42)
    edge(p, top)


def cheese(p, x, y, scale=1):
    with p.at(x, y, scale):
        p.shape("M-36 -30L14 -52Q32 -46 36 -30", "honey+")
        p.box(-36, -30, 72, 30, "honey", 3)
        for at, high, r in ((-20, -14, 6), (4, -19, 4), (20, -10, 5)):
            p.dot(at, high, r, "honey_dark", 1)


def burst(name, light, deep):
    """Behind what is won or sold. It may be stretched a little."""
    with stage(f"burst_{name}", 280) as p:
        band(p, 0, 280, deep)
        corners = [f"{420 * math.cos(i * math.pi / 14):.0f} {140 + 420 * math.sin(i * math.pi / 14):.0f}" for i in range(28)]
        p.shape("z".join(f"M0 140L{one}L{other}" for one, other in zip(corners[::2], corners[1::2])), light, 0.6)
        for radius in (150, 122, 94):
            p.dot(0, 140, radius, "white", 0.2)
        for x, y, scale in ((-214, 56, 1.1), (-176, 222, 0.7), (-236, 168, 0.5), (206, 68, 0.8), (232, 204, 1.1), (158, 32, 0.5)):
            props.sparkle(p, x, y, scale=scale)


def pantry(name, height, furnished):
    """Where the mouse lives."""
    with stage(name, height) as p:
        band(p, 0, height, ("#ffe2b8", "#fff1d6"))
        stripes(p, LEFT + 10, RIGHT, 0, height, 60, "white", 0.35)
        floor(p, height - 50, height)
        if furnished:
            props.bunting(p, LEFT, 4, -60, -6, 12, 4)
            cheese(p, 216, height - 24)


def counter():
    """The order stands on it."""
    with stage("counter", 250) as p:
        tiles(p, 250, ("#bdeee0", "#e0faf1"))
        gingham(p, 186, 250, "tomato")


def rainy_day():
    """The order has failed. The cook stands at the left, behind `rainy_counter`."""
    with stage("rainy_day", 280) as p:
        tiles(p, 280, ("#c6d3f2", "#e6ecfb"))
    with picture("stages/rainy_counter", LEFT, 226, WIDTH, 54) as p:
        gingham(p, 230, 280, "blueberry")


def hatch():
    """The cook has something to say. She stands in the middle, behind `hatch_counter`."""
    with stage("hatch", 220) as p:
        tiles(p, 220, ("#bdeee0", "#e0faf1"))
        for x, color in ((-226, "tomato"), (-186, "honey"), (-146, "grape")):
            props.jar(p, x, 84, color, scale=0.85)
        props.plate(p, 156, 84, "tomato", scale=0.85)
        props.cup(p, 214, 84, scale=1.05)
        for x in (-186, 186):
            props.shelf(p, x, 84, 140)
    with picture("stages/hatch_counter", LEFT, 130, WIDTH, 90) as p:
        gingham(p, 190, 220, "tomato")
        props.croissant(p, -176, 198, scale=0.9)
        props.cupcake(p, 176, 200, scale=0.95)


def lane():
    """The way out of the café."""
    with stage("lane", 250) as p:
        band(p, 0, 250, ("#a9defc", "#e9f8ff"))
        props.cloud(p, -200, 62, scale=0.55)
        props.cloud(p, 40, 44, scale=0.38, flip=True)
        props.cloud(p, 250, 92, scale=0.45)
        p.shape(f"M{LEFT} 150Q-170 104 -50 152Q110 96 {RIGHT} 146V250H{LEFT}", "#c9eeb0", 1)
        band(p, 164, 7, "white", 0.85)
        p.shape("z".join(f"M{x} 196V154l9 -10l9 10V196" for x in range(LEFT + 8, RIGHT, 34)), "white", 0.95)
        band(p, 188, 62, "grass")
        p.shape(f"M{LEFT} 206Q0 194 {RIGHT} 206V250H{LEFT}", ("#f6dfb4", "#eccb94"), 1)
        for x, y in ((-226, 230), (-204, 238), (-20, 236), (34, 222), (236, 232)):
            p.oval(x, y, 9, 4, "crust", 0.4)


def tea_time():
    """While lives come back. The heart lies at the left, and the clock under the window."""
    with stage("tea_time", 280) as p:
        band(p, 0, 280, ("#e3d0f8", "#f7ecff"))
        stripes(p, LEFT + 10, RIGHT, 0, 280, 60, "white", 0.3)
        p.box(44, 18, 186, 142, "paper", 12)
        p.box(55, 29, 164, 120, ("violet_dark", "violet"), 6)
        moon(p, 184, 62, 0.62)
        stars(p, ((82, 54, 0.45), (112, 76, 0.3), (200, 116, 0.3)))
        p.rod("M137 32V146", "paper", 4)
        gingham(p, 186, 280, "pink")
        props.teapot(p, 84, 200, "mint", scale=1.25)
        props.cup(p, 196, 200, "honey", scale=1.3)


def meadow(p, height):
    band(p, 0, height, ("#a9defc", "#e9f8ff"))
    with p.at(0, height):
        p.shape(f"M{LEFT} -104Q-130 -160 10 -108Q150 -150 {RIGHT} -114V0H{LEFT}", "#c9eeb0", 1)
        p.shape(f"M{LEFT} -64Q0 -86 {RIGHT} -64V0H{LEFT}", "grass", 1)
        props.bush(p, 232, -44, "leaf", props.BLOSSOMS, scale=0.8)


def open_letter_box(p):
    p.shadow(110)
    p.box(-11, -130, 22, 130, "wood", 4)
    p.shape("M-44 -214H40C84 -214 84 -170 84 -124H-44", "blueberry")
    p.shape("M-80 -124C-80 -170 -78 -214 -44 -214C-10 -214 -8 -170 -8 -124", "dark")
    p.shape("M-80 -124H-8C-14 -92 -44 -78 -74 -80C-100 -84 -96 -104 -80 -124", "blueberry+")
    props.heart(p, 38, -164, "white", 1, scale=1.2)


def post():
    """The rows of gifts hang over it. The letter box is a picture of its own: it fades where they leave it no room."""
    with stage("post", 546) as p:
        meadow(p, 546)
        props.cloud(p, -170, 190, scale=0.6)
        props.flower_row(p, -250, -130, 516)
    with stage("post_box", 260) as p, p.at(0, -286):
        with p.at(110, 520, 0.8):
            open_letter_box(p)
        for x, y, scale, turn in ((72, 392, 1.3, -12), (6, 386, 1.5, -20), (-62, 404, 1.2, 10), (-120, 382, 0.9, -14)):
            props.heart(p, x, y, scale=scale, turn=turn)


def letter_box():
    """Nothing has come. The mouse stands at the left."""
    with stage("letter_box", 380) as p:
        meadow(p, 380)
        props.cloud(p, -200, 70, scale=0.6)
        props.cloud(p, 220, 54, scale=0.45, flip=True)
        with p.at(128, 348):
            open_letter_box(p)
            props.cobweb(p, -72, -190, scale=0.9)
            props.bird(p, 30, -214, "honey", flip=True)


def closing_time():
    """The café's door at dusk."""
    with stage("closing_time", 280) as p:
        band(p, 0, 280, ("#6f63c9", "#f3a9a0"))
        moon(p, -222, 54, 0.8)
        stars(p, ((-240, 124, 0.35), (222, 42, 0.5), (246, 104, 0.32), (-184, 20, 0.3)))
        p.box(-172, 30, 344, 230, "peach", 4)
        for x in (-118, 118):
            props.window(p, x, 204, 74, 92, "paper", ("glow", "honey"))
        p.box(-62, 84, 124, 176, "mint", 8)
        p.box(-48, 98, 96, 104, ("glow", "honey"), 6)
        p.dot(44, 220, 6, "honey")
        props.awning(p, 0, 72, 440, "tomato", 9, scale=0.86)
        band(p, 252, 28, ("stone-", "stone"))
        edge(p, 252)
        props.bush(p, -222, 260, "leaf-", scale=0.66)
        props.cat(p, 212, 264, scale=0.72)


def starry_sky():
    with stage("starry_sky", 260) as p:
        band(p, 0, 260, ("violet_dark", "violet"))
        stars(p, ((-246, 28, 0.4), (-20, 40, 0.5), (40, 206, 0.35), (236, 36, 0.55), (246, 190, 0.35), (56, 72, 0.28)))
        for x, scale in ((-200, 1), (-20, 0.7), (190, 1.05)):
            props.cloud(p, x, 284, "violet_light", scale=scale)


def tray():
    """What a level has brought is served on it. It is no backdrop, and needs no frame."""
    with picture("stages/tray", -250, -40, 500, 84) as p:
        p.oval(0, 16, 226, 27, "outline", 0.14)
        for side in (-1, 1):
            p.rod(f"M{side * 200} -14C{side * 250} -18 {side * 250} 14 {side * 200} 10", "honey", 6)
        p.oval(0, 2, 216, 33, ("honey", "honey_dark"))
        p.oval(0, -2, 204, 27, ("honey_light", "honey"), 1)
        p.oval(0, -1, 190, 23, ("#f2c9a0", "white"), 1)
        for i in range(30):
            p.oval(158 * math.cos(i * math.pi / 15), 14 * math.sin(i * math.pi / 15), 17, 5, "pink_light", 1)
        p.oval(0, 0, 158, 15, "pink_light", 1)
        p.oval(0, 0, 138, 11, "white", 0.6)


if __name__ == "__main__":
    for name, light, deep in (("honey", "#fff0b0", "#ffd35e"), ("sky", "#d9f3ff", "#93d5f8"),
                              ("mint", "#dcfbe2", "#97e3b0"), ("pink", "#ffe4ef", "#ffb3d1")):
        burst(name, light, deep)
    pantry("pantry", 250, False)
    pantry("pantry_tall", 310, True)
    for scene in (counter, rainy_day, hatch, lane, tea_time, post, letter_box, closing_time, starry_sky, tray):
        scene()
