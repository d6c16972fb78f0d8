"""The hot kitchen: shelves on a brick wall over the stove, a dripping shower, and a fire that the last step puts out."""
from places import cooks, props
from .figures import *

SHELVES = [(185 if k % 2 else -185, -310 + 104 * k) for k in range(6)]
HOB = -440
LAST = len(SHELVES)  # stage 0 is empty; in stage N the crowd stands on shelf N - 1
DROPS, FALL = 14, 0.7  # of the shower


@picture("hunger/bricks", 240, 240)
def bricks(p):
    p.box(-120, -120, 240, 240, "#6f3838", 0, 1)
    for row in range(4):
        for column in range(-1, 3):
            color = ("#8d4a3e", "#975141", "#86453d")[(row + 2 * (column % 2)) % 3]
            p.box(-117 + 120 * column + 60 * (row % 2), -117 + 60 * row, 114, 54, color, 9, 1)


@picture("hunger/shelf", 320, 150)
def shelf(p):
    for x in (-100, 100):
        p.shape(f"M{x - 9} 20H{x + 9}V58Q{x} 70 {x - 9} 58", "iron")
    p.box(-150, 0, 300, 28, "wood", 10)
    p.line("M-128 15H-70M30 17H112", "wood--", 3)
    p.shape("M-52 -1H52V34L26 46L0 34L-26 46L-52 34", "paper")
    p.line("M-46 20H46", "tomato", 6)


@picture("hunger/tap", 150, 700)
def tap(p):
    """Its pipe comes down from above the tallest screen."""
    p.rod("M0 -360V280", "steel", 20)
    for y in (-200, -20):
        p.box(-20, y, 40, 18, "steel-", 6)
    p.rod("M0 258H34", "steel-", 7)
    p.box(32, 236, 16, 44, "tomato", 8)
    p.shape("M-58 326C-54 270 54 270 58 326", "steel+")
    p.box(-66, 322, 132, 18, "steel", 9)
    p.shine("M-36 310q8 -14 22 -17")


def pan(p, x, radius, color):
    p.rod(f"M{x} -56V-10", "chocolate+", 7)
    p.dot(x, radius - 14, radius, color)
    p.dot(x, radius - 14, radius * 0.68, color + "-", 1)
    p.shine(f"M{x - radius * 0.5} {radius * 0.85 - 14}q2 -10 12 -14", 4)


@picture("hunger/pans", 280, 160)
def pans(p):
    p.rod("M-126 -64H126", "steel-", 7)
    pan(p, -84, 36, "brick")
    props.spoon(p, -16, -10, "wood+", turn=180)
    pan(p, 44, 29, "teal")
    p.rod("M104 -56V-8", "steel", 4)
    p.box(88, -10, 32, 42, "steel+", 7)
    p.line("M98 0v22M110 0v22", "steel_dark", 3)


@picture("hunger/window", 300, 420)
def window(p):
    p.shape("M-126 186V-80C-126 -240 126 -240 126 -80V186", "cream_shade")
    p.shape("M-108 172V-80C-108 -216 108 -216 108 -80V172", ("violet_dark", "peach"))
    for x, y in ((-56, -110), (48, -80), (-40, 0), (66, 20)):
        props.star(p, x, y, "glow", 1, scale=0.45)
    p.shape("M-106 170V110l30 -24l30 24V130H-10V96l36 -26l36 26V120H106V170", "night", 1)
    p.rod("M0 -178V170M-106 -40H106", "cream_shade", 7)
    p.box(-144, 180, 288, 22, "wood", 8)


WARES = ((props.jar, props.teapot, props.cup), (props.loaf, props.jar, props.cupcake), (props.plate, props.cake, props.jar))
for number, things in enumerate(WARES):
    @picture(f"hunger/wares_{number}", 280, 160)
    def wares(p):
        for x, thing in zip((-88, 0, 88), things):
            thing(p, x, 0, scale=0.95)


