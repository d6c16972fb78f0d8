#!/usr/bin/env python3
"""Draws the races and the cup: their scenes, lanes and icons in assets/img/races, and the figures that move in
assets/anim/races. The pen and the props are those of the places."""
import sys
from contextlib import contextmanager

sys.dont_write_bytecode = True
from games.figures import save_figure
from places import cooks, props
from places.pen import Pen, svg
from places.place import write
from places.props import coin

SKINS = {"own": "tomato", "other": "blueberry"}
RIDERS = {"own": "fox", "other": "bear"}
STAGES = ("mint", "blueberry", "honey")
METALS = ("honey", "steel", "crust")
SKEWER_PIECES = 5


@contextmanager
def picture(name, width, height, corner=None, fineness=1):
    """Around the origin, unless its upper left corner is given. What posters show enlarged needs finer outlines."""
    pen = Pen()
    with pen.at(0, 0, fineness):
        yield pen
    left, top = corner or (-width / 2, -height / 2)
    box = tuple(fineness * value for value in (left, top, width, height))
    write(f"img/{name}.svg", svg([sheet.within(box) for sheet in pen.sheets], box, (width, height)))


def animation(name, **content):
    save_figure(f"races/{name}", **content)


def clip(length, pictures=None, **parts):
    return {"length": length, **({"pictures": pictures} if pictures else {}), "parts": parts}


def bone(name, within=None, at=None, image=None):
    keys = {"name": name, "in": within, "at": at, "picture": image and f"races/{image}"}
    return {key: value for key, value in keys.items() if value}


# --- Things, each around its own middle ---

def parcel(p):
    p.box(-40, -28, 80, 64, "crust+", 8)
    p.box(-45, -38, 90, 22, "crust", 6)
    p.box(-8, -36, 16, 70, "tomato", 2, 1)
    p.shine("M-30 -4v22", 4)


def tip_jar(p, trim="tomato"):
    p.box(-32, -32, 64, 74, ("white", "sky"), 18)
    for x, y in ((-13, 24), (13, 25), (0, 8)):
        coin(p, x, y, 12)
    coin(p, 4, -42, 13)
    p.box(-28, -40, 56, 16, trim, 6)
    p.shine("M-22 -14v16", 4)


def cheese(p):
    p.shape("M-44 -4L18 -36Q40 -28 44 -4", "honey+")
    p.box(-44, -6, 88, 42, "honey", 5)
    for x, y, r in ((-24, 14, 8), (4, 22, 6), (24, 8, 7), (12, -18, 5)):
        p.dot(x, y, r, "honey_dark", 0.8)


def sausage(p, color="tomato+"):
    for side in (-1, 1):
        p.shape(f"M{side * 38} -3l{side * 12} -11v18", color + "-")
    p.rod("M-32 -3Q0 9 32 -3", color, 19)
    p.shine("M-26 -6Q-12 -1 0 -1", 3)


def basket(p, cloth="tomato"):
    p.rod("M-30 0C-34 -56 34 -56 30 0", "wood", 7)
    p.dot(-12, -8, 14, "tomato")
    p.dot(14, -7, 13, "mint")
    p.shape("M-46 -2H46L36 42H-36", "wood")
    p.line("M-40 14H40M-37 28H37M-18 0v40M0 0v40M18 0v40", "wood--", 2.5)
    p.shape("M-48 -4H10L-22 24", cloth)


def fridge(p, color="mint"):
    p.box(-34, -52, 68, 104, color + "+", 14)
    p.line("M-34 -16H34")
    p.line("M20 -38v12M20 -4v22", "outline", 6)
    p.shine("M-23 -40v14", 4)
    props.heart(p, -10, 14, scale=0.5)


def crown(p):
    p.shape("M-26 16L-32 -14L-14 -2L0 -22L14 -2L32 -14L26 16", "honey")
    p.dot(0, 5, 5, "tomato", 1)


def trophy(p):
    for side in (-1, 1):
        p.rod(f"M{side * 28} -30C{side * 58} -34 {side * 50} 2 {side * 20} 4", "honey-", 6)
    p.box(-7, 10, 14, 24, "honey-", 2)
    p.box(-26, 30, 52, 18, "chocolate", 5)
    p.shape("M-32 -42H32C34 0 18 18 0 18C-18 18 -34 0 -32 -42", "honey")
    p.shine("M-21 -31Q-21 -10 -13 0", 5)
    props.star(p, 3, -14, "white", 0.9, scale=0.55)


