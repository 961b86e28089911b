"""The fan shop: orange, under a shirt that gets larger with the business."""
from parts import *

CUT = [(-0.62, -1), (0.62, -1), (0.66, 0.2), (1.0, -0.12), (1.42, 0.28), (0.74, 0.98), (0.32, 1.02), (0, 0.78)]
SHIRT = CUT + [(-x, y) for x, y in reversed(CUT[2:-1])]


def shirt(width, colour="orange", trim="white"):
    """A lying shirt, its collar along y."""
    with at(size=width / 2.84):
        prism(SHIRT, 0.34, colour, bevel=0.1)
        with at(0, -0.42, 0.3):
            box(1.29, 0.3, 0.08, trim, bevel=0)
        for side in (-1, 1):
            with at(side * 1.12, 0.15, 0.3, turn=side * 45):
                box(0.2, 0.56, 0.08, trim, bevel=0)
        pipe([(-0.34, 0.98, 0.3), (0, 0.74, 0.32), (0.34, 0.98, 0.3)], 0.07, trim)


def rail(length, colours):
    """A row of hanging shirts."""
    for x in (-length / 2, length / 2):
        pipe([(x, 0, 0), (x, 0, 2.2)], 0.09, "stone")
    pipe([(-length / 2, 0, 2.2), (length / 2, 0, 2.2)], 0.09, "stone")
    for i, colour in enumerate(colours):
        with at((i + 0.5) * length / len(colours) - length / 2, 0, 1.35, tilt=90):
            shirt(1.5, colour)


def stall(more):
    plot("grass")
    with at(0.2, -0.2):
        drum(3.9, 0.08, "paving")
    with at(0.4, 0.9):
        for x in (-2.2, 2.2):
            for y in (-1.2, 1.2):
                pipe([(x, y, 0), (x, y, 3.2)], 0.12, "white")
        with at(0, -0.9):
            box(4.4, 1, 1.1, "wood")
            for i, colour in enumerate(("orange", "white", "royal")):
                with at(i * 1.4 - 1.4, 0, 1.15):
                    box(1, 0.7, 0.35, colour)
        with at(0, 0.5):
            figure("white", "navy")
        with at(z=3.1):
            box(5, 3, 0.3, "orange")
            with at(z=0.3, turn=45):
                shirt(4.4, "white", "orange")
    people(("orange", "royal"), (-1.7, -2.6), (1.2, -2.8))
    if more > 0:
        with at(-3.2, -0.6, turn=90):
            rail(3, ("orange", "white", "orange"))
    if more > 1:
        with at(3.2, -3.2):
            umbrella(1.5, 2.6, ("orange", "white"))
    grove((-3.6, 3.6))


def kiosk(more):
    plot()
    with at(0.4, 1):
        box(6.6, 5, 3.2, "white")
        for width in fronts(6.6, 5):
            with at(0, -0.02, 0.5):
                box(width - 1, 0.2, 2, "glass", bevel=0, gloss=0.8)
            with at(z=3.1):
                awning(width, ("orange", "white"))
        with at(z=3.2):
            flat_roof(6.6, 5, "orange")
            with at(-0.2, 0.2, 0.6, turn=45, tilt=12):
                shirt(6.2, "white", "orange")
    people(("orange", "royal"), (1.6, -3), (3.3, -3.4))
    for x, colours in ((-2.4, ("orange", "white", "royal")), (0.5, ("white", "orange", "gold")))[:more]:
        with at(x, -3.6):
            rail(2.6, colours)


def store(more):
    plot()
    with at(0.3, 0.8):
        glass_house(8, 6.4, 1.2, 3)
        with at(z=2.9):
            band(8.6, 7, 1.5, 1.2, "orange")
            for width in fronts(8.6, 7):
                with at(z=0.3):
                    awning(width - 3, ("white", "orange"))
            with at(z=1.15):
                band(7.8, 6.2, 1.1, 0.12, "white")
                with at(-0.2, 0.3, 1.2, turn=45, tilt=25):
                    shirt(7.6)
    people(("orange", "royal"), (0.6, -3.9), (2.6, -4))
    for x, y in ((-3.4, -4), (4.1, -4))[:more]:
        with at(x, y):
            drum(0.6, 0.5, "white")
            with at(z=0.5):
                figure("orange", "white", "orange")


def mall(more):
    plot()
    with at(0.1, 0.5):
        glass_house(9, 8, 1.6, 2.9)
        with at(z=2.8):
            band(9.4, 8.4, 1.8, 0.7, "orange")
            for width in fronts(9.4, 8.4):
                awning(width - 3.6, ("white", "orange"))
            with at(-0.4, 0.5, 0.7):
                glass_house(7, 6, 1.4, 2.2)
                with at(z=2.1):
                    band(7.5, 6.5, 1.6, 0.6, "orange")
                    with at(z=0.55):
                        band(6.7, 5.7, 1.2, 0.12, "white")
    with at(-0.7, 1.1, 6.1, turn=45):
        for x in (-1.5, 1.5):
            box(0.5, 0.5, 0.6, "stone")
            with at(x, 0.4):
                box(0.4, 0.4, 2, "white")
        with at(0, 0, 3, tilt=50):
            shirt(9)
    for x, y in ((3.4, -2.9), (-3.6, -2.9))[:more]:
        with at(x, y, 3.5):
            umbrella(1.3, 1.7, ("white", "orange"))
    people(("orange", "royal"), (0.5, -4.2))


def render():
    shoot_stages("shop", [stall, kiosk, store, mall])
