#!/usr/bin/env python3
"""Draws the races and the cup: their scenes, lanes and icons in assets/img/races, and the figures that move in
assets/anim/races. The pen and the props are those of the places."""
import json
import random
import sys
from contextlib import contextmanager
from pathlib import Path

sys.path.insert(0, str(Path(__file__).parent / "places"))
import props
from pen import ASSETS, Pen, svg

SKINS = {"own": "tomato", "other": "blueberry"}
STAGES = ("mint", "blueberry", "honey")
SKEWER_PIECES = 5


@contextmanager
def picture(name, width, height, corner=None):
    """Around the origin, unless its upper left corner is given."""
    pen = Pen()
    yield pen
    left, top = corner or (-width / 2, -height / 2)
    box = (left, top, width, height)
    path = ASSETS / f"img/{name}.svg"
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(svg([sheet.within(box) for sheet in pen.sheets], box))


def animation(name, **content):
    def lines(value):
        if isinstance(value, str):
            return json.dumps(value)
        if isinstance(value, list):
            return "[\n" + ",\n".join(f"        {json.dumps(item)}" for item in value) + "]"
        return "{\n" + ",\n".join(f'        "{key}": {json.dumps(item)}' for key, item in value.items()) + "}"
    path = ASSETS / f"anim/races/{name}.json"
    path.parent.mkdir(exist_ok=True)
    path.write_text("{\n" + ",\n".join(f'    "{key}": {lines(value)}' for key, value in content.items()) + "\n}\n")


def clip(length, pictures=None, **parts):
    return {"length": length, **({"pictures": pictures} if pictures else {}), "parts": parts}


def bone(name, within=None, at=None, image=None):
    keys = {"name": name, "in": within, "at": at, "picture": image and f"races/{image}"}
    return {key: value for key, value in keys.items() if value}


# --- Things, each around its own middle ---

def coin(p, x, y, r=13):
    p.dot(x, y, r, "honey")
    p.dot(x, y, r * 0.55, "honey-", 0.6)


def parcel(p):
    p.box(-40, -28, 80, 64, "crust+", 8)
    p.box(-45, -38, 90, 22, "crust", 6)
    p.box(-8, -36, 16, 70, "tomato", 2, 1)
    p.shine("M-30 -4v22", 4)


def tip_jar(p, trim="tomato"):
    p.box(-32, -32, 64, 74, ("white", "sky"), 18)
    for x, y in ((-13, 24), (13, 25), (0, 8)):
        coin(p, x, y, 12)
    coin(p, 4, -42)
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
    for x, things in ((135, (props.jar, props.teapot)), (505, (props.cupcake, props.cup))):
        p.box(x - 85, 232, 170, 14, "wood")
        for shift, thing in zip((-42, 36), things):
            thing(p, x + shift, 230, scale=0.8)
    p.box(-10, 326, 660, 90, "chocolate+", 0)
    p.box(-10, 300, 660, 34, "wood+", 0)
    for x, y in ((110, 306), (140, 314), (520, 310)):
        p.oval(x, y, 17, 8, "honey")


def pantry(p):
    p.box(0, 0, 640, 310, ("honey+", "cream"), 0, 1)
    for x in range(20, 640, 80):
        p.line(f"M{x} 0V300", "sand", 3, 0.7)
    props.bunting(p, 0, 24, 640, 24, 44, 11)
    p.box(-10, 272, 660, 32, "paper", 0)
    p.shape("M78 304V250C78 190 172 190 172 250V304", "dark")
    p.box(-10, 304, 660, 110, "wood", 0)
    p.line("M0 338H640M0 374H640M200 306v32M420 340v34M120 376v30", "wood--", 3)
    with p.at(505, 268, 1.5):
        cheese(p)
    with p.at(500, 200, 0.95):
        cheese(p)


def night_wall(p, height):
    p.box(0, 0, 640, height, ("night", "violet_dark"), 0, 1)
    p.box(76, 40, 150, 150, ("blueberry_dark", "violet"), 16)
    p.dot(180, 84, 24, "glow", 1)
    for x, y in ((104, 74), (124, 156), (198, 160)):
        props.star(p, x, y, "glow", 1, scale=0.25)
    p.line("M151 42V188M78 122H224", "night", 7)


def night(p):
    night_wall(p, 310)
    p.box(-10, 300, 660, 110, "violet_dark-", 0)
    p.shape("M410 320L150 400H520L540 320", "glow", 0.25)
    p.dot(480, 190, 150, "glow", 0.12)
    with p.at(480, 200, 2.4):
        fridge(p)
    with p.at(370, 352, 0.9, -8):
        sausage(p)


