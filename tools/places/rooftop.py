"""The roof, on the evening of the great reopening."""
from .fittings import *
from .folk import guest
from .place import Place

place = Place("6")


@place.backdrop
def town(p):
    sky(p, "#2c2f6e", "#8a5cb0", 520)
    p.box(-1000, 518, 2000, 400, ("#8a5cb0", "#ffb584"), 0, 1)
    for _ in range(70):
        p.dot(random.randrange(-1000, 1000), random.randrange(480), random.choice((1.5, 2, 3)), "white", 0.8)
    for x, y in ((-250, 220), (90, 190), (-40, 300)):
        sparkle(p, x, y, scale=0.7, motion="twinkle")
    with p.at(10, 290, 0.85):
        p.glow(244, 252, 190, "#ffe9d0", 0.5)
        p.shape("M256 196C170 200 176 312 262 304Q290 298 302 276C240 296 216 226 256 196", "glow", 1)
    for color, base, lit in (("#7a5aa6", 600, False), ("#54468c", 690, True)):
        for x in range(-1000 if lit else -1058, 1000, 116):
            top = base + random.randrange(-60, 50)
            p.shape(f"M{x} 920V{top}l54 {-random.choice((0, 44, 70))}L{x + 108} {top}V920", color, 1)
            for dx, dy in ((22, 20), (64, 20), (22, 70), (64, 70)) if lit else ():
                if random.random() < 0.6:
                    p.box(x + dx, top + dy, 20, 28, "honey+", 4, 1)


@place.surface(1, icon=(0, 900, 280))
def deck(p):
    boards(p, 890, "#a06c66")
    floor_shade(p, 890)
    p.wash("M-1000 1150H1000V1600H-1000", "#2c2f6e", 0.6, upwards=True)
    p.box(-1010, 872, 2020, 24, "stone", 0)
    for x in range(-990, 1000, 55):
        if p.new or random.random() < 0.6:
            p.shape(f"M{x - 8} 872C{x - 26} 846 {x - 6} 826 {x - 8} 800h16C{x + 6} 826 {x + 26} 846 {x + 8} 872", "stone+")
    for left, width in ((-1010, 2020),) if p.new else ((-1010, 900), (60, 950)):
        p.box(left, 784, width, 22, "stone+", 4)
    p.glow(0, 1130, 560, "#ffcf8a", 0.6, 0.4) if p.new else litter(p, 900)
    for side, kind in ((-1, "cat"), (1, "hamster")):
        plant(p, side * 930, 960, "teal", scale=1.5)
        if p.new:
            p.glow(side * 600, 1030, 280, "#ffcf8a", 0.5, 0.35)
        street_lamp(p, side * 520, 990)
        bench(p, side * 740, 1060, "grape")
        if p.new:
            guest(p, side * 740, 996, kind, "honey", "sips", flip=side > 0)


@place.thing(4, -175, 935)
def pergola(p):
    p.rod("M-150 0V-390M150 0V-390" if p.new else "M-150 0V-390M150 0L132 -300", "paper", 16)
    p.rod("M-184 -390H184" if p.new else "M-184 -396L150 -296", "paper", 14)
    if not p.new:
        cobweb(p, -138, -372, scale=1.4)
        return
    for side in (-1, 1):
        with p.at(0, 0, flip=side < 0):
            p.shape("M60 -380H140V-30H108L126 -170Q70 -240 60 -380", "pink++")
    p.lumps([(x, -404 - x % 3 * 6, 28) for x in range(-170, 171, 34)], "leaf")
    for i, x in enumerate(range(-160, 161, 40)):
        p.lumps([(x, -378, 12), (x, -360, 9), (x, -346 + i % 2 * 6, 6)], "grape+" if i % 2 else "pink+")


