"""The island party: fruit under the sand, a glass for each field, and the cook who serves it."""
import math

from places import props
from places.pen import ASSETS
from .figures import *

CELL = 90


def fruit(name, columns, rows):
    return picture(f"dig/{name}", columns * CELL, rows * CELL)


@fruit("lime", 1, 1)
def lime(p):
    p.dot(0, 0, 37, "leaf")
    p.dot(0, 0, 29, "#dff5a0", 1)
    p.line("M0 -27V27M-23 -14L23 14M-23 14L23 -14", "white", 4)


@fruit("cherry", 1, 1)
def cherry(p):
    p.rod("M-18 6Q-10 -24 10 -32Q8 -14 20 6", "leaf", 3)
    for x in (-19, 19):
        p.dot(x, 18, 19, "tomato")
        p.shine(f"M{x - 10} 16q2 -7 8 -8", 4)


@fruit("mint", 2, 1)
def mint(p):
    p.rod("M-78 2H20", "leaf-", 5)
    for x, turn in ((-52, 62), (-52, 118), (-12, 62), (-12, 118), (14, 90)):
        props.leaf(p, x, 2, "mint", turn=turn, scale=0.95)


@fruit("mango", 2, 1)
def mango(p):
    p.shape("M-68 -4C-64 -46 40 -46 72 -8C88 18 60 22 36 30C-10 44 -72 36 -68 -4", ("tomato_light", "honey"))
    props.leaf(p, -70, -12, turn=80, scale=0.75)
    p.shine("M2 -22Q28 -22 46 -10")


@fruit("melon", 2, 1)
def melon(p):
    p.shape("M-82 -32H82C74 60 -74 60 -82 -32", "leaf")
    p.shape("M-70 -29H70C58 42 -58 42 -70 -29", "cream", 1)
    p.shape("M-64 -29H64C52 34 -52 34 -64 -29", "tomato", 1)
    for x, y in ((-36, -14), (-14, 0), (12, 0), (36, -14), (0, -17)):
        p.oval(x, y, 3.5, 5.5, "outline", 1)


@fruit("cane", 3, 1)
def cane(p):
    props.leaf(p, 30, -4, turn=66, scale=1.1)
    props.leaf(p, -30, 6, turn=-112, scale=1)
    for x in range(-124, 120, 62):
        p.box(x, -19, 62, 38, "grass", 12)
        p.shine(f"M{x + 14} -8h26", 4)


@fruit("coconut", 2, 2)
def coconut(p):
    p.shape("M-78 -22C-86 112 86 112 78 -22", "chocolate")
    p.line("M-52 30l8 18M-20 42l4 20M20 42l-4 20M52 30l-8 18", "chocolate+", 4)
    p.oval(0, -24, 78, 50, "chocolate+")
    p.oval(0, -24, 66, 40, "white", 1)
    p.oval(0, -20, 50, 27, "steel+", 1)


@fruit("banana", 2, 2)
def banana(p):
    p.rod("M-48 -58L-42 -76", "leaf-", 11)
    p.shape("M-52 -62C-112 30 -34 106 76 52Q86 40 72 34C0 46 -36 10 -34 -60", "honey+")
    p.line("M-50 -40C-64 34 -16 68 58 46", "honey_dark", 3.5)
    p.dot(76, 43, 6, "chocolate", 1)


@fruit("pineapple", 2, 3)
def pineapple(p):
    for turn, size in ((-52, 1.4), (52, 1.4), (-25, 1.55), (25, 1.55), (0, 1.55)):
        props.leaf(p, 0, -24, turn=turn, scale=size)
    p.box(-70, -40, 140, 166, "honey", 66)
    for row in range(5):
        for x in (-40, 0, 40) if row % 2 else (-20, 20):
            p.line(f"M{x - 11} {-12 + row * 26}l11 11l11 -11", "honey_dark", 5)
    p.shine("M-54 6Q-48 -16 -30 -24")


@fruit("papaya", 3, 2)
def papaya(p):
    outline = "M-124 0C-124 -52 -70 -44 -30 -62C50 -100 124 -64 124 0C124 64 50 100 -30 62C-70 44 -124 52 -124 0"
    p.shape(outline, "grass")
    with p.at(0, 0, 0.9):
        p.shape(outline, ("#ffab5c", "#f7793f"), 1)
    p.oval(22, 0, 66, 32, "#d9572e", 1)
    for i in range(11):
        p.dot(-26 + i * 9.6, (i % 3 - 1) * 15 * math.sin((i + 1) * math.pi / 12), 6.5, "dark", 1)


