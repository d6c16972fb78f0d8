"""The garden behind the house, where the café's vegetables and honey come from."""
from .fittings import *
from .folk import guest
from .place import Place

place = Place("3")


@prop
def shed(p):
    p.shadow(330)
    p.shape("M-130 0V-170L0 -256L130 -170V0", "tomato-")
    p.line("".join(f"M{x} -4V{abs(x) * 0.66 - 250}" for x in range(-104, 110, 26)), "tomato---", 2.5)
    p.rod("M-152 -160L0 -262L152 -160", "paper", 16)
    p.box(-96, -136, 92, 136, "cream", 4)
    p.line("M-88 -126L-12 -10M-12 -126L-88 -10", "sand-", 6)
    window(p, 62, -66, 66, 70)


@prop
def scarecrow(p):
    p.shadow(110)
    p.rod("M0 0V-150M-76 -138H76", "wood", 8)
    p.shape("M-62 -154H62V-122H28L34 -66H-34L-28 -122H-62", "blueberry")
    p.box(4, -104, 20, 20, "honey", 2)
    p.dot(0, -182, 30, "cream_shade")
    p.line("M-11 -184h.1M11 -184h.1", "outline", 6)
    p.line("M-11 -171q11 9 22 0", "outline", 2.5)
    p.shape("M-50 -198L-24 -208Q0 -256 24 -208L50 -198Q0 -190 -50 -198", "honey")
    bird(p, 62, -154, "iron", scale=0.8)


@prop
def pumpkin(p):
    p.shadow(90)
    p.rod("M0 -52q0 -14 10 -16", "leaf-", 5)
    for x, rx in ((-20, 22), (20, 22), (0, 19)):
        p.oval(x, -27, rx, 28, "#f79433")


@place.backdrop
def hills(p):
    sky(p, "#5fbcf6", "#f4fce9", 620)
    sun(p, 180, 220)
    for x, y, size in ((-130, 230, 0.85), (400, 310, 0.7), (-720, 270, 1.1), (760, 270, 1.1)):
        cumulus(p, x, y, scale=size)
    p.shape("M-1000 440Q-640 290 -260 400Q120 300 480 390Q760 310 1000 400V700H-1000", ("#a5dcc8", "#d8f3d8"), 1)
    p.shape("M34 420l12 -78l18 -24l18 24l12 78", ("paper", "peach"), 1)
    p.shape("M42 344l22 -32l22 32M57 420v-20q7 -12 14 0v20", "brick+", 1)
    for turn in range(30, 390, 90):
        with p.at(64, 342, turn=turn):
            p.shape("M0 -14V-70h19v56", "white", 0.9)
            p.line("M0 0V-70M0 -32h19M0 -50h19", "brick+", 3)
    p.shape("M-1000 480Q-500 380 -40 440Q200 390 480 440Q760 420 1000 480V700H-1000", ("#b4e48c", "grass"), 1)
    for x in (-760, -690, -470, -20, 130, 410, 450, 700):
        p.oval(x, 446, 15, 22, ("#8fd08a", "#6fbb7c"), 1)
    for x, color, size in ((-900, "leaf", 1.1), (-620, "mint", 0.95), (580, "leaf", 0.95), (880, "pink+", 1.1)):
        leafy_tree(p, x, 600, color, scale=size)