def step(p, left, top, width, height, color):
    p.box(left + 5, top + 8, width - 10, height - 8, color, 8)
    p.box(left + 8, top + 20, width - 16, 7, "outline", 0, 0.15)
    p.box(left, top, width, 20, color + "+", 9)


def open_fridge(p):
    p.shape("M-32 -50L-62 -58V60L-32 50", "mint+")
    p.box(-34, -52, 68, 104, "mint+", 9)
    p.box(-27, -45, 54, 90, ("white", "glow"), 5)
    props.cake(p, 0, -17, scale=0.42)
    with p.at(-11, 5, 0.27):
        cheese(p)
    props.jar(p, 14, 14, scale=0.38)
    with p.at(0, 35, 0.44):
        sausage(p)
    p.line("M-26 -15H26M-26 16H26", "steel_dark", 2.5)
    p.line("M-56 -20L-38 -17M-56 22L-38 19", "mint-", 3)


def eyes(p, x, y, apart):
    for side in (-1, 1):
        p.oval(x + side * apart, y, 3.4, 4.8, "outline", 1)
        p.dot(x + side * apart - 1, y - 2, 1.3, "white", 1)


# --- Scenes: 640 wide, the ground at 300 ---

def street(p):
    p.box(0, 0, 640, 310, ("sky", "cream"), 0, 1)
    props.cloud(p, 150, 70, scale=0.6)
    props.cloud(p, 480, 50, scale=0.45)
    for x, width, height, color, roof in ((60, 130, 150, "peach", "brick"), (190, 120, 190, "mint+", "teal"),
                                          (460, 130, 175, "pink+", "grape"), (590, 120, 140, "honey+", "tomato")):
        p.box(x - width / 2, 290 - height, width, height, color)
        p.shape(f"M{x - width / 2 - 8} {292 - height}l22 -44h{width - 28}l22 44", roof)
        for top in range(312 - height, 250, 58):
            for left in (x - 40, x + 8):
                p.box(left, top, 32, 40, ("sky+", "sky"))
    p.box(250, 160, 150, 130, "cream")
    p.box(268, 215, 66, 56, ("sky+", "sky"))
    p.box(346, 215, 40, 75, "tomato")
    for i in range(6):
        p.box(244 + 27 * i, 172, 27, 40, "white" if i % 2 else "tomato", 11)
    props.cup(p, 325, 158, scale=0.9)
    p.box(-10, 286, 660, 18, "stone", 0)
    p.box(-10, 304, 660, 110, "steel_dark", 0)
    p.line("".join(f"M{x} 358h44" for x in range(10, 640, 84)), "cream", 7)


def bar(p):
    p.box(0, 0, 640, 310, ("grape+", "pink+"), 0, 1)
    for x in range(0, 640, 64):
        p.box(x, 0, 32, 310, "white", 0, 0.16)
    props.bulbs(p, 0, 20, 640, 20, 46, 9)
    props.teapot(p, 101, 190, scale=0.8)
    props.jar(p, 157, 190, "honey", scale=0.8)
    props.shelf(p, 125, 190, 136)
    cooks.cook(p, 530, 310, "rabbit", "mint", "happy", ((-66, -100), (44, -22)), scale=0.8)
    p.box(-10, 326, 660, 90, "chocolate+", 0)
    p.box(-10, 300, 660, 34, "wood+", 0)
    for x, y in ((74, 308), (100, 316), (548, 310)):
        p.oval(x, y, 17, 8, "honey")