@place.thing(6, -175, 950)
def piano(p):
    p.shadow(250)
    p.box(-100, -200, 200, 196, "blueberry-", 10)
    p.rod("M-24 -4v-8M0 -4v-8M24 -4v-8", "honey", 6)
    p.box(-108, -212, 216, 18, "blueberry")
    p.box(-112, -112, 224, 28, "paper", 4)
    p.line("".join(f"M{x} -110v24" for x in range(-96, 100, 16)), "steel", 1.5)
    p.line("".join(f"M{x} -108v9" for i, x in enumerate(range(-96, 100, 16 if p.new else 48)) if i % 7 not in (2, 6)), "outline", 7)
    p.box(-76, -68, 152, 46, "blueberry--", 8, 1)
    if not p.new:
        plank(p, 0, -156, 190, turn=-9)
        return
    p.box(-34, -180, 68, 54, "paper", 3)
    p.line("M-22 -164h44M-22 -152h44M-22 -140h28", "steel", 3)
    cat(p, 50, -212, "iron+", scale=0.7)
    with p.moving(-50, -236, "rise"):
        p.line("M-8 0v-34l28 -8v34", "glow", 5)
        p.line("M-14 0h.1M14 -8h.1", "glow", 16)


@place.thing(7, 235, 950)
def telescope(p):
    p.shadow(190)
    p.rod("M0 -160L-64 0M0 -160L64 0M0 -160V-6", "wood", 8)
    with p.at(0, -176, turn=-38 if p.new else 34):
        p.box(-104, -12, 50, 24, "honey", 4)
        p.box(-64, -21, 130, 42, "teal", 6)
        p.box(60, -28, 36, 56, "honey", 7)
        p.shine("M-48 -10h90")
    p.dot(0, -166, 12, "honey")
    if p.new:
        crate(p, -128, 4, scale=0.7)
        guest(p, -128, -50, "owl", "teal", scale=0.85)
    else:
        cobweb(p, 0, -130, turn=45)


@place.thing(2, 0, 380, icon=(60, 440, 220), show="surface")
def lights(p):
    fairy_lights(p, -1000, -60, -350, -30, 70, 9)
    fairy_lights(p, -350, -30, 360, -20, 80, 11)
    fairy_lights(p, 360, -20, 1000, -70, 70, 9)


@place.thing(5, 255, 1215)
def fire_bowl(p):
    p.shadow(210)
    p.rod("M-44 0l14 -40M44 0l-14 -40", "iron", 8)
    if p.new:
        p.glow(0, -130, 170, "#ffb860", 0.75)
    p.rod("M-50 -92L40 -108M50 -92L-36 -110", "chocolate+", 14)
    p.shape("M-86 -90H86C76 -14 -76 -14 -86 -90", "brick")
    p.box(-92, -98, 184, 16, "honey", 8)
    flame(p, 0, -102, scale=1.6, motion="flicker") if p.new else crack(p, 10, -84, scale=0.8)


@place.thing(3, -115, 1215, icon=(-190, 1110, 300))
def dinner(p):
    p.shadow(440)
    chair(p, -170, 0, "honey", "tomato", scale=1.1)
    chair(p, 170, 0, "honey", "tomato", flip=True, scale=1.1) if p.new else crate(p, 160, 0)
    if p.new:
        guest(p, -164, -78, "rabbit", "tomato", "sits", "bow")
        guest(p, 164, -78, "bear", "night", "sips", flip=True)
    table(p, 0, 8, "paper", "honey", scale=1.4, turn=0 if p.new else -6)
    if p.new:
        lantern(p, 0, -134, "tomato")
        cake(p, -56, -120, scale=0.6)
        cup(p, 60, -122, "teal", scale=0.85)


@place.thing(8, -10, 330, icon=(-20, 270, 380), show="surface")
def fireworks(p):
    if not p.new:
        for x, y, size in ((-110, -30, 1.2), (120, 10, 1)):
            with p.unfaded():
                cloud(p, x, y, "#6d68a6", scale=size)
        return
    for x, y, size, color in ((-110, -70, 1, "pink"), (100, -90, 0.75, "honey"), (10, 10, 0.55, "mint+")):
        with p.at(x, y, size):
            p.glow(0, 0, 140, color, 0.55)
            for i in range(14):
                with p.at(0, 0, turn=i * 360 / 14):
                    p.shape("M0 -24L-4.5 -72Q0 -82 4.5 -72", color + "+", 1)
                    p.dot(0, -94, 4, "white", 1)
                    p.dot(12, -52, 2.5, "white", 1)
        star(p, x, y, "white", 1, scale=0.7, motion="twinkle")