def sand(extra):
    def draw(p):
        p.box(-45, -45, 90, 90, "#c9964f", 0, 1)
        p.box(-43, -43, 86, 86, "#e3b469", 12, 1)
        p.box(-43, -43, 86, 78, ("#ffeab4", "#fbd98f"), 12, 1)
        p.line("M-33 -22Q-33 -34 -20 -34", "white", 4, 0.7)
        for x, y in ((-24, 18), (26, -24), (30, 20), (4, -28)):
            p.dot(x, y, 2.2, "#d9a85c", 1)
        extra(p)
    return draw


@picture("dig/beach", 420, 420)
def beach(p):
    """A piece that is repeated."""
    p.box(-220, -220, 440, 440, "#f8dfa6", 0, 1)
    p.line("".join(f"M{x} {y}q16 -10 32 0t32 0" for x, y in ((-170, -150), (40, -90), (-80, 30), (110, 150), (-190, 170))), "#eccb88", 5)
    props.star(p, 140, -160, "peach-", 1, turn=20)
    props.star(p, -150, -40, "#ffb09a", 1, scale=0.7, turn=-15)
    for x, y, turn in ((130, 40, 20), (-30, 150, -25)):
        with p.at(x, y, turn=turn):
            p.shape("M-6 14L-20 -2Q0 -28 20 -2L6 14", "paper", 1)
            p.line("M0 10V-10M-3 10L-11 -5M3 10L11 -5", "peach", 2.5)


save_picture("dig/sand_1", CELL, CELL, sand(lambda p: p.line("M-22 -6q10 -8 20 0t20 0M-10 10q8 -6 16 0", "#e3b469", 4)))
save_picture("dig/sand_2", CELL, CELL, sand(lambda p: props.star(p, 8, 2, "peach-", 1, scale=0.7, turn=20)))
save_picture("dig/sand_3", CELL, CELL, sand(lambda p: p.oval(-8, 0, 8, 5, "#e3b469", 1)))


@picture("dig/pit", CELL, CELL)
def pit(p):
    p.box(-45, -45, 90, 90, "#8f5c36", 0, 1)
    p.box(-43, -43, 86, 86, "#9e6a3e", 10, 1)
    p.line("M-30 -14q9 -7 18 0t18 0M-6 26q8 -6 16 0t16 0", "#8f5c36", 4)
    for x, y, r, color in ((24, -24, 6, "#b98350"), (-22, 16, 4.5, "#b98350"), (30, 6, 3, "#7d4e2c"), (-30, -30, 3, "#7d4e2c")):
        p.dot(x, y, r, color, 1)


@picture("dig/sky", 256, 64, soft=True)
def sky(p):
    p.box(-128, -32, 256, 64, ("#58b8f5", "#fff3d2"), 0, 1)


@picture("dig/sea", 240, 110)
def sea(p):
    p.box(-120, -55, 240, 110, ("water", "teal+"), 0, 1)
    p.line("M-96 -30q12 -8 24 0t24 0M24 -6q12 -8 24 0t24 0", "white", 4, 0.6)
    p.shape("M-120 36Q-60 14 0 36T120 36V55H-120", "white", 1)
    p.shape("M-120 47Q-60 27 0 47T120 47V55H-120", "#f8dfa6", 1)


@picture("dig/palm", 340, 420)
def palm(p):
    p.shape("M-60 206Q-64 30 -10 -80L12 -72Q-26 30 -18 206", "wood")
    p.line("M-56 150l30 6M-50 84l28 8M-36 14l26 8", "wood--", 3)
    for turn in (-120, 115, -72, 68, -24, 22):
        props.leaf(p, 0, -76, turn=turn, scale=1.95)
    for x in (-16, 16):
        p.dot(x, -64, 16, "chocolate+")


@picture("dig/bar", 680, 176)
def bar(p):
    for x in range(-320, 320, 40):
        p.box(x, -64, 40, 146, "straw+" if x % 80 else "crust+", 12)
    p.box(-336, -84, 672, 30, "wood", 14)


@picture("dig/board", 570, 136)
def board(p):
    p.box(-281, -64, 562, 128, ("paper", "cream"), 16)
    for x in (-262, 262):
        props.flower(p, x, -44, "pink", scale=0.8)


