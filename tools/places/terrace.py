"""The café from the street, on a bright morning."""
from .fittings import *
from .folk import guest
from .place import Place

place = Place("1")


@prop
def house(p, width, height, color, roof):
    half = width / 2
    p.box(half - 90, -height - 136, 40, 70, "brick+", 3)
    p.box(-half, -height, width, height, color, 2)
    p.wash(f"M{-half} {-height}h{width}v70h{-width}", color + "---", 0.6)
    p.shape(f"M{-half - 16} {-height}l46 -104h{width - 60}l46 104", roof)
    for row in range(3):
        reach = half - 26 + row * 13
        p.line(f"M{-reach} {-height - 84 + row * 28}" + f"q{reach / 7} 22 {reach / 3.5} 0" * 7, roof + "-", 3)
    for y in range(140 - height, -200, 140):
        for x in (-half / 2, half / 2):
            window(p, x, y, 70, 92)
            flower_row(p, x - 32, x + 32, y + 16)
            p.box(x - 40, y + 6, 80, 18, roof, 4)
    p.shape(f"M{half - 108} 0V-120c0 -50 78 -50 78 0V0", roof)
    p.dot(half - 69, -112, 17, ("sky+", "sky"))
    window(p, 86 - half, -44, 116, 104)
    awning(p, 86 - half, -124, 200, roof, 5, scale=0.7)


@place.backdrop
def street(p):
    sky(p, "#55b4f5", "#e9f8ff", 900)
    sun(p, -330, 200)
    for x, y, size in ((-110, 190, 0.7), (370, 230, 1.05), (-700, 260, 1.2), (760, 250, 1)):
        cumulus(p, x, y, scale=size)
    for x in range(-1000, 1000, 125):
        p.shape(f"M{x} 890V{random.randrange(430, 520)}l62 -56l63 56V890", "#d3dcf5", 1)
    house(p, -870, 890, 290, 500, "blueberry++", "blueberry+")
    house(p, -580, 890, 280, 390, "pink++", "grape+")
    house(p, 585, 890, 290, 490, "mint++", "teal")
    house(p, 875, 890, 280, 380, "honey++", "brick")
    p.box(-1000, 880, 2000, 720, "stone", 0, 1)
    for x in (-385, 385):
        bush(p, x, 890, "leaf-", scale=1.3)
    leafy_tree(p, -405, 886, scale=1.05)
    leafy_tree(p, 415, 886, "pink+")


@place.surface(8, icon=(0, 1000, 280))
def paving(p):
    p.box(-1000, 880, 2000, 720, ("sand", "sand-"), 0, 1)
    y, height = 925, 36
    while y < 1600:
        width = height * 2.3
        x = -1000 - random.random() * width
        while x < 1000:
            color = random.choice(("cream", "cream_shade", "cream_shade", "peach", "peach+"))
            if p.new or random.random() < 0.72:
                p.box(x, y, width - 7, height - 7, (color + "+", color), height / 3, 1)
            x += width
        y, height = y + height, round(height * 1.09)
    floor_shade(p, 910)
    p.wash("M-1000 1300H1000V1600H-1000", "brick-", 0.4, upwards=True)
    p.box(-1010, 880, 2020, 38, "stone", 0)
    p.line("".join(f"M{x} 884v30" for x in range(-960, 1000, 120)), "stone--", 3)
    for side in (-1, 1):
        street_lamp(p, side * 520, 1010)
        bush(p, side * 960, 940, "leaf", BLOSSOMS, scale=1.15)
    bench(p, -740, 1090)
    bicycle(p, 740, 1080, turn=0 if p.new else 6)
    chalkboard(p, 352, 985, scale=0.9)
    if p.new:
        guest(p, -780, 1026, "owl", "honey", "sits")
        guest(p, -696, 1026, "hamster", "blueberry", "sips", flip=True)
        bird(p, 620, 1130, "steel", flip=True)
    else:
        p.oval(190, 1218, 120, 24, "water", 0.8)
        for x, y in ((-30, 1010), (60, 1120), (-330, 1010), (340, 990), (-60, 1240), (-560, 1150), (620, 1220)):
            weeds(p, x, y)


