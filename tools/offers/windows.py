"""The bodies of the offers' windows: each is a thing of its own, with room for the goods and the button. They lie
on the middle of the screen, so a template's y is the negative of what stands here."""
import math

from games.figures import picture
from places.props import bunting, cloud, cup, flower, heart, jar, leaf, loaf, spoon, star

from .things import balloon, gift, hem, sleeping_cat, sparkles, spots


def body(name):
    return picture(f"offers/{name}_window", 720, 1160)


@picture("offers/bag_window", 720, 800)
def bag(p):
    with p.at(0, -180):
        p.shape("M-290 20L-250 -34H250L290 20", "crust--")
        p.shape("M-230 30L-196 -84L-130 -40L-84 -100L-20 -46L50 -104L104 -42L176 -88L236 30", ("mint++", "mint"))
        p.line("M-190 -60l22 70M-82 -76l10 86M48 -80l-6 90M172 -64l-22 76", "mint-", 4, 0.6)
        loaf(p, -226, -6, 90, scale=1.6, turn=-108)
        for turn in (-8, 42, 18):
            leaf(p, 250, -40, turn=turn, scale=1.7)
        p.rod("M252 -44L228 40", "mint++", 32)
        p.shape("M-300 6" + "l25 -18l25 18" * 12 + "L284 526Q284 546 264 546H-264Q-284 546 -284 526", ("crust++", "crust+"))
        p.shape("M-297 10l22 -16l25 18L-236 470L-280 536ZM297 10l-22 -16l-25 18L236 470L280 536", "crust", 0.4)
        p.shape("M-236 470H236L278 540H-278", "crust", 0.25)
        p.shape("M-294 118H294L291 226H-291", "mint", 1)
        p.line("M-286 134H286M-284 210H284", "white", 5, 0.8)
        p.lumps([(118 * math.sin(i * math.pi / 9), 172 + 118 * math.cos(i * math.pi / 9), 24) for i in range(18)], "paper")
        p.dot(0, 172, 124, "paper", 1)
        p.dot(0, 172, 116, ("honey++", "honey+"), 1)
        for x in (-212, 212):
            heart(p, x, 174, "white", 0.95, scale=1.3)
        p.shine("M-262 262l4 70", 9)