def pantry(p):
    p.box(0, 0, 640, 310, ("honey+", "cream"), 0, 1)
    for x in range(20, 640, 80):
        p.line(f"M{x} 0V300", "sand", 3, 0.7)
    props.bunting(p, 0, 24, 640, 24, 44, 11)
    for x, color in ((262, "tomato"), (308, "grape"), (354, "mint")):
        props.jar(p, x, 170, color, scale=0.9)
    props.loaf(p, 400, 170, 20, scale=0.7)
    props.shelf(p, 326, 170, 210)
    p.box(-10, 272, 660, 32, "paper", 0)
    p.shape("M52 304V254C52 198 140 198 140 254V304", "crust")
    p.shape("M64 304V256C64 214 128 214 128 256V304", "dark")
    p.box(-10, 304, 660, 110, "wood", 0)
    p.line("M0 338H640M0 374H640M200 306v32M420 340v34M120 376v30", "wood--", 3)
    with p.at(540, 280, 1.15):
        cheese(p)
    with p.at(538, 228, 0.75):
        cheese(p)


def night_wall(p, height):
    p.box(0, 0, 640, height, ("night", "violet_dark"), 0, 1)
    rows = range(0, height, 56)
    p.line("".join(f"M0 {y}H640" for y in rows) +
           "".join(f"M{x + y // 56 % 2 * 45} {y}v56" for y in rows for x in range(0, 640, 90)), "violet", 2.5, 0.22)


def night_window(p, x, y):
    with p.at(x, y):
        p.box(-84, -70, 168, 140, "violet+", 12)
        p.box(-73, -59, 146, 118, ("blueberry_dark", "violet"), 6)
        p.shape("M42 -50C8 -50 8 -8 42 -10Q52 -11 56 -18C34 -16 28 -38 42 -50", "glow", 1)
        for at, high in ((-48, -36), (-24, -16), (-44, 30), (44, 28)):
            props.star(p, at, high, "glow", 1, scale=0.3)
        p.rod("M0 -56V56", "violet+", 4)


def night(p):
    night_wall(p, 310)
    night_window(p, 170, 104)
    p.box(-10, 300, 660, 110, "violet_dark-", 0)
    for radius in (210, 170):
        p.dot(490, 200, radius, "glow", 0.1)
    p.shape("M430 320L130 400H640L566 320", "glow", 0.28)
    with p.at(496, 206, 2.2):
        open_fridge(p)


def meadow(p):
    p.box(0, 0, 640, 310, ("sky", "sky++"), 0, 1)
    p.dot(380, 56, 32, "glow", 1)
    props.cloud(p, 330, 90, scale=0.55)
    p.shape("M-10 250Q160 190 330 246Q500 290 650 220V410H-10", ("grass", "leaf"))
    props.tree(p, 95, 262, "leaf", "tomato", scale=0.55)
    props.bush(p, 560, 268, scale=0.6)
    for i, (x, y) in enumerate(((74, 318), (104, 350), (160, 284), (540, 316), (566, 362))):
        props.flower(p, x, y, props.BLOSSOMS[i], scale=0.55)


def picnic(p):
    meadow(p)
    p.shape("M190 290H450L520 385H120", "paper")
    for i in range(0, 7, 2):
        p.shape(f"M{192 + 36.6 * i} 292h36.6L{124 + 56 * (i + 1)} 383h-56", "tomato", 0.55)
    props.cupcake(p, 430, 362, scale=0.8)
    props.drink(p, 205, 362, scale=0.8)


def throne_room(p):
    p.box(0, 0, 640, 310, ("blueberry_dark", "blueberry"), 0, 1)
    for side in (-1, 1):
        p.shape(f"M{320 + side * 190} -10L{320 + side * 90} 310H{320 - side * 130}", "glow", 0.2)
    for i, (x, y) in enumerate(((196, 150), (448, 168), (236, 232), (410, 250), (150, 262), (492, 236), (390, 112))):
        props.star(p, x, y, "glow", 0.9, scale=0.35 + i % 3 * 0.14, turn=i * 25)
    props.bunting(p, 0, 20, 640, 20, 40, 11)
    p.box(-10, 300, 660, 110, "cream_shade", 0)
    p.shape("M250 302H390L450 410H190", "tomato")
    for side in (0, 1):
        with p.at(640 * side, 0, flip=side):
            p.shape("M-10 -10H170Q160 150 92 220Q120 270 116 320H-10", "tomato")
            p.line("M120 0Q116 130 66 216M70 0Q70 120 44 214", "tomato--", 4)
            p.box(-10, 212, 108, 16, "honey", 8)