@place.surface(6, icon=(-220, 930, 230), tool=pulled_weeds)
def lawn(p):
    p.box(-1000, 590, 2000, 1010, ("grass", "leaf"), 0, 1)
    p.wash("M-1000 590H1000V720H-1000", "mint_dark", 0.45)
    for _ in range(26):
        x, y, reach = random.randrange(-980, 980), random.randrange(720, 1560), random.randrange(70, 150)
        p.oval(x, y, reach, reach / 5, random.choice(("grass+", "leaf-")), 0.22)
    path = "M-170 590C-190 720 -30 760 -50 920C-70 1100 -170 1300 -190 1600H230C150 1300 70 1100 84 920C96 740 -70 700 -70 590"
    p.line(path, "leaf-", 12, 0.5)
    p.shape(path, ("sand", "sand+"), 1)
    for i, (x, y) in enumerate(((-112, 650), (-76, 716), (-14, 786), (16, 870), (12, 966), (4, 1070), (4, 1184), (10, 1310), (16, 1450))):
        if p.new or i % 3 == 0:
            p.oval(x, y, 30 + i * 5, 14 + i * 2.6, "stone+")
    for _ in range(120):
        x, y = random.randrange(-980, 980), random.randrange(660, 1560)
        if p.new and abs(x) > 130:
            p.line(f"M{x - 8} {y}l-4 -12M{x} {y}v-17M{x + 8} {y}l4 -12", "leaf-", 3.5)
            if random.random() < 0.45:
                flower(p, x + 26, y - 8, random.choice(BLOSSOMS), scale=0.5)
        elif not p.new:
            weeds(p, x, y, scale=random.uniform(0.6, 1.1))
    shed(p, -720, 930)
    barrel(p, -540, 950, scale=0.85)
    scarecrow(p, 720, 960, turn=0 if p.new else 12)
    for x, y in ((520, 850), (580, 880), (860, 870), (920, 850)):
        sunflower(p, x, y)
    for x, y, size in ((640, 1040, 1), (730, 1080, 1.25), (830, 1030, 0.9)):
        pumpkin(p, x, y, scale=size)
    for x, y in ((-860, 1130), (-720, 1200), (-430, 1020), (440, 1080), (860, 1240)):
        bush(p, x, y, "leaf", BLOSSOMS)
    if p.new:
        guest(p, 6, 1030, "hamster", "teal", "waves", "straw", scale=0.9)


@place.thing(1, -120, 625, icon=(-120, 500, 290), show="surface")
def gate(p):
    for start, end in ((-880, -90), (104, 1120)):
        p.box(start, -66, end - start, 14, "cream-", 0)
        for x in range(start, end, 42):
            if p.new or random.random() < 0.7:
                with p.at(x, 0, turn=0 if p.new else random.randint(-12, 12)):
                    p.shape("M-14 0V-88L0 -106L14 -88V0", "paper")
    with p.at(-70, 0, turn=0 if p.new else 11):
        for i in range(5):
            p.box(2 + i * 28, -104 - 12 * min(i, 4 - i), 26, 100 + 12 * min(i, 4 - i), "blueberry+", 12)
        p.rod("M6 -30H136M6 -78H136", "blueberry+", 7)
    p.rod("M-84 0V-150C-84 -256 84 -256 84 -150V0" if p.new else "M-84 0V-150Q-80 -200 -44 -216M84 0V-130", "paper", 13)
    if p.new:
        arch = [(-88 * math.cos(t * 0.39), -140 - 92 * math.sin(t * 0.39)) for t in range(9)]
        p.lumps([(x, y, 21) for x, y in arch], "leaf")
        for i, (x, y) in enumerate(arch):
            flower(p, x, y, ("pink", "white", "tomato")[i % 3], scale=0.8)


@place.thing(8, -310, 650)
def apple_tree(p):
    if p.new:
        leafy_tree(p, 0, 0, "leaf", "tomato", scale=1.15)
        butterfly(p, 110, -330, scale=0.7, motion="buzz")
    else:
        p.rod("M0 -150L-60 -250M-30 -200l-60 -10M0 -150L50 -290M30 -230l64 -30", "chocolate+", 12)
        p.shape("M-30 0Q-14 -50 -16 -166H18Q14 -50 32 0", "chocolate+")


@place.thing(5, 205, 740)
def greenhouse(p):
    p.shadow(350)
    p.shape("M-150 0V-200L0 -320L150 -200V0", ("sky++", "mint+") if p.new else "steel")
    if p.new:
        for x in (-100, 100):
            bush(p, x, -40, "leaf", ("tomato", "honey", "pink"), scale=0.62)
            plant(p, x, -124, scale=0.55)
        p.shine("M-92 -220l52 -42M60 -226l20 16", 7)
    else:
        p.shape("M-146 -196h92l-20 34l-26 -10l-14 44l-32 -20M54 -120h92v60l-40 -24l-24 20", "dark", 1)
        cobweb(p, 54, -196)
    p.rod("M-150 0V-200L0 -320L150 -200V0M-150 -200H150M-52 0V-276M52 0V-276M-150 -122H-52M52 -122H150", "paper", 7)
    p.box(-158, -44, 316, 46, "brick", 4)
    p.shape("M-42 2V-130C-42 -182 42 -182 42 -130V2", "mint")
    p.dot(0, -118, 22, "sky+" if p.new else "dark")
    p.dot(26, -66, 5, "honey")
    bird(p, 0, -326, "tomato", motion="hop") if p.new else plank(p, 0, -70, 120, turn=20)


