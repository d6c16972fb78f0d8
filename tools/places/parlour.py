"""The cake parlour upstairs."""
from .fittings import *
from .folk import guest
from .place import Place

place = Place("4")


@place.backdrop
def room(p):
    p.box(-1000, 0, 2000, 1600, "cream", 0, 1)


@place.surface(2, icon=(0, 340, 280), tool=wallpaper_roll)
def wallpaper(p):
    p.box(-1000, 0, 2000, 900, ("pink+", "pink++"), 0, 1)
    for row, y in enumerate(range(60, 680, 90)):
        for x in range(-960 + row % 2 * 60, 1000, 120):
            heart(p, x, y, "white", 0.4, scale=0.7)
    p.box(-1010, 700, 2020, 200, "paper", 0)
    for x in range(-990, 1000, 142):
        p.box(x, 738, 116, 124, ("cream_shade", "cream"), 10)
    room_shade(p, 900)
    p.box(-1010, 690, 2020, 22, "honey+", 0)
    p.shape("M-1010 0V140" + "q50 60 101 0" * 20 + "V0", "mint+")
    p.line("".join(f"M{x} 146h.1" for x in range(-960, 1000, 101)), "white", 14)
    for side in (-1, 1):
        window(p, side * 740, 630, 240, 340)
        sconce(p, side * 500, 470)
        if p.new:
            curtains(p, side * 740, 276, 670, 150, "grape+")
    if p.new:
        bunting(p, -122, 520, 140, 520, 34, 6)
    if not p.new:
        for x, y in ((-130, 520), (120, 250), (330, 600), (-480, 300)):
            p.shape(f"M{x} {y}h70l-8 110l-26 -30l-20 16", "sand", 1)
            p.shape(f"M{x} {y}h70l-44 44", "paper")
        cobweb(p, 360, 170, turn=90, scale=1.6)


@place.surface(4, icon=(290, 1190, 340))
def parquet(p):
    boards(p, 900, "wood")
    floor_shade(p, 900)
    for side, kinds in ((-1, ("bear", "owl")), (1, ("hamster", "cat"))):
        p.shadow(120, side * 470, 950)
        plant(p, side * 470, 950, "teal", scale=1.6)
        with p.at(side * 760, 1100):
            p.shadow(340)
            for seat, kind, shirt in zip((-1, 1), kinds, ("teal", "tomato")):
                chair(p, seat * 118, 0, "paper", "pink", flip=seat > 0)
                if p.new:
                    guest(p, seat * 112, -70, kind, shirt, "sips" if seat == side else "sits", flip=seat > 0)
            table(p, 0, 6, "paper", "pink")
            vase(p, 0, -88)
    if not p.new:
        litter(p, 920)
        return
    p.oval(0, 1200, 430, 150, "teal")
    p.oval(0, 1200, 392, 128, "cream", 1)
    p.oval(0, 1200, 376, 119, "teal+", 1)
    for i in range(16):
        flower(p, 320 * math.cos(i * 0.393), 1200 + 94 * math.sin(i * 0.393), "white", scale=0.5)


@place.thing(3, -240, 620)
def cake_shelves(p):
    p.shape("M-108 0V-270C-108 -390 108 -390 108 -270V0", "paper")
    p.shape("M-90 -14V-268C-90 -366 90 -366 90 -268V-14", "mint+" if p.new else "dark")
    for y in (-226, -122, -18):
        with p.at(0, y, turn=0 if p.new or y != -122 else -13):
            p.box(-96, 0, 192, 13, "paper")
    if not p.new:
        cobweb(p, -88, -210)
        mouse(p, 30, -20)
        return
    cake(p, 0, -228, "grape+")
    for x, color in ((-56, "pink"), (0, "honey"), (56, "blueberry")):
        cupcake(p, x, -124, color)
        jar(p, x, -20, color, scale=1.1)


@place.thing(6, 240, 600)
def portrait(p):
    with p.at(0, -170, turn=0 if p.new else 14):
        p.lumps([(92 * math.cos(i * 0.393), 122 * math.sin(i * 0.393), 20) for i in range(16)], "honey")
        p.oval(0, 0, 88, 118, "honey-", 1)
        p.oval(0, 0, 76, 106, ("sky", "sky++"))
        if p.new:
            p.shape("M-50 78Q0 30 50 78Q0 128 -50 78", "paper")
            p.lumps([(-46, 16, 18), (46, 16, 18), (0, 4, 40)], "brick")
            p.oval(0, 20, 37, 34, "peach")
            p.lumps([(-28, -52, 20), (0, -64, 24), (28, -52, 20)], "white")
            p.box(-35, -42, 70, 22, "mint")
            p.line("M-22 14q6 -8 12 0M10 14q6 -8 12 0M-12 32q12 12 24 0", "outline", 3.5)
            p.line("M-26 24h.1M26 24h.1", "pink", 12, 0.7)
            sparkle(p, 74, -96, motion="twinkle")
        else:
            p.shape("M-30 -50l34 20l30 -16l-12 46l20 40l-44 -14l-34 22l12 -48", "dark")


