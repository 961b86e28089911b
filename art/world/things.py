"""What lies in the shop, hangs in the menus and is won: single things, seen from a little above their front."""
from gear import helmet
from guild import shield
from infirmary import plaster
from parts import *
from shop import shirt
from strategy import board
from training import dumbbell

def show(name, width, height, thing):
    """Renders a thing as large as it fits into the picture."""
    daylight((-0.55, -0.75, 0.85))
    with at(z=1):
        thing()
    points = corners()
    across = [x for x, y, z in points]
    up = [y * math.sin(FRONT[0]) + z * math.cos(FRONT[0]) for x, y, z in points]
    wide, high = max(across) - min(across), max(up) - min(up)
    unit = min((width - 3) / wide, (height - 3) / high)  # in pixels
    left, bottom = (min(across) + max(across) - width / unit) / 2, (min(up) + max(up) - height / unit) / 2
    shoot(name, left * PIXELS, bottom * PIXELS, width / unit * PIXELS, height / unit * PIXELS, unit / PIXELS, FRONT)


def facing(tilt=66):
    """Things made inside "with facing()" lie, and are raised towards the viewer."""
    return at(tilt=tilt)


def half_turn(steps):
    return [math.pi * i / steps for i in range(steps + 1)]


# Currencies

def gem(size, turn=0):
    """The premium stone on its point; its facets are cut in three tones."""
    with at(turn=turn, size=size / 2):
        crown = [(0.56 * x, 0.56 * y, 1.34) for x, y in circle(1, 8)]
        girdle = [(x, y, 0.92) for x, y in circle(1, 8)]
        solid(crown, [tuple(range(8))], "pale", bevel=0, gloss=0.9)
        for i in range(8):
            k = (i + 1) % 8
            upper, lower = (("pale", "lilac"), ("lilac", "violet"))[i % 2]
            solid([crown[i], crown[k], girdle[k], girdle[i]], [(0, 1, 2, 3)], upper, bevel=0, gloss=0.9)
            solid([girdle[i], girdle[k], (0, 0, 0)], [(0, 1, 2)], lower, bevel=0, gloss=0.9)


def dollar(radius):
    """A lying coin with the sign of the money counter."""
    with at(size=radius / 2):
        drum(2, 0.45, "gold", gloss=0.6, bevel=0.1)
        with at(z=0.42):
            turned([(1.5, 0), (1.5, 0.14), (1.8, 0.14), (1.8, 0)], "honey")
            arc = [(0.52 * math.cos(a), 0.4 + 0.4 * math.sin(a)) for a in (math.pi * i / 8 for i in range(1, 13))]
            curve = arc + [(-x, -y) for x, y in reversed(arc)]
            pipe([(x, y, 0.05) for x, y in curve], 0.15, "honey")
            pipe([(0, -1.12, 0.05), (0, 1.12, 0.05)], 0.12, "honey")


def stack(count, radius=1.3):
    for i in range(count):
        with at(0.08 * math.sin(i * 2.3), 0.08 * math.cos(i * 3.1), i * 0.42):
            drum(radius, 0.4, "gold", gloss=0.6, bevel=0.07)
            with at(z=0.12):
                drum(radius + 0.015, 0.14, "honey", bevel=0)
    with at(z=count * 0.42 - 0.28):
        dollar(radius)


def notes(count):
    """A bundle of bank notes."""
    for i in range(count):
        with at(0.05 * math.sin(i * 2), 0.05 * math.cos(i * 3), i * 0.34, turn=3 * math.sin(i * 5)):
            box(3.4, 1.8, 0.3, "leaf" if i % 2 else "field", bevel=0.04)
    with at(z=count * 0.34 - 0.05):
        drum(0.55, 0.06, "white", bevel=0)
        with at(z=-count * 0.34 + 0.02):
            box(0.7, 1.86, count * 0.34 + 0.06, "white", bevel=0.02)