@picture("hunger/stove", 480, 400)
def stove(p):
    """One of a row."""
    p.box(-250, -170, 500, 380, ("teal", "teal--"), 0)
    p.line("M-240 -130V200M240 -130V200", "teal--", 6)
    p.box(-250, -172, 500, 40, "cream", 0)
    p.box(-250, -196, 500, 24, "iron", 0)
    for x in (-180, -60, 60, 180):
        p.dot(x, -152, 12, "tomato")
        p.line(f"M{x} -152l4 -7", "white", 4)
    p.rod("M-150 30H150", "steel", 8)
    p.box(-180, 60, 360, 110, ("teal--", "night"), 18, 0.6)


@picture("hunger/drop", 36, 48)
def drop(p):
    p.shape("M0 -19C6 -6 13 0 13 8C13 23 -13 23 -13 8C-13 0 -6 -6 0 -19", "water+")


@picture("hunger/flame", 190, 200)
def flame(p):
    props.flame(p, -4, 96, scale=2.8)


@picture("hunger/crowd", 160, 130)
def crowd(p):
    for x, y, kind in ((-42, 4, "rabbit"), (42, 4, "bear"), (0, 32, "fox")):
        cooks.head(p, x, y, kind, "happy", scale=0.56)
        cooks.toque(p, x, y - 19, scale=0.56)


@picture("hunger/singed", 140, 140)
def singed(p):
    p.lumps([(22, -46, 14), (40, -52, 11), (6, -52, 9)], "steel")
    cooks.head(p, 0, 28, "cat", "sad", scale=0.85)
    cooks.toque(p, -4, 0, "dark", scale=0.8, turn=-10)


@picture("hunger/rainbow", 720, 380)
def rainbow(p):
    for i, color in enumerate(("tomato+", "honey", "mint", "sky", "grape+")):
        r = 330 - 26 * i
        p.line(f"M{-r} 150C{-r} {150 - 1.25 * r:g} {r} {150 - 1.25 * r:g} {r} 150", color, 27)
    for x in (-272, 272):
        p.lumps([(x - 48, 152, 28), (x, 136, 40), (x + 48, 152, 28)], "white")


@picture("hunger/foam", 260, 110)
def foam(p):
    p.lumps([(-88, 12, 32), (-44, -4, 42), (10, 6, 36), (56, -6, 38), (96, 16, 26)], "white")
    p.line("M-66 -14q8 -16 24 -16M42 -22q10 -8 22 -4", "sky", 5)


def stages(rest, change):
    """`rest` gives the parts of a stage, `change` what moves on the way into it."""
    clips = {f"st_{n}": clip(2.4, rest(n)) for n in range(LAST + 1)}
    return clips | {f"st_{n - 1}-{n}": clip(2 if n == LAST else 1.2, still(rest(n)), change(n)) for n in range(1, LAST + 1)}


def still(parts):
    return {name: {way: keys.split(";")[0] for way, keys in ways.items()} for name, ways in parts.items()}


def tilt(k):
    return 14 if k % 2 else -14


def stage(n):
    parts = {f"shelf{k}": {"turn": f"0 {tilt(k)}", "color": "0 #6b4a44"} for k in range(n - 1)}
    parts["rainbow"] = {"alpha": f"0 {int(n == LAST)}"}
    if n == LAST:
        parts |= {f"shelf{k}": {"alpha": "0 0"} for k in range(n - 1)}
    parts |= {f"wares{k}": {"alpha": f"0 {int(k >= n)}"} for k in range(1, LAST)}
    parts["library/kapla"] = {"alpha": "0 0"} if n == LAST else {
        "scale": "0 0; 1.3 1", "move": "0 0,0; 1.4 0,-12; 2.3 0,-760 InQuad", "alpha": "0 1; 2.2 1; 2.3 0"}
    return parts | (rain(2.4, -1.2, 0, 1.2) if n == LAST else {})


def rain(length, *rounds):
    """In a round, which takes 1.2 seconds, each drop falls once, from behind the shower's head to behind the stove."""
    parts = {}
    for i in range(DROPS):
        keys = ["0 0,0"]
        for start in (begin + 1.2 * i / DROPS for begin in rounds):
            end = start + FALL
            if end <= 0:
                continue
            for time in (max(start, 0), min(end, length)):
                share = (time - start) / FALL
                keys.append(f"{time:.2f} {round((i * 5 % DROPS - 6.5) * 26 * share)},{round(-840 * share)} Linear")
            if end < length:
                keys.append(f"{end:.2f} 0,0")
        parts[f"rain{i}"] = {"move": "; ".join(keys)}
    return parts