@place.thing(5, 0, 170, icon=(0, 330, 270))
def chandelier(p):
    with p.at(0, 0, turn=0 if p.new else 9):
        if p.new:
            p.glow(0, 170, 210, "#fff8d0", 0.85)
        p.rod("M0 -160V200", "honey", 5)
        for reach in (-104, 104, -52, 52):
            p.rod(f"M0 200C{reach * 0.4} 250 {reach} 240 {reach} 186", "honey", 6)
            if p.new:
                p.glow(reach, 128, 40, "white", 0.9)
                p.box(reach - 7, 142, 14, 38, "paper", 3)
                flame(p, reach, 140, scale=0.4)
                p.shape(f"M{reach * 0.7} 236l8 18l-8 14l-8 -14", "sky+")
            p.box(reach - 17, 178, 34, 11, "honey")
        p.oval(0, 204, 19, 28, "honey")
        sparkle(p, 70, 256, motion="twinkle") if p.new else cobweb(p, 4, 120, scale=1.3)


@place.thing(1, -90, 975, icon=(-70, 820, 350))
def counter(p):
    p.shadow(520)
    if p.new:
        guest(p, 96, -104, "fox", "teal", "waves", "cook", scale=1.2, flip=True)
    p.shape("M-236 -110V-190Q-236 -250 -176 -250H30V-110", ("sky++", "white") if p.new else "steel")
    if p.new:
        cake(p, -176, -118, "chocolate+")
        cake(p, -78, -118)
        cupcake(p, -2, -118, "mint")
        p.shine("M-212 -196q4 -32 38 -34M-24 -200l26 -30", 6)
    else:
        p.shape("M-150 -248l30 50l34 -20l16 56l30 -50l40 -36", "dark", 1)
    p.box(-246, -116, 492, 116, "mint", 8)
    for x in range(-216, 230, 54):
        p.box(x, -100, 24, 92, "paper", 4, 0.8)
    p.box(-256, -126, 512, 24, "paper", 10)
    with p.at(200, -126, 0.8):
        p.box(-27, -106, 54, 34, "paper")
        p.shape("M-53 0L-41 -74H41L53 0", "honey")
        p.line("M-23 -52h.1M0 -52h.1M23 -52h.1M-27 -28h.1M0 -28h.1M27 -28h.1", "chocolate", 11)
    if not p.new:
        plank(p, -60, -56, 200, turn=8)


@place.thing(7, -195, 1205)
def sofa(p):
    p.shadow(320)
    p.rod("M-110 0v-24M110 0v-24", "honey", 10)
    p.shape("M-124 -70V-140C-124 -200 -50 -170 -40 -182Q0 -206 40 -182C50 -170 124 -200 124 -140V-70", "grape")
    p.line("M-70 -140h.1M0 -152h.1M70 -140h.1M-36 -114h.1M36 -114h.1", "grape--", 8)
    p.box(-124, -84, 248, 62, "grape+", 18)
    for x in (-152, 108):
        p.box(x, -116, 44, 96, "grape", 22)
    if p.new:
        heart(p, -66, -104, "pink", scale=1.9, turn=-14)
        guest(p, 30, -76, "rabbit", "honey", "sips", scale=0.92)
    else:
        p.rod("M30 -84l-14 -8l26 -8l-24 -10l22 -8", "steel", 2)
        p.box(-84, -150, 46, 40, "sand", 2)
        stain(p, -20, -52, scale=0.7)


@place.thing(8, 225, 1230)
def great_cake(p):
    p.shadow(240)
    table(p, 0, 0, "paper", "pink", scale=1.3)
    if not p.new:
        crate(p, -10, -124)
        crate(p, 10, -200, scale=0.7, turn=8)
        return
    for y, size, color in ((-122, 1.85, "pink"), (-226, 1.35, "mint+"), (-302, 0.9, "honey+")):
        cake(p, 0, y, color, scale=size)
    star(p, 0, -392, scale=1.3)
    sparkle(p, 70, -330, motion="twinkle")
