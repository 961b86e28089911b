"""The finance office: navy glass that rises like the bars of a chart."""
from parts import *


def bars(width, arrow=True, count=4):
    """A chart along x, each bar higher than the last."""
    with at(size=width / (count * 1.3)):
        for i in range(count):
            with at((i - count / 2 + 0.5) * 1.3):
                box(1, 1, 0.9 + i * 0.95, ("sky", "white", "gold", "orange")[i % 4])
        if arrow:
            path = [(-2.6, 1.6), (-1.2, 3), (-0.3, 2.7), (1.8, 5)]
            pipe([(x, -0.2, z) for x, z in path], 0.17, "red")
            with at(1.8, -0.2, 5), placed(Matrix.Rotation(math.radians(-45), 4, "Y")), on_side():
                drum(0.55, 0.9, "red", top=0.05, bevel=0)


def block(x, y, height, roof="white"):
    """A tower of navy glass with floors."""
    box(x, y, height, "navy", gloss=0.7)
    floors = round(height / 1.5)
    for i in range(floors):
        with at(z=(i + 0.35) * height / floors):
            box(x + 0.06, y + 0.06, height / floors * 0.55, "glass", bevel=0, gloss=0.9)
    for width in fronts(x, y):
        for i in range(round(width / 1.4) + 1):
            with at((i / round(width / 1.4) - 0.5) * (width - 0.2)):
                box(0.2, 0.24, height, "white", bevel=0)
    with at(z=height):
        box(x + 0.3, y + 0.3, 0.4, roof)


def clerks(*spots):
    people(("white", "sky"), *spots)


def desk(more):
    plot("grass")
    with at(0.2, -0.2):
        drum(3.9, 0.08, "paving")
    with at(-0.6, 1.4, turn=45):
        box(5.6, 1.8, 0.5, "navy")
        with at(z=0.5):
            bars(5)
    with at(0.6, -1.4):
        box(2.6, 1.1, 1.1, "navy")
        with at(0, 0.1, 1.1, tilt=-15):
            box(0.9, 0.15, 0.7, "sky", bevel=0.03)
        with at(0, 1.1):
            figure("white", "navy")
    clerks((-1.6, -2.8))
    if more > 0:
        with at(3.1, -2.4):
            umbrella(1.4, 2.6, ("navy", "white"))
    if more > 1:
        with at(-3.4, -0.6, turn=90):
            bench(3)
    grove((-3.9, 3.8))


def office(more):
    plot()
    with at(0.3, 1):
        block(6.6, 5, 3)
        with at(0, -2.5):
            door(1.4, 2, "gold")
        with at(-0.2, 0.2, 3.4, turn=45):
            bars(5.4)
    clerks((-2.4, -3.2), (2.8, -3.4))
    for x, y in ((-4, -3.9), (4.1, -3.9))[:more]:
        with at(x, y):
            flag(4.6, "royal", 1.6)


def steps(more):
    plot()
    with at(0, 0.6):
        with at(2, 0):
            block(4.6, 6.6, 3)
        with at(-2, 0):
            block(4, 6.6, 5.6)
        with at(-2, 0, 6, turn=45):
            bars(5)
        if more > 0:
            with at(2.2, 1.8, 3.4):
                drum(1.3, 0.15, "orange")
                drum(1, 0.2, "white")
        if more > 1:
            with at(2.2, -1.8, 3.4):
                box(0.8, 0.8, 0.5, "navy")
                pipe([(0, 0, 0), (0, 0, 3)], 0.12, "white")
                with at(z=3):
                    ball(0.6, 0.6, 0.6, "red", glow=0.5)
    clerks((-2.4, -3.8), (0, -4), (2.6, -3.9))


def skyline(more):
    """Four towers that form a chart."""
    plot()
    with at(z=0):
        box(9.1, 9.1, 0.5, "white")
    towers = ((2.5, -2.5, 3.2, "sky"), (2.5, 2.2, 5.6, "white"), (-2.2, -2.4, 7.8, "gold"), (-2.3, 2.3, 11, "orange"))
    for x, y, height, roof in towers:
        with at(x, y, 0.4):
            block(3.9, 3.9, height, roof)
    with at(2.5, -2.5, 3.9, turn=45):
        bars(3.6)


def render():
    shoot_stages("finance", [desk, office, steps, skyline])