def stage_change(n):
    left = {f"shelf{n - 2}": {"turn": f"0.4 0; 0.9 {tilt(n)} OutBounce", "color": "0.4 #ffffff; 1.1 #6b4a44"}} if n > 1 else {}
    swept = {f"wares{n - 1}": {"alpha": "0 1; 0.3 1; 0.5 0", "scale": "0.3 1; 0.5 0.6"}} if n > 1 else {}
    if n == LAST:
        left = {f"shelf{k}": {"turn": f"0 {tilt(k) * (k < n - 2)}", "color": f"0 {'#6b4a44' if k < n - 2 else '#ffffff'}",
                              "move": "0.5 0,0; 1.2 0,-300 InQuad", "alpha": "0 1; 0.8 1; 1.2 0"} for k in range(n - 1)}
        left["rainbow"] = {"alpha": "0 0; 1.5 0; 2 1"}
        left |= rain(2, 0.8)  # goes on in the stage itself
    return left | swept | {f"shelf{n - 1}": {"move": "0.45 0,0; 0.6 0,-8 OutQuad; 0.9 0,0 OutBack"}}


save_figure("hunger/stage", bones=[
    bone("rainbow", 0, -230, "hunger/rainbow"),
    *(bone(f"shelf{k}", x, y, "hunger/shelf") for k, (x, y) in enumerate(SHELVES)),
    *(bone(f"wares{k}", 0, 0, f"hunger/wares_{k % len(WARES)}", f"shelf{k}") for k in range(1, LAST - 1)),
    bone(f"wares{LAST - 1}", 0, 54, "icons/icon_Money1_2", f"shelf{LAST - 1}", size="124,124"),
    *(bone(f"rain{i}", 0, 380, "hunger/drop") for i in range(DROPS)),
    bone("library/kapla", 0, 328, "hunger/drop"),
    bone("tap", 0, 696, "hunger/tap")], clips=stages(stage, stage_change))


def flames(count, parent, step=104):
    bones = []
    for i in range(count):
        bones += [bone(f"foot{i}", (i - (count - 1) / 2) * step, -6 - 16 * (i % 2), parent=parent),
                  bone(f"flame{i}", 0, 90, "hunger/flame", f"foot{i}", scale="-1,1" if i % 3 else "1,1")]
    return bones


def flicker(count):
    sizes = ["1,0.8", "0.94,1.02", "1.05,0.72", "0.96,0.94"]
    return {f"foot{i}": {"scale": "; ".join(f"{0.3 * t:.1f} {sizes[(t + i * 3) % 4]}" for t in range(9))} for i in range(count)}


# From edge to edge of a phone that lies on its side, up to 21:9.
FLAMES, FOAMS = 31, 15


def fire_size(n):
    return f"1,{0 if n == LAST else 0.9 + 0.16 * n:.2f}"


def fire(n):
    suds = {f"foam{i}": {"move": f"0 0,0; 1.2 0,{8 if i % 2 else -8}; 2.4 0,0"} for i in range(FOAMS)}
    return flicker(FLAMES) | suds | {"fire": {"scale": f"0 {fire_size(n)}", "alpha": f"0 {int(n < LAST)}"},
                                 "flood": {"alpha": f"0 {int(n == LAST)}"}}


def fire_change(n):
    start = 1.3 if n == LAST else 0.6  # the water has come down by then
    parts = flicker(FLAMES) | {"fire": {"scale": f"0 {fire_size(n - 1)}; {start} {fire_size(n - 1)}; {start + 0.6:g} {fire_size(n)} OutBack", "alpha": "0 1"}}
    return parts | ({"flood": {"move": "1.3 0,-90; 2 0,0 OutQuad", "alpha": "1.3 0; 1.6 1"}} if n == LAST else {})