def throne(p):
    """The cup stands on its cushion, 70 over its feet."""
    p.shadow(190)
    p.shape("M-66 -60V-170Q-66 -196 -36 -198Q0 -232 36 -198Q66 -196 66 -170V-60", "honey")
    p.shape("M-51 -60V-166Q-51 -182 -29 -184Q0 -212 29 -184Q51 -182 51 -166V-60", ("tomato-", "tomato--"))
    for side in (-1, 1):
        p.box(side * 62 - 10, -34, 20, 34, "honey-", 6)
        p.box(side * 78 - 12, -96, 24, 66, "honey", 10)
        p.dot(side * 78, -100, 15, "honey+")
    p.box(-84, -50, 168, 26, "honey", 8)
    p.box(-66, -72, 132, 28, "tomato", 14)


def league_hall(p):
    p.box(0, 0, 640, 400, ("grape_dark", "grape+"), 0, 1)
    for radius in (190, 156, 122):
        p.dot(320, 220, radius, "glow", 0.16)
    for flip in (False, True):
        with p.at(320, 226, flip=flip):
            for angle in range(100, 20, -13):
                with p.at(0, 0, turn=angle):
                    props.leaf(p, 0, -150, "honey", turn=-58, scale=0.62)
                    props.leaf(p, 0, -150, "honey+", turn=-112, scale=0.5)
            p.shape("M190 -240H250V10L220 -14L190 10", "mint")
            props.spoon(p, 220, -66, "honey+", scale=0.62)


def banquet(p):
    """The cook stands behind it."""
    p.box(-310, 0, 620, 80, "paper", 0)
    p.shape("M-310 18H310V30" + "q-38.75 34 -77.5 0" * 8, "tomato")
    props.cake(p, -196, 6, scale=0.8)
    props.croissant(p, -118, 8, scale=0.7)
    with p.at(196, -32, 0.8):
        trophy(p)
    props.cupcake(p, 124, 8, "mint", scale=0.8)


def podium(p):
    """For the chests of the first three places."""
    for left, top, color in ((146, 280, "steel"), (378, 292, "crust"), (254, 262, "honey")):
        width = 132 if color == "honey" else 116
        step(p, left, top, width, 344 - top, color)
        props.star(p, left + width / 2, (top + 364) / 2, "white", 0.85, scale=(344 - top) / 110)


def poster(name):
    return picture(f"races/{name}/poster", 540, 400, (50, 0))


def header(name):
    return picture(f"races/{name}/header", 600, 250, (20, 116))


def scenes():
    for name, draw in dict(delivery=street, tip=bar, mouse=pantry, midnight=night, picnic=picnic, league=league_hall).items():
        with poster(name) as p:
            draw(p)
    for name, draw in dict(delivery=street, tip=bar, mouse=pantry).items():
        with header(name) as p:
            draw(p)
            p.box(0, 0, 640, 300, "white", 0, 0.3)
            podium(p)
    for frame, foot, scale in ((poster, 358, 1.45), (header, 346, 0.96)):
        with frame("king") as p:
            throne_room(p)
            with p.at(320, foot, scale):
                throne(p)
    with header("league") as p:
        league_hall(p)
    with picture("races/league/table", 600, 150) as p:
        banquet(p)


