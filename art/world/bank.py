"""The bank: white pillars and gold under a coin."""
from parts import *


def coin(radius):
    """A lying coin on which a football is struck."""
    with at(size=radius / 2):
        drum(2, 0.5, "gold", gloss=0.6, bevel=0.1)
        with at(z=0.45):
            turned([(1.55, 0), (1.55, 0.18), (1.95, 0.18), (1.95, 0)], "gold", gloss=0.6)
        with at(z=0.15):
            football(2.3, colour="orange")


def standing_coin(radius):
    """A coin that faces the viewer."""
    with at(z=radius * 0.8, turn=45, tilt=55):
        coin(radius)


def coins(count, radius=0.7):
    for i in range(count):
        with at(0.1 * math.sin(i * 2), 0.1 * math.cos(i * 3), i * 0.3):
            drum(radius, 0.28, "gold", bevel=0.05, gloss=0.6)


def pillars(x, y, height, gap=1.6):
    for _ in around([(-x / 2, -y / 2), (x / 2, -y / 2), (x / 2, y / 2), (-x / 2, y / 2)], gap):
        drum(0.36, height, "white", sides=20)
        box(0.95, 0.95, 0.25, "white")


def temple(x, y, height, rise, gap=1.6):
    """A bank with steps, pillars around a wall, and a golden roof."""
    box(x + 1.2, y + 1.2, 0.3, "concrete")
    with at(z=0.25):
        box(x + 0.6, y + 0.6, 0.3, "white")
    with at(z=0.5):
        box(x - 1.5, y - 1.5, height, "glass")
        pillars(x - 0.5, y - 0.5, height, gap)
        with at(z=height):
            box(x + 0.4, y + 0.4, 0.6, "white")
            with at(z=0.5):
                if rise:
                    gable(x, y - 0.2, rise, "gold")
                    with at(x / 2 + 0.05):
                        beam([(-y / 2 + 0.5, 0), (0, rise - 0.15), (y / 2 - 0.5, 0)], 0.3, "white")


def counter(more):
    plot("grass")
    with at(0.2, -0.2):
        drum(3.9, 0.08, "paving")
    with at(0.2, 0.7):
        for x in (-2, 2):
            for y in (-1.5, 1.5):
                with at(x, y):
                    drum(0.3, 3, "white", sides=20)
        with at(0, -0.7):
            box(3.6, 1, 1.1, "white")
            for i, count in enumerate((2, 4, 3)):
                with at(i * 1.1 - 1.1, 0, 1.1):
                    coins(count, 0.42)
        with at(0, 0.5):
            figure("white", "navy")
        with at(z=3):
            box(5, 4, 0.5, "white")
            with at(z=0.45):
                box(4.3, 3.3, 0.15, "gold")
                with at(z=0.1):
                    standing_coin(1.7)
    people(("royal", "gold"), (-1.4, -2.9), (1.4, -3))
    for x, y in ((-3.4, -0.2), (3.5, -2))[:more]:
        with at(x, y):
            coins(5)
    grove((-3.6, 3.6))


def lodge(more):
    plot()
    with at(0.2, 0.9):
        temple(6.8, 5, 2.6, 0, 1.75)
        with at(z=3.6):
            box(6.4, 4.6, 0.2, "gold")
            with at(-0.1, 0.2, 0.1):
                standing_coin(2.3)
    people(("royal", "gold"), (0.8, -3.6))
    for x, y in ((3.6, -3.7), (-3, -3.6))[:more]:
        with at(x, y):
            coins(7)


def house(more):
    plot()
    with at(0, 0.6):
        temple(8, 6.4, 3.2, 2.1)
        with at(0.4, -0.3, 5):
            standing_coin(2.7)
    people(("royal", "gold"), (-1.8, -4.1), (0.4, -4.2))
    for x, y in ((3.9, -4.1), (-4, -4.1))[:more]:
        with at(x, y):
            coins(9, 0.6)


def treasury(more):
    """A round temple that carries a tower of coins."""
    plot()
    with at(0, 0.2):
        drum(4.5, 0.35, "concrete")
        drum(4.1, 0.7, "white")
        drum(3.1, 3.8, "glass")
        for _ in around(circle(3.7), 1.55):
            drum(0.38, 3.8, "white", sides=20)
        with at(z=3.7):
            drum(4.3, 0.6, "white")
            for i, (x, y) in enumerate(((0, 0), (0.25, 0.1), (-0.15, 0.2), (0.1, -0.1))):
                with at(x, y, 0.55 + i * 0.95):
                    drum(3.5 - i * 0.3, 0.85, "gold", bevel=0.12, gloss=0.6)
                    with at(z=0.3):
                        drum(3.56 - i * 0.3, 0.25, "orange", bevel=0.03)
            with at(0.1, -0.1, 4.3):
                standing_coin(2.9)
    people(("royal", "gold"), (-3.9, -4), (3.9, -4.2))


def render():
    shoot_stages("bank", [counter, lodge, house, treasury])