def pile(gems, spread, high, size=1.5):
    """Gems in a heap, larger ones in front."""
    random.seed(gems)
    for i in range(gems):
        turn, out = i * 2.4, spread * math.sqrt(i / gems)
        with at(out * math.cos(turn), out * math.sin(turn) * 0.7, high * (1 - out / spread) * 0.9):
            with at(tilt=random.uniform(-25, 25), turn=random.uniform(0, 90)):
                gem(size * random.uniform(0.85, 1.15))


def chest(width, lid=True):
    """An open chest, its lid leaning back."""
    deep, high = width * 0.6, width * 0.42
    box(width, deep, high, "wood", bevel=0.12)
    for x in (-0.36, 0.36):
        with at(x * width):
            box(width * 0.11, deep + 0.12, high + 0.04, "gold", bevel=0.03)
    with at(0, -deep / 2 - 0.08, high * 0.5):
        box(width * 0.16, 0.16, high * 0.36, "gold", bevel=0.05)
    with at(z=high - 0.1):
        box(width - 0.5, deep - 0.5, 0.14, "ink", bevel=0)
    if lid:
        with at(0, deep / 2, high, tilt=-62):
            arc = [(deep * 0.5 * (math.cos(a) - 1), deep * 0.42 * math.sin(a)) for a in half_turn(12)]
            beam(arc, width, "wood", bevel=0.06)
            for x in (-0.36, 0.36):
                with at(x * width):
                    beam([(y * 1.02, z * 1.05 + 0.03) for y, z in arc], width * 0.11, "gold", bevel=0.02)


def few_gems():
    for x, y, size in ((-1.7, 0.3, 2.4), (1.6, 0.4, 2.2), (0, -1, 3)):
        with at(x, y, size * 0.32, tilt=-18):
            gem(size, x * 20)


def bag_of_gems():
    turned([(0.01, 0), (1.9, 0.05), (2.5, 1.1), (2.2, 2.5), (1.5, 3.3), (1.75, 3.7), (1.4, 3.7), (0.01, 3.3)], "royal")
    with at(z=3.1):
        turned([(1.62, 0), (1.78, 0.15), (1.62, 0.3)], "gold")
    with at(z=3.2):
        pile(7, 1.1, 0.8, 1.5)
    for x in (-2.1, 2.4, 1.2):
        with at(x, -2.7, 0.2):
            gem(1.5, x * 30)


def crate_of_gems():
    box(6, 3.6, 2.6, "wood", bevel=0.1)
    for z in (0.25, 1.5):
        with at(z=z):
            box(6.2, 3.8, 0.85, "bun", bevel=0.06)
    for x in (-2.7, 2.7):
        with at(x):
            box(0.6, 4, 2.7, "wood", bevel=0.05)
    with at(z=2.4):
        pile(18, 2.4, 1.4, 1.7)
    for x in (-2.6, 2.7):
        with at(x, -3, 0.2):
            gem(1.9, x * 30)


def chest_of_gems():
    chest(6.6)
    with at(z=2.6):
        pile(20, 2.3, 1.4, 1.7)
    for x in (-2.9, 2.9, 1.5):
        with at(x, -3.2, 0.2):
            gem(1.9, x * 30)


def cup_of_gems():
    with at(z=0):
        trophy("gold", 7)
    with at(z=6.6):
        pile(26, 2.7, 2.2, 1.9)
    for i, x in enumerate((-3, -1.9, 2, 3.1, -0.7, 0.8)):
        with at(x, -2.6 - i % 2 * 0.9, 0.2):
            gem(1.9, x * 30)


# Prizes

def trophy(colour, height, trim="honey", foot="wood"):
    """A cup with two handles on a foot."""
    with at(size=height / 7):
        band(3.4, 3.4, 0.4, 1, foot, bevel=0.1)
        with at(0, -1.72, 0.2):
            box(1.8, 0.1, 0.6, colour, bevel=0.02)
        with at(z=0.95):
            turned([(0.01, 0), (1.3, 0), (1.2, 0.25), (0.4, 0.7), (0.32, 1.5), (0.6, 1.8), (1.7, 2.5), (2.3, 3.8),
                    (2.45, 5.6), (2.6, 5.75), (2.6, 6), (2.25, 6), (2, 4), (0.01, 3.4)], colour, gloss=0.7)
            with at(z=5.2):
                turned([(2.42, 0), (2.5, 0.1), (2.48, 0.28)], trim)
            for side in (-1, 1):
                handle = (2.35, 5.1), (3.1, 5.3), (3.6, 4.8), (3.5, 3.9), (2.9, 3.1), (2, 2.9)
                pipe([(side * x, 0, z) for x, z in handle], 0.2, colour, gloss=0.7)
            with at(0, -2.35, 4.1, tilt=80):
                star(1.25, trim)


