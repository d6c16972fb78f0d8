"""The café's summer kiosk, on a pier."""
from .fittings import *
from .folk import guest
from .place import Place

place = Place("5")


@prop
def palm(p):
    p.shape("M-20 0Q-24 -200 36 -370L58 -362Q14 -200 22 0", "wood")
    p.line("M-16 -70l30 6M-12 -150l28 8M2 -230l26 8M20 -304l22 8", "wood--", 3)
    for turn in (-48, -14, 28) if p.new else (52,):
        for flip in (False, True):
            with p.at(46, -366, 1 if p.new else 0.8, -turn if flip else turn, flip):
                p.shape("M0 0C30 -52 118 -50 150 22L122 4L116 20L96 -4L86 14L68 -8L56 10L42 -6", "leaf" if turn < 20 else "leaf-")
                p.line("M8 -4Q70 -46 136 6", "leaf+", 3)
    for x in (34, 60) if p.new else ():
        p.dot(x, -354, 16, "chocolate+")


@prop
def beach_hut(p, color):
    p.shadow(220)
    p.shape("M-90 0V-190L0 -256L90 -190V0", "paper")
    for x in (-72, -12, 48):
        p.shape(f"M{x} -2V{abs(x) * 0.73 - 254}L{x + 24} {abs(x + 24) * 0.73 - 254}V-2", color, 1)
    p.rod("M-104 -182L0 -260L104 -182", color, 13)
    p.box(-38, -150, 76, 150, "blueberry+", 8)
    p.dot(0, -108, 18, ("sky+", "sky") if p.new else "dark")


@place.backdrop
def sea(p):
    sky(p, "#58b8f5", "#fff3d2", 520)
    sun(p, 20, 260)
    for x, y, size in ((-230, 220, 0.8), (-700, 300, 1.3), (620, 240, 1.2)):
        cumulus(p, x, y, scale=size)
    p.box(-1000, 500, 2000, 1100, ("#2fa3e0", "#7fe8dc"), 0, 1)
    p.wash("M-1000 500H1000V580H-1000", "white", 0.5)
    p.shape("M-1000 502Q-820 390 -640 470Q-560 450 -480 502M620 502Q740 440 860 476Q940 450 1000 470V502", ("mint+", "#8fd0cf"), 1)
    for row in range(9):
        reach = 30 + row * 9 + row % 2 * 22
        p.line(f"M{20 - reach} {514 + row * 19}h{reach * 1.1}m18 0h{reach * 0.6}", "#fffbe0", 5, 0.8 - row * 0.07)
    for x in (-720, 560):
        p.shape(f"M{x} 560v-52l30 52M{x - 5} 560v-38l-20 38", "white", 1)
        p.shape(f"M{x - 28} 564h62l-12 12h-40", "tomato+", 1)
    for _ in range(46):
        p.line(f"M{random.randrange(-1000, 960)} {random.randrange(520, 860)}q14 10 28 0q14 10 28 0", "white", 4, 0.55)
    p.line("M130 200q16 -18 30 0q14 -18 30 0M-110 340q12 -14 22 0q10 -14 22 0", "white", 5)


@place.thing(8, 262, 600, 0.88)
def lighthouse(p):
    p.oval(0, 18, 112, 17, "white", 0.6)
    p.shape("M-92 16L-80 -20L-52 -34L-20 -46L44 -42L76 -22L94 16Q0 32 -92 16", "stone-")
    p.line("M-52 -30l10 26l-12 18M40 -18l14 14l-4 22", "stone---", 3)
    p.shape("M-50 -30L-30 -250H30L50 -30", "paper")
    p.shape("M-45 -80L-41 -126H41L45 -80M-37 -170L-33 -214H33L37 -170", "tomato", 1)
    p.shape("M26 -32L16 -250H30L49 -32", "night", 0.15)
    p.box(-11, -68, 22, 38, "blueberry", 11)
    p.box(-25, -300, 50, 48, ("glow", "honey") if p.new else "dark", 4)
    p.box(-44, -258, 88, 14, "iron")
    with p.at(0, -300, turn=0 if p.new else 22):
        p.shape("M-36 0L0 -40L36 0", "tomato")
    if not p.new:
        crack(p, 4, -200)
        return
    with p.moving(0, -278, "twinkle"):
        for turn in (-90, 90):
            with p.at(0, 0, turn=turn):
                p.wash("M-8 26H8L44 190H-44", "#fffbd0", 0.95)


@place.thing(6, 116, 750)
def boat(p):
    with p.moving(0, 10, "bob", turn=0 if p.new else 16, scale=0.85):
        p.rod("M0 -40V-220" if p.new else "M0 -40V-150l24 -20", "wood", 5)
        if p.new:
            p.shape("M10 -214Q84 -150 92 -62H10", "paper")
            p.shape("M-10 -190Q-60 -130 -78 -62H-10", "honey")
            heart(p, 42, -108)
        p.shape("M-100 -48H104Q84 0 50 0H-56Q-90 0 -100 -48", "tomato")
        p.line("M-86 -32H88", "paper", 6)
    with p.moving(0, 0, None), p.unfaded():  # the sea, before the hull
        p.shape("M-100 -6q24 14 50 0q24 14 50 0q24 14 50 0q24 14 50 0V26H-100", ("#41b2de", "#43b4df"), 1)
        p.line("M-100 -6q24 14 50 0q24 14 50 0q24 14 50 0q24 14 50 0", "white", 6, 0.8)


