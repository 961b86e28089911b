"""The map of the challenges: islands under every sky, a stadium on each, and the club's own in the middle."""
from land import *

PIECES = {"worldmap_background_left": (0, 0, 1024, 1024), "worldmap_background_right": (896, 0, 1920, 1024)}
SPOTS = [(169, 168), (180, 501), (366, 573), (972, 873), (1623, 935), (1356, 632), (1372, 263), (1621, 286)]
HOME = 900, 420
ISLANDS = {  # the islands: their shore and what grows there
    "snow": [(30, 150), (90, 60), (210, 40), (330, 90), (360, 180), (280, 250), (160, 270), (60, 240)],
    "woods": [(40, 480), (110, 390), (230, 400), (330, 450), (460, 490), (500, 590), (430, 680), (300, 690), (180, 630),
              (70, 590)],
    "meadow": [(640, 400), (700, 270), (840, 210), (1000, 220), (1110, 300), (1130, 420), (1060, 530), (920, 570),
               (760, 550), (660, 490)],
    "desert": [(770, 850), (840, 760), (980, 730), (1110, 770), (1160, 860), (1100, 950), (960, 980), (830, 950)],
    "palms": [(1440, 920), (1500, 840), (1640, 820), (1760, 860), (1800, 940), (1720, 1000), (1580, 1010), (1480, 990)],
    "city": [(1230, 640), (1270, 560), (1380, 530), (1490, 570), (1510, 650), (1440, 720), (1320, 730)],
    "autumn": [(1220, 240), (1290, 130), (1440, 90), (1600, 110), (1740, 170), (1780, 280), (1720, 380), (1580, 400),
               (1460, 350), (1320, 350)],
}
GROUND = {"snow": "white", "woods": "field", "meadow": "grass", "desert": "sand", "palms": "lawn", "city": "lawn",
          "autumn": "straw"}


def arena(wall, roof, width=8.4):
    """A stadium in small."""
    with at(size=width / 8.4):
        box(5, 3, 0.5, "field", bevel=0)
        for i in range(5):
            with at(i - 2, 0, 0.5):
                box(0.12, 2.7, 0.04, "white", bevel=0)
        for out, low, high, colour in ((0, 0, 1, "royal"), (0.55, 0, 1.6, "white"), (1.1, 0, 2.2, wall)):
            ring([(out, low), (out, high), (out + 0.6, high), (out + 0.6, low)], 5, 3, 1, colour, bevel=0)
        ring([(1.5, 2.2), (1.5, 2.6), (1.95, 2.6), (1.95, 2.2)], 5, 3, 1, roof)
        for x, y in ((-4, 2.8), (4, 2.8), (-4, -2.8)):
            with at(x, y, turn=45):
                floodlight(4.4, 1.7)


def palm(height):
    pipe([(0, 0, 0), (0.15, 0, height * 0.5), (0.5, 0, height)], 0.16, "wood")
    with at(0.5, 0, height):
        for i in range(7):
            with at(turn=i * 360 / 7):
                pipe([(0, 0, 0), (0.8, 0, 0.25), (1.5, 0, -0.15), (1.9, 0, -0.8)], 0.2, "leaf")


def cactus(height):
    pipe([(0, 0, 0), (0, 0, height)], 0.3, "pine")
    pipe([(0, 0, height * 0.4), (0.8, 0, height * 0.45), (0.8, 0, height * 0.8)], 0.22, "pine")
    pipe([(0, 0, height * 0.3), (-0.7, 0, height * 0.35), (-0.7, 0, height * 0.6)], 0.22, "pine")


def snow_fir(height):
    tree(height, "fir")
    with at(z=height * 0.71):
        drum(height * 0.16, height * 0.34, "white", top=0.05, bevel=0.05)


def coloured_tree(height):
    drum(0.2, height * 0.4, "bark", sides=12)
    colour = random.choice(("orange", "gold", "red", "orange"))
    with at(z=height * 0.26):
        ball(height * 0.62, height * 0.62, height * 0.7, colour)


def mountain(height, colour="stone", cap="white"):
    sides = [(x * random.uniform(0.85, 1.1), y * random.uniform(0.85, 1.1)) for x, y in circle(height * 0.75, 9)]
    prism(sides, height, colour, top=0.12, bevel=0, smooth=10)
    if cap:
        with at(z=height * 0.6):
            prism([(x * 0.52, y * 0.52) for x, y in sides], height * 0.42, cap, top=0.22, bevel=0, smooth=10)


def tower_block(height):
    box(2.2, 2.2, height, random.choice(("glass", "royal", "navy", "teal")), gloss=0.7)
    for width in fronts(2.2, 2.2):
        for i in range(3):
            with at(i * 0.9 - 0.9):
                box(0.2, 0.2, height, "white", bevel=0)
    with at(z=height):
        box(2.5, 2.5, 0.3, "white")


