#!/usr/bin/env python3
"""Draws the shop: its awning and the pictures of its packs."""
import math

from places.pen import ASSETS, Pen, svg
from places.props import coin, mouse, shelf


def heap(p, x, y, rows, r=19):
    """Its lowest row lies at y."""
    for row in range(rows):
        for i in range(row + 1):
            coin(p, x + (i - row / 2) * r * 1.55, y - (rows - 1 - row) * r * 1.05 + i % 2 * 3, r)


def sparkle(p, x, y, r=12):
    p.shape(f"M{x} {y - r}Q{x} {y} {x + r} {y}Q{x} {y} {x} {y + r}Q{x} {y} {x - r} {y}Q{x} {y} {x} {y - r}", "honey", 1)


def cup(p):
    p.oval(0, 70, 74, 14, "steel_light")
    p.rod("M48 6Q88 0 80 30Q74 48 42 48", "pink", 9)
    heap(p, -4, -12, 3)
    p.shape("M-60 -6H52Q52 68 -4 68Q-60 68 -60 -6", "pink")
    for x, y in ((-34, 22), (-4, 42), (24, 20)):
        p.dot(x, y, 7, "white", 0.9)


def pot(p):
    for side in (-1, 1):
        p.rod(f"M{side * 64} 20H{side * 86}", "chocolate", 10)
    heap(p, 0, -12, 4)
    p.shape("M-68 0H68V56Q68 80 44 80H-44Q-68 80 -68 56", "tomato")
    p.box(-75, -6, 150, 18, "tomato_light", 9)
    p.shine("M-54 26V56", 7)
    coin(p, 0, 45, 21)


def sack(p):
    heap(p, 0, -34, 3, 21)
    p.shape("M-50 -14Q-92 44 -66 74Q0 92 66 74Q92 44 50 -14", "crust_light")
    p.box(-62, -30, 124, 24, "tomato", 12)
    p.line("M-52 30Q-60 50 -52 62M54 22L62 40", "crust", 4)
    coin(p, 0, 36, 27)
    coin(p, 68, 70)
    coin(p, -72, 72, 16)


def barrel(p):
    heap(p, 0, -24, 4, 20)
    p.shape("M-62 -16H62Q80 34 60 84H-60Q-80 34 -62 -16", "wood")
    p.line("M-24 -12Q-30 34 -24 80M24 -12Q30 34 24 80", "crust_dark", 3)
    for y in (-8, 58):
        p.box(-72, y, 144, 14, "steel", 6)
    for x, y in ((-74, 70), (74, 70), (50, 76)):
        coin(p, x, y, 18)
    sparkle(p, 70, -64)
    sparkle(p, -66, -70, 9)


def baguette(p, x, y, turn):
    with p.at(x, y, turn=turn):
        p.box(-15, -60, 30, 120, "crust", 15)
        p.line("M-7 -40L7 -46M-7 -20L7 -26M-7 0L7 -6", "crust_light", 5)


def lunch_bag(p):
    baguette(p, 34, -28, 16)
    heap(p, -16, -34, 2, 21)
    p.shape("M-56 -24L-42 -16L-28 -24L-14 -16L0 -24L14 -16L28 -24L42 -16L56 -24L62 76H-62", "crust_light")
    p.shape("M0 52Q-34 28 -22 12Q-10 2 0 16Q10 2 22 12Q34 28 0 52", "tomato")
    coin(p, 62, 64)


def cooks_hat(p):
    with p.at(0, 22, turn=-24):
        p.rod("M-92 0H92", "crust_dark", 9)
        p.box(-66, -15, 132, 30, "wood", 10)
    p.lumps([(-40, -34, 30), (0, -52, 34), (40, -34, 30), (0, -20, 34)], "white")
    p.box(-44, -14, 88, 48, ("white", "steel_light"), 8)
    p.box(-46, 18, 92, 16, "blueberry", 6)
    p.line("M-20 -26V4M20 -26V4", "steel", 4)
    for x, y in ((-48, 62), (48, 62), (-18, 66), (18, 66)):
        coin(p, x, y)