@place.surface(2, icon=(110, 860, 240))
def pier(p):
    p.rod("M-1000 " + "792" + "".join(f"Q{x + 70} 840 {x + 140} 792" for x in range(-1000, 1000 if p.new else -300, 140)), "sand+", 5)
    for x in range(-1000, 1001, 140):
        with p.at(x, 880, turn=0 if p.new else random.randint(-14, 14)):
            p.box(-13, -104, 26, 110, "paper", 9)
    boards(p, 870, "crust+")
    floor_shade(p, 870)
    p.box(-1010, 860, 2020, 18, "wood", 0)
    for x, color in ((-860, "tomato"), (-640, "honey"), (860, "mint")):
        beach_hut(p, x, 1000, color)
    barrel(p, 520, 960)
    crate(p, 630, 975, "blueberry+")
    if p.new:
        guest(p, 630, 900, "bear", "paper", "sits", "straw")
        p.rod("M660 880L740 700", "wood", 3)
        p.line("M740 700V770", "white", 2)
        p.dot(740, 774, 7, "tomato")
        p.dot(120, 826, 34, "tomato")
        p.line("M120 796v60M90 826h60", "paper", 13)
        p.dot(120, 826, 16, "water")
        star(p, 250, 1290, "tomato+", turn=20, scale=1.2)
        bird(p, 260, 776, "white", flip=True, scale=1.2, motion="hop")
    else:
        litter(p, 890)
        for x, y in ((-30, 1010), (-290, 1290), (-620, 1100)):
            p.shape(f"M{x} {y}h130l-16 14l22 14l-12 18h-130l18 -20l-14 -12", "dark")


@place.thing(4, -350, 900, icon=(-288, 400, 330))
def palms(p):
    palm(p, 0, 0, scale=1.35)
    p.shadow(120)
    p.shape("M-52 -70H52L40 0H-40", "blueberry")
    p.box(-58, -80, 116, 18, "blueberry+")


@place.thing(1, -150, 950, icon=(-150, 740, 400))
def kiosk(p):
    p.shadow(370)
    p.box(-150, -330, 300, 330, "teal", 6)
    p.box(-126, -290, 252, 160, ("honey", "glow") if p.new else "dark", 6)
    if p.new:
        guest(p, 6, -104, "fox", "tomato", "waves")
    for x in range(-150, 150, 50):
        p.box(x, -120, 50, 120, "paper" if x % 100 else "teal", 2)
    p.box(-168, -134, 336, 22, "wood+", 9)
    if p.new:
        for x, color in ((-104, "honey"), (-68, "pink"), (100, "mint")):
            drink(p, x, -134, color)
    else:
        plank(p, 0, -200, 280, turn=-12)
        cobweb(p, 124, -132, turn=180)
    awning(p, 0, -280, 370, "blueberry", 9, turn=0 if p.new else -4)
    with p.at(0, -364, turn=0 if p.new else 68):
        p.shape("M-30 -62L0 4L30 -62", "crust")
        p.lumps([(-18, -74, 21), (18, -74, 21)], "mint+")
        p.dot(0, -102, 24, "pink+")
        p.dot(0, -130, 8, "tomato")


@place.thing(7, 0, 420, icon=(20, 450, 240), show="surface")
def flags(p):
    bunting(p, -310, -20, 236, -36, 50, 11)


@place.thing(3, 235, 1050)
def ice_cart(p):
    p.shadow(250)
    parasol(p, 40, -100, "pink", 230, scale=0.85)
    for i, color in enumerate(("pink+", "chocolate+", "mint+")) if p.new else ():
        p.dot(-68 + 40 * i, -140, 21, color)
    with p.at(0, 0, turn=0 if p.new else 7):
        p.box(-100, -134, 200, 100, "paper", 16)
        p.box(-108, -142, 216, 20, "pink", 9)
        heart(p, 0, -84, "pink", scale=1.3)
    for x in (-62, 62) if p.new else (-62,):
        p.dot(x, -28, 29, "honey")
        p.line(f"M{x - 26} -28h52M{x} -54v52", "outline", 3)


@place.thing(5, -150, 1205, icon=(-80, 1110, 270))
def deckchairs(p):
    p.shadow(400)
    for x, color in ((-120, "tomato"), (120, "honey")):
        with p.at(x, 0, turn=0 if p.new else x / 12):
            p.rod("M-58 0L-46 -176H46L58 0M-56 -44H56", "wood+", 8)
            for i in range(5 if p.new else 2):
                p.shape(f"M{-42 + i * 17} -178h17l{i - 1.5} 104l{i - 1.5} 30h-21l{2.5 - i} -30", "paper" if i % 2 else color)
    crate(p, 0, 0, "blueberry+", scale=0.8)
    if p.new:
        guest(p, 116, -48, "rabbit", "teal", "sits", scale=0.92, flip=True)
        drink(p, -16, -62, "tomato+")
        drink(p, 18, -62, "mint")
        p.dot(250, -28, 32, "paper")
        p.shape("M250 -60Q222 -28 250 4Q278 -28 250 -60", "tomato")
