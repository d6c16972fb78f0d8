#!/usr/bin/env python3
"""Draws the teams' emblems into assets/img/emblems: first the flags, each hung from a wooden spoon, then a badge
for every pair of a shape and a sign. Their numbers are stored by the server: add at the end only."""
import json
import math
from pathlib import Path

IMG = Path(__file__).resolve().parents[1] / "assets/img"
PALETTE = json.loads((IMG / "palette.json").read_text())
LINE = f'stroke="{PALETTE["outline"]}" stroke-linejoin="round" stroke-linecap="round"'

# --- Flags: "|" upright stripes, "=" lying ones, "+" a cross on a field; then perhaps a mark and its colour ---

CLOTH = {"r": "#e5483c", "w": "#fffaf0", "b": "#3f6fd1", "n": "#2c4591", "s": "#7cc0f2", "g": "#36a566",
         "y": "#ffcf3f", "o": "#ff9440", "k": "#3a302e", "m": "#a3323f"}
FLAGS = """
    =ssswwwsss:disc:y =rbo =rwr =srg:disc:w =g:disc:r |kyr =g:diamond:y =wgr |rwwr:star:r =wr:corner:n
    =r:corner_star:y =yybr =nwrrwn =wr:wedge:n +rw =bkw +wn |nwr =kry =ryg:star:k
    =rwg +nwr =owg:disc:n =rw |gwo |gwr =w:disc:r =s:disc:y =mmwmm =ygr
    =rws |gyr |gwr:disc:m =r:star:g =rwn |gwg +rwn |rwr =wr |ggrrr:disc:y
    |nyr =wbr =ryyr +by =r:plus:w =rwnnwr =r:moon:w =by =r:star:y |ogw
    =ybr =gyb =s:star:w =ryg =rwk:disc:y
""".split()
LEFT, TOP, WIDTH, HEIGHT = 14, 32, 100, 76


def star(x, y, radius, inner=0.45, points=5):
    corners = [(radius * (inner if i % 2 else 1), math.pi * i / points) for i in range(2 * points)]
    return "M" + "L".join(f"{x + r * math.sin(a):.1f} {y - r * math.cos(a):.1f}" for r, a in corners) + "Z"


def circle(x, y, r):
    return f"M{x - r} {y}a{r} {r} 0 1 0 {2 * r} 0a{r} {r} 0 1 0 {-2 * r} 0Z"


def box(x, y, width, height):
    return f"M{x:.1f} {y:.1f}h{width:.1f}v{height:.1f}h{-width:.1f}Z"


MARKS = {"disc": circle(64, 70, 11), "star": star(64, 71, 17), "corner_star": star(36, 52, 13),
         "diamond": "M22 70L64 39L106 70L64 101Z", "corner": box(LEFT, TOP, 36, HEIGHT / 2),
         "wedge": "M14 32L62 70L14 108Z", "plus": box(56, 48, 16, 44) + box(42, 62, 44, 16),
         "moon": "M72 55A20 20 0 1 0 72 85A16 16 0 1 1 72 55Z" + star(80, 70, 9)}


def fill(path, color, width=0, extra=""):
    outline = f' {LINE} stroke-width="{width}"' if width else ""
    return f'<path d="{path}" fill="{PALETTE.get(color, color)}"{outline}{extra}/>'


def flag(code):
    pattern, *mark = code.split(":")
    kind, colors = pattern[0], [CLOTH[letter] for letter in pattern[1:]]
    parts = []
    for i, color in enumerate(colors):  # each reaches to the far edge, so that no seam shows
        share = i / len(colors)
        if kind == "|":
            parts.append(fill(box(LEFT + WIDTH * share, TOP, WIDTH * (1 - share), HEIGHT), color))
        elif kind == "=" or i == 0:
            parts.append(fill(box(LEFT, TOP + HEIGHT * share, WIDTH, HEIGHT * (1 - share)), color))
        else:
            arm = 18 / i
            parts.append(fill(box(50 - arm / 2, TOP, arm, HEIGHT) + box(LEFT, 70 - arm / 2, WIDTH, arm), color))
    if mark:
        parts.append(fill(MARKS[mark[0]], CLOTH[mark[1]]))
        if mark[0] == "diamond":
            parts.append(fill(circle(64, 70, 15), CLOTH["n"]))
    return parts + [
        fill(box(LEFT, 98, WIDTH, 10), "outline", extra=' opacity=".14"'),
        fill(box(LEFT, TOP, WIDTH, HEIGHT), "none", 5),
        fill("M34 32V20M84 32V20", "none", 4),
        fill("M8 15H96Q100 8 112 8Q124 9 124 18Q124 27 112 28Q100 28 96 22H8Q3 18 8 15Z", "crust_light", 4)]


# --- Badges ---