@place.surface(6, icon=(-40, 560, 230), tool=paint_roller)
def walls(p):
    p.box(-335, 410, 670, 480, ("#ffe9b8", "#ffd79a"), 0)
    for x, y in ((-130, 612), (70, 600), (232, 606), (-286, 640), (60, 780)):
        p.line(f"M{x} {y}h26M{x + 38} {y}h20M{x + 16} {y + 15}h28", "crust+", 9, 0.55)
    p.wash("M-333 412H333V520H-333", "brick--", 0.5)
    p.box(-341, 812, 682, 78, "brick", 4)
    p.line("M-338 851H338" + "".join(f"M{x} 815v36M{x + 34} 851v36" for x in range(-300, 320, 68)), "brick--", 3)
    for y in range(470, 800, 64):
        p.box(-341, y, 36, 34, "paper", 5)
        p.box(305, y, 36, 34, "paper", 5)
    for x in (-218, 218):
        for side in (-1, 1):
            with p.at(x + side * 56, 468, turn=0 if p.new or side < 0 else -14):
                p.box(-16, 0, 32, 104, "teal", 4)
                p.line("M-8 22h16M-8 42h16M-8 62h16M-8 82h16", "teal--", 3)
        window(p, x, 572, 82, 104)
        if p.new:
            flower_row(p, x - 46, x + 46, 590)
            p.box(x - 52, 580, 104, 20, "teal", 5)
    p.shape("M112 884V706C112 606 278 606 278 706V884", "paper")
    p.shape("M128 884V708C128 626 262 626 262 708V884", "teal")
    p.shape("M150 766V712C150 656 240 656 240 712V766", ("glow", "honey+") if p.new else "dark")
    p.box(150, 792, 90, 68, "teal-", 8, 1)
    p.dot(247, 782, 8, "honey")
    p.box(98, 880, 194, 24, "stone", 8)
    if p.new:
        heart(p, 195, 718, scale=1.2)
        vine(p, [(312 + 10 * math.sin(y / 40), y) for y in range(866, 630, -22)] + [(292, 634), (268, 622), (244, 618)])
        lantern(p, 74, 730, scale=0.9)
        cat(p, 140, 898, scale=0.8)
    else:
        plank(p, 195, 730, 180, turn=-16)
        plank(p, 195, 800, 180, turn=10)
        bare_bricks(p, 60, 660, scale=0.8)
        bare_bricks(p, -110, 600, scale=0.7)
        crack(p, 290, 600)
        cobweb(p, -302, 460)


@place.thing(7, 0, 425, icon=(120, 310, 330), show="surface")
def roof(p):
    p.box(170, -240, 70, 120, "brick", 3)
    p.line("M172 -212h66M172 -190h66M204 -232v20M190 -212v22M220 -212v22", "brick--", 2.5)
    p.box(160, -254, 90, 24, "stone")
    p.shape("M-378 0L-290 -176H290L378 0", "tomato")
    for row, y in enumerate((-140, -100, -60, -22)):
        half = 292 + row * 20
        count = 11 + row
        scallops = f"q{half / count} 36 {2 * half / count} 0" * count
        p.line(f"M{-half} {y - 7}" + scallops, "tomato--", 8, 0.45)
        p.line(f"M{-half} {y - 15}" + scallops, "tomato+", 5, 0.7)
        p.line(f"M{-half} {y - 11}" + scallops, "tomato---", 3)
    p.box(-386, -8, 772, 22, "paper", 11)
    p.box(-300, -186, 600, 18, "tomato-", 9)
    p.shape("M-62 -40V-120L0 -166L62 -120V-40", "cream")
    p.rod("M-78 -112L0 -172L78 -112", "tomato-", 12)
    p.dot(0, -94, 33, "paper")
    p.dot(0, -94, 23, "sky" if p.new else "dark")
    if p.new:
        p.shine("M-282 -152l-22 44", 7)
        with p.moving(205, -262, "rise"):
            cloud(p, 0, 0, scale=0.4)
        bird(p, -190, -186, motion="hop")
    else:
        p.shape("M-250 -120l50 -18l30 22l44 -4l-14 52l-56 14l-20 -24l-40 4", "dark")
        p.shape("M150 -80l60 -14l40 30l-20 34l-66 -8", "dark")
        plank(p, -190, -96, 150, turn=-20)
        weeds(p, 110, -182)