@picture("dig/far", 2400, 440)
def far(p):
    """Over the sea, whose far edge is 150 under the middle."""
    for x, y, scale in ((-900, -60, 1.1), (-560, 30, 0.7), (-170, 110, 0.55), (620, -70, 0.9), (980, 40, 0.75)):
        props.cloud(p, x, y, scale=scale)
    p.shape("M660 152Q740 70 800 108Q860 60 960 152", "mint+", 1)
    with p.at(-720, 176):
        p.shape("M4 -34V-140L74 -34", "paper")
        p.shape("M-6 -34V-112L-54 -34", "tomato")
        p.shape("M-66 -24H80Q64 12 40 12H-36Q-58 8 -66 -24", "wood")


@picture("dig/rest", 400, 380)
def rest(p):
    p.shadow(330, 0, 140)
    p.shape("M-130 100H130L170 176H-170", "blueberry+")
    p.line("M-72 112L-89 165M0 112V165M72 112L89 165", "white", 16, 0.8)
    props.parasol(p, -70, 110, "tomato", turn=10)
    props.drink(p, 90, 150, "pink")


@picture("dig/castle", 340, 240)
def castle(p):
    p.shadow(260, -20, 92)
    p.line("M-30 -50V-106")
    p.shape("M-30 -108l46 14l-46 16", "tomato")
    for x, top in ((-104, 4), (44, 4), (-30, -50)):
        p.shape(f"M{x - 44} 96L{x - 35} {top}h16v14h11v-14h16v14h11v-14h16L{x + 44} 96", "#f3cd86")
    p.shape("M-48 96V66C-48 40 -12 40 -12 66V96", "crust-")
    p.shape("M104 46H158L150 102H112", "mint")
    p.line("M104 48C104 6 158 6 158 48", "outline", 3)


@picture("dig/spot", 150, 130)
def spot(p):
    """For the rules: something has been found."""
    p.shape("M-70 58C-64 10 -30 4 0 6C34 4 64 14 70 58", "#f3cd86")
    with p.at(6, -8, 0.5, 14):
        coconut(p)
    p.shape("M-70 58C-60 30 -36 14 -14 24Q8 10 30 22C52 18 66 36 70 58", "#fbd98f")
    for x, y, r in ((-52, -14, 7), (-40, -40, 5), (50, -22, 8), (60, 2, 4)):
        p.dot(x, y, r, "#e3b469", 1)


@picture("dig/hat", 200, 240)
def hat(p):
    p.oval(0, -34, 84, 17, "honey+")
    p.shape("M-44 -40C-46 -102 46 -102 44 -40Q0 -28 -44 -40", "honey+")
    p.line("M-40 -48Q0 -37 40 -48", "tomato", 10)
    for turn in range(5):
        p.dot(38 + 11 * math.sin(turn * 1.257), -52 - 11 * math.cos(turn * 1.257), 9, "pink")
    p.dot(38, -52, 6, "honey")


# --- The cocktails: colours, glass, and the field's things in the order of FieldItems_caribbean.xml ---

GLASSES = {"bowl": "M-62 -56H62C66 30 30 40 0 40C-30 40 -66 30 -62 -56", "tall": "M-46 -70H46L38 60Q0 70 -38 60",
           "tulip": "M-44 -70H44C30 -30 66 -10 50 28C36 58 -36 58 -50 28C-66 -10 -30 -30 -44 -70"}
COCKTAILS = [(("white", "sky"), "bowl", ["coconut", "mint", "lime"]),
             (("honey", "tomato"), "tall", ["banana", "mango", "melon", "cherry"]),
             (("glow", "honey"), "tulip", ["pineapple", "cane", "mango", "lime"]),
             (("grass+", "teal"), "tall", ["coconut", "cane", "banana", "mint", "lime"]),
             (("peach", "pink"), "bowl", ["papaya", "pineapple", "banana", "melon", "cherry"])]
SIZES = {"coconut": "48,48", "banana": "52,52", "pineapple": "40,60", "papaya": "60,40", "cane": "69,23", "lime": "36,36", "cherry": "36,36"}
SLOTS = [(-12, -4), (16, 14), (-16, 32), (14, 48), (-8, 62)]


def glass(p, shape):
    p.rod("M0 30V84", "steel+", 8)
    p.box(-36, 82, 72, 12, "steel+", 6)
    p.shape(GLASSES[shape], ("#f4fcff", "#cdeefb"))
    p.shine("M-32 -44L-30 0")