@body("trolley")
def trolley(p):
    p.box(-276, -400, 552, 640, ("sky++", "sky"), 0)
    p.shape("M-130 -398h90L-274 -40V-180ZM274 -240v120L44 238h-76", "white", 0.3)
    for x in (-284, 284):
        p.rod(f"M{x} -400V230", "paper", 22)
        p.line("".join(f"M{x - 8} {y}l16 -12" for y in range(-340, 220, 44)), "tomato", 8)
    for y, half in ((-162, 150), (22, 258)):
        p.shape(f"M{16 - half} {y}H{half - 16}v24" + hem(2 * half - 32, half // 22, 20), "paper")
        p.box(-half, y - 12, 2 * half, 20, "wood", 9)
    for x in (-206, 206):
        sparkles(p, (x, -270, 1.3), (x * 0.82, -216, 0.7))
    for i in range(8):
        left, top = -344 + 86 * i, -256 + 64 * i
        p.shape(f"M{top} -520h64Q{left + 80} -470 {left + 86} -414v14q-43 56 -86 0v-14Q{left + 6} -470 {top} -520",
                "paper" if i % 2 else "blueberry")
    p.box(-300, 226, 600, 270, ("blueberry+", "blueberry"), 26)
    p.box(-268, 264, 536, 206, "blueberry-", 20, 0.55)
    p.box(-320, 204, 640, 36, "wood", 14)
    for x in (-250, 250):
        p.dot(x, 492, 78, "iron")
        p.dot(x, 492, 58, "cream")
        p.line("".join(f"M{x - 54 * math.sin(t):.1f} {492 - 54 * math.cos(t):.1f}l{108 * math.sin(t):.1f} {108 * math.cos(t):.1f}"
                       for t in (0, 0.785, 1.571, 2.356)), "tomato", 7)
        p.dot(x, 492, 17, "honey")


@picture("offers/theatre", 720, 600)
def theatre(p):
    with p.at(0, 280):
        p.shape("M-326 0V-400Q-326 -520 -190 -520H190Q326 -520 326 -400V0", ("honey+", "honey"))
        p.shape("M-298 0V-396Q-298 -492 -186 -492H186Q298 -492 298 -396V0", ("grape--", "grape"))
        p.shape("M-70 -488H70L270 -2H-270", "glow", 0.3)
        sparkles(p, (-10, -380, 1), (30, -290, 0.6), (-196, -170, 0.8), (222, -120, 0.7))
        for flip in (False, True):
            with p.at(0, 0, flip=flip):
                p.shape("M-298 -396Q-298 -492 -186 -492H-110Q-130 -330 -262 -220Q-226 -120 -240 0H-298", ("tomato", "tomato-"))
                p.line("M-246 -462q0 130 -30 216M-196 -476q-10 140 -68 222M-150 -476q-20 120 -84 198M-274 -190q12 80 4 170", "tomato--", 5)
                p.box(-304, -232, 58, 20, "honey", 10)
                spots(p, [(-312, y) for y in range(-390, -40, 46)], "honey_dark", 11)


@picture("offers/banquet", 720, 660)
def banquet(p):
    with p.at(0, -240):
        p.shape("M-326 -40H326L334 530" + hem(668, 10, 34), ("tomato-", "tomato--"))
        p.line("M328 514" + hem(656, 10, 34), "honey", 7)
        p.shape("M-322 -76H322Q342 -76 342 -56V264" + hem(684, 12, 40) + "V-56Q-342 -76 -322 -76", ("white", "cream"))
        p.line("M-334 -48H334", "cream_shade", 6)
        p.line("M334 248" + hem(668, 12, 38), "honey", 5)
        for x in (-298, 298):
            p.line(f"M{x} -20V220", "honey", 4)
            for y in (10, 100, 190):
                star(p, x, y, "honey", 1)


@body("electro")
def electro(p):
    p.box(-334, -510, 668, 1056, ("violet", "violet--"), 70)
    p.box(-292, -468, 584, 972, ("#232a52", "#4b3b96"), 38)
    p.line("".join(f"M-284 {y}H284" + "".join(f"M{x} {y}v60" for x in range(-240 + y // 60 % 2 * 60, 280, 120))
                   for y in range(-420, 240, 60)), "white", 3, 0.06)
    lamps = [(x, y) for x in (-313, 313) for y in range(-420, 480, 68)] + [(x, 525) for x in range(-238, 240, 68)]
    spots(p, lamps, "glow", 40, 0.25)
    spots(p, lamps, "outline", 25)
    spots(p, lamps[::2], "glow", 18)
    spots(p, lamps[1::2], "pink+", 18)
    for color, tube in (("pink", "M-236 -250V-360Q-236 -400 -196 -400H196Q236 -400 236 -360V-250"),
                        ("water", "M-258 -210V-370Q-258 -424 -204 -424H204Q258 -424 258 -370V-210")):
        p.line(tube, color, 22, 0.22)
        p.line(tube, color + "+", 7)
    sparkles(p, (-190, -290, 1), (196, -240, 0.8), (-244, 10, 0.7), (240, 30, 0.9))
    p.box(-292, 270, 584, 30, "steel", 8)


@picture("offers/kitchen_arch", 720, 420)
def kitchen_arch(p):
    p.shape("M-290 206V60C-290 -270 290 -270 290 60V206", ("honey++", "honey+"))
    p.line("M-284 60H284M-284 130H284" + "".join(f"M{x} 60V200" for x in range(-210, 240, 70)), "white", 4, 0.6)
    p.box(-272, 24, 116, 14, "wood", 5)
    jar(p, -238, 22, scale=1.1)
    jar(p, -188, 22, "grape", scale=0.9)
    p.rod("M104 -66H226", "steel", 5)
    for x, color in ((128, "steel+"), (168, "wood"), (208, "steel+")):
        spoon(p, x, -34, color, turn=180, scale=0.7)


@picture("offers/pot_window", 720, 724)
def pot(p):
    with p.at(0, -220):
        for side in (-1, 1):
            p.rod(f"M{side * 296} -10h{side * 30}q{side * 14} 0 {side * 14} 14v50q0 14 {-side * 14} 14h{-side * 30}", "steel", 16)
        p.shape("M-302 -70H302V440Q302 546 196 546H-196Q-302 546 -302 440", ("tomato+", "tomato-"))
        spots(p, [(x * side, y) for side in (-1, 1) for x, y in ((196, 340), (256, 400), (214, 474))], "white", 40, 0.9)
        p.oval(0, -88, 320, 48, "cream")
        p.oval(0, -92, 286, 28, ("honey_dark", "honey"))
        for x, y, color in ((-170, -92, "tomato"), (-70, -86, "leaf"), (30, -98, "tomato"), (110, -86, "leaf"), (190, -94, "peach")):
            p.oval(x, y, 17, 7, color, 1)
        p.box(-272, -22, 544, 312, ("white", "cream"), 34)
        p.line("M-92 6V256", "cream_shade", 4)


@body("money_box")
def money_box(p):
    p.shape("M-300 60V-240C-300 -590 300 -590 300 -240V60", ("honey+", "honey"))
    p.shape("M-274 60V-240C-274 -556 274 -556 274 -240V60", ("mint++", "mint"))
    p.shape("".join(f"M0 20L{272 * math.sin(t):.1f} {-210 - 240 * math.cos(t):.1f}L{272 * math.sin(t + 0.22):.1f} {-210 - 240 * math.cos(t + 0.22):.1f}z"
                    for t in (-1.55 + 0.48 * i for i in range(7)))[:-1], "white", 0.25)
    bunting(p, -252, -350, 252, -350, 30, 9)
    p.box(-306, 60, 612, 460, ("pink+", "pink"), 30)
    for x in (-240, 240):
        p.box(x - 36, 512, 72, 36, "honey", 14)
    p.box(-276, 100, 552, 268, ("white", "cream"), 26)
    p.box(-332, 36, 664, 42, "wood", 16)
    for x, count in ((-290, 3), (-246, 6), (252, 4), (296, 2)):
        for i in range(count):
            p.box(x - 25 + i % 2 * 4, 22 - 15 * i, 50, 15, "honey", 7)
    for x in (-236, 236):
        flower(p, x, 440, "white", scale=1.7)


@body("television")
def television(p):
    p.rod("M0 -470L-96 -556M0 -470L120 -548", "steel", 6)
    p.dot(-96, -556, 13, "tomato")
    p.dot(120, -548, 13, "tomato")
    for side in (-1, 1):
        p.shape(f"M{side * 210} 510h{side * 56}l{side * 14} 58h{-side * 30}", "wood-")
        p.box(side * 200 - 30, -40, 60, 44, "iron", 8)
    p.box(-318, -456, 636, 436, ("teal+", "teal"), 60)
    p.box(-290, -400, 500, 350, ("#2c3566", "violet"), 46)
    p.shape("M110 -366C60 -340 104 -250 172 -300C124 -292 96 -330 110 -366", "glow")
    sparkles(p, (-240, -340, 0.9), (-200, -260, 0.6), (40, -356, 0.6), (168, -228, 0.7))
    cloud(p, -40, -146, scale=1.5)
    sleeping_cat(p, -40, -184, scale=1.35)
    p.line("M-160 -330h22l-22 26h22M-122 -358h16l-16 19h16", "blueberry_light", 5)
    for y in (-330, -250):
        p.dot(263, y, 27, "cream")
        p.line(f"M263 {y}l11 -14", "outline", 5)
    p.line("".join(f"M240 {y}h46" for y in range(-184, -80, 22)), "teal--", 8)
    p.box(-314, 10, 628, 516, "wood", 22)
    p.box(-334, -8, 668, 34, "wood+", 14)
    p.box(-286, 42, 572, 136, ("white", "cream"), 20)
    p.box(-286, 194, 572, 308, ("honey++", "honey+"), 20)


@body("envelope")
def envelope(p):
    p.shape("M-334 170L-280 90H280L334 170V520H-334", "pink-")
    p.box(-296, -500, 592, 800, ("white", "cream"), 16)
    for i, y in enumerate(range(-470, 170, 54)):
        for x in (-293, 277):
            p.shape(f"M{x} {y}l16 -14v32l-16 14", "blueberry" if i % 2 else "tomato", 1)
    p.oval(0, -310, 236, 108, "pink++", 1)
    cup(p, -92, -236, "blueberry", scale=3.1, turn=14, flip=True)
    cup(p, 92, -236, "honey", scale=3.1, turn=-14)
    heart(p, 0, -372, scale=1.6)
    heart(p, -222, -360, "pink", turn=-16)
    heart(p, 228, -262, "pink", turn=14)
    p.shape("M-334 150L-250 190H250L334 150V520Q334 546 308 546H-308Q-334 546 -334 520", ("pink++", "pink+"))
    p.line("M-326 536L-200 400M326 536L200 400", "pink", 4)


@body("hut")
def hut(p):
    """Open in the middle, where the beach is seen."""
    p.box(-300, 60, 600, 480, ("straw+", "straw"), 18)
    p.line("".join(f"M{x} 70V532" for x in range(-250, 280, 50)), "straw-", 4)
    p.box(-270, 104, 540, 176, ("white", "cream"), 24)
    for x in (-292, 292):
        p.rod(f"M{x} -400V536", "grass-", 28)
        p.line("".join(f"M{x - 13} {y}h26" for y in range(-300, 520, 96)), "leaf--", 5)
    p.box(-326, 44, 652, 38, "wood", 14)
    p.shape("M-220 -524H220L346 -384" + "l-22 30l-21.25 -30" * 16, ("honey+", "crust"))
    p.line("".join(f"M{x * 0.78:.0f} -462L{x} -392" for x in range(-280, 300, 56)), "crust-", 4, 0.7)
    for x, color in ((-290, "pink"), (290, "tomato")):
        flower(p, x, 62, color, scale=1.9)


@body("ladder")
def ladder(p):
    p.box(-322, -440, 644, 990, ("sky", "sky++"), 44)
    for x, y, scale in ((-240, 22, 0.55), (240, 264, 0.55)):
        cloud(p, x, y, scale=scale)
    p.shape("M-322 480Q-160 440 0 476Q170 436 322 474V506Q322 550 278 550H-278Q-322 550 -322 506", "grass")
    p.lumps([(-268, -380, 78), (-200, -462, 82), (-70, -484, 84), (70, -484, 84), (200, -462, 82), (268, -380, 78),
             (-170, -350, 84), (0, -370, 116), (170, -350, 84), (-125, -415, 50), (125, -415, 50)], "leaf")
    p.line("M-310 -400q8 -30 36 -36M-170 -296q30 14 60 -2M110 -298q30 16 60 0", "leaf+", 7)
    for x, y, color, band, turn in ((-266, -236, "tomato", "honey", 8), (262, -240, "grape", "pink+", -8)):
        p.line(f"M{x + turn} {y - 70}v-30", "outline", 3)
        gift(p, x, y, color, band, turn=turn, scale=0.95)
    for x in (-150, 150):
        p.rod(f"M{x} -262V520", "wood", 22)
    for y in (-238, 4, 240, 486):
        p.rod(f"M-150 {y}H150", "wood+", 12)
    for x, color in ((-270, "pink"), (-222, "white"), (226, "honey"), (274, "white")):
        flower(p, x, 508 + x % 3 * 7, color, scale=0.9)


@picture("ui/party_cloth", 240, 240)
def party_cloth(p):
    p.box(-116, -116, 232, 232, ("teal+", "teal+"), 50)
    p.box(-102, -102, 204, 204, "white", 38, 1)
    p.box(-96, -96, 192, 192, "teal", 32, 1)


@picture("offers/balloons", 190, 300)
def balloons(p):
    balloon(p, 22, -30, "honey", turn=14)
    balloon(p, -14, 30, "pink", turn=-16)


@picture("offers/garland", 720, 130)
def garland(p):
    """Repeats from side to side."""
    for left in (-360, 0):
        bunting(p, left, -56, left + 360, -56, 56, 7)


@picture("rewards/podium", 560, 200)
def podium(p):
    p.oval(0, 62, 270, 34, "#120a28", 0.4)
    p.shape("M-240 -40V30Q-230 80 0 82Q230 80 240 30V-40", ("tomato", "tomato--"))
    p.line("M-234 22Q-210 64 0 66Q210 64 234 22", "honey", 7)
    p.oval(0, -40, 240, 50, ("cream_shade", "white"))
    p.oval(0, -38, 190, 32, "outline", 0.12)
    for x, y in ((-150, 26), (0, 38), (150, 26)):
        star(p, x, y, scale=0.8)


@picture("collections/pantry", 640, 700)
def pantry(p):
    p.box(-317, -347, 634, 694, ("peach++", "peach"), 26)
    p.line("".join(f"M{x} -340V340" for x in range(-240, 280, 80)), "peach-", 3, 0.35)


@picture("card_collections/book", 680, 310)
def book(p):
    p.shape("M196 120h52v32l-26 -14l-26 14", "tomato")
    p.box(-322, -146, 654, 278, "grape", 26)
    p.box(-310, -132, 628, 252, "cream_shade", 18)
    p.box(-310, -136, 622, 246, ("white", "cream"), 18)
    for y in range(-96, 100, 56):
        p.dot(-290, y, 8, "chocolate", 1)
        p.rod(f"M-290 {y}q-20 -14 -40 0", "honey", 7)
