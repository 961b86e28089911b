"""The ticket office: teal, under a ticket."""
from parts import *


def ticket(width, colour="teal", trim="white"):
    """A ticket along x, with a notch at each end and a stub to tear off."""
    notch = [(2.5 - 0.5 * math.sin(math.pi * i / 8), 0.5 * -math.cos(math.pi * i / 8)) for i in range(9)]
    right = [(2.5, -1.35)] + notch + [(2.5, 1.35)]
    with at(size=width / 5):
        prism(right + [(-x, -y) for x, y in right], 0.4, colour, bevel=0.07)
        with at(z=0.37):
            for i in range(5):
                with at(1.2, i * 0.52 - 1.04):
                    box(0.16, 0.3, 0.08, trim, bevel=0)
            for y in (-1, 1):
                with at(-0.55, y):
                    box(2.5, 0.16, 0.08, trim, bevel=0)
        with at(-0.55, 0, 0.05):
            football(2, colour="gold")


def queue(*spots):
    people(("teal", "gold", "royal"), *spots)


def barrier(length):
    """A barrier of golden posts with a red cord."""
    count = round(length / 1.4)
    for i in range(count + 1):
        with at(i * length / count - length / 2):
            drum(0.12, 1, "gold", sides=12)
    pipe([(-length / 2, 0, 0.85), (length / 2, 0, 0.85)], 0.08, "red")


def booth(more):
    plot("grass")
    with at(0.2, -0.2):
        drum(3.9, 0.08, "paving")
    with at(0.2, 0.8):
        box(3.4, 2.8, 1.2, "teal")
        box(2.8, 2.2, 3.2, "ink")
        for x in (-1.5, 1.5):
            for y in (-1.2, 1.2):
                with at(x, y):
                    box(0.35, 0.35, 3.2, "white")
        with at(0, -0.9, 0.3):
            figure("white", "navy")
        with at(z=3.2):
            box(4.2, 3.6, 0.4, "white")
            with at(0, 0, 0.9, turn=45, tilt=25):
                ticket(4.8)
    queue(*((-0.4, -2), (0.4, -3.2), (-1.4, -3), (2, -2.6))[:2 + more])
    if more > 0:
        with at(2.9, -0.8, turn=90):
            barrier(3)
    if more > 1:
        with at(-2.9, -0.8, turn=90):
            barrier(3)
    grove((-3.7, 3.7))


def office(more):
    plot()
    with at(0.3, 1.1):
        box(6.8, 4.8, 3.1, "teal")
        for width in fronts(6.8, 4.8):
            for x in (-width / 4, width / 4):
                with at(x, 0, 1):
                    box(width / 2 - 0.7, 0.2, 1.5, "ink", bevel=0)
                    box(width / 2 - 0.4, 0.8, 0.18, "white")
            with at(z=3):
                awning(width, ("teal", "white"), 0.8)
        with at(z=3.1):
            flat_roof(6.8, 4.8)
            with at(-0.2, 0.2, 1.1, turn=45, tilt=18):
                ticket(7)
    queue((-1.4, -2.8), (-1.9, -4), (1.7, -2.8), (2.2, -4))
    for x in (-3, 3.7)[:more]:
        with at(x, -3.2, turn=90):
            barrier(2.2)


def hall(more):
    plot()
    with at(0.1, 0.9):
        glass_house(8.4, 6.2, 1.2, 2.8)
        with at(z=2.7):
            band(8.9, 6.7, 1.4, 0.9, "teal")
            with at(z=0.85):
                band(8.2, 6, 1.1, 0.12, "white")
            with at(-0.3, 0.4, 1.9, turn=45, tilt=28):
                ticket(8.6)
            for turn in (-1, 1):
                with at(-0.3 + turn * 1.7, 0.4 + turn * 1.7, 0.9):
                    box(0.4, 0.4, 1, "white")
    for i in range(1 + more):
        with at(i * 2.2 - 3, -3.4):
            box(0.5, 1.3, 1.1, "white")
            with at(0.6, 0, 0.8):
                box(0.9, 0.16, 0.16, "red", bevel=0)
    queue(*((-2, -4.2), (0.2, -4.2), (2.4, -4.2))[:1 + more])
    for x in (4.1,)[:more]:
        with at(x, -4):
            flag(4.6, "teal", 1.6)


def gate(more):
    """An arch on two towers. The ticket hangs above the entrance."""
    plot()
    box(4, 9, 0.06, "teal", bevel=0)
    for x in (-3.1, 3.1):
        with at(x, 0.6):
            glass_house(2.9, 6.4, 0.9, 5.4)
            with at(z=5.3):
                band(3.3, 6.8, 1.1, 0.7, "teal")
    with at(0, 0.6, 5.9):
        band(9.2, 5.6, 1.2, 1, "white")
        with at(z=0.95):
            band(8.4, 4.8, 1, 0.12, "teal")
        with at(-0.5, 0.5, 2.4, turn=45, tilt=42):
            ticket(10.4)
        for turn in (-1, 1):
            with at(-0.8 + turn * 1.9, 0.8 + turn * 1.9, 0.9):
                box(0.5, 0.5, 1.8, "white")
    for x in (-1, 1):
        with at(x * 1.6, -3.7, turn=90):
            barrier(1.6)
    queue((-0.6, -3.4), (0.6, -4.1), (0.2, -2.4))


def render():
    shoot_stages("ticket", [booth, office, hall, gate])