def served(p, colors, shape):
    p.rod("M10 -30L30 -96L54 -102", "tomato", 6)
    glass(p, shape)
    p.shape(GLASSES[shape], colors)
    p.shine("M-32 -44L-30 0")
    for x, y, r in ((14, -10, 5), (-6, 14, 4), (22, -34, 3)):
        p.dot(x, y, r, "white", 0.6)
    with p.at(-42, -74, turn=-28):
        p.rod("M0 -16V20", "wood", 2)
        p.shape("M-34 -2Q0 -46 34 -2Q0 6 -34 -2", "pink")
    with p.at(48, -56, 0.5):
        lime(p)


for number, (colors, shape, things) in enumerate(COCKTAILS, 1):
    save_picture(f"dig/glass_{shape}", 170, 220, lambda p: glass(p, shape))
    save_picture(f"dig/served_{number}", 170, 220, lambda p: served(p, colors, shape))
    empty = {"served": {"alpha": "0 0"}}
    items = {f"item_{i}": thing for i, thing in enumerate(things, 1)}
    splash = {"foot": {"scale": "0.3 1; 0.38 1.08,0.92; 0.6 1 OutBack"}}
    save_figure(f"dig/cocktail_{number}", bones=[
        bone("foot", 0, -94), bone("glass", 0, 94, f"dig/glass_{shape}", "foot"),
        *(bone(name, *slot, parent="glass", size=SIZES.get(thing, "58,29"), turn=slot[0]) for (name, thing), slot in zip(items.items(), SLOTS)),
        bone("served", 0, 94, f"dig/served_{number}", "foot")],
        skins={name: {name: f"dig/{thing}"} for name, thing in items.items()},
        clips={name: clip(0.6, empty, splash, {name: {"move": "0 0,120; 0.3 0,0 InQuad", "alpha": "0 0; 0.1 1"}}) for name in items} | {
            "idle": clip(2, empty, {name: {"turn": "0 -5; 1 5; 2 -5"} for name in items}),
            "open": clip(0.4, empty, {"foot": {"scale": "0 0; 0.4 1 OutBack"}}),
            "to_end": clip(0.9, {"foot": {"turn": "0 0; 0.1 9; 0.2 -9; 0.3 9; 0.4 -9; 0.5 9; 0.6 0", "scale": "0.6 1; 0.72 1.18; 0.9 1"},
                                 "served": {"alpha": "0.3 0; 0.65 1"}, "glass": {"alpha": "0.6 1; 0.7 0"}}),
            "end": clip(1, {"glass": {"alpha": "0 0"}})})

# --- The cook takes the glass from her left, and raises it ---

COOK = json.loads((ASSETS / "anim/cook/normal.json").read_text())
NO_GLASS = {"drink": {"alpha": "0 0"}}
HAPPY = {"pictures": {"face": "cook/face_happy"}}
save_figure("dig/cook", bones=[part | ({"picture": "dig/hat"} if part["name"] == "hat" else {}) for part in COOK["bones"]]
            + [bone("drink", -102, 152, parent="all", scale="0.7")],
            skins={f"cocktail_{n}": {"drink": f"dig/served_{n}"} for n in range(1, len(COCKTAILS) + 1)},
            clips={"st_0": clip(3.6, COOK["clips"]["idle"]["parts"], NO_GLASS),
                   "st_0-1": clip(0.35, NO_GLASS, {"left": {"turn": "0 0; 0.35 -85"}, "all": {"turn": "0 0; 0.35 8"}}) | HAPPY,
                   "st_1-2": clip(0.5, {"left": {"turn": "0 -85; 0.5 -135 OutBack"}, "right": {"turn": "0 0; 0.5 135 OutBack"}, "all": {"turn": "0 8; 0.5 0"},
                                        "drink": {"move": "0 -60,-70; 0.5 0,0 OutBack", "scale": "0 1.4; 0.5 1"}}) | HAPPY,
                   "st_2": clip(1.2, COOK["clips"]["happy"]["parts"], {"drink": {"turn": "0 -5; 0.6 5; 1.2 -5"}}) | HAPPY})

save_figure("dig/chest", basedOn="rewards/chest", clips={"open": {"like": "st_2-3"}, "idle": {"like": "st_3"}})
save_figure("dig/pickaxe", bones=[bone("grip", 92, -6), bone("axe", -4, 56, "icons/caribbean_pickaxe", "grip", turn=45)],
            clips={"idle": clip(0.42, {"grip": {"turn": "0 20; 0.16 -20 OutQuad; 0.3 62 InQuad; 0.42 48", "alpha": "0 0; 0.06 1; 0.36 1; 0.42 0"}})})
