"""The first picture: two players, face to face under the lights of a full stadium."""
from PIL import ImageDraw, ImageFilter

from gear import shell
from land import *

SIZE = 2048, 1536


def head(size, colour):
    """A face in its helmet, with a look of its own."""
    with at(size=size / 4), at(z=1.9):
        shell(colour, "white")
        with at(0, -0.82, -1.03):
            ball(2.95, 3.16, 2.4, "skin")
        rim = []
        for i in range(41):
            x, z = 1.2 * math.cos(math.pi * i / 20), 0.17 + 0.98 * math.sin(math.pi * i / 20)
            rim.append((x, -2.2 * math.sqrt(1 - (x * x + z * z) / 3.8) - 0.02, z))
        pipe(rim, 0.16, "white")
        for side in (-1, 1):
            with at(side * 0.46, -2.26, -0.1):
                ball(0.58, 0.3, 0.82, "white")
                with at(-side * 0.06, -0.12, 0.12):
                    ball(0.32, 0.14, 0.5, "ink", gloss=0.9)
                    with at(-0.06, -0.07, 0.28):
                        ball(0.1, 0.05, 0.13, "white", glow=1)
            pipe([(side * 0.16, -2.42, 0.76), (side * 0.5, -2.36, 0.88), (side * 0.8, -2.2, 0.9)], 0.09, "hair")
        for z in (-0.45, -1.15):  # the mask
            pipe([(1.88 * math.sin(a), -0.7 - 2.05 * math.cos(a) ** 0.7, z)
                  for a in (math.pi * i / 24 for i in range(-12, 13))], 0.15, "white")
        for x in (-0.6, 0.6):
            pipe([(x, -2.68, -0.45), (x, -2.68, -1.15)], 0.13, "white")


def hero(colour, hold):
    """A player as large as a child's toy: a great helmet over a small body. Looks along -y."""
    for side in (-1, 1):
        with at(side * 0.95, -0.2):
            with stretched(1, 1.5, 1):
                ball(1.25, 1.25, 1.1, "white")
            with at(z=0.5):
                pipe([(0, 0.1, 0), (0, 0.1, 1.1)], 0.42, colour)
                pipe([(0, 0.1, 1), (-side * 0.25, 0.2, 2.5)], 0.56, "white")
    with at(z=2.5):
        turned([(0.01, 0), (1.15, 0.05), (1.25, 0.6), (1.45, 1.9), (1.1, 2.7), (0.01, 2.9)], colour)
        turned([(1.2, 0.28), (1.27, 0.4), (1.28, 0.62)], "white")
        with at(0, -1.42, 1.35, tilt=93):
            prism(
                [
                    (0, 0.62),
                    (0.18, 0.2),
                    (0.62, 0.2),
                    (0.27, -0.1),
                    (0.4, -0.55),
                    (0, -0.27),
                    (-0.4, -0.55),
                    (-0.27, -0.1),
                    (-0.62, 0.2),
                    (-0.18, 0.2),
                ],
                0.12,
                "white",
                bevel=0.02,
            )
        for side in (-1, 1):
            with at(side * 1.45, 0, 1.35):
                ball(1.9, 1.9, 1.5, colour)
            with at(side * 1.6, 0, 1.2):
                ball(1.72, 1.72, 0.7, "white")
    for side, (elbow, hand) in zip((-1, 1), hold):
        pipe([(side * 1.9, 0, 3.9), elbow, hand], 0.42, "skin")
        wrist = [a + (b - a) * 0.72 for a, b in zip(elbow, hand)]
        pipe([wrist, hand], 0.5, colour)
        with at(hand[0], hand[1], hand[2] - 0.6):
            ball(1.2, 1.2, 1.2, "white")
    with at(0, -0.25, 4.75):
        head(4.3, colour)


def stands():
    """Two tiers of stands, full to the last seat."""
    x, y, corner = 30, 44, 10
    for out, base, rows in ((0, 1.4, 7), (6.4, 8, 9)):
        ring([(out, 0), (out, base), (out + 0.25, base), (out + 0.25, 0)], x, y, corner, "white", bevel=0)
        ring(
            [(out - 0.02, base - 1.1), (out - 0.02, base - 0.3), (out + 0.3, base - 0.3), (out + 0.3, base - 1.1)],
            x,
            y,
            corner,
            "royal",
            bevel=0,
        )
        for row in range(rows):
            depth, high = out + 0.3 + row * 0.95, base - 0.7 + row * 0.72
            ring(
                [(depth, 0), (depth, high), (depth + 1, high), (depth + 1, 0)],
                x,
                y,
                corner,
                ("royal", "navy")[row % 2],
                bevel=0,
            )
            for px, py in around(rounded(x, y, corner, depth + 0.5), 0.86):
                if py > -8 and random.random() < 0.94:
                    shirt = random.choice(("white", "sky", "royal", "gold", "red", "white", "azure", "red"))
                    with at(z=high + random.uniform(-0.1, 0.15)):
                        drum(0.34, 0.75, shirt, sides=8, bevel=0)
                        with at(z=0.7):
                            ball(0.5, 0.5, 0.52, random.choice(("skin", "skin", "hair", shirt, "white")))
    ring([(15.4, 0), (15.4, 17), (15.9, 17), (15.9, 0)], x, y, corner, "navy", bevel=0)