def basket(p):
    p.rod("M-62 6Q-62 -82 0 -82Q62 -82 62 6", "wood", 9)
    baguette(p, -44, -14, -24)
    heap(p, 16, -4, 3)
    p.shape("M-80 6H80L64 78H-64", "wood")
    p.line("M-72 32H72M-66 56H66M-40 10L-34 74M0 10V74M40 10L34 74", "crust_dark", 3)
    p.box(-86, -2, 172, 16, "crust_light", 8)
    p.shape("M-8 -2H66L34 54", "tomato")
    for x, y in ((18, 10), (46, 10), (33, 30)):
        p.dot(x, y, 4.5, "white", 1)


def cake(p):
    p.shape("M-14 56H14L32 82H-32", "steel_light")
    p.box(-86, 48, 172, 14, "steel_light", 7)
    for width, top, color in ((140, 0, "chocolate_light"), (96, -42, "pink")):
        p.box(-width / 2, top, width, 48 if top == 0 else 42, color, 9)
        p.lumps([(x, top + 6, 10) for x in range(-width // 2 + 8, width // 2, 16)], "cream")
    coin(p, 0, -68, 24)
    for x in (-42, 0, 42):
        coin(p, x, 33, 12)
    sparkle(p, 68, -52)
    sparkle(p, -66, -66, 10)


def treasure(p):
    p.shape("M-70 -6L-62 -66Q0 -92 62 -66L70 -6", "grape_dark")
    p.shape("M-54 -10L-50 -56Q0 -76 50 -56L54 -10", "night", 1)
    heap(p, 0, 2, 4, 20)
    p.box(-78, 10, 156, 68, "grape", 10)
    for x in (-62, 44):
        p.box(x, 10, 18, 68, "honey", 3)
    p.box(-82, 4, 164, 16, "honey", 7)
    p.box(-15, 14, 30, 36, "honey", 8)
    p.dot(0, 32, 5, "outline", 1)
    sparkle(p, 82, -50)
    sparkle(p, -82, -36, 10)


def awning(p):
    """A piece that is repeated: drawn whole, it would take long to open."""
    p.box(0, 330, 192, 62, "outline", 0, 0.12)
    for i in range(-1, 3):
        x = i * 96
        p.shape(f"M{x} -9H{x + 96}V336Q{x + 94} 378 {x + 48} 378Q{x + 2} 378 {x} 336", "cream" if i % 2 else "tomato")
    p.line("M0 332H192", "outline", 5, 0.15)


def showcase(p):
    """Behind a big pack: a burst for its picture, a doily for what comes with it."""
    p.box(3, 3, 626, 218, ("tomato+", "tomato"), 22)
    corners = [(112 + 104 * math.sin(t), 112 - 104 * math.cos(t)) for t in (i * math.pi / 10 for i in range(20))]
    p.shape("".join("M112 112L%.1f %.1fL%.1f %.1fz" % (*one, *other) for one, other in zip(corners[::2], corners[1::2]))[:-1], "glow", 0.4)
    p.dot(112, 112, 70, "glow", 0.35)
    p.shape("M222 5H607q20 0 20 20V199q0 20 -20 20H222" + "q-22 -13.4 0 -26.75" * 8, ("paper", "cream"), 1)


def shelves(p):
    """On the wall under a short list."""
    for y, width, goods in ((170, 500, (sack, cup, pot)), (390, 600, (treasure, barrel))):
        for i, thing in enumerate(goods):
            with p.at(320 + (i - 1) * 170, y - 74, 0.86):
                thing(p)
        shelf(p, 320, y, width)
    mouse(p, 500, 388, scale=2.2)


def write(path, draw, box, size=None):
    pen = Pen()
    if size:
        pen.shadow(140, 0, 80)
    draw(pen)
    (ASSETS / f"img/{path}.svg").write_text(svg(pen.sheets, box, size))


if __name__ == "__main__":
    for picture in (cup, pot, sack, barrel, lunch_bag, cooks_hat, basket, cake, treasure):
        write(f"icons/bank_{picture.__name__}", picture, (-100, -100, 200, 200), (128, 128))
    write("bank/showcase", showcase, (0, 0, 632, 224))
    write("bank/shelves", shelves, (0, 0, 640, 440))
    write("bank/awning", awning, (0, 0, 192, 400))
