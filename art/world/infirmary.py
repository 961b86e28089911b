"""The infirmary: white and sky under a sticking plaster; above it beats a heart."""
from parts import *

HEART = [(16 * math.sin(t) ** 3 / 16, (13 * math.cos(t) - 5 * math.cos(2 * t) - 2 * math.cos(3 * t) - math.cos(4 * t))
          / 16) for t in (2 * math.pi * i / 40 for i in range(40))]


def heart(width):
    """A heart that stands towards the viewer. The given place is its middle."""
    with at(turn=45, tilt=62, size=width / 2), at(0, 0.1, -0.3):
        prism([(x, y) for x, y in HEART], 0.6, "red", bevel=0.16, smooth=60, gloss=0.7)
        with at(-0.45, 0.38, 0.53, turn=35):
            ball(0.5, 0.26, 0.16, "white")


def plaster(length):
    """A sticking plaster along x."""
    with at(size=length / 5):
        band(5, 1.7, 0.8, 0.35, "bun", bevel=0.1)
        with at(z=0.3):
            box(1.7, 1.5, 0.14, "white")
        for side in (-1, 1):
            for x in (1.3, 1.75, 2.1):
                for y in (-0.35, 0.35):
                    with at(side * x, y * (1.2 if x < 2 else 0.5), 0.33):
                        drum(0.11, 0.08, "wood", sides=10, bevel=0)


def crossed(length):
    for turn, z in ((0, 0), (90, 0.12 * length / 2)):
        with at(z=z, turn=turn):
            plaster(length)


def post(x, y, z, foot=0):
    """The post that carries the heart, whose middle is at this height."""
    with sign(x, y, z), at(z=foot - z):
        drum(0.3, z - foot - 1.2, "white")
        drum(0.8, 0.3, "sky")


def ambulance():
    """An ambulance that drives along x."""
    for x in (-0.95, 0.95):
        for y in (-0.62, 0.62):
            with at(x, y + 0.1, 0.34, tilt=90):
                drum(0.34, 0.2, "ink", sides=20)
    with at(-0.3, 0, 0.3):
        box(2.6, 1.45, 1.55, "white", bevel=0.14)
        with at(z=0.5):
            box(2.66, 1.5, 0.28, "sky", bevel=0.03)
        with at(0, 0, 1.5):
            box(0.5, 1, 0.2, "royal", glow=0.6)
    with at(1.3, 0, 0.3):
        box(0.9, 1.4, 0.8, "white", bevel=0.14)
        with at(-0.1, 0, 0.7):
            box(0.8, 1.3, 0.5, "ink", top=0.8, gloss=0.8)


def helicopter():
    """A helicopter, its nose towards -y."""
    for x in (-0.5, 0.5):
        pipe([(x, -0.9, 0.1), (x, 0.8, 0.1)], 0.08, "ink")
    with at(0, -0.1, 0.2):
        ball(1.4, 2.3, 1.4, "royal")
        with at(0, -0.55, 0.3):
            ball(1.2, 1.3, 0.95, "sky", gloss=0.8)
    pipe([(0, 0.7, 0.95), (0, 2.3, 1.15)], 0.2, "royal")
    with at(0, 2.3, 0.7):
        box(0.2, 0.5, 1.2, "red")
    with at(z=1.6, turn=35):
        box(3.8, 0.26, 0.08, "white", bevel=0)
        box(0.26, 3.8, 0.08, "white", bevel=0)


def patients(*spots):
    people(("white", "sky"), *spots)


def bed():
    for x in (-1, 1):
        with at(x):
            box(0.15, 1.1, 0.7, "stone", bevel=0.03)
    with at(z=0.6):
        box(2.4, 1.2, 0.3, "white")
        with at(0.3, 0, 0.2):
            box(1.7, 1.24, 0.2, "sky")


def first_aid(more):
    plot("grass")
    with at(0.2, -0.2):
        drum(3.9, 0.08, "paving")
    with at(0, 0.9):
        with at(z=0):
            box(5, 3.6, 1.6, "white")
        with at(z=1.6):
            gable(5, 3.6, 1.7, "white")
            with at(0, -1.05, 1, tilt=40):
                plaster(3.6)
        with at(0, -1.8):
            door(1.3, 1.6, "sky")
        post(-2.3, 2.4, 6.3, 1)
    with at(-0.4, -2.6):
        bed()
    patients((1.6, -2.6))
    if more > 0:
        with at(3.2, -1.8, turn=90):
            bed()
    if more > 1:
        with at(-3.4, -1.2, turn=90):
            bench(3)
    grove(*((3.8, 3.6),)[:more])


def practice(more):
    plot()
    with at(0.3, 1.1):
        box(6.8, 4.8, 3, "white")
        for width in fronts(6.8, 4.8):
            windows(width, round(width / 1.7))
        with at(z=3):
            flat_roof(6.8, 4.8, "sky")
            with at(0.6, -0.6, 0.5, turn=45):
                plaster(5.6)
        post(-2.4, 1.6, 7.4, 3.4)
    patients(*((-2.4, -3.2), (-0.8, -3.6))[:1 + more])
    if more > 0:
        with at(2.6, -3.2):
            ambulance()
    if more > 1:
        with at(-4, -3.8):
            flag(4.6, "sky", 1.7)


def clinic(more):
    plot()
    with at(0, 0.9):
        glass_house(8.6, 6.4, 1.3, 3.4)
        with at(z=1.6):
            band(8.9, 6.7, 1.4, 0.5, "white")
        with at(z=3.3):
            band(9, 6.8, 1.5, 0.7, "sky")
            with at(z=0.65):
                band(8.3, 6.1, 1.1, 0.12, "white")
                with at(0.6, -0.6, 0.1, turn=45):
                    crossed(6.4)
        post(-2.4, 1.8, 8.2, 4)
    patients((-3, -3.9), *((-1.4, -4.1),)[:more])
    for x in (2.6, -0.4)[:more]:
        with at(x, -3.7):
            ambulance()


def hospital(more):
    """A round tower, bandaged."""
    plot()
    with at(0, 0.3):
        glass_house(9, 8, 1.6, 2.6)
        with at(z=2.5):
            band(9.3, 8.3, 1.8, 0.6, "sky")
            with at(z=0.55):
                band(8.6, 7.6, 1.4, 0.1, "white")
            with at(-0.9, 0.9):
                drum(3.1, 5.6, "white")
                for z in (1.4, 3.2):
                    with at(z=z):
                        drum(3.14, 1, "glass", gloss=0.8, bevel=0)
                        for _ in around(circle(3.16), 1.1):
                            box(0.24, 0.2, 1, "white", bevel=0)
                with at(z=5.2):
                    drum(3.5, 0.7, "sky")
                    with at(0.4, -0.4, 0.65, turn=45):
                        crossed(6)
                post(-1.6, 1.6, 9, 5.8)
            with at(2.4, -2.5, 0.6):
                drum(1.6, 0.12, "sky")
                drum(1.3, 0.16, "white")
                with at(z=0.16, turn=20):
                    helicopter()
    with at(0.8, -4.3):
        patients((-3, 0))


def render():
    shoot_stages("infirmary", [first_aid, practice, clinic, hospital])
    for frame in range(10):
        daylight()
        with at(z=5):
            heart(2.8 + 0.9 * (1 - math.cos(math.pi * frame / 9)) / 2)
        shoot(f"icon_infirmary_{frame:04}", -21, height_of((0, 0, 5)) - 20, 42, 40)
