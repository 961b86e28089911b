"""The outfitter: stone and orange under a helmet."""
from parts import *


def helmet(size, colour="orange", stripe="white"):
    """A helmet that looks along -y and stands on its edge."""
    with at(size=size / 4), at(z=1.9):
        shell(colour, stripe)
        with at(0, -0.72, -0.55):
            ball(2.9, 3, 1.9, "ink")
        for z, out in ((-0.35, 2.75), (-1.05, 2.7)):
            pipe([(-1.85, -0.7, z), (-1.5, -out + 0.45, z), (-0.6, -out, z), (0.6, -out, z), (1.5, -out + 0.45, z),
                  (1.85, -0.7, z)], 0.15, "white")
        for x in (-0.55, 0.55):
            pipe([(x, -2.15, 0.35), (x, -2.72, -0.35), (x, -2.7, -1.05)], 0.13, "white")


def shell(colour, stripe):
    arc = [math.pi * i / 24 for i in range(25)]
    with stretched(1, 1.12, 1):
        turned([(1.95 * math.sin(a) + 1e-4, -1.95 * math.cos(a)) for a in arc if a > 0.55], colour, gloss=0.7)
        for side in (-0.26, 0.26):
            pipe([(side, -1.98 * math.cos(a), 1.98 * math.sin(a)) for a in arc if a > 0.42], 0.14, stripe)
        pipe([(0, -1.95 * math.cos(a), 1.95 * math.sin(a)) for a in arc if a > 0.42], 0.2, stripe)
    for x in (-1.9, 1.9):
        with at(x, 0.15, -0.35):
            ball(0.3, 0.6, 0.6, "ink")


def rack(helmets):
    box(1.6 * helmets, 0.9, 0.9, "wood")
    for i in range(helmets):
        with at((i - helmets / 2 + 0.5) * 1.55, 0, 0.9):
            helmet(1.2, ("orange", "white", "royal", "red")[i % 4], ("white", "orange", "white", "white")[i % 4])


def smiths(*spots):
    people(("orange", "stone"), *spots)


def saw_roof(x, y, teeth, rise, colour="orange"):
    """A factory's roof whose glass faces the left."""
    deep = y / teeth
    for i in range(teeth):
        with at(0, (i + 0.5) * deep - y / 2):
            beam([(-deep / 2, 0), (-deep / 2, rise), (deep / 2, 0.3), (deep / 2, 0)], x, colour)
            with at(0, -deep / 2 - 0.03, 0.3):
                box(x - 0.5, 0.1, rise - 0.5, "sky", bevel=0, gloss=0.8)


def workbench(more):
    plot("grass")
    with at(0.2, -0.2):
        drum(3.9, 0.08, "paving")
    with at(0.3, 1.4):
        for x in (-2.3, 2.3):
            for y in (-1.2, 1.2):
                with at(x, y):
                    box(0.3, 0.3, 3, "bark")
        with at(z=2.9):
            box(5.4, 3.2, 0.35, "orange")
            with at(0, 0, 0.3, turn=45):
                helmet(3.2, "white", "orange")
        with at(0, -0.2):
            box(3.4, 1, 1, "stone")
        with at(0, 0.8):
            figure("orange", "navy")
    with at(-0.9, -2.2):
        rack(2 + more)
    smiths((2.3, -2.4))
    grove((-3.8, 3.7))


def workshop(more):
    plot()
    with at(0.3, 1.1):
        box(6.8, 4.8, 2.8, "stone")
        with at(0, -2.4):
            for x in (-1.7, 1.7):
                with at(x):
                    door(2.4, 2, "orange")
        with at(3.4, 0, turn=90):
            windows(4.8, 3)
        with at(z=2.8):
            flat_roof(6.8, 4.8, "orange")
            with at(-0.2, 0.2, 0.4, turn=45):
                helmet(4.4, "white", "orange")
    smiths((-3, -3))
    with at(0.6, -3.4):
        if more:
            rack(more * 2)


def factory(more):
    plot()
    with at(0, 0.8):
        box(8.4, 6.4, 2.6, "stone")
        for width in fronts(8.4, 6.4):
            windows(width, round(width / 1.7))
        with at(z=2.6):
            with at(0, 0.2):
                saw_roof(8.7, 6.6, 3, 1.7)
            with at(0.9, -0.9, 1, turn=45):
                helmet(5, "white", "orange")
        for x in (-3.2, -1.6)[:more]:
            with at(x, 2.4, 2.6):
                drum(0.6, 4.4, "white")
                with at(z=3.4):
                    drum(0.63, 0.6, "orange")
    smiths((-2.8, -3.8), (-1.2, -4.1))


def giant(more):
    """A building in the shape of a helmet."""
    plot()
    with at(0, 0.2):
        glass_house(9, 8.4, 2, 2.2)
        with at(z=2.1):
            band(9.3, 8.7, 2.2, 0.6, "stone")
        with at(-0.5, 0.5, 2.6, turn=45):
            helmet(8.6)
    smiths((-3.9, -4.3))


def render():
    shoot_stages("gear", [workbench, workshop, factory, giant])