@place.thing(1, -130, 830)
def shop_window(p):
    p.box(-155, -170, 310, 170, "teal", 8)
    p.box(-141, -158, 282, 144, ("honey+", "glow") if p.new else "dark", 6)
    if p.new:
        p.glow(0, -60, 130, "white", 0.8, 0.5)
        cake(p, 0, -24, scale=0.95)
        cupcake(p, -108, -22, "mint")
        cupcake(p, -68, -22, scale=0.85)
        croissant(p, 94, -24)
        p.shine("M84 -74l32 -38M108 -72l16 -18")
    else:
        plank(p, -30, -70, 220, turn=14)
        plank(p, 20, -66, 230, turn=-17)
        cobweb(p, 138, -16, turn=180)
    p.box(-166, -18, 332, 20, "paper", 8)
    p.wash("M-141 -140H141V-84H-141", "brick--", 0.45)
    awning(p, 0, -140, 356, "tomato", 9, turn=0 if p.new else 4)


@place.thing(2, 0, 575)
def sign(p):
    with p.at(-96, -112, turn=0 if p.new else 13), p.at(96, 56):
        p.shape("M-112 -34Q-60 -36 -46 -52Q0 -78 46 -52Q60 -36 112 -34Q128 0 112 34Q60 36 40 48Q0 62 -40 48Q-60 36 -112 34Q-128 0 -112 -34", "chocolate")
        p.shape("M-102 -23Q-54 -26 -40 -41Q0 -63 40 -41Q54 -26 102 -23Q111 0 102 23Q54 26 36 37Q0 49 -36 37Q-54 26 -102 23Q-111 0 -102 -23", "cream", 1)
        cup(p, -4, 30, "tomato", scale=1.35)
        if p.new:
            spoon(p, -70, 0, "honey", scale=0.55, turn=-70)
            spoon(p, 72, 0, "honey", scale=0.55, turn=70)
            p.line("M-14 -24q-6 -7 0 -14M6 -24q-6 -7 0 -14", "crust", 4)
            sparkle(p, 104, -36, motion="twinkle")
        else:
            crack(p, 56, -34)


@place.thing(3, -130, 925, icon=(-212, 876, 190))
def flower_boxes(p):
    for x in (-84, 84):
        p.shadow(160, x)
        flower_row(p, x - 68, x + 68, -46)
        p.shape(f"M{x - 72} -44h144l-10 44h-124", "wood")
        p.box(x - 77, -52, 154, 15, "wood+")
        heart(p, x, -19, "cream", 1, scale=0.6) if p.new else crack(p, x, -44, scale=0.7)
    if p.new:
        butterfly(p, 120, -120, "honey", scale=0.7, motion="buzz")


@place.thing(5, 198, 1190)
def fountain(p):
    p.shadow(330, 0, -8)
    p.shape("M-150 -70V-22C-130 18 130 18 150 -22V-70", "stone+")
    p.line("M-100 -40v36M-36 -32v38M36 -32v38M100 -40v36", "stone-", 3)
    p.oval(0, -70, 152, 40, "paper")
    p.oval(0, -70, 128, 27, "water" if p.new else "dark")
    p.shape("M-30 -66Q-10 -100 -16 -150H16Q10 -100 30 -66Q0 -54 -30 -66", "stone+")
    p.shape("M-78 -172Q-60 -128 0 -128Q60 -128 78 -172", "stone+")
    p.oval(0, -172, 78, 15, "water+" if p.new else "dark")
    if p.new:
        p.line("M-72 -168Q-104 -160 -104 -78M72 -168Q104 -160 104 -78", "water++", 9)
        p.line("M-122 -70q18 10 36 0M86 -70q18 10 36 0M-50 -56q14 6 28 2", "white", 4)
        teapot(p, -8, -176, "blueberry", scale=1.05, turn=8)
        p.line("M50 -216Q68 -216 66 -176", "water++", 7)
        sparkle(p, -104, -110, motion="twinkle", scale=0.8)
        bird(p, 126, -78, "honey", flip=True, motion="hop", scale=0.9)
    else:
        teapot(p, 60, -62, "blueberry", turn=70, scale=0.8)
        crack(p, -70, -44, scale=0.8)
        weeds(p, -20, -170, scale=0.8)


@place.thing(4, -180, 1225)
def tables(p):
    p.shadow(320)
    chair(p, -118, 0, "teal", "honey")
    chair(p, 118, 0, "teal", "honey", flip=True) if p.new else chair(p, 96, -34, "teal", turn=74, flip=True, scale=0.9)
    parasol(p, 0, -20, "honey", 282)
    if p.new:
        guest(p, -112, -70, "bear", "blueberry", "sips", scale=0.92)
        guest(p, 112, -70, "cat", "pink", "sits", "bow", scale=0.88, flip=True)
    table(p, 0, 6)
    if p.new:
        cup(p, -38, -88, scale=0.8)
        cupcake(p, 34, -88, scale=0.8)
