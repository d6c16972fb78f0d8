"""The wheel of fortune: a plate cut into eight slices, in a golden ring of lamps."""
import math

from .figures import *

SECTORS, RADIUS, LAMPS = 8, 272, 16


def rim(degrees, radius):
    """Counted from the top to the left."""
    return -radius * math.sin(math.radians(degrees)), -radius * math.cos(math.radians(degrees))


def wedge(start, end, radius, centre=0):
    (x0, y0), (x1, y1), (xm, ym) = rim(start, radius), rim(end, radius), rim((start + end) / 2, radius * 1.078)
    return f"M0 {centre}L{x0:.1f} {y0 + centre:.1f}Q{xm:.1f} {ym + centre:.1f} {x1:.1f} {y1 + centre:.1f}"


@picture("wheel/disc", 560, 560)
def disc(p):
    p.dot(0, 0, RADIUS + 5, "outline", 1)
    step = 360 / SECTORS
    for i, color in enumerate(["tomato", "cream", "mint", "cream", "blueberry", "cream", "pink", "cream"]):
        with p.at(0, 0, turn=-(i + 0.5) * step):
            p.shape(wedge(-step / 2, step / 2, RADIUS), ("white", "honey++") if color == "cream" else (color + "+", color), 1)
            p.shape(wedge(-step / 2, step / 2, 100), "honey" if color == "cream" else color + "-", 0.5)
    for i in range(SECTORS):
        p.line("M0 0L{:.1f} {:.1f}".format(*rim(i * step, RADIUS)), "outline", 4)
        p.dot(*rim(i * step, RADIUS - 14), 8, "steel+")


@picture("wheel/light", 220, 280)
def light(p):
    p.shape(wedge(-21.8, 21.8, RADIUS - 2, 140), "#fff7b0", 0.7)


@picture("wheel/ring", 650, 650)
def ring(p):
    p.dot(0, 0, 320, "honey")
    p.dot(0, 0, 284, "honey_dark", 1)
    p.shine("M-286 -110Q-236 -240 -110 -286", 6)


@picture("wheel/stand", 420, 200)
def stand(p):
    p.shape("M-70 -94H70Q90 20 150 54H-150Q-90 20 -70 -94", "tomato-")
    p.box(-200, 48, 400, 44, "honey", 20)
    p.shine("M-176 61H-60", 5)
    p.line("".join(f"M{x} 74h.1" for x in range(-160, 161, 40)), "honey_dark", 9)


@picture("wheel/lamp", 32, 32)
def lamp(p):
    p.dot(0, 0, 11, "white")


@picture("wheel/hub", 130, 130)
def hub(p):
    p.dot(0, 4, 58, "outline", 0.2)
    p.dot(0, 0, 52, "honey")
    p.dot(0, 0, 38, "honey+", 1)
    with p.at(0, 0, turn=35):
        p.rod("M0 28V0", "white", 6)
        p.oval(0, -13, 13, 17, "white")


@picture("wheel/pointer", 90, 120)
def pointer(p):
    p.shape("M0 52C-14 24 -36 2 -36 -18C-36 -64 36 -64 36 -18C36 2 14 24 0 52", "tomato")
    p.dot(0, -20, 12, "honey+")


def lamps(length, blinks):
    colors = ["#ffffff", "#f0803c"]
    return {f"lamp{i}": {"color": "; ".join(f"{length * t / blinks:.2f} {colors[(i + t) % 2]}" for t in range(blinks + 1))}
            for i in range(LAMPS)}


save_figure("wheel/frame", bones=[
    bone("stand", 0, -300, "wheel/stand"), bone("ring", 0, 0, "wheel/ring"),
    *(bone(f"lamp{i}", round(rim(i * 360 / LAMPS, 300)[0]), round(rim(i * 360 / LAMPS, 300)[1]), "wheel/lamp") for i in range(LAMPS))],
    clips={"open": clip(0.7, {f"lamp{i}": {"scale": f"{i * 0.03:.2f} 0; {i * 0.03 + 0.22:.2f} 1 OutBack"} for i in range(LAMPS)}),
           "push": clip(2.4, lamps(2.4, 16), {"stand": {"scale": "0 1; 0.1 1.05,0.97; 0.4 1 OutBack"}}),
           "idle": clip(1.6, lamps(1.6, 2))})