def star(radius, colour):
    """A lying star, one tip along y."""
    tips = [(out * math.sin(math.pi * i / 5), out * math.cos(math.pi * i / 5))
            for i, out in enumerate((radius, radius * 0.45) * 5)]
    prism(tips, 0.22, colour, bevel=0.04)


def championship():
    trophy("gold", 9.4)
    with at(-4.2, -1.6, turn=25):
        helmet(3.4, "red")
    with at(4, -1.8, turn=-20):
        football(3.8)


def tournament():
    """A silver cup with a lid."""
    trophy("silver", 9.4, "azure", "wood")
    with at(z=9):
        turned([(3, 0), (3.05, 0.3), (2.4, 1.2), (1, 1.7), (0.4, 2), (0.01, 2)], "silver", gloss=0.7)
        with at(z=1.8):
            ball(1.3, 1.3, 1.3, "gold", gloss=0.6)


def medal(colour, trim, ribbon):
    def thing():
        with at(0, 0, 5.2), facing(72):
            for side in (-1, 1):
                with at(side * 1.15, 2.6, -0.1, turn=-side * 24):
                    box_colours = (ribbon, "white", ribbon)
                    for i, tint in enumerate(box_colours):
                        with at((i - 1) * 0.62):
                            box(0.63, 5, 0.2, tint, bevel=0.01)
            with at(0, -1.7, 0.1):
                drum(2.9, 0.5, colour, gloss=0.6, bevel=0.12)
                with at(z=0.45):
                    turned([(2.2, 0), (2.2, 0.16), (2.6, 0.16), (2.6, 0)], trim)
                    star(1.85, trim)
    return thing


# Menus

def kickoff():
    """Two helmets, face to face over the ball."""
    for side, colour in ((-1, "azure"), (1, "red")):
        with at(side * 4.6, 1.4, 0.6, turn=-side * 48):
            helmet(7, colour)
    with at(0, -4.4, turn=-12):
        football(5, 25)


def calendar():
    with at(z=0.2), at(tilt=-18):
        box(11, 0.8, 9, "white", bevel=0.15)
        with at(0, -0.1, 6.6):
            box(11.1, 0.9, 2.5, "red", bevel=0.12)
        for x in (-3.6, -1.2, 1.2, 3.6):
            with at(x, 0, 8.5):
                pipe([(0, -0.6, 0), (0, -0.7, 0.9), (0, 0, 1.3), (0, 0.6, 0.9)], 0.2, "stone", gloss=0.8)
        for row in range(3):
            for column in range(5):
                with at(column * 1.95 - 3.9, -0.42, 4.7 - row * 1.95):
                    day = "gold" if (row, column) == (1, 3) else "royal" if (row + column * 2) % 5 == 0 else "concrete"
                    box(1.55, 0.12, 1.55, day, bevel=0.03)
        with at(1.95, -0.9, 3.1):
            football(2.1, -70)


def tactics():
    for x in (-3.2, 3.2):
        pipe([(x * 1.2, 1.6, 0), (x * 0.8, 0.6, 9)], 0.26, "bark")
    with at(0, 0, 5.3), facing(70):
        board(13)