SHAPES = [
    "M64 6Q88 18 114 16V62Q114 102 64 122Q14 102 14 62V16Q40 18 64 6Z",
    circle(64, 64, 57),
    star(64, 64, 60, 0.86, 12),
    "M64 4L116 33V95L64 124L12 95V33Z",
    "M14 8H114V120L64 104L14 120Z",
    "M36 10H92Q118 10 118 36V92Q118 118 92 118H36Q10 118 10 92V36Q10 10 36 10Z",
]
COLORS = ["tomato", "mint", "blueberry", "honey", "grape", "pink", "violet"]
# Layers of a path and its colour, around 0,0; "none" is a line.
SIGNS = {
    "toque": [("M-17 10Q-33 6-29-10Q-26-21-14-19Q-10-31 0-31Q10-31 14-19Q26-21 29-10Q33 6 17 10V26H-17Z", "white"),
              ("M-17 16H17M-6 8V-2M6 8V-2", "none")],
    "jam": [("M-17-16Q-24-10-24 0V20Q-24 28-16 28H16Q24 28 24 20V0Q24-10 17-16Z", "tomato_dark"),
            ("M-20-28H20L25-13H-25Z", "white"), (circle(0, 8, 11), "cream")],
    "cup": [("M18-4Q34-6 32 6Q30 16 14 15", "none"), ("M-26-10H22Q22 24-2 24Q-26 24-26-10Z", "white"),
            ("M-28 27H24M-10-18Q-15-24-9-30M5-18Q0-24 6-30", "none")],
    "cupcake": [("M-21 4H21L15 29H-15Z", "crust_light"), ("M-7 8L-5 27M7 8L5 27", "none"),
                ("M-24 6Q-32-6-18-10Q-16-22 0-21Q16-22 18-10Q32-6 24 6Z", "pink_light"), (circle(0, -25, 6), "tomato")],
    "cherries": [("M-14 6Q-10-16 6-27Q8-8 15 8", "none"), ("M6-27Q22-33 28-18Q14-14 6-27Z", "mint_light"),
                 (circle(-15, 15, 13), "tomato_light"), (circle(15, 17, 13), "tomato_light")],
    "egg": [("M-26-8Q-24-28-4-27Q8-32 19-22Q33-14 28 4Q31 22 12 25Q0 33-13 24Q-33 18-26-8Z", "white"),
            (circle(1, -1, 12), "honey")],
    "pot": [("M-24 2H-32M24 2H32", "none"), ("M-24-6H24V16Q24 26 14 26H-14Q-24 26-24 16Z", "steel_light"),
            (circle(0, -23, 5), "honey"), ("M-27-6Q-20-19 0-19Q20-19 27-6Z", "steel")],
    "ice cream": [("M-15 0L0 33L15 0Z", "crust_light"),
                  ("M-18-4Q-22-30 0-31Q22-30 18-4Q22 6 10 5Q5 10 0 5Q-5 10-10 5Q-22 6-18-4Z", "cream")],
    "toast": [("M-21 27V-4Q-32-10-27-20Q-22-28 0-28Q22-28 27-20Q32-10 21-4V27Z", "crust_light"),
              ("M-9-8L7-11L10 5L-6 8Z", "honey_light")],
    "doughnut": [(circle(0, 0, 28), "crust_light"), (circle(0, -1, 20), "pink_light"), (circle(0, -1, 7), "chocolate")],
    "cutlery": [("M-15-28V-12M-24-28V-10Q-24 0-15 0Q-6 0-6-10V-28", "none"), ("M-19 0H-11V26Q-15 32-19 26Z", "white"),
                ("M11-2Q3-7 4-17Q6-30 15-30Q24-30 26-17Q27-7 19-2V26Q15 32 11 26Z", "white")],
    "cheese": [("M-29 0L14-23Q28-15 29 0Z", "cream"), ("M-29 0H29V23H-29Z", "honey_light"),
               (circle(-12, 12, 4) + circle(13, 11, 5), "honey_dark")],
}


def badge(shape, color, sign):
    inner = ' transform="translate(64 64) scale(.82) translate(-64 -64)"'
    return [f'<defs><linearGradient id="a" x1="0%" y1="0%" x2="60%" y2="100%"><stop offset="0" '
            f'stop-color="{PALETTE[color + "_light"]}"/><stop offset=".6" stop-color="{PALETTE[color]}"/></linearGradient></defs>',
            fill(shape, color + "_dark", 5), fill(shape, "url(#a)", extra=inner),
            '<g transform="translate(64 62)">', *(fill(path, tone, 4) for path, tone in sign), "</g>"]


def write(path, parts):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text('<svg xmlns="http://www.w3.org/2000/svg" width="128" height="128" viewBox="0 0 128 128">\n  '
                    + "\n  ".join(parts) + "\n</svg>\n")


def main():
    signs = list(SIGNS.values())
    badges = [badge(SHAPES[(i + i // len(signs)) % len(SHAPES)], COLORS[i % len(COLORS)], signs[i % len(signs)])
              for i in range(len(SHAPES) * len(signs))]
    assert (len(FLAGS), len(badges)) == (55, 72), "CommunityEmblem counts them too"
    for number, parts in enumerate([flag(code) for code in FLAGS] + badges, 1):
        write(IMG / f"emblems/emblem_{number}.svg", parts)
    write(IMG / "community/emblems/emblem_default.svg", badge(SHAPES[0], "steel", SIGNS["cutlery"]))


if __name__ == "__main__":
    main()
