"""The guests, who come when a thing has been rebuilt. They look to the right, and nod now and then."""
import random

from .props import cup, prop

FURS = {"bear": "#b9784a", "rabbit": "#fff4ee", "fox": "#f5853b", "cat": "#a9b2c6", "hamster": "#f6c178", "owl": "grape"}


def ears(p, kind, fur):
    for side in (-1, 1):
        with p.at(0, 0, flip=side < 0):
            if kind == "rabbit":
                with p.at(15, -52, turn=9 + 7 * side):
                    p.oval(0, -26, 11.5, 31, fur)
                    p.oval(0, -24, 5, 20, "pink+", 1)
            elif kind in ("bear", "hamster"):
                p.dot(27, -56, 13, fur)
                p.dot(27, -56, 6.5, "peach" if kind == "bear" else "pink+", 1)
            else:
                tip = {"fox": -84, "cat": -77, "owl": -72}[kind]
                p.shape(f"M8 -56Q20 {tip + 6} 35 {tip}Q41 -58 35 -40", fur)
                p.shape(f"M19 -58L32 {tip + 10}L33 -50", "pink+" if kind == "cat" else fur + "--", 1)


def face(p, kind, is_happy):
    if kind == "owl":
        p.line("M-14 -30h.1M14 -30h.1", "cream", 29)
        p.shape("M-5 -22H5L0 -11", "honey")
    else:
        p.oval(0, -15, 15, 11.5, "cream" if kind == "bear" else "white", 1)
        p.oval(0, -21, 4.6, 3.3, "outline" if kind in ("bear", "fox") else "pink-", 1)
        p.line("M-7 -14q4 4 7 -2q3 6 7 2", "outline", 2)
        p.line("M-26 -18h2M23 -18h2", "pink", 9, 0.55)
    if is_happy:
        return p.line("M-20 -29q5 -8 10 0M10 -29q5 -8 10 0", "outline", 3)
    p.line("M-15 -32v3M15 -32v3", "outline", 8.5)
    p.line("M-16 -33h.1M14 -33h.1", "white", 3)


def hat(p, kind):
    if kind == "cook":
        p.lumps([(-18, -80, 14), (18, -80, 14), (0, -88, 17)], "white")
        p.box(-22, -72, 44, 17, "white", 5)
    elif kind == "straw":
        p.oval(0, -55, 46, 9, "honey+")
        p.shape("M-23 -57C-24 -88 24 -88 23 -57Q0 -51 -23 -57", "honey+")
        p.line("M-21 -61Q0 -55 21 -61", "tomato", 6)
    elif kind == "bow":
        p.shape("M-20 -56l-15 -7l2 19M-20 -56l10 -14l7 17", "tomato")
        p.dot(-20, -56, 4.5, "tomato+")


@prop
def head(p, kind, wears=None, is_happy=False):
    """Stands on its chin."""
    fur = FURS[kind]
    ears(p, kind, fur)
    p.shape("M-39 -24C-41 -73 41 -73 39 -24C37 8 -37 8 -39 -24", fur)
    if kind in ("fox", "hamster"):
        p.shape("M-37 -24Q-14 -30 4 -16Q20 -30 37 -24C35 5 -35 5 -37 -24", "white", 1)
    if kind == "cat":
        p.line("M-6 -57v9M4 -58v11M14 -56v8", fur + "--", 3.5)
    with p.at(4, 0):
        face(p, kind, is_happy)
    hat(p, wears)


@prop
def guest(p, kind, shirt, pose="stands", wears=None):
    """One who "stands" or "waves" is placed by the feet; one who "sits" or "sips" by the seat."""
    fur = FURS[kind]
    is_seated = pose in ("sits", "sips")
    if not is_seated:
        p.shadow(70)
    with p.at(0, -2 if is_seated else -16):
        if kind == "fox":
            p.shape("M-16 -6C-58 4 -68 -34 -54 -58C-44 -40 -24 -38 -16 -24", fur)
            p.shape("M-54 -55C-60 -44 -60 -36 -58 -29L-42 -42", "white", 1)
        for x in () if is_seated else (-11, 11):
            p.rod(f"M{x} -4V10h4", fur, 11)
        p.rod("M16 -32Q44 -34 53 -58" if pose == "waves" else "M16 -38Q30 -30 30 -20", fur, 9)
        p.shape("M-25 -2C-31 -30 -20 -52 0 -52C20 -52 31 -30 25 -2Q0 7 -25 -2", shirt)
        if wears == "cook":
            p.shape("M-12 -36H14L19 -3Q0 3 -17 -3", "white", 1)
        else:
            p.line("M3 -30h.1M3 -18h.1", "white", 4.5)
        for x in (20, 0) if is_seated else ():
            p.rod(f"M{x} -2q12 -2 12 18h4", fur, 11)
        if pose == "sips":
            cup(p, 20, -14, "paper", scale=0.62)
        p.rod("M-18 -36Q-16 -18 6 -22" if pose == "sips" else "M-19 -36Q-30 -28 -28 -16", fur, 9)
        head(p, 0, -42, kind, wears, pose in ("sips", "waves"), motion=random.choice(("nod", "muse")) if p.is_lively else None)