def globe():
    with at(z=0.1):
        drum(2.6, 0.7, "wood", bevel=0.1)
        drum(0.6, 2, "gold")
    with at(z=6), placed(Matrix.Rotation(math.radians(20), 4, "Y")):
        ring_points = [(4.9 * math.sin(a), 0, 4.9 * math.cos(a)) for a in (math.pi * i / 20 for i in range(-2, 23))]
        pipe(ring_points, 0.3, "gold", gloss=0.6)
        with at(z=-4.2):
            ball(8.4, 8.4, 8.4, "water", gloss=0.5)
        random.seed(3)
        for x, z, radius in ((-0.45, 0.45, 1.4), (-0.05, -0.1, 1), (-0.3, -0.5, 0.8), (0.42, 0.5, 1.1), (0.62, 0.12, 1),
                             (0.45, -0.5, 0.65), (-0.75, 0.1, 0.7), (0.15, 0.75, 0.7)):
            depth = math.sqrt(max(0, 1 - x * x - z * z))
            normal = Vector((x, -depth, z))
            with placed(Matrix.Translation(normal * 4.06) @ normal.to_track_quat("Z", "Y").to_matrix().to_4x4()):
                coast = [(x * random.uniform(0.75, 1.2), y * random.uniform(0.75, 1.2)) for x, y in circle(radius, 10)]
                prism(coast, 0.3, "leaf", bevel=0.1)


def television():
    """A television that shows a match."""
    with at(z=0.3):
        for x in (-3, 3):
            pipe([(x, 0, 0), (x * 0.8, 0, 0.8)], 0.25, "bark")
        with at(z=0.6):
            box(12.4, 3, 8, "orange", bevel=0.4)
            with at(0, -1.42, 0.7):
                box(11, 0.3, 6.6, "white", bevel=0.2)
                with at(0, -0.1, 0.3):
                    box(10.4, 0.3, 6, "field", bevel=0.1)
                    for i in range(5):
                        with at(i * 2.1 - 4.2, -0.05, 0.1):
                            box(0.22, 0.3, 5.8, "white", bevel=0)
        with at(0, -2, 1.9):
            for x, colour in ((-2.6, "royal"), (2.8, "red")):
                with at(x, 0, 0, turn=-20 * x / abs(x)):
                    with at(size=1.55):
                        figure(colour, helmet=colour)
            with at(0.2, -0.3, 3.2, turn=20):
                football(2)
        for side in (-1, 1):
            pipe([(0, 0.4, 8.5), (side * 2.4, 0.4, 11)], 0.12, "stone")
            with at(side * 2.4, 0.4, 10.8):
                ball(0.5, 0.5, 0.5, "red")


def war():
    """A shield before two crossed flags."""
    for side, colour in ((-1, "red"), (1, "azure")):
        pipe([(-side * 3.6, 1, 0.2), (side * 4, 1, 11)], 0.24, "gold")
        with at(side * 4, 1, 11), placed(Matrix.Rotation(math.radians(side * 35), 4, "Y")):
            with at(side * 1.7, 0, -3.1):
                box(3.4, 0.25, 2.9, colour, bevel=0.05)
    with at(0, -0.4, 5.3), facing(74):
        shield(8.6)


def bird():
    """A bird that looks to the left."""
    ball(2.5, 1.7, 1.8, "azure")
    with at(0.15, -0.35, -0.02):
        ball(1.9, 1.2, 1.4, "white")
    with at(1.2, 0, 1.2), placed(Matrix.Rotation(math.radians(-28), 4, "Y")):
        box(1.6, 0.7, 0.22, "royal", bevel=0.08)
    with at(0.25, -0.72, 0.7), placed(Matrix.Rotation(math.radians(-12), 4, "Y")):
        ball(1.6, 0.5, 0.9, "royal")
    with at(-0.85, 0, 1.25):
        ball(1.5, 1.4, 1.4, "azure")
        with at(-0.35, -0.58, 0.75):
            ball(0.24, 0.2, 0.24, "ink")
        with at(-0.65, 0, 0.62), placed(Matrix.Rotation(math.radians(-90), 4, "Y")):
            drum(0.26, 0.65, "gold", top=0.1, bevel=0)


