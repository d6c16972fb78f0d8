"""Behind the café's door: where the cook works."""
from .fittings import *
from .folk import guest
from .place import Place

place = Place("2")


@prop
def bread_oven(p):
    p.shadow(400)
    p.shape("M-170 -150C-170 -420 170 -420 170 -150", "brick")
    p.line("M-120 -270h44M-40 -316h50M70 -280h44M-150 -200h40M112 -206h40", "brick+", 14)
    p.shape("M-96 -150C-96 -306 96 -306 96 -150", "cream")
    p.shape("M-74 -150C-74 -276 74 -276 74 -150", "dark")
    if p.new:
        p.glow(0, -176, 90, "honey_dark", 0.9, 0.7)
        flame(p, 0, -156, scale=1.1)
    p.box(-176, -140, 352, 140, "stone")
    p.box(-110, -104, 220, 92, "dark", 14)
    for x, y in ((-72, -34), (-24, -34), (24, -34), (72, -34), (-48, -72), (0, -72), (48, -72)):
        p.dot(x, y, 21, "wood+")
        p.dot(x, y, 9, "wood", 1)
    p.box(-190, -158, 380, 24, "paper", 8)


@place.backdrop
def room(p):
    p.box(-1000, 0, 2000, 1600, "cream", 0, 1)


@place.surface(6, icon=(-20, 720, 280))
def walls(p):
    p.box(-1000, 0, 2000, 930, ("#ffd992", "#ffeec6"), 0, 1)
    for x in range(-980, 1000, 90):
        p.box(x, 0, 40, 620, "white", 0, 0.25)
    p.box(-1000, 620, 2000, 310, "mint++", 0, 1)
    p.line("".join(f"M{x} 620V930" for x in range(-992, 1000, 62)) + "".join(f"M-1000 {y}H1000" for y in range(682, 930, 62)), "white", 4)
    for x in range(-961, 1000, 124):
        p.shape(f"M{x} 637l14 14l-14 14l-14 -14", "teal", 1)
    room_shade(p, 930)
    p.box(-1010, 606, 2020, 18, "wood", 0)
    for x in range(-900, 1000, 200):
        p.box(x - 24, -10, 48, 136, "wood--", 0)
    p.box(-1010, 120, 2020, 46, "wood-", 0)
    for y, ware in ((370, jar), (500, plate)):
        shelf(p, -740, y, 380)
        for i, color in enumerate(BRIGHT):
            ware(p, -880 + 70 * i, y - 2, color, scale=1.1)
    p.rod("M560 400H920", "iron", 7)
    for i, color in enumerate(("brick", "steel", "honey", "brick")):
        pan(p, 600 + 94 * i, 400, color, scale=1.25 - i * 0.1)
    for x in (-520, 520):
        pendant(p, x, 166, "teal", 110)
    clock(p, 12, 220, scale=0.85)
    if not p.new:
        for x, y in ((-120, 250), (330, 560), (-560, 300), (520, 250)):
            stain(p, x, y, scale=1.6)
            crack(p, x + 60, y + 10)
        bare_bricks(p, -90, 680)
        bare_bricks(p, 130, 560, scale=0.8)
        cobweb(p, -360, 168, scale=1.6)


@place.surface(7, icon=(-400, 1040, 300))
def floor(p):
    checkers(p, 920, "cream", "brick+")
    floor_shade(p, 920)
    p.box(-1010, 904, 2020, 20, "wood", 0)
    p.shadow(520, -720, 965)
    cupboard(p, -720, 965, 480, 180, "blueberry+")
    plant(p, -890, 772)
    teapot(p, -570, 772, "honey")
    bread_oven(p, 740, 975)
    sack(p, -440, 990)
    barrel(p, 460, 990)
    if p.new:
        for x in (-770, -680):
            loaf(p, x, 772)
        p.oval(0, 1228, 340, 74, "teal")
        p.oval(0, 1226, 310, 60, "cream", 1)
        p.oval(0, 1226, 292, 53, "teal+", 1)
    else:
        litter(p, 940)
        mouse(p, -290, 1130)