def stage_scenes():
    """Behind the upright lanes; 600 of their 640 are seen."""
    with picture("races/midnight/back1", 640, 1000, (0, 0)) as p:
        night_wall(p, 1000)
        night_window(p, 320, 108)
        for radius in (150, 116):
            p.dot(540, 126, radius, "glow", 0.12)
        with p.at(546, 130, 1.55):
            open_fridge(p)
        props.teapot(p, 176, 214, "blueberry", scale=0.8)
        p.box(-10, 212, 660, 20, "wood", 0)
        p.box(0, 234, 640, 16, "outline", 0, 0.25)
    with picture("races/midnight/ladder", 120, 560) as p:
        p.line("M-46 -280V280M46 -280V280", "sand", 3, 0.75)
    with picture("races/midnight/tile1", 640, 170, (0, 0)) as p:
        p.box(-10, 3, 660, 180, "violet_dark-", 0)
        for i in range(24):
            p.box(80 * (i % 8) + 40 * (i // 8 % 2), 6 + 55 * (i // 8), 40, 55, "violet", 0, 0.35)
    with picture("races/picnic/back1", 640, 1000, (0, 0)) as p:
        p.box(0, 0, 640, 220, ("sky", "sky++"), 0, 1)
        p.dot(440, 62, 30, "glow", 1)
        props.cloud(p, 410, 100, scale=0.5)
        p.shape("M0 160Q120 110 250 158Q420 104 640 150V220H0", "#c9eeb0", 1)
        p.shape("z".join(f"M{x} 200V160l8 -9l8 9V200" for x in range(10, 640, 30)), "white", 0.95)
        p.shape("M-10 196Q320 170 650 196V1010H-10", ("grass", "leaf"))
        for x in range(140, 640, 240):
            p.box(x, 236, 120, 600, "white", 30, 0.12)
        props.tree(p, 574, 204, "leaf", "tomato", scale=0.56)
        props.bush(p, 176, 204, "leaf", props.BLOSSOMS, scale=0.62)
        for i in range(12):
            x, y = 140 + i % 4 * 120, 300 + i * 5 % 12 * 40
            p.line(f"M{x - 8} {y}l-3 -10M{x} {y}v-14M{x + 8} {y}l3 -10", "leaf-", 3)
    with picture("races/picnic/tile1", 640, 170, (0, 0)) as p:
        p.box(-10, 3, 660, 180, "paper", 0)
        for i in range(8):
            p.box(80 * i + 20, 6, 40, 170, "tomato", 0, 0.4)
        for y in (26, 106):
            p.box(0, y, 640, 40, "tomato", 0, 0.4)


def rooftops(p):
    for i, x in enumerate(range(14, 360, 58)):
        top, color = 34 + i * 7 % 3 * 9, props.BRIGHT[i % 5] + "+"
        p.shape(f"M{x} 82V{top}l25 -15l25 15V82", color, 0.6)
        p.line(f"M{x + 15} {top + 12}v5M{x + 35} {top + 12}v5", "white", 9, 0.9)


def glasses(p):
    for i, (x, y) in enumerate(props.along(10, 14, 420, 14, 12, 9)):
        p.dot(x, y, 6, "glow", 1)
        color = props.BRIGHT[i % 5] + "+"
        p.shape(f"M{x - 7} 82l-4 -28h22l-4 28" if i % 2 else f"M{x - 9} 82V58l6 -8V38h6V50l6 8V82", color, 0.7)


def skirting(p):
    p.line("".join(f"M{x} 8V66" for x in range(34, 420, 52)), "white", 14, 0.4)
    p.box(5, 66, 426, 16, "paper", 0, 1)
    p.shape("M24 82V58C24 32 62 32 62 58V82", "crust", 0.7)


def lanes():
    """Each is a strip of its race's scene, pale behind the runner."""
    for name, wall, far, ground, dashes in (("delivery", ("sky", "sky++"), rooftops, "steel_dark", "cream"),
                                            ("tip", ("grape++", "pink++"), glasses, "wood+", "wood-"),
                                            ("mouse", ("honey+", "cream"), skirting, "wood", "wood+")):
        with picture(f"races/{name}/lane", 436, 116, (0, 0)) as p:
            p.box(3, 3, 430, 110, wall, 14, 1)
            far(p)
            p.shape("M3 80H433V99Q433 113 419 113H17Q3 113 3 99", ground, 1)
            p.line("".join(f"M{x} 97h22" for x in range(24, 370, 46)), dashes, 4)
            for i in range(9):
                p.box(380 + 11 * (i % 3), 80 + 11 * (i // 3), 11, 11, "dark" if i % 2 else "white", 0, 1)
            p.line("M414 80V20", "outline", 3)
            p.shape("M414 18l-34 12l34 14", "tomato")
            p.line("M3 80H433M17 3H419Q433 3 433 17V99Q433 113 419 113H17Q3 113 3 99V17Q3 3 17 3", "outline", 3)
    with picture("races/finish", 436, 116, (0, 0)) as p:
        p.box(3, 3, 430, 110, ("glow", "honey"), 14)
        p.dot(366, 58, 50, "white", 0.45)


def signs():
    for name, draw in dict(delivery=parcel, tip=tip_jar, mouse=cheese, midnight=fridge, picnic=basket, king=trophy).items():
        with picture(f"hud/icons/{name}", 116, 116) as p:
            draw(p)
    for name, draw in (("races/mouse/key_icn", cheese), ("races/mouse/info_bonus", cheese), ("icons/picnic_drop_icn", basket),
                       ("icons/midnight_drop_icn", sausage), ("icons/delivery_drop_icn", parcel),
                       ("icons/tip_drop_icn", tip_jar), ("icons/mouse_drop_icn", cheese)):
        with picture(name, 116, 116) as p:
            draw(p)
    for stage, color in enumerate(STAGES, 1):
        for name, draw in (("midnight", fridge), ("picnic", basket)):
            with picture(f"races/{name}/fridge{stage}", 116, 116) as p:
                draw(p, color)
    for place, color in enumerate(METALS, 1):
        with picture(f"races/medal_{place}", 72, 72) as p:
            for side in (-1, 1):
                p.shape(f"M{side * 4} 10L{side * 12} 33l{side * 6} -7l{side * 9} 1L{side * 20} 4", "tomato")
            p.dot(0, -5, 27, color)
            p.dot(0, -5, 20, color + "+", 0.7)
    for number, color in ((1, "tomato+"), (2, "crust")):
        with picture(f"races/midnight/step{number}", 108, 44) as p:
            p.line("M-50 -4H50", "cream", 2)
            sausage(p, color)
    with picture("races/crown", 72, 52) as p:
        crown(p)


# --- Figures ---

def runners():
    for skin, color in SKINS.items():
        with picture(f"races/delivery/body_{skin}", 130, 104, fineness=1.4) as p:
            with p.at(-36, -10, 0.46):
                parcel(p)
            p.box(-14, -12, 26, 30, "white", 10)
            p.shape("M-56 34Q-58 8 -30 8H-6L4 26H24L30 -10H40L52 34", color)
            p.rod("M4 -2L30 -10", "white", 5)
            cooks.head(p, 2, -24, RIDERS[skin], "happy" if skin == "own" else "keen", scale=0.42)
            p.dot(45, -3, 6, "glow")
        with picture(f"races/tip/body_{skin}", 130, 104, fineness=1.4) as p:
            with p.at(0, -9, 0.72):
                tip_jar(p, color)
            p.rod("M-46 26L-54 -8h-6", "steel", 4)
            p.box(-50, 22, 100, 13, color, 6)
        with picture(f"races/mouse/body_{skin}", 130, 104, fineness=1.4) as p:
            p.rod("M-36 12Q-62 12 -56 -18", "pink+", 3)
            p.box(-50, 24, 100, 11, color, 6)
            p.oval(-10, 4, 29, 21, "steel")
            p.shape("M6 -20Q34 -26 54 0Q34 16 8 10", "steel")
            p.dot(10, -27, 15, "steel")
            p.dot(10, -27, 8, "pink+", 1)
            p.rod("M5 -8Q4 8 12 13M4 -6L-14 -18", color, 5)
            p.dot(54, -1, 5, "pink")
            p.dot(33, -8, 3, "outline", 1)
    with picture("races/wheel", 34, 34, fineness=1.4) as p:
        p.dot(0, 0, 13, "dark")
        p.line("M-6 0H6M0 -6V6", "steel+", 3.5)
    with picture("races/puff", 34, 30) as p:
        for x, y, r in ((-6, 3, 9), (6, 2, 10), (0, -5, 9)):
            p.dot(x, y, r, "white", 1)

    spin = {"turn": "0 0; 0.4 -360 Linear"}
    still = {"alpha": "0 0"}
    clips = {
        "idle": clip(1.2, body={"move": "0 0,0; 0.6 0,2; 1.2 0,0"}, puff=still),
        "run1": clip(0.15, all={"turn": "0 0; 0.15 6"}, puff=still),
        "run": clip(0.4, all={"turn": "0 6; 0.2 3; 0.4 6"}, back=spin, front=spin, body={"move": "0 0,0; 0.1 0,3; 0.2 0,0; 0.3 0,3; 0.4 0,0"},
                    puff={"move": "0 0,0; 0.4 -30,10 OutQuad", "alpha": "0 1; 0.4 0", "scale": "0 0.5; 0.4 1.2"}),
        "run2": clip(0.35, all={"turn": "0 6; 0.15 -5; 0.35 0"}, puff=still)}
    for name in ("delivery", "tip", "mouse"):
        animation(name, bones=[bone("all", at="0,-48"), bone("puff", "all", "-62,12", "puff"), bone("body", "all", "0,48", f"{name}/body_own"),
                               bone("back", "all", "-34,12", "wheel"), bone("front", "all", "36,12", "wheel")],
                  skins={skin: {"body": f"races/{name}/body_{skin}"} for skin in SKINS}, clips=clips)


def cats():
    furs = {"own": "crust+", "other": "steel"}
    for skin, fur in furs.items():
        with picture(f"races/midnight/cat_{skin}", 84, 100, fineness=1.4) as p:
            p.oval(0, 24, 24, 22, fur)
            p.oval(0, 28, 12, 14, "paper", 1)
            for side in (-1, 1):
                p.oval(side * 14, 42, 10, 5.5, fur + "+")
                p.shape(f"M{side * 27} -18L{side * 28} -46L{side * 6} -33", fur)
            p.oval(0, -13, 31, 24, fur)
            p.line("M0 -35v8M-9 -34v6M9 -34v6", fur + "--", 3)
            p.oval(0, -8, 4, 3, "pink-", 1)
        with picture(f"races/midnight/tail_{skin}", 76, 76) as p:
            p.line("M0 0Q26 0 24 -28", "outline", 14)
            p.line("M0 0Q26 0 24 -28", fur, 8)
    with picture("races/midnight/face", 70, 40) as p:
        eyes(p, 0, -4, 13)
        p.line("M-8 9Q-4 13 0 8Q4 13 8 9", "outline", 2.5)
    with picture("races/midnight/face_sad", 70, 40) as p:
        p.line("M-19 -2L-8 -6M19 -2L8 -6M-6 14Q0 8 6 14", "outline", 3)
        p.line("M-17 3v10M17 3v10", "water", 5)
    sad = {"face": "races/midnight/face_sad"}
    jump = clip(1.5, all={"scale": "0 1; 0.45 1.15,0.8; 0.65 0.9,1.15; 1.2 1; 1.38 1.12,0.88; 1.5 1", "move": "0.5 0,0; 0.95 0,30 OutQuad; 1.4 0,0 InQuad"},
                tail={"turn": "0 0; 0.9 -60; 1.5 0"})
    animation("cat", bones=[bone("all"), bone("tail", "all", "16,12", "midnight/tail_own"), bone("body", "all", "0,48", "midnight/cat_own"),
                            bone("face", "body", "0,13", "midnight/face")],
              skins={skin: {"body": f"races/midnight/cat_{skin}", "tail": f"races/midnight/tail_{skin}"} for skin in furs},
              clips={"st_1": clip(2, tail={"turn": "0 0; 1 -24; 2 0"}, all={"scale": "0 1; 1 1.02,0.97; 2 1"}),
                     "st_0-1": jump, "st_1-2": {"like": "st_0-1"},
                     "st_to_down": clip(0.2, sad, all={"scale": "0 1; 0.2 0.9,1.15"}),
                     "st_fly": clip(0.4, sad, all={"turn": "0 -14; 0.2 14; 0.4 -14"}, tail={"turn": "0 40"}),
                     "st_down": clip(0.3, sad, all={"scale": "0 1.3,0.6; 0.3 1 OutBack"}),
                     "st_cry": clip(0.8, sad, all={"scale": "0 1; 0.2 1.04,0.94; 0.4 1; 0.6 1.04,0.94; 0.8 1"}, tail={"turn": "0 -70"})})


def skewers():
    """Each win puts a piece on. The skewer is 672 high, and stands on its lower end."""
    def mushroom(p):
        p.box(-14, -4, 28, 40, "cream", 10)
        p.shape("M-44 6C-44 -48 44 -48 44 6", "chocolate+")

    def tomato(p):
        p.oval(0, 0, 42, 36, "tomato")
        p.shape("M0 -24l-18 -4l12 -7l6 -8l6 8l12 7", "leaf")
        p.shine("M-28 -6Q-26 -16 -18 -20")

    def cucumber(p):
        p.oval(0, 0, 43, 34, "leaf")
        p.oval(0, 0, 32, 24, "mint++", 1)
        p.line("M-14 0h5M14 0h-5M0 -11v4M0 11v-4", "leaf", 4)

    def strawberry(p):
        p.shape("M0 42C-54 10 -44 -34 0 -30C44 -34 54 10 0 42", "pink-")
        p.line("M-20 -6v3M0 -2v3M20 -6v3M-10 14v3M10 14v3", "glow", 4)
        p.shape("M0 -18l-24 -8l14 -6l10 -10l10 10l14 6", "leaf")

    pieces = (tomato, cheese, cucumber, mushroom, strawberry)
    for number, draw in enumerate(pieces, 1):
        with picture(f"races/picnic/piece{number}", 104, 96) as p:
            draw(p)
    for skin, color in (("skin_1", "blueberry"), ("skin_2", "tomato")):
        with picture(f"races/picnic/{skin}", 84, 620) as p:
            p.shape("M-6 260V-280L0 -304L6 -280V260", "wood+")
            for i in range(SKEWER_PIECES):
                p.dot(0, 180 - 100 * i, 15, "white", 0.45)
            p.box(-15, 240, 30, 64, color, 12)
            p.box(-36, 232, 72, 16, color, 8)

    names = [f"piece{number}" for number in range(1, SKEWER_PIECES + 1)]

    def without(count):
        return {name: {"alpha": "0 0"} for name in names[count:]}

    clips = {"fail": clip(1, all={"turn": "0 -5"}, stick={"alpha": "0 0.55"}, **without(0))}
    for count in range(SKEWER_PIECES + 1):
        clips[f"st_{count}"] = clip(3, all={"turn": "0 0; 0.8 0.8; 2.2 -0.8; 3 0"}, **without(count))
        falling = {name: {"move": f"0 0,0; 0.8 {(-1) ** i * 70},{-130 - 100 * i} InQuad", "turn": f"0 0; 0.8 {(-1) ** i * 160}", "alpha": "0.6 1; 0.8 0"}
                   for i, name in enumerate(names[:count])}
        clips[f"st_{count}-fail"] = clip(0.8, all={"turn": "0 0; 0.15 6; 0.3 -7; 0.5 3; 0.8 -5"}, **falling, **without(count))
        if count:
            landing = {"move": f"0 0,{640 - 100 * count}; 0.4 0,0 InQuad", "scale": "0 0.6; 0.38 0.9,1.1; 0.48 1.2,0.8; 0.65 1"}
            clips[f"st_{count - 1}-{count}"] = clip(0.65, **{names[count - 1]: landing}, **without(count))
    animation("skewer", bones=[bone("all"), bone("stick", "all", "0,310", "picnic/skin_1"),
                               *(bone(name, "all", f"0,{130 + 100 * i}", f"picnic/{name}") for i, name in enumerate(names)), bone("coin", "all", "0,632")],
              skins={"skin_1": {"stick": "races/picnic/skin_1"}, "skin_2": {"stick": "races/picnic/skin_2"}, "coin": {"coin": "races/crown"}}, clips=clips)


def showpieces():
    for name, draw in (("trophy", trophy), ("basket", basket)):
        with picture(f"races/{name}", 116, 116, fineness=1.5) as p:
            draw(p)
        animation(name, bones=[bone("all", at="0,-46"), {"name": "thing", "in": "all", "at": "0,46", "picture": f"races/{name}"}],
                  clips={"idle": clip(2.4, all={"turn": "1 0; 1.2 5; 1.45 -5; 1.7 3; 1.9 0", "move": "1 0,0; 1.35 0,8 OutQuad; 1.7 0,0 InQuad"})})
    animation("bonus_tape", bones=[{"name": "tape", "picture": "ui/tape_green", "size": "150,60"}],
              skins={"lenta_1": {"tape": "ui/tape_pink"}, "lenta_2": {"tape": "ui/tape_green"}},
              clips={"open": clip(0.35, tape={"scale": "0 0,1; 0.35 1 OutBack"}), "idle": clip(2, tape={"turn": "0 0; 1 2; 2 0"})})


if __name__ == "__main__":
    for draw in (scenes, stage_scenes, lanes, signs, runners, cats, skewers, showpieces):
        draw()
