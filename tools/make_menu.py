#!/usr/bin/env python3
"""Draws the pictures of the menu and its windows: the scenes in which the guests appear, with the brush of the
places, and the signs of the tabs and the plates of the icons, with the pen."""
import sys
from contextlib import contextmanager

sys.dont_write_bytecode = True
from make_scenery import picture, stripes
from places.brush import Brush
from places.fittings import *
from places.folk import guest, head
from places.pen import Pen, svg
from places.place import write


@contextmanager
def scene(path, width=540, height=280):
    """x = 0 is its middle, y = 0 its upper edge."""
    random.seed(path)
    brush = Brush()
    yield brush
    box = (-width / 2, 0, width, height)
    write(f"img/{path}.svg", svg([sheet.within(box) for sheet in brush.sheets], box))


def band(p, top, height, color):
    p.box(-300, top, 600, height, color, 0, 1)


def meadow(p, horizon):
    band(p, 0, horizon + 10, ("#7ccbf8", "#eefaff"))
    p.shape(f"M-280 {horizon - 20}q130 -50 280 -6q150 -44 280 4V300H-280", "#bfe8b4", 1)
    band(p, horizon + 20, 100, ("grass", "leaf"))


def balloon(p, x, y, color):
    p.line(f"M{x} {y + 26}q-8 30 2 64", "white", 2)
    p.oval(x, y, 22, 27, color)
    p.shine(f"M{x - 11} {y - 6}q1 -10 8 -12", 4)


# --- Scenes of the account's windows. The window puts its own picture in the middle. ---

def welcome():
    with scene("account/welcome") as p:
        band(p, 0, 230, ("#ffe9b8", "#ffd79a"))
        for x in (-176, 176):
            window(p, x, 176, 130, 130, "teal", ("glow", "honey+"))
        p.shape("M-66 230V96C-66 30 66 30 66 96V230", "paper")
        p.shape("M-52 230V98C-52 48 52 48 52 98V230", ("honey", "glow"))
        p.wash("M-280 30H280V100H-280", "brick--", 0.4)
        awning(p, 0, 44, 620, "tomato", 13)
        band(p, 226, 60, ("sand", "sand+"))
        p.box(-290, 218, 580, 14, "stone", 0)
        for x in (-250, 250):
            bush(p, x, 240, "leaf", BLOSSOMS, scale=0.8)
        guest(p, -124, 264, "rabbit", "teal", "waves", scale=1.1, flip=True)
        guest(p, 124, 264, "fox", "blueberry", "waves", scale=1.1)
        guest(p, 0, 268, "bear", "tomato", "waves", "cook", scale=1.25)


def heavens():
    with scene("account/heavens") as p:
        band(p, 0, 280, ("#6fc3f7", "#e3f6ff"))
        p.glow(0, 130, 230, "white", 0.9)
        for x, y, size in ((-200, 90, 0.5), (216, 130, 0.42), (-190, 290, 1), (200, 290, 0.9), (0, 316, 0.9)):
            cumulus(p, x, y, scale=size)
        bird(p, -196, 196, "honey")
        p.line("M160 50q10 -12 20 0q10 -12 20 0M206 72q7 -9 14 0q7 -9 14 0", "white", 4)


def rain():
    with scene("account/rain") as p:
        band(p, 0, 240, ("#9fb0dc", "#dbe4f8"))
        band(p, 236, 50, ("#a9b4d4", "#c3cce4"))
        for x, y, size in ((-210, 60, 0.7), (220, 50, 0.6)):
            cloud(p, x, y, "#c6d0ee", scale=size)
        p.line("".join(f"M{x + random.randrange(20)} {random.randrange(60, 220)}l-5 16" for x in range(-270, 270, 17)), "white", 3, 0.7)
        for x, y, reach in ((170, 258, 60), (-40, 266, 40)):
            p.oval(x, y, reach, 8, "sky+", 0.9)
        parasol(p, -166, 234, "honey", 260, scale=0.52, turn=-12)
        guest(p, -192, 264, "hamster", "tomato", scale=0.9)
        bird(p, 190, 260, "honey", flip=True)


def delivery():
    with scene("account/delivery") as p:
        meadow(p, 190)
        p.glow(0, 130, 190, "white", 0.9)
        cumulus(p, -190, 70, scale=0.5)
        band(p, 232, 50, ("sand+", "sand"))
        bicycle(p, -184, 262, scale=0.66)
        for x, y, color in ((176, 60, "pink"), (222, 76, "honey")):
            balloon(p, x, y, color)
        guest(p, 184, 264, "fox", "teal", "waves", scale=1.05, flip=True)