def mailbox():
    """An open, empty mailbox on which a bird can sit."""
    def outline(wide, high):
        return [(-wide, 0)] + [(-wide * math.cos(a), high + wide * math.sin(a)) for a in half_turn(14)] + [(wide, 0)]
    with at(0, 1):
        box(1.1, 1.1, 5, "wood", bevel=0.08)
    with at(0, 0, 4.6, turn=-62):
        beam(outline(2.5, 2.2), 8, "red", bevel=0.12)
        with at(3.9):
            beam(outline(2.62, 2.2), 0.7, "white", bevel=0.08)
            with at(0.33):
                beam(outline(2.2, 2), 0.1, "ink", bevel=0)
        with at(5.9, 0, -0.1):                              # the door, hanging open
            box(3.6, 4.6, 0.3, "red", bevel=0.1)
        with at(-0.6, -2.7, 2):
            drum(0.4, 0.3, "gold")
            box(0.4, 0.3, 3.6, "gold", bevel=0.05)
            with at(0.8, 0, 2.3):
                box(1.9, 0.3, 1.4, "gold", bevel=0.05)
    with at(-0.6, 0.9, 9.2, turn=14):
        bird()


# Goods

def hard_hat():
    """A builder's helmet with a hammer before it."""
    arc = half_turn(24)
    with at(size=1.7):
        with stretched(1, 1.15, 1):
            turned([(2.5, 0.1), (3.1, 0), (3.15, 0.15), (3, 0.32), (2.5, 0.4)], "gold", gloss=0.5)
            turned([(2.55 * math.cos(a) + 1e-3, 0.2 + 2.6 * math.sin(a)) for a in arc[:13]], "gold", gloss=0.5)
        for x in (-1, 0, 1):
            inner = math.sqrt(1 - (x / 2.55) ** 2)
            ridge = [(x, 2.93 * inner * math.cos(a), 0.25 + 2.6 * inner * math.sin(a)) for a in arc]
            pipe(ridge, 0.22 if x else 0.32, "honey")
    with at(1.5, -6, turn=-62), at(z=0.5):
        pipe([(0, -3, 0), (0, 2.8, 0)], 0.36, "wood")
        with at(0, 2.8, -0.55):
            box(3.4, 1.2, 1.2, "stone", bevel=0.12)


def first_aid_case(width):
    deep, high = width * 0.42, width * 0.66
    box(width, deep, high, "white", bevel=0.2)
    grip = (-0.2, 0), (-0.2, 0.13), (0.2, 0.13), (0.2, 0)
    pipe([(width * x, 0, high + width * z) for x, z in grip], width * 0.035, "ink")
    with at(0, -deep / 2, high * 0.5):
        for x, z in ((width * 0.42, width * 0.14), (width * 0.14, width * 0.42)):
            with at(z=-z / 2):
                box(x, 0.16 + z / 50, z, "field", bevel=0.03)


def roll(radius):
    """A rolled bandage."""
    with at(z=radius, tilt=90):
        with at(z=-radius * 0.8):
            drum(radius, radius * 1.6, "white", bevel=0.08)
            drum(radius * 0.45, radius * 1.66, "sky", bevel=0)


def heals(count):
    def thing():
        if count == 3:
            with at(-2.6, 1.6):
                first_aid_case(6)
            with at(3.4, 1.2):
                first_aid_case(5.2)
            with at(0.4, -1.6):
                first_aid_case(5.6)
        elif count == 2:
            with at(-1.6, 0.8):
                first_aid_case(6.8)
            with at(2.9, -1):
                first_aid_case(4.6)
        else:
            first_aid_case(6.4)
        with at(-3.4 if count > 1 else -2.4, -3):
            roll(1.1)
        with at(2.6, -3.6, 0.1, turn=-15):
            plaster(3.8)
    return thing


def binoculars(size=1.0):
    """Lying binoculars, their large lenses ahead."""
    with at(size=size):
        for side in (-1, 1):
            with at(side * 1.35, 0, 1.3, turn=side * 4), at(tilt=90):
                with at(z=-2.4):
                    turned([(0.01, 0), (0.8, 0), (0.85, 1.3), (1.1, 1.7), (1.15, 3.6), (1.32, 3.8), (1.32, 4.9),
                            (1.1, 4.9), (1.05, 4.6), (0.01, 4.6)], "azure")
                    with at(z=4.62):
                        drum(1.02, 0.06, "sky", bevel=0, gloss=0.9)
                    with at(z=1.9):
                        turned([(1.14, 0), (1.2, 0.2), (1.14, 0.4)], "gold")
        with at(0, 0.4, 1):
            box(1.4, 1.8, 0.7, "white", bevel=0.1)
            with at(0, 0, 0.6):
                drum(0.35, 0.4, "gold")