PLANTS = {
    "snow": lambda: snow_fir(random.uniform(3, 4.6)),
    "woods": lambda: tree(random.uniform(3, 4.6), random.choice(("fir", "fir", "round"))),
    "meadow": lambda: tree(random.uniform(2.6, 4), random.choice(("round", "tall", "round"))),
    "desert": lambda: cactus(random.uniform(1.6, 2.6)),
    "palms": lambda: palm(random.uniform(2.6, 4)),
    "city": lambda: tower_block(random.uniform(3, 8)),
    "autumn": lambda: coloured_tree(random.uniform(3, 4.6)),
}
COUNT = {"snow": 40, "woods": 110, "meadow": 80, "desert": 26, "palms": 45, "city": 18, "autumn": 90}
PEAKS = {"snow": [(280, 120, 7), (320, 150, 5), (100, 110, 5.5)], "woods": [(260, 455, 6), (310, 480, 5)],
         "autumn": [(1500, 160, 8), (1550, 190, 6), (1450, 180, 5.5)], "desert": [(1080, 830, 4), (1040, 800, 3)]}


def clear(x, y, spots):
    """Returns whether a place keeps the stadiums and the names above them free."""
    return all(abs(x - sx) > 58 or not -58 < y - sy < 62 for sx, sy in spots)


def island(kind, corners):
    colour = GROUND[kind]
    layers(corners, 0, (3.4, "water"), (1.3, "white"), (0.9, "sand"))
    prism(soft(corners, -0.6), 1, colour, bevel=0)
    with at(z=1):
        for x, y, height in PEAKS.get(kind, ()):
            with on_map(x, y):
                mountain(height, "wood" if kind == "desert" else "stone", None if kind == "desert" else "white")
        for _ in range(COUNT[kind] * 12):
            x = random.uniform(min(c[0] for c in corners), max(c[0] for c in corners))
            y = random.uniform(min(c[1] for c in corners), max(c[1] for c in corners))
            if (inside(x, y, corners) and off_edge(x, y, corners, 26 if kind == "city" else 24) and clear(x, y, SPOTS)
                    and not (abs(x - HOME[0]) / 190 + abs(y - HOME[1]) / 145 < 1)
                    and all(math.dist((x, y), peak[:2]) > peak[2] * 9 for peak in PEAKS.get(kind, ()))
                    and all(math.dist((x, y), other) > (24 if kind == "city" else 11) for other in grown)):
                grown.append((x, y))
                with on_map(x, y):
                    PLANTS[kind]()
                if sum(inside(*plant, corners) for plant in grown) >= COUNT[kind]:
                    return


grown = []


def route(end):
    """A dashed way over the sea, from home to a rival."""
    start, end = ground(*HOME), ground(*end)
    bend = (end - start).orthogonal() * 0.12
    count = round((end - start).length / 2.4)
    for i in range(count):
        t = (i + 0.5) / count
        point = start.lerp(end, t) + bend * 4 * t * (1 - t)
        way = end - start + bend * 4 * (1 - 2 * t)
        x, y = point
        with at(x, y, 0.3, turn=math.degrees(math.atan2(way.y, way.x))):
            box(1.1, 0.3, 0.04, "white", bevel=0)


def render():
    random.seed(11)
    begin(1920, 1024)
    with at(z=-0.3):
        box(500, 500, 0.05, "deep", bevel=0)
        for spot in SPOTS:
            route(spot)
        for kind, corners in ISLANDS.items():
            island(kind, corners)
        colours = [("sky", "royal"), ("white", "teal"), ("white", "gold"), ("wood", "orange"), ("white", "teal"),
                   ("navy", "red"), ("white", "violet"), ("white", "red")]
        with at(z=1):
            for (x, y), look in zip(SPOTS, colours):
                with on_map(x, y):
                    arena(*look)
            with on_map(*HOME):
                band(25, 19, 2, 0.1, "paving", bevel=0)
                arena("sky", "gold", 15)
                for i in range(5):
                    with at(i * 4.7 - 10, -7.4, 0.1):
                        home(("red", "orange", "royal", "teal")[i % 4])
                    if i < 4:
                        with at(10, i * 4 - 3.4, 0.1):
                            home(("orange", "teal", "red")[i % 3])
        for x, y, colour in ((560, 160, "red"), (500, 330, "gold"), (640, 720, "orange"), (1260, 480, "royal"),
                             (1190, 100, "white"), (1300, 860, "red"), (1700, 560, "gold"), (120, 800, "royal"),
                             (430, 880, "red")):
            with on_map(x, y, z=0.1, turn=random.uniform(-30, 30), size=1.5):
                sailboat(colour)
        with on_map(620, 880):
            lighthouse()
    finish("worldmap", PIECES)