def meadow(p, height=400):
    p.box(0, 0, 640, 310, ("sky", "sky++"), 0, 1)
    p.dot(520, 70, 38, "glow", 1)
    props.cloud(p, 230, 70, scale=0.55)
    p.shape(f"M-10 250Q160 190 330 246Q500 290 650 220V{height + 10}H-10", ("grass", "leaf"))
    props.tree(p, 95, 262, "leaf", "tomato", scale=0.55)
    props.bush(p, 560, 268, scale=0.6)
    dice = random.Random(3)
    for _ in range(height // 45):
        props.flower(p, dice.uniform(20, 620), dice.uniform(300, height), dice.choice(props.BLOSSOMS), scale=0.45)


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
    for left, top, color in ((186, 296, "steel"), (364, 312, "crust"), (270, 272, "honey")):
        p.box(left, top, 94, 356 - top, color, 6)
        props.star(p, left + 47, (top + 356) / 2, "white", 0.8, scale=0.75)


def scenes():
    for name, draw in dict(delivery=street, tip=bar, mouse=pantry, midnight=night, picnic=picnic, king=throne_room).items():
        crops = [("poster", 50, 0, 540, 400)] + ([] if draw in (night, picnic) else [("header", 20, 130, 600, 250)])
        for crop, left, top, width, height in crops:
            with picture(f"races/{name}/{crop}", width, height, (left, top)) as p:
                draw(p)
    with picture("races/midnight/back1", 640, 1000, (0, 0)) as p:
        night_wall(p, 1000)
        p.dot(500, 120, 130, "glow", 0.12)
        with p.at(510, 122, 1.7):
            fridge(p)
        p.box(-10, 212, 660, 18, "chocolate", 0)
    with picture("races/midnight/tile1", 640, 170, (0, 0)) as p:
        p.box(-10, 3, 660, 180, "violet_dark-", 0)
        for i in range(24):
            p.box(80 * (i % 8) + 40 * (i // 8 % 2), 6 + 55 * (i // 8), 40, 55, "violet", 0, 0.35)
    with picture("races/picnic/back1", 640, 1000, (0, 0)) as p:
        with p.at(0, -50):
            meadow(p, 1050)
    with picture("races/picnic/tile1", 640, 170, (0, 0)) as p:
        p.box(-10, 3, 660, 180, "paper", 0)
        for i in range(8):
            p.box(80 * i + 20, 6, 40, 170, "tomato", 0, 0.4)
        for y in (26, 106):
            p.box(0, y, 640, 40, "tomato", 0, 0.4)


def lanes():
    for name, color, dashes in (("delivery", "steel_dark", "cream"), ("tip", "wood+", "wood-"), ("mouse", "cream_shade", "sand")):
        with picture(f"races/{name}/lane", 430, 56, (0, 0)) as p:
            p.box(3, 3, 424, 50, color, 14)
            p.line("".join(f"M{x} 28h22" for x in range(24, 370, 46)), dashes, 5)
            for i in range(8):
                p.box(386 + 11 * (i % 2), 6 + 11 * (i // 2), 11, 11, "white" if i % 4 in (0, 3) else "dark", 0, 1)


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
    for place, color in enumerate(("honey", "steel", "crust"), 1):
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
        with picture(f"races/delivery/body_{skin}", 130, 104) as p:
            with p.at(-36, -10, 0.46):
                parcel(p)
            p.box(-14, -18, 26, 36, "white", 10)
            p.shape("M-56 34Q-58 8 -30 8H-6L4 26H24L30 -10H40L52 34", color)
            p.rod("M2 -8L30 -14", "white", 6)
            p.dot(0, -28, 14, "peach")
            p.shape("M-16 -29C-16 -52 16 -52 17 -33", color)
            p.dot(7, -26, 2.4, "outline", 1)
            p.dot(45, -3, 6, "glow")
        with picture(f"races/tip/body_{skin}", 130, 104) as p:
            with p.at(0, -9, 0.72):
                tip_jar(p, color)
            p.rod("M-46 26L-54 -8h-6", "steel", 4)
            p.box(-50, 22, 100, 13, color, 6)
        with picture(f"races/mouse/body_{skin}", 130, 104) as p:
            p.rod("M-36 12Q-62 12 -56 -18", "pink+", 3)
            p.box(-50, 24, 100, 11, color, 6)
            p.oval(-10, 4, 29, 21, "steel")
            p.shape("M6 -20Q34 -26 54 0Q34 16 8 10", "steel")
            p.dot(10, -27, 15, "steel")
            p.dot(10, -27, 8, "pink+", 1)
            p.rod("M5 -8Q4 8 12 13M4 -6L-14 -18", color, 5)
            p.dot(54, -1, 5, "pink")
            p.dot(33, -8, 3, "outline", 1)
    with picture("races/wheel", 34, 34) as p:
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
        with picture(f"races/midnight/cat_{skin}", 84, 100) as p:
            p.oval(0, 24, 24, 22, fur)
            p.oval(0, 28, 12, 14, "paper", 1)
            for side in (-1, 1):
                p.oval(side * 14, 42, 10, 5.5, fur + "+")
                p.shape(f"M{side * 27} -18L{side * 28} -46L{side * 6} -33", fur)
            p.oval(0, -13, 31, 24, fur)
            p.line("M0 -35v8M-9 -34v6M9 -34v6", fur + "--", 3)
            p.oval(0, -8, 4, 3, "pink-", 1)
        with picture(f"races/midnight/tail_{skin}", 76, 76) as p:
            p.rod("M0 0Q26 0 24 -28", fur, 8)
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

    pieces = (tomato, cheese, cucumber, mushroom, lambda p: props.heart(p, 0, 0, "pink", scale=1.7))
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
    for name, image in (("trophy", "hud/icons/king"), ("basket", "hud/icons/picnic")):
        animation(name, bones=[bone("all", at="0,-46"), {"name": "thing", "in": "all", "at": "0,46", "picture": image}],
                  clips={"idle": clip(2.4, all={"turn": "1 0; 1.2 5; 1.45 -5; 1.7 3; 1.9 0", "move": "1 0,0; 1.35 0,8 OutQuad; 1.7 0,0 InQuad"})})
    animation("bonus_tape", bones=[{"name": "tape", "picture": "ui/tape_green", "size": "150,60"}],
              skins={"lenta_1": {"tape": "ui/tape_pink"}, "lenta_2": {"tape": "ui/tape_green"}},
              clips={"open": clip(0.35, tape={"scale": "0 0,1; 0.35 1 OutBack"}), "idle": clip(2, tape={"turn": "0 0; 1 2; 2 0"})})


if __name__ == "__main__":
    for draw in (scenes, lanes, signs, runners, cats, skewers, showpieces):
        draw()