def clipboard():
    """A scout's notes, leaning back."""
    with at(tilt=-24):
        box(4.6, 0.3, 6, "wood", bevel=0.1)
        with at(0, -0.15, 0.35):
            box(4, 0.2, 5.1, "white", bevel=0.03)
            for i in range(4):
                with at(0.5, -0.08, 3.9 - i * 1.05):
                    box(2.4, 0.12, 0.3, "stone", bevel=0)
                with at(-1.3, -0.08, 3.8 - i * 1.05):
                    box(0.55, 0.12, 0.55, ("field", "field", "gold", "red")[i], bevel=0.02)
        with at(0, -0.2, 5.5):
            box(1.7, 0.5, 0.7, "stone", bevel=0.08)


def telescope():
    for turn in (90, 210, 330):
        with at(turn=turn):
            pipe([(0, 0, 4.6), (2.1, 0, 0)], 0.18, "wood")
    with at(z=5), placed(Matrix.Rotation(math.radians(-18), 4, "Y")), at(turn=-30), on_side():
        turned([(0.01, -3.6), (0.6, -3.6), (0.65, -1.6), (0.85, -1.5), (0.9, 0.8), (1.15, 0.9), (1.2, 3.6), (1, 3.6),
                (0.01, 3.4)], "azure")
        for z, radius in ((-1.5, 0.88), (0.9, 1.18), (3.3, 1.22)):
            with at(z=z):
                turned([(radius, 0), (radius + 0.07, 0.15), (radius, 0.3)], "gold")


def scouting(step):
    def thing():
        if step == 1:
            binoculars(1.5)
        elif step == 2:
            with at(1.9, 1.6):
                clipboard()
            with at(-1.2, -1.2):
                binoculars(1.2)
        elif step == 3:
            with at(-1.2, 1.6):
                telescope()
            with at(1.8, -1.6):
                binoculars(1.1)
        else:
            with at(-2.6, 1.8):
                telescope()
            with at(2.7, 1.8):
                clipboard()
            with at(0.3, -2):
                binoculars(1.2)
    return thing


def cash(step):
    def thing():
        if step == 1:
            for x, y, count in ((-1.7, 0.5, 4), (1.5, 0.6, 6), (0.1, -1.6, 2)):
                with at(x, y):
                    stack(count)
        elif step == 2:
            for x, y, count in ((-3.4, 0.8, 5), (3.6, 0.6, 7), (0.6, 1.2, 9), (-3.6, -1.7, 2)):
                with at(x, y):
                    stack(count)
            with at(0.6, -1.8, turn=12):
                notes(4)
        else:
            chest(6.8)
            random.seed(2)
            for i in range(16):
                place = random.uniform(-2.3, 2.3), random.uniform(-1.2, 1.2), random.uniform(2.6, 3.3)
                with at(*place, turn=random.uniform(0, 90), tilt=random.uniform(-30, 30)):
                    dollar(0.95)
            for x, y, count in ((-5, -0.6, 6), (5, -0.4, 4), (4, -2.6, 2)):
                with at(x, y):
                    stack(count, 1.15)
            with at(-2.4, -3.2, turn=-8):
                notes(3)
    return thing


def hanging_shirt(colour, trim):
    def thing():
        with at(0, 0, 5), facing(72):
            shirt(10.6, colour, trim)
    return thing


def ball_on_tee():
    drum(1.5, 0.3, "orange")
    turned([(1, 0.2), (0.5, 0.8), (0.8, 1.3), (0.9, 1.3), (0.9, 0.2)], "orange")
    with at(z=3.6), placed(Matrix.Rotation(math.radians(-68), 4, "Y")):
        with at(z=-1.9):
            football(6, -25)