@place.thing(8, 12, 560, icon=(12, 424, 330))
def garden_window(p):
    window(p, 0, 0, 230, 270)
    if not p.new:
        plank(p, 0, -170, 260, turn=-12)
        plank(p, 0, -90, 260, turn=9)
        return
    p.shape("M-102 -13V-60Q-50 -96 -6 -62V-13M6 -13V-56Q56 -84 102 -50V-13", "grass", 1)
    p.glow(58, -200, 46, "white", 1)
    p.dot(58, -200, 20, "glow", 1)
    p.wash("M-100 12H104L190 330H-110", "#fffbe0", 0.6)
    for side in (-1, 1):
        with p.at(0, 0, flip=side < 0):
            p.shape("M30 -284H132V-30Q112 -18 92 -30L110 -120Q40 -170 30 -284", "tomato")
            p.line("M70 -256h.1M108 -236h.1M84 -200h.1M116 -170h.1M114 -62h.1", "white", 11)
            p.box(102, -128, 34, 14, "honey")
    p.rod("M-142 -286H142", "wood", 8)
    plant(p, -46, -4, "blueberry", scale=0.6)
    cat(p, 40, -4, "steel", scale=0.75)


@place.thing(2, 258, 540)
def shelves(p):
    shelf(p, 0, -230, 190, turn=0 if p.new else 12)
    shelf(p, 0, -120, 190)
    if not p.new:
        jar(p, -30, -138, turn=80)
        cobweb(p, 92, -100, turn=90)
        return
    for i, color in enumerate(("tomato", "honey", "grape", "leaf")):
        jar(p, -66 + 44 * i, -232, color, scale=0.95)
    plate(p, -58, -122)
    plate(p, 0, -122, "tomato")
    cup(p, 58, -122, "mint")
    for x, length in ((-40, 0.6), (0, 0.72), (40, 0.6)):
        spoon(p, x, -62, "crust", turn=180, scale=length)


@place.thing(1, -246, 975, icon=(-246, 820, 350))
def stove(p):
    p.shadow(250)
    p.box(-38, -810, 76, 300, "brick" if p.new else "iron", 2)
    p.shape("M-48 -540H48L112 -430H-112", "brick" if p.new else "iron")
    p.box(-120, -436, 240, 26, "crust+", 8)
    p.shine("M-44 -518l-38 66")
    for y in (-700, -556):
        p.box(-44, y, 88, 16, "crust+", 5)
    p.line("".join(f"M{x} -423h.1" for x in range(-96, 100, 32)), "crust-", 6)
    if p.new:
        heart(p, 0, -478, "cream", 1, scale=1.2)
        p.wash("M-100 -408H100L124 -230H-124", "#fffbe0", 0.65)
    p.box(-112, -200, 224, 196, "tomato", 16)
    p.box(-120, -216, 240, 26, "iron", 8)
    for x in (-72, -24, 24, 72):
        p.dot(x, -166, 10, "honey")
    p.box(-84, -136, 168, 108, "cream", 16)
    p.box(-70, -112, 140, 72, "dark", 12)
    if p.new:
        flame(p, 0, -43, motion="flicker")
        p.rod("M-96 -268h-8M-4 -268h8", "iron", 8)
        p.box(-94, -284, 88, 68, "blueberry", 14)
        p.shape("M-98 -284Q-50 -316 -2 -284", "blueberry+")
        p.dot(-50, -306, 7, "honey")
        p.shine("M-80 -268v32")
        steam(p, -50, -322, motion="rise")
        teapot(p, 56, -216, "honey", scale=0.9)
    else:
        cobweb(p, -68, -110)
        crack(p, 84, -186)
        stain(p, 0, -470, scale=0.9)
        p.shape("M-60 -218l10 -46l76 14l-6 32", "iron")


