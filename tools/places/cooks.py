"""The other cooks: the animals of the players' pictures, from the hat down to the feet."""
from .props import heart, prop

FURS = {"bear": "#c98d58", "fox": "#f58f42", "rabbit": "#fdf4ee", "cat": "#f6c37c"}


def ears(p, kind):
    fur = FURS[kind]
    if kind == "bear":
        p.dot(38, -30, 17, fur)
        p.dot(39, -31, 8, "peach", 1)
    elif kind == "rabbit":
        p.shape("M16 -30C14 -92 62 -112 62 -84C62 -62 48 -40 36 -24", fur)
        p.shape("M28 -38C30 -74 52 -94 52 -80C52 -66 42 -50 34 -38", "pink+", 1)
    else:
        p.shape("M18 -36L50 -60Q58 -34 46 -12", fur)
        p.shape("M33 -36L46 -47Q49 -36 45 -26", "chocolate" if kind == "fox" else "pink+", 1)


def eye(p, mood):
    if mood == "happy":
        p.line("M13 -2q7 -10 14 0", "outline", 4)
        return
    p.oval(20, -4, 5.4, 7, "outline", 1)
    p.dot(18.5, -7, 2.2, "white", 1)
    if mood == "keen":
        p.line("M11 -14L29 -20", "outline", 3.5)
    if mood == "sad":
        p.line("M12 -20L29 -14", "outline", 3.5)
        p.shape("M25 4q10 14 0 15q-10 -1 0 -15", "water", 1)


def mouth(p, mood):
    if mood == "happy":
        p.shape("M-11 16Q0 19 11 16C10 35 -10 35 -11 16", "#8c2a26", 1)
        p.oval(0, 26, 5.5, 3.5, "pink", 1)
    else:
        p.line("M-8 25Q0 17 8 25" if mood == "sad" else "M-11 18Q-5 25 0 17Q5 25 11 18", "outline", 3)


@prop
def head(p, kind, mood="calm"):
    """Around its middle. Moods: calm, happy, keen, sad."""
    for flip in (False, True):
        with p.at(0, 0, flip=flip):
            ears(p, kind)
    cheeks = "L-58 12Q-40 42 0 42Q40 42 58 12L49 0" if kind == "fox" else "C-56 30 -30 42 0 42C30 42 56 30 49 0"
    p.shape(f"M-49 0{cheeks}C46 -56 -46 -56 -49 0", FURS[kind])
    if kind == "fox":
        p.shape("M-53 13Q-22 -2 0 12Q22 -2 53 13Q38 40 0 40Q-38 40 -53 13", "paper", 1)
    elif kind != "rabbit":
        p.oval(0, 18, 22, 18, "cream", 1)
    for flip in (False, True):
        with p.at(0, 0, flip=flip):
            p.oval(34, 14, 8, 5.5, "#ff8d7a", 0.55)
            eye(p, mood)
            if kind == "cat":
                p.line("M42 4l18 -3M42 11l17 4", "outline", 2.2)
    p.oval(0, 10, 6.5, 4.8, "pink-" if kind in ("rabbit", "cat") else "outline", 1)
    mouth(p, mood)


@prop
def toque(p, band="tomato"):
    p.lumps([(-20, -26, 15), (0, -35, 18), (20, -26, 15), (0, -18, 16)], "white")
    p.line("M-9 -16v-10M9 -16v-10", "cream_shade", 3)
    p.shape("M-24 -14Q0 -19 24 -14L25 1Q0 -4 -25 1", band)


def tail(p, kind):
    if kind == "fox":
        p.shape("M-30 -6C-80 6 -98 -36 -86 -76C-68 -56 -46 -52 -30 -34", FURS[kind])
        p.shape("M-85 -71Q-76 -62 -66 -56L-76 -52L-77 -40L-87 -43Q-89 -56 -85 -71", "paper", 1)
    elif kind == "cat":
        p.rod("M-34 -10Q-72 -6 -68 -52", FURS[kind], 10)


@prop
def cook(p, kind, color, mood="calm", paws=((-50, -22), (50, -22)), feet=None):
    """The origin is the apron's hem, 200 under the top of the hat. Feet, if any, stand at these x, 26 lower."""
    fur = FURS[kind]
    for x in feet or ():
        p.rod(f"M{max(-20, min(x, 20))} -6L{x} 14", fur, 18)
        p.oval(x + (5 if x > 0 else -5), 18, 18, 10, fur)
    if feet:
        tail(p, kind)
    p.shape("M-42 -4C-50 -50 -34 -86 0 -86C34 -86 50 -50 42 -4Q0 8 -42 -4", color)
    p.shape("M-27 0L-21 -52H21L27 0Q0 4 -27 0", "paper")
    heart(p, 0, -26, color, 1, scale=0.6)
    for side, (x, y) in zip((-1, 1), paws):
        p.rod(f"M{side * 34} -60L{x} {y}", color, 16)
    head(p, 0, -112, kind, mood)
    toque(p, 0, -146, color)
    for x, y in paws:
        p.dot(x, y, 12, fur)