def bolt(height, colour="gold"):
    """A lying flash of lightning, its tip towards -y."""
    with at(size=height / 4):
        prism([(0.5, 2), (-1.1, -0.35), (-0.1, -0.35), (-0.55, -2), (1.15, 0.5), (0.15, 0.5), (1.2, 2)], 0.5, colour,
              bevel=0.08)


def quick_training():
    with at(-0.6, 0.5, turn=14):
        dumbbell(12, "red")
    with at(4.4, -2.4, 4.6), facing(74):
        bolt(8)


def film():
    """A screen with a button to play."""
    with at(z=0.2):
        box(13, 1, 8.6, "ink", bevel=0.25)
        with at(0, -0.45, 1.2):
            box(12, 0.3, 6.2, "royal", bevel=0.1)
        for i in range(8):
            for z in (0.35, 7.65):
                with at(i * 1.56 - 5.46, -0.5, z):
                    box(0.9, 0.14, 0.55, "white", bevel=0.03)
        with at(0, -0.7, 4.3), facing(90):
            drum(2.4, 0.3, "white", bevel=0.1)
            with at(0.2, 0, 0.25):
                prism([(-0.9, -1.25), (1.3, 0), (-0.9, 1.25)], 0.3, "red", bevel=0.06)


def cheque():
    with at(0, 0, 4.6), facing(70):
        box(22, 9.4, 0.5, "white", bevel=0.15)
        with at(z=0.45):
            box(21.2, 8.6, 0.08, "sky", bevel=0)
            with at(z=0.06):
                box(20.6, 8, 0.08, "white", bevel=0)
                with at(z=0.06):
                    for x, y, wide, high in ((-3.4, 2.4, 11, 0.9), (-4.6, 0.6, 8.6, 0.4), (-4.6, -0.6, 8.6, 0.4)):
                        with at(x, y):
                            box(wide, high, 0.08, "royal" if high > 0.5 else "stone", bevel=0)
                    pipe([(1.6 + i * 0.45, -2.6 + 0.7 * math.sin(i * 1.9), 0.05) for i in range(14)], 0.13, "navy")
                    with at(-7.6, -2.6):
                        football(3.4, colour="orange")
        with at(7.4, 1.2, 0.5):
            dollar(2.2)


# Gear

def shoulder_pads():
    with at(z=1.2):
        for side in (-1, 1):
            with at(side * 2.5, 0, 0.4), placed(Matrix.Rotation(math.radians(side * 24), 4, "Y")):
                ball(3.8, 4, 2.6, "royal", gloss=0.5)
                with at(side * 0.7, 0, -0.5):
                    ball(3, 3.6, 1.9, "white", gloss=0.5)
            with at(side * 1.25, -1.2, -1.4), at(tilt=-8):
                band(2.3, 1, 0.4, 3.4, "white", bevel=0.2)
        with at(0, 0, 2.2):
            turned([(1.3, 0), (1.75, 0.15), (1.7, 0.6), (1.3, 0.6)], "gold")
        pipe([(-0.5, -1.85, 0.3), (0.5, -1.85, 0.9)], 0.1, "ink")
        pipe([(-0.5, -1.85, 0.9), (0.5, -1.85, 0.3)], 0.1, "ink")


def glove():
    with at(0, 0, 3.2), facing(72):
        band(3.4, 3.2, 0.9, 1.1, "red", bevel=0.3)
        for i, (x, long) in enumerate(((-1.28, 2.1), (-0.43, 2.7), (0.43, 2.6), (1.28, 1.9))):
            pipe([(x, 1.2, 0.55), (x * 1.12, 1.4 + long, 0.5)], 0.44, "red")
            with at(x * 1.12, 1.4 + long, 0.06):
                ball(0.88, 0.88, 0.88, "white")
        pipe([(1.3, -0.7, 0.5), (2.6, 0.5, 0.5), (2.9, 1.3, 0.5)], 0.48, "red")
        with at(2.9, 1.3, 0.02):
            ball(0.96, 0.96, 0.96, "white")
        with at(0, -2.2):
            band(2.9, 1.5, 0.3, 1.2, "white", bevel=0.2)
        with at(0, -0.1, 1):
            star(1.1, "white")