def mast(height):
    pipe([(0, 0, 0), (0, 0, height)], 0.35, "stone")
    with at(0, -0.3, height, tilt=-14):
        box(8, 0.5, 4.6, "navy", bevel=0.1)
        for i in range(4):
            for k in range(3):
                with at(i * 1.85 - 2.78, -0.3, k * 1.45 + 0.2):
                    ball(1.35, 0.5, 1.25, "white", glow=5)


def light(name, way, energy, colour):
    lamp = bpy.data.lights.new(name, "SUN")
    lamp.energy, lamp.color, lamp.angle = energy, colour, math.radians(10)
    thing = bpy.data.objects.new(name, lamp)
    thing.rotation_euler = Vector(way).to_track_quat("Z", "Y").to_euler()
    bpy.context.collection.objects.link(thing)


def scene():
    random.seed(4)
    daylight((-0.35, -0.8, 0.75))
    bpy.data.lights["sun"].energy = 2.3
    bpy.context.scene.cycles.samples //= 2
    sky = bpy.context.scene.world.node_tree.nodes["Background"].inputs
    sky["Color"].default_value, sky["Strength"].default_value = (0.3, 0.5, 1, 1), 0.55
    light("left rim", (-0.9, 0.8, 0.5), 1.6, (0.7, 0.85, 1))
    light("right rim", (0.9, 0.8, 0.5), 1.6, (0.7, 0.85, 1))
    box(200, 200, 0.02, "field", bevel=0)
    for i in range(12):
        with at(0, i * 4 - 16):
            box(24, 4, 0.05 + i % 2 * 0.01, "grass" if i % 2 else "field", bevel=0)
            with at(0, 2):
                box(24, 0.22, 0.08, "white", bevel=0)
    for side in (-1, 1):
        with at(side * 12.2, 8):
            box(0.5, 60, 0.09, "white", bevel=0)
    with at(0, 19.5), at(turn=90), at(size=1.7):
        goal(4.2)
    stands()
    for x, y, high in ((-24, 30, 20), (24, 30, 20), (-11, 46, 24), (11, 46, 24)):
        with at(x, y, turn=-math.degrees(math.atan2(x, y))):
            mast(high)
    with at(-8, -7.2, turn=36):
        hero("royal", (((-3.1, -0.7, 3), (-2.2, -1.9, 3.1)), ((2.9, -0.5, 2.7), (1.9, -1.8, 2.3))))
        with at(2.2, -2.6, 2, turn=-25):
            football(2.5, 60)
    with at(8, -7.2, turn=-36):
        hero("red", (((-2.9, -0.7, 3), (-2.5, -2.1, 3.8)), ((2.9, -0.7, 3), (2.5, -2.1, 3.8))))


def confetti(count):
    for _ in range(count):
        with at(
            random.uniform(-16, 16),
            random.uniform(-6, 22),
            random.uniform(4, 20),
            turn=random.uniform(0, 180),
            tilt=random.uniform(0, 180),
        ):
            box(0.28, 0.18, 0.03, random.choice(("gold", "white", "red", "sky", "azure", "orange")), bevel=0)


def shoot_wide(name, place, target, lens):
    """A camera that sees as the eye does, near things larger."""
    world = bpy.context.scene
    camera = world.camera = bpy.data.objects.new("camera", bpy.data.cameras.new("camera"))
    world.collection.objects.link(camera)
    camera.data.lens, camera.data.clip_end = lens, 500
    camera.location = place
    camera.rotation_euler = (Vector(place) - Vector(target)).to_track_quat("Z", "Y").to_euler()
    world.render.resolution_x, world.render.resolution_y = (round(side * kit.DENSITY) for side in SIZE)
    world.render.filepath = str(kit.SAMPLES / f"{name}.png")
    bpy.ops.render.render(write_still=True)
    return Path(world.render.filepath)


def bloom(picture):
    """Adds the light that the lamps throw into the air."""
    lamps = picture.convert("L").point(lambda tone: 255 if tone > 250 else 0)
    ImageDraw.Draw(lamps).rectangle((0, picture.height * 0.34, *picture.size), 0)
    haze = Image.new("RGB", picture.size, (190, 220, 255))
    for reach, strength in ((0.06, 1.6), (0.018, 1), (0.005, 0.7)):
        glow = lamps.filter(ImageFilter.GaussianBlur(picture.width * reach)).point(
            lambda tone: min(255, tone * strength)
        )
        picture = Image.composite(haze, picture, glow.point(lambda tone: tone * 0.8))
    return picture


def render():
    scene()
    confetti(150)
    path = shoot_wide("splash_stadium", (0, -24, 5.2), (0, 10, 6.6), 30)
    with Image.open(path) as front:
        sky = Image.new("RGB", (1, 5))
        for i, colour in enumerate(((9, 20, 48), (16, 42, 94), (34, 92, 176), (92, 160, 224), (150, 200, 240))):
            sky.putpixel((0, i), colour)
        picture = sky.resize((front.width, front.height * 9 // 10), Image.BICUBIC).resize(front.size)
        picture.paste(front, (0, 0), front)
    path.unlink()
    picture = bloom(picture)
    save(picture.resize((1280, 960), Image.LANCZOS), "splash_stadium")  # small, since the first picture must be quick to read
    width, height = picture.size
    save(picture.crop((0, height // 8, width, height * 5 // 6)).resize((400, 212), Image.LANCZOS), "share_match")