save_figure("hunger/fire", bones=[
    bone("fire", 0, HOB), bone("heat", 0, 20, "ui/glow", "fire", size="3200,520", color="#ff9a3cb0"), *flames(FLAMES, "fire"),
    bone("flood", 0, HOB + 18), *(bone(f"foam{i}", (i - FOAMS // 2) * 210, 0, "hunger/foam", "flood") for i in range(FOAMS)),
    *(bone(f"stove{i}", (i - 3) * 480, HOB - 192, "hunger/stove") for i in range(7)),
    bone("floor", 0, HOB - 540, "ui/white", size="3360,300", color="#4a2a1a")], clips=stages(fire, fire_change))

# --- Small scenes of 540 x 400: the invitation, the wait after a loss, the tutorial ---

FACES = ["bear", "cat", "fox", "owl", "rabbit", "hamster"]
HEARTH = [bone("fire", 0, -236, scale="1,0.8"), *flames(7, "fire", 92)]


def face(i, x, y):
    return [bone(f"face{i}", x, y, f"profile/ava_{FACES[i]}", size="58,58"),
            bone(f"frame{i}", 0, 0, "profile/frame_default", f"face{i}", size="66,66")]


def cook(x, y, mood):
    """Behind a stove of her own."""
    return [bone("body", x, y, "cook/body"), bone("head", 0, 0, "cook/head", "body"),
            bone("face", 0, 0, f"cook/face_{mood}", "head"), bone("hat", 0, 0, "cook/hat_fire", "head"),
            bone("stove", x, y - 195, "hunger/stove", scale="0.5")]


NOD = {"head": {"turn": "0 -3; 1.2 3; 2.4 -3"}}
save_figure("hunger/invitation", bones=[*cook(-135, 60, "happy"), *HEARTH],
            clips={"idle": clip(2.4, flicker(7), NOD)})
save_figure("hunger/lost", bones=[*cook(-135, 60, "sad"), *HEARTH],
            clips={"idle": clip(2.4, flicker(7), NOD)})

LOW, HIGH, TOP = (-130, -70), (130, 10), (-130, 90)
CROWD = [(-70, 32), (70, 32), (-104, 78), (-36, 88), (36, 88), (104, 78)]


def hop(start, end, delay):
    x, y = (start[0] + end[0]) / 2, max(start[1], end[1]) + 70
    return f"{delay:g} {start[0]},{start[1]}; {delay + 0.25:g} {x:g},{y} OutQuad; {delay + 0.55:g} {end[0]},{end[1]} InQuad"


def act(n, moving):
    """Four of six follow the player to the second shelf, and one to the prize."""
    shelves, staying = [LOW, HIGH, TOP], [6, 4, 1]

    def where(i, k):
        return (shelves[k][0] - LOW[0], shelves[k][1] - LOW[1]) if i < staying[k] else (90, -330)

    parts = flicker(7) | {"prize": {"scale": "0.8 0; 1.2 1 OutBack" if moving and n == 2 else f"0 {int(n == 2)}"}}
    for i, name in enumerate(["player"] + [f"face{i}" for i in range(6)], -1):
        if moving and n == 0:
            parts[name] = {"scale": f"{0.2 + 0.1 * i:g} 0; {0.5 + 0.1 * i:g} 1 OutBack"}
        elif moving and i < staying[n - 1]:
            parts[name] = {"move": hop(where(i, n - 1), where(i, n), 0.3 + 0.06 * i)}
        else:
            parts[name] = {"move": "0 {},{}".format(*where(i, n))}
    return clip(1.2 if moving else 2.4, parts)


save_figure("hunger/tutorial", bones=[
    bone("pans", 140, 140, "hunger/pans", scale="0.62"),
    *(bone(f"shelf{k}", x, y, "hunger/shelf", scale="0.85") for k, (x, y) in enumerate([LOW, HIGH, TOP])),
    bone("prize", TOP[0] + 84, TOP[1] + 46, "icons/icon_Money1_2", size="104,104"),
    *(part for i in reversed(range(6)) for part in face(i, LOW[0] + CROWD[i][0], LOW[1] + CROWD[i][1])),
    bone("player", LOW[0], LOW[1] + 40), *HEARTH],
    clips={f"st_{n}-{n + 1}": act(n, True) for n in range(3)} | {f"st_{n + 1}": act(n, False) for n in range(3)}
    | {"st_0": clip(2.4, flicker(7), {"prize": {"scale": "0 0"}}, {f"face{i}": {"scale": "0 0"} for i in range(6)})})