def shoe():
    """A football shoe, its tip to the right."""
    with at(z=0.7):
        edge = [(-3.3, -0.9), (-2, -1.15), (0.4, -0.85), (2.2, -1.2), (3.5, -0.8)]
        sole = edge + [(3.8, 0)] + [(x, -y) for x, y in reversed(edge)]
        prism(sole, 0.45, "white", bevel=0.1)
        for x in (-2.8, -1.8, 1.4, 2.8):
            for y in (-0.6, 0.6):
                with at(x, y, -0.6):
                    drum(0.28, 0.7, "ink", sides=12)
        with at(z=0.4):
            between([(x, y * 0.95, 0) for x, y in sole],
                    [(-3.1, -0.6, 3), (-2.2, -0.85, 3.1), (-0.9, -0.8, 2.9), (0.8, -0.8, 1.7), (2.6, -0.6, 1),
                     (3.2, 0, 0.8), (2.6, 0.6, 1), (0.8, 0.8, 1.7), (-0.9, 0.8, 2.9), (-2.2, 0.85, 3.1),
                     (-3.1, 0.6, 3)], "orange", bevel=0.25, smooth=60)
            with at(-2, 0, 2.85):
                ball(2, 1.3, 0.5, "ink")
        for i in range(4):
            pipe([(-0.5 + i * 0.6, -0.7, 3.1 - i * 0.42), (-0.35 + i * 0.6, 0.7, 3.15 - i * 0.42)], 0.12, "white")
        pipe([(-2.6, -1.18, 0.7), (-0.6, -1.12, 1.1), (1, -1.1, 2)], 0.16, "white")


def bottle():
    with at(z=0):
        turned([(0.01, 0), (1.5, 0), (1.6, 0.3), (1.6, 3.4), (1.3, 4.2), (1.3, 4.6), (0.01, 4.6)], "sky", gloss=0.6)
        with at(z=1):
            turned([(1.6, 0), (1.66, 0.1), (1.66, 1.6), (1.6, 1.7)], "royal")
        with at(z=4.4):
            drum(1.45, 0.9, "white")
            with at(z=0.85):
                turned([(0.01, 0), (0.7, 0), (0.5, 0.9), (0.3, 1), (0.3, 1.5), (0.01, 1.5)], "red")


MENUS = {"training": kickoff, "schedule": calendar, "strategy": tactics, "worldcup": globe, "tv": television,
         "championship": championship, "tournament": tournament, "guild_war": war}
MEDALS = {"gold": ("gold", "honey", "royal"), "silver": ("silver", "stone", "red"),
          "bronze": ("copper", "rust", "field")}
GEAR = {"helmet": lambda: helmet(6.4), "pads": shoulder_pads, "gloves": glove, "shoes": shoe,
        "shirt": hanging_shirt("teal", "white"), "bottle": bottle}


def render():
    for step, thing in enumerate((few_gems, bag_of_gems, crate_of_gems, chest_of_gems, cup_of_gems), 1):
        show(f"payment_premium_{step}", 140, 105, thing)
    for step in (1, 2, 3):
        show(f"bank_money_{step}", 160, 110, cash(step))
        show(f"bank_heal_{step}", 160, 110, heals(step))
    for step in (1, 2, 3, 4):
        show(f"bank_recruitor_{step}", 160, 110, scouting(step))
    show("bank_builder", 160, 110, hard_hat)
    for name, thing in MENUS.items():
        show(f"menu_{name}", 180, 150, thing)
    show("mailbox", 320, 266, mailbox)
    for name, colours in MEDALS.items():
        show(f"medal_{name}", 90, 100, medal(*colours))
    show("shirt_blue", 120, 110, hanging_shirt("azure", "white"))
    show("shirt_red", 120, 110, hanging_shirt("red", "white"))
    show("training_ball", 70, 80, ball_on_tee)
    show("quick_training", 200, 120, quick_training)
    show("video", 200, 130, film)
    show("sponsor_check", 250, 105, cheque)
    for name, thing in GEAR.items():
        show(f"gear_{name}", 46, 44, thing)
