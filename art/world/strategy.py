"""The strategy room: green and wood under a board with a cross, a ring and an arrow."""
from parts import *


def board(width):
    """A lying board, its upper edge along y."""
    with at(size=width / 6):
        box(6, 4.3, 0.35, "wood")
        with at(z=0.3):
            box(5.3, 3.6, 0.12, "field", bevel=0)
        with at(z=0.45):
            with at(-1.75, 1.0):
                for turn in (45, -45):
                    with at(turn=turn):
                        box(1.35, 0.34, 0.1, "white", bevel=0)
            with at(-1.6, -0.9):
                turned([(0.36, 0), (0.36, 0.12), (0.68, 0.12), (0.68, 0)], "gold")
            pipe([(-0.6, -0.9, 0.1), (0.5, -0.8, 0.1), (1.1, -0.3, 0.1), (1.45, 0.4, 0.1)], 0.16, "white")
            with at(1.7, 0.85, turn=65):
                prism([(0.75, 0), (-0.35, 0.62), (-0.35, -0.62)], 0.2, "white", bevel=0)


def standing_board(width, height=0.6):
    """A board on two legs that faces the viewer."""
    for x in (-0.38, 0.38):
        pipe([(x * width, 0.5, 0), (x * width, 0.1, height + width * 0.5)], 0.13, "bark")
    with at(0, 0, height + width * 0.22, tilt=62):
        board(width)


def team(*spots):
    for i, (x, y) in enumerate(spots):
        with at(x, y, turn=180):
            figure(("royal", "white")[i % 2], helmet=("royal", "gold")[i % 2])


def lesson(more):
    plot("grass")
    with at(0.2, -0.2):
        drum(3.7, 0.08, "paving")
    with at(-0.7, 1.1, turn=45):
        standing_board(5.6)
        with at(3.6, -0.3):
            figure("gold", "navy")
    team((-1.6, -2.2), (0.4, -2.6), (2, -1.8))
    grove((-3.7, 3.6))
    if more > 0:
        with at(-3.4, -1.6, turn=-90):
            bench(3)
    if more > 1:
        with at(3.2, 3.2):
            flag(5, "field", 1.8)
        grove((3.6, -3.6), height=3)


def cabin(more):
    plot("grass")
    with at(0.2, 1.2):
        box(6.6, 4.6, 2.8, "wood")
        for width in fronts(6.6, 4.6):
            windows(width, round(width / 1.7))
        with at(z=2.8):
            flat_roof(6.6, 4.6, "field")
            with at(-0.2, 0.3, 1.9, turn=45, tilt=35):
                board(5.6)
            for x in (-1.8, 1.8):
                with at(-0.2 + x * 0.7, 0.3 + x * 0.7, 0.4):
                    box(0.3, 0.3, 1.6, "bark")
    team(*((-2.6, -3), (-0.6, -3.4), (1.6, -3))[:1 + more])
    grove((-3.9, 3.9), *((4, -3.6),)[:more])
    if more > 1:
        with at(4.1, 4):
            flag(5.5, "field", 1.8)


def house(more):
    plot()
    with at(0.3, 0.9):
        box(8, 6.4, 0.5, "concrete")
        box(7.4, 5.8, 3, "glass", gloss=0.8)
        for _ in around([(-3.7, -2.9), (3.7, -2.9), (3.7, 2.9), (-3.7, 2.9)], 1.45):
            box(0.4, 0.4, 3, "wood", bevel=0.03)
        with at(z=3):
            box(8.4, 6.8, 0.6, "field")
            with at(-0.6, 0.5, 0.6):
                box(5.6, 4.4, 1.5, "wood")
                with at(z=1.5):
                    box(6, 4.8, 0.3, "field")
                    with at(0.1, -0.2, 1.7, turn=45, tilt=30):
                        board(6.6)
    team(*((-2.9, -3.6), (-1, -3.8), (1, -3.6))[:1 + more])
    for x, y in ((4, -3.9), (-4, -3.9))[:more]:
        with at(x, y):
            flag(5, "field", 1.7)


def headquarters(more):
    """A building whose whole roof is the board."""
    plot()
    with at(0, 0.9):
        between([(-4.4, -3.6, 0), (4.4, -3.6, 0), (4.4, 3.6, 0), (-4.4, 3.6, 0)],
                [(-4.4, -3.6, 2.2), (4.4, -3.6, 2.2), (4.4, 3.6, 7), (-4.4, 3.6, 7)], "glass", gloss=0.8)
        for i in range(7):
            with at(i * 1.4 - 4.2, -3.65):
                box(0.34, 0.34, 2.2, "wood", bevel=0.03)
        for i in range(5):
            with at(4.45, i * 1.6 - 3.2):
                box(0.34, 0.34, 2.4 + i * 1.07, "wood", bevel=0.03)
        with at(0, 0, 4.75, tilt=math.degrees(math.atan2(4.8, 7.2))):
            with stretched(1.6, 2.12, 1.2):
                board(6)
    team(*((-2.9, -4), (-1, -4.2), (1, -4))[:1 + more])
    for x in (3.9, -4.2)[:more]:
        with at(x, -4):
            flag(5, "gold", 1.7)


def render():
    shoot_stages("strategy", [lesson, cabin, house, headquarters])