@place.thing(4, -235, 900)
def swing(p):
    p.shadow(270)
    p.rod("M-122 0L-98 -210L-76 -8M122 0L98 -210L76 -8M-108 -206H108", "wood", 10)
    if not p.new:
        p.line("M-54 -200V-84M54 -200v60", "outline", 3)
        plank(p, 0, -50, 130, turn=30)
        return
    awning(p, 0, -196, 290, "mint", 7, scale=0.9)
    with p.moving(0, -178, "sway"):
        p.line("M-56 0V110M56 0V110", "outline", 3)
        p.box(-62, 62, 124, 56, "wood+", 14)
        p.box(16, 76, 40, 38, "honey", 12)
        p.box(-70, 110, 140, 20, "blueberry+", 10)
        guest(p, -18, 114, "cat", "tomato", "sits", scale=0.8)


@place.thing(3, 245, 965)
def beehives(p):
    p.shadow(240)
    for x, size, fallen in ((-50, 1, 0), (62, 0.8, 62)):
        with p.at(x, 0 if p.new else -fallen / 3, size, 0 if p.new else fallen):
            p.rod("M-34 0V-30M34 0V-30", "wood-", 8)
            for y, half in ((-56, 56), (-84, 54), (-110, 44), (-132, 28)):
                p.box(-half, y, 2 * half, 32, "honey", 16)
            p.shape("M-13 -26C-13 -58 13 -58 13 -26", "dark")
            p.shine("M-30 -98h18")
    for x, y in ((-110, -150), (20, -170)) if p.new else ():
        with p.moving(x, y, "buzz"):
            p.oval(-2, -12, 6, 9, "white")
            p.oval(0, 0, 14, 10, "honey")
            p.line("M-4 -8v16M4 -8v16", "outline", 3)
    if not p.new:
        cobweb(p, -96, -104)


@place.thing(2, -215, 1200)
def vegetables(p):
    p.shadow(310)
    p.shape("M-138 -56L-116 -130H116L138 -56", "chocolate")
    for x in (-80, 0, 80):
        if not p.new:
            wilted(p, x, -96, scale=1.3, flip=x > 0)
            continue
        p.rod(f"M{x} -110V-226", "wood+", 3)
        p.lumps([(x - 12, -150, 19), (x + 12, -172, 19), (x - 6, -196, 17)], "leaf")
        for dx, y in ((-16, -148), (16, -168), (-6, -194)):
            p.dot(x + dx, y, 11, "tomato")
    for i, x in enumerate(range(-100, 101, 50)) if p.new else ():
        if i % 2:
            p.lumps([(x - 10, -76, 14), (x + 10, -76, 14), (x, -88, 14)], "mint+")
        else:
            leaf(p, x, -76, scale=0.5, turn=-20)
            leaf(p, x, -76, scale=0.5, turn=20)
            p.oval(x, -66, 13, 14, "honey_dark")
    p.box(-144, -58, 288, 58, "wood", 5)
    p.line("M-140 -29h280", "wood--", 3)
    if not p.new:
        crack(p, 40, -58)


@place.thing(7, 225, 1225)
def pond(p):
    p.oval(0, -70, 140, 68, ("water+", "water") if p.new else "leaf--")
    for i in range(13):
        t = i * 2 * math.pi / 13 + math.pi
        if p.new or i % 3:
            p.oval(140 * math.cos(t), -70 + 68 * math.sin(t), 24 + i % 3 * 3, 15, "stone+" if i % 2 else "stone")
    for x, height in ((96, 110), (116, 84)):
        p.rod(f"M{x} -124v{-height + 20}", "leaf", 2)
        p.box(x - 7, -124 - height, 14, 38, "chocolate+", 7)
    if not p.new:
        crate(p, -20, -50, turn=24, scale=0.7)
        return
    p.oval(-10, -96, 84, 14, "white", 0.3)
    p.oval(64, -56, 30, 12, "leaf")
    flower(p, 64, -66, "pink+", scale=0.8)
    p.line("M-84 -52q44 16 88 0", "white", 4, 0.8)
    bird(p, -42, -54, "honey", scale=1.5, motion="bob")
