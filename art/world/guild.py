"""The guild: navy and red under a shield, from a camp to a castle."""
from parts import *

EDGE = [(0, -1.25), (0.62, -0.78), (0.95, -0.1), (1, 1), (0.5, 1.12), (0, 1.02)]


def shield(width):
    """A lying shield, its point towards -y: a golden ball on two fields."""
    with at(size=width / 2):
        prism(EDGE + [(-x, y) for x, y in reversed(EDGE[1:-1])], 0.25, "white", bevel=0.05)
        for side, colour in ((1, "red"), (-1, "navy")):
            half = [(side * x * 0.84, y * 0.86) for x, y in EDGE]
            with at(z=0.2):
                prism(half if side > 0 else half[::-1], 0.14, colour, bevel=0)
        with at(0, 0.08, 0.16, turn=35):
            football(1.25, colour="gold")


def banner(height, colour="red"):
    """A long flag on a crossbar, towards the viewer."""
    pipe([(0, 0, 0), (0, 0, height)], 0.1, "gold")
    with at(0, -0.1, height - 0.2, turn=45):
        pipe([(-0.8, 0, 0), (0.8, 0, 0)], 0.08, "gold")
        with at(0, 0, -2.3), placed(Matrix.Rotation(math.pi / 2, 4, "X")):
            prism([(-0.65, 2.2), (-0.65, 0), (0, 0.5), (0.65, 0), (0.65, 2.2)], 0.1, colour, bevel=0)


def members(*spots):
    people(("red", "navy"), *spots)


def tower(radius, height, roof="red"):
    drum(radius, height, "concrete")
    for z in (0.45, 0.75):
        with at(z=height * z):
            for turn in (0, 90):
                with at(turn=turn), at(0, -radius):
                    box(0.5, 0.2, 0.9, "ink", bevel=0)
    with at(z=height - 0.2):
        drum(radius + 0.25, 0.6, "white")
        with at(z=0.55):
            drum(radius + 0.3, radius * 1.9, roof, top=0.02, bevel=0)
            with at(z=radius * 1.7):
                ball(0.4, 0.4, 0.4, "gold")


def wall(x, y, height):
    """A wall with battlements."""
    box(x, y, height, "concrete")
    for width in fronts(x, y):
        for i in range(round(width / 1.1)):
            with at((i + 0.5) * width / round(width / 1.1) - width / 2, 0.2, height - 0.05):
                box(0.6, 0.45, 0.55, "white", bevel=0.03)


def camp(more):
    plot("grass")
    with at(-0.2, -0.2):
        drum(3.9, 0.08, "paving")
    for x, y, colour in ((-2.5, 0.2, "red"), (1, 2.7, "navy"), (3, -0.6, "red"))[:2 + (more > 1)]:
        with at(x, y, turn=20):
            tent(1.7, 0.9, 1.7, (colour, "white"), 10)
    with at(-1.7, 2.6, turn=45):
        pipe([(0, 0.2, 0), (0, 0.2, 4)], 0.16, "bark")
        with at(0, 0, 3.6, tilt=60):
            shield(3)
    with at(0.2, -1.4):
        for turn in (0, 60, 120):
            with at(turn=turn):
                pipe([(-0.7, 0, 0.15), (0.7, 0, 0.25)], 0.14, "bark")
        drum(0.42, 1, "orange", top=0.05, glow=1)
    members(*((-1.4, -2.3), (0.8, -3), (2.4, -2.8))[:2 + (more > 0)])
    if more > 0:
        with at(3.8, 3.6):
            banner(4.6)


def lodge(more):
    plot()
    with at(0.3, 1):
        box(6.8, 4.8, 2.7, "white")
        for width in fronts(6.8, 4.8):
            windows(width, round(width / 1.6))
        with at(z=2.7):
            gable(6.8, 4.8, 2.4, "navy")
            with at(0, -0.5, 2.6, turn=45, tilt=35):
                shield(4.2)
    members((-2, -3), (0.6, -3.4))
    for x, y in ((-3.6, -2.6), (3.8, -3.2), (-4, 3.9))[:1 + more]:
        with at(x, y):
            banner(4.6, ("red", "navy")[x > 0])


def fort(more):
    plot()
    with at(0, 0.5):
        wall(7.4, 7, 3)
        box(6.4, 6, 3.1, "stone")
        with at(0, -3.5):
            door(1.8, 2.2, "red")
        with at(-0.6, 0.8, 3):
            box(4.4, 4, 1.6, "concrete")
            with at(z=1.6):
                box(4.8, 4.4, 0.4, "navy")
                with at(0.2, -0.2, 2, turn=45, tilt=48):
                    shield(5)
        for x, y in ((-3.6, -3.2), (3.6, -3.2), (3.6, 3.4))[:1 + more]:
            with at(x, y):
                tower(0.95, 4.4)
    members((-1.8, -4.2), (1.6, -4.3))


def castle(more):
    plot()
    with at(0, 0.2):
        wall(7.6, 7.6, 3.2)
        box(6.6, 6.6, 3.3, "stone")
        with at(0, -3.8):
            door(2, 2.4, "red")
        for x, y in ((-3.7, -3.5), (3.7, -3.5), (3.7, 3.7), (-3.7, 3.7)):
            with at(x, y):
                tower(0.9, 5)
        with at(-0.9, 0.9, 3.2):
            wall(4.8, 4.8, 3.6)
            with at(z=3.4):
                prism([(-2, -2), (2, -2), (2, 2), (-2, 2)], 2.6, "navy", top=0.1)
            for x, y in ((-2.3, -2.3), (2.3, 2.3)):
                with at(x, y, 1.4):
                    tower(0.75, 3.6)
            with at(1.9, -1.9, 3.2, turn=45, tilt=55):
                shield(6)
    for x in (-1.9, 1.9):
        with at(x, -4.1):
            banner(3.6)


def render():
    shoot_stages("guild", [camp, lodge, fort, castle])
