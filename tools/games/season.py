"""The café pass: what wide screens show of its counter, and the picture of the moves that fill it."""
from places import cooks, props
from .figures import *


@picture("passes/corner_left", 680, 250)
def corner_left(p):
    """Its lower edge is the counter. Tablets show its right end as far as the teapot."""
    for x, color in ((-68, "tomato"), (-24, "honey"), (20, "grape")):
        props.jar(p, x, -6, color, scale=0.9)
    props.shelf(p, -24, -6, 150)
    cooks.cook(p, -190, 130, "bear", "blueberry", "happy", scale=0.9)
    cooks.cook(p, 136, 130, "rabbit", "pink", scale=0.84)
    props.cake(p, -4, 122, scale=0.9)
    props.teapot(p, 270, 122, "mint", scale=0.85)


@picture("passes/corner_right", 680, 250)
def corner_right(p):
    for x, color in ((-168, "blueberry"), (-104, "tomato")):
        props.plate(p, x, -6, color, scale=0.9)
    props.shelf(p, -136, -6, 160)
    props.croissant(p, -146, 122)
    props.cup(p, -62, 122, "honey", scale=1.1)
    cooks.cook(p, 60, 130, "fox", "tomato", "happy", scale=0.88)
    props.plant(p, 220, 122, scale=1.1)


@picture("passes/moves", 140, 130)
def moves(p):
    p.box(-64, 22, 128, 34, "chocolate", 17)
    p.box(-60, 26, 88, 26, "mint", 13, 1)
    for x, color in ((-36, "tomato"), (36, "blueberry")):
        p.box(x - 22, -42, 44, 44, color, 12)
        p.shine(f"M{x - 12} -22v-9h9", 4)
    p.rod("M-14 -20H14M-8 -28l-8 8l8 8M8 -28l8 8l-8 8", "white", 3)