def at_table():
    with scene("account/at_table", height=240) as p:
        band(p, 0, 200, ("mint++", "#eefbf0"))
        stripes(p, -280, 280, 0, 200, 60, "white", 0.4)
        guest(p, -186, 204, "cat", "pink", "stands", "bow", scale=1.3)
        guest(p, 186, 204, "bear", "blueberry", "waves", scale=1.3, flip=True)
        p.box(-290, 184, 580, 70, "paper", 0)
        stripes(p, -280, 280, 186, 60, 48, "tomato", 0.4)
        p.box(-290, 204, 580, 22, "tomato", 0, 0.4)


def small_talk():
    with scene("account/small_talk", height=170) as p:
        band(p, 0, 170, ("#8fd2fa", "#e9f8ff"))
        p.glow(0, 85, 130, "white", 0.9)
        for side, kind, shirt, sign in ((-1, "owl", "honey", heart), (1, "fox", "teal", star)):
            guest(p, side * 204, 200, kind, shirt, "waves", scale=1.2, flip=side > 0)
            with p.at(side * 116, 50, flip=side > 0):
                p.shape("M-18 -28H18Q36 -28 36 -10V6Q36 24 18 24H-10L-32 38L-27 22Q-36 18 -36 6V-10Q-36 -28 -18 -28", "white")
                sign(p, 0, -1, scale=0.85)


def fair():
    with scene("wheel/fair", height=300) as p:
        meadow(p, 220)
        p.glow(0, 140, 220, "#fff8d0", 1)
        bunting(p, -280, 4, 280, 4, 22, 13)
        for x, y, color in ((-232, 100, "tomato"), (236, 96, "grape"), (200, 110, "honey")):
            balloon(p, x, y, color)
        guest(p, -186, 282, "rabbit", "blueberry", "waves", scale=1.05)
        guest(p, 190, 282, "bear", "tomato", "waves", scale=1.05, flip=True)


# --- Behind the tasks ---

def paint_pot(p, x, y, color):
    with p.at(x, y):
        p.box(-24, -46, 48, 46, "steel+", 5)
        p.shape("M-24 -46H24V-32q-6 12 -12 0q-6 24 -12 0q-8 10 -14 -2q-5 6 -10 0", color)


def workroom():
    """A wall half painted, behind the rows of tasks. Who works there has pictures of their own: they fade where the rows leave them no room."""
    with scene("hud/workroom", 588, 520) as p:
        for x, top in ((-294, 110), (-224, 70), (-154, 104), (-84, 84), (-14, 150), (56, 236)):
            p.box(x, top, 76, 450 - top, ("#c9f2dc", "#a5e3c4"), 14, 1)
        p.shape("M-294 436H294V500Q294 520 274 520H-274Q-294 520 -294 500", ("#d9a060", "#eab877"), 1)
        p.line("M-294 476H294M-184 440v34M36 440v34M-74 478v40M176 478v40", "crust-", 2.5, 0.5)
        p.box(-294, 420, 588, 18, "paper", 0, 1)
    with scene("hud/workroom_cake", 160, 160) as p, p.at(0, 100, turn=-4):
        p.line("M-40 -62L0 -92L40 -62", "outline", 2.5)
        p.box(-66, -62, 132, 112, "honey", 8)
        p.box(-52, -48, 104, 84, ("sky", "sky++"), 4)
        cupcake(p, 0, 28, scale=1.15)
    with scene("hud/workroom_painter", 300, 320) as p, p.at(-144, -200):
        p.shadow(150, 214, 474)
        p.rod("M222 260L272 470", "wood-", 9)
        p.rod("M198 312h44M188 366h44M178 420h44", "wood+", 8)
        p.rod("M204 260L164 474M246 260L214 474", "wood", 9)
        p.box(188, 248, 76, 18, "wood+")
        paint_pot(p, 226, 248, "mint")
        p.rod("M128 436L124 340h36v-22h-10", "steel", 4)
        p.box(88, 304, 66, 28, "mint", 10)
        guest(p, 60, 504, "bear", "blueberry", "waves", "straw", scale=1.25)
        paint_pot(p, 170, 506, "tomato")


