"""The auction house: violet, with a megaphone; above it a bidder waves a paddle."""
from parts import *


def megaphone(length):
    """A megaphone along x, its mouth ahead."""
    with at(size=length / 5), at(z=1.5), on_side():
        turned([(0.01, -2.5), (0.62, -2.5), (0.7, -1.7), (0.01, -1.7)], "gold")
        turned([(0.55, -1.7), (0.75, -0.4), (1.2, 1.2), (1.55, 2.3), (1.3, 2.3), (0.5, -0.4), (0.01, -0.4)], "violet")
        turned([(1.5, 2.1), (1.72, 2.3), (1.5, 2.5), (1.28, 2.3), (1.5, 2.1)], "white")
        turned([(0.74, -0.75), (0.82, -0.3)], "white")
        with at(z=2.2):
            ball(0.8, 0.8, 0.6, "gold")


def paddle(swing):
    """A bidder's paddle, raised towards the viewer. The given place is its middle."""
    with at(turn=45, tilt=50), at(0, -1.9), at(turn=swing):
        with at(0, 0.9, 0.05):
            box(0.4, 2, 0.3, "wood")
        with at(0, 2.75):
            drum(1.55, 0.35, "violet", bevel=0.1)
            with at(z=0.3):
                drum(1.22, 0.1, "white", bevel=0)
            with at(z=0.05, turn=-25):
                football(1.9, colour="gold")


def post(x, y, z, foot=0):
    """The post that carries the paddle, whose middle is at this height."""
    with sign(x, y, z), at(z=foot - z):
        drum(0.34, z - foot - 2.6, "white")
        with at(z=z - foot - 2.9):
            drum(0.52, 0.4, "gold")


BIDDERS = "gold", "royal", "red", "white"


def stand_up(more):
    plot("grass")
    with at(0.2, -0.2):
        drum(4.1, 0.08, "paving")
    post(-2.1, 2.1, 5)
    with at(0.2, 0.5):
        box(3.6, 2.6, 0.6, "violet")
        with at(-0.7, 0.2, 0.6):
            figure("violet", "navy")
        with at(0.3, -0.6, 0.6, turn=-15):
            megaphone(2.6)
    people(BIDDERS, *((-2.6, -1.6), (-0.6, -2.6), (1.4, -2.8), (2.9, -1.4))[:2 + more])
    grove(*((3.5, 3.2), (-3.8, -3.2))[:more])


def marquee(more):
    plot()
    with at(0, 0.5):
        tent(3.9, 2.2, 2.4, ("violet", "white"))
        post(0, 0, 7.4, 4.2)
    with at(2.5, -2.9):
        drum(1.2, 0.7, "white")
        with at(z=0.7, turn=15):
            megaphone(3)
    people(BIDDERS, *((-2.8, -3.6), (-1.3, -4), (0.2, -4.1))[:1 + more])
    for x, y in ((4.1, -3.6), (-4.1, -2.4))[:more]:
        with at(x, y):
            flag(4.4, "violet", 1.6)


def hall(more):
    plot()
    with at(0.2, 0.9):
        box(8, 6, 2.6, "white")
        for width in fronts(8, 6):
            windows(width, round(width / 1.5), 1.7, 0.4)
        with at(z=2.6):
            vault(8, 6, 2.2, "violet")
            with at(0.4, -0.6, 1.8, turn=20):
                megaphone(6)
        with at(-2.6, 1.6):
            post(0, 0, 8.7, 2.6)
    people(BIDDERS, *((-3, -3.4), (-1.4, -3.8), (0.4, -3.6), (2.2, -3.8))[:2 + more])
    for x, y in ((4, -3.9), (-4.2, -3.7))[:more]:
        with at(x, y):
            flag(4.6, "violet", 1.6)


def rotunda(more):
    plot()
    with at(0, 0.2):
        drum(4.5, 0.4, "concrete")
        drum(4.1, 3.4, "glass", gloss=0.8)
        for _ in around(circle(4.15), 1.45):
            box(0.4, 0.4, 3.4, "white", bevel=0)
        with at(z=3.3):
            drum(4.5, 0.7, "violet")
            with at(z=0.65):
                drum(4.1, 0.15, "white")
            with at(-1.35, 1.35, 0.7):
                tent(2.9, 1.7, 2.1, ("violet", "white"))
                post(0, 0, 7.1, 3.6)
            with at(1.2, -1.2, 0.7, turn=25):
                megaphone(6.4)
    people(BIDDERS, (-3.8, -3.9), (-2.3, -4.2))


def render():
    shoot_stages("auctions", [stand_up, marquee, hall, rotunda])
    for frame in range(6):
        daylight()
        with at(z=5):
            paddle(20 - frame * 8)
        shoot(f"icon_auctions_{frame:04}", -30, height_of((0, 0, 5)) - 24, 60, 50)