@place.thing(3, 10, 965)
def sink(p):
    p.shadow(250)
    p.rod("M34 -190V-262C34 -306 -22 -306 -22 -262" if p.new else "M34 -190V-250L-4 -282", "honey", 12)
    cupboard(p, 0, 0, 220, 176, "blueberry+")
    p.box(-78, -196, 156, 62, "paper", 14)
    if p.new:
        p.line("M-22 -252V-206", "water+", 8)
        p.lumps([(-54, -204, 14), (-28, -208, 17), (0, -202, 11)], "white")
        plate(p, 84, -192, "pink", scale=0.8)
        with p.moving(-56, -236, "rise"):
            p.dot(0, 0, 10, "water++")
            p.dot(-16, -22, 6, "water++")
    else:
        for i in range(4):
            p.box(-70 + i % 2 * 9, -210 - i * 13, 70, 13, "paper")
        crack(p, 20, -194, scale=0.9)
        p.oval(-20, 14, 80, 14, "water", 0.9)


@place.thing(4, 252, 980)
def fridge(p):
    p.shadow(230)
    p.box(-100, -390, 200, 386, "mint", 40)
    p.line("M-100 -256H100")
    p.box(-82, -340, 15, 62, "paper", 7)
    p.box(-82, -232, 15, 92, "paper", 7)
    p.shine("M-70 -366q10 -8 30 -8h50", 7)
    if p.new:
        star(p, 46, -314)
        p.box(-56, -236, 136, 212, ("white", "sky+"), 14)
        for y in (-164, -96):
            p.line(f"M-52 {y}H76", "steel", 5)
        drink(p, -34, -168, "white", scale=0.9)
        drink(p, -6, -168, "honey", scale=0.9)
        jar(p, 26, -167, "tomato", scale=0.8)
        jar(p, 56, -167, "leaf", scale=0.8)
        cake(p, -14, -99, "pink", scale=0.72)
        cupcake(p, 48, -99, "grape", scale=0.9)
        for i, color in enumerate(("leaf", "tomato", "honey", "leaf", "tomato")):
            p.dot(-38 + 25 * i, -42, 14, color)
        p.shine("M-40 -206l22 -20M-34 -184l44 -40", 6)
    else:
        stain(p, 20, -90)
        stain(p, 30, -320, scale=0.7)
        plank(p, 0, -250, 220, turn=-24)


@place.thing(5, 0, 1235, icon=(-106, 1020, 250))
def coffee_table(p):
    p.shadow(520)
    if p.new:
        guest(p, 158, -112, "bear", "tomato", "waves", "cook", scale=1.15, flip=True)
        p.box(108, -116, 100, 72, "wood--", 4)
    for x in (-214, 190):
        p.box(x, -110, 24, 110, "wood-")
    p.box(-200, -44, 400, 14, "wood-")
    p.box(-244, -128, 488, 30, "wood+", 10)
    with p.at(-116, -128):
        p.box(-72, -122, 144, 122, "iron", 8)
        p.box(-84, -160, 168, 70, "tomato", 20)
        p.box(-84, -16, 168, 16, "steel")
        p.box(-20, -92, 40, 18, "steel", 4)
        p.rod("M20 -82h44", "chocolate", 7)
        p.dot(-42, -126, 16, "paper")
        p.line("M-42 -126l7 -8", "tomato", 3)
        if p.new:
            p.dot(14, -126, 8, "mint")
            p.dot(46, -126, 8, "honey")
            p.line("M0 -72v26", "crust", 5)
            cup(p, 0, -16, "paper")
            steam(p, 0, -168, motion="rise")
        else:
            p.rod("M50 -160q-10 -20 10 -24q20 -6 8 -22", "steel", 2)
            cobweb(p, -68, -88)
    if p.new:
        cake(p, 34, -128, "pink")
        p.shape("M112 -162H204Q200 -128 176 -128H140Q116 -128 112 -162", "blueberry+")
        for i, color in enumerate(("tomato", "honey", "leaf", "tomato", "honey")):
            p.dot(-140 + 26 * i, -60, 15, color)
        loaf(p, 40, -44, 44)
    else:
        crate(p, 110, -128, turn=-4)
        cup(p, 10, -146, turn=100)