def swap():
    """Under a short list of albums: two who swap cards at a counter."""
    with scene("hud/swap", 720, 340) as p:
        for x, kind, shirt, flip in ((-124, "rabbit", "teal", False), (124, "bear", "tomato", True)):
            guest(p, x, 322, kind, shirt, "waves", scale=1.7, flip=flip)
        for x, color, sign, turn in ((-30, "pink", heart, -8), (30, "honey", star, 8)):
            with p.at(x, 186, turn=turn):
                p.box(-27, -35, 54, 70, "white", 9)
                p.box(-20, -28, 40, 56, (color + "++", color + "+"), 5, 1)
                sign(p, 0, 0)
        p.box(-370, 280, 740, 80, "grape+", 0)
        p.box(-370, 262, 740, 24, "wood", 0)
        for i, color in enumerate(("mint", "pink", "blueberry")):
            p.box(-306 + 5 * (i % 2), 240 - 22 * i, 104, 22, color, 5)
            p.line(f"M{-290 + 5 * (i % 2)} {251 - 22 * i}h72", "white", 4, 0.7)
        cup(p, -252, 196, "honey", scale=0.9)
        plant(p, 262, 264)


# --- Signs ---

def tab_signs():
    with picture("hud/tab_cafe", -64, -64, 128, 128) as p:
        p.box(22, -58, 16, 26, "brick", 3)
        p.box(-46, -16, 92, 72, "cream", 6)
        p.shape("M-42 -46H42L58 -8H-58", "tomato")
        for i in range(5):
            p.shape(f"M{-42 + 16.8 * i} -46h16.8L{-58 + 23.2 * (i + 1)} -8q-11.6 22 -23.2 0", "paper" if i % 2 else "tomato")
        p.shape("M6 56V28C6 8 36 8 36 28V56", "teal")
        p.box(-35, 16, 30, 25, ("glow", "honey"), 5)
    with picture("hud/tab_teams", -48, -48, 96, 96) as p:
        head(p, -20, 9, "fox", scale=0.56, turn=-6, flip=True)
        head(p, 20, 9, "cat", scale=0.56, turn=6)
        head(p, 0, 44, "bear", None, True, scale=0.7)


def icon_plates():
    """Pale in the middle, so that any picture reads on them."""
    for color in ("honey", "mint", "pink", "blueberry"):
        with picture(f"hud/icon_plate_{color}", -52, -52, 104, 104) as p:
            p.dot(0, 0, 49, color)
            p.dot(0, 0, 40, (color + "++", color + "++++"), 1)
            p.shine("M-42 -14Q-35 -35 -14 -42", 3)


def small_wheel():
    with picture("hud/icons/wheel", -52, -52, 104, 104) as p:
        p.dot(0, 0, 49, "honey")
        p.dot(0, 0, 39.5, "outline", 1)
        for i, color in enumerate(("tomato", "mint", "blueberry", "pink")):
            for turn, paint in ((i * 90, color), (i * 90 + 45, "cream")):
                with p.at(0, 0, turn=turn):
                    p.shape("M0 0L-14.2 -34.2Q0 -40 14.2 -34.2", paint, 1)
                    p.dot(0, -43.5, 2.6, "white", 1)
        p.dot(0, 0, 9, "honey")


def money_box():
    """The pig of its window, with lines that hold at the size of an icon. It is shown at a quarter of its size."""
    pen = Pen()
    pen.rod("M-34 2c-12 0 -14 -12 -7 -12", "pink", 1.5)
    for x in (-25, 7):
        pen.box(x, 20, 15, 17, "pink-", 5)
    pen.dot(-8, -27, 14, "honey")
    pen.dot(-8, -27, 7, "honey_dark", 0.5)
    pen.oval(0, 4, 37, 28, ("pink++", "pink"))
    pen.shape("M8 -17Q8 -34 19 -33Q27 -25 23 -14", "pink+")
    pen.oval(36, 6, 9, 11, "pink")
    pen.line("M19 -4v2", "outline", 6)
    pen.line("M15 9h2", "tomato", 8, 0.35)
    pen.line("M-19 -16h16", "outline", 4)
    pen.shine("M-28 2q1 -7 5 -10", 4)
    write("img/hud/icons/money_box.svg", svg(pen.sheets, (-50, -45, 100, 90), (400, 360)))


if __name__ == "__main__":
    for draw in (welcome, heavens, rain, delivery, at_table, small_talk, fair, workroom, swap, tab_signs, icon_plates, small_wheel,
                 money_box):
        draw()
