"""Shapes that both maps are made of. Points are pixels of the map, from its upper left corner."""
import kit
from parts import *
from PIL import Image, ImageFile

ImageFile.MAXBLOCK = 1 << 24  # room for a whole picture, which must be written in one go

size = 0, 0  # size of the map that is being made


def begin(width, height):
    global size
    size = width, height
    daylight()
    bpy.context.scene.cycles.samples //= 2 * kit.DENSITY  # so much detail hides the grain


def finish(name, pieces):
    """Renders the map and saves its pieces, each a rectangle: left, top, right, bottom."""
    whole = kit.SAMPLES / f"{name}.png"
    shoot(name, -size[0] / 2, -size[1] / 2, *size, few=False)
    with Image.open(whole) as picture:
        for piece, corners in pieces.items():
            part = picture.convert("RGB").crop([side * kit.DENSITY for side in corners])
            if piece == "top_right":  # the game lays it on its side
                part = part.transpose(Image.ROTATE_90)
            save(part, piece)
    whole.unlink()


def save(picture, name):
    """Saves the map as a photo, which is smaller for large pictures without gaps."""
    picture.save(kit.SAMPLES / f"{name}.jpg", quality=92, subsampling=0, optimize=True)


def ground(x, y):
    """The place in the world that a point of the map shows."""
    across = (x - size[0] / 2) * math.sqrt(2) / PIXELS
    up = (size[1] / 2 - y) * math.sqrt(2) / PIXELS / math.sin(RAISE)
    return Vector(((across - up) / 2, (across + up) / 2))


def on_map(x, y, **place):
    return at(*ground(x, y), **place)


def strip(start, end, width, height, colour):
    way = end - start
    with at(*(start + end) / 2, turn=math.degrees(math.atan2(way.y, way.x))):
        box(way.length, width, height, colour, bevel=0)


# Soft outlines

def soft(corners, out=0):
    """A closed curve through points of the map, in the world."""
    corners = [ground(*corner) for corner in corners]
    middle = sum(corners, Vector((0, 0))) / len(corners)
    corners = [corner + (corner - middle).normalized() * out for corner in corners]
    curve = []
    for i in range(len(corners)):
        a, b, c, d = (corners[(i + k) % len(corners)] for k in (-1, 0, 1, 2))
        for step in range(8):
            t = step / 8
            bend = (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t ** 3
            curve.append(b + 0.5 * ((c - a) * t + bend))
    return [tuple(point) for point in curve]


def layers(corners, z, *sheets, thick=0.16):
    """Flat sheets (how far outside the outline, colour), each a little higher than the last."""
    for i, (out, colour) in enumerate(sheets):
        prism(soft(corners, out), z + thick + i * 0.02, colour, bevel=0)


def inside(x, y, corners):
    hits = 0
    for (ax, ay), (bx, by) in zip(corners, corners[1:] + corners[:1]):
        if (ay > y) != (by > y) and x < ax + (y - ay) * (bx - ax) / (by - ay):
            hits += 1
    return hits % 2 == 1


def off_edge(x, y, corners, room):
    """Whether a point is that far from an outline."""
    return all(math.dist((x, y), ((1 - t) * ax + t * bx, (1 - t) * ay + t * by)) > room
               for (ax, ay), (bx, by) in zip(corners, corners[1:] + corners[:1]) for t in (0, 0.25, 0.5, 0.75))


# Things

def sailboat(colour="red"):
    with stretched(1, 0.42, 1):
        prism([(-1.4, -1), (0.6, -1), (1.9, 0), (0.6, 1), (-1.4, 1)], 0.5, "white", top=1.12)
    pipe([(0.1, 0, 0.4), (0.1, 0, 4)], 0.07, "wood")
    for sail, tint in (((0, 3.9, -1.6), colour), ((0.25, 3.2, 1.5), "white")):
        mast, top, back = sail
        flat = [(mast, 0.8), (mast, top), (back, 0.8)]
        between([(x, 0.04, z) for x, z in flat], [(x, -0.04, z) for x, z in flat], tint, bevel=0)


def lighthouse():
    ball(7, 6, 1.6, "stone")
    with at(z=1.3):
        for i in range(4):
            with at(z=i * 1.7):
                drum(1.3 - i * 0.14, 1.7, ("white", "red")[i % 2], top=(1.16 - i * 0.14) / (1.3 - i * 0.14), bevel=0)
        with at(z=6.8):
            drum(1.1, 0.25, "white")
            drum(0.55, 1.2, "gold", glow=1)
            with at(z=1.2):
                drum(0.85, 0.8, "red", top=0.1)


def home(roof):
    """A small house."""
    box(3, 2.4, 1.7, "white", bevel=0.03)
    for width in fronts(3, 2.4):
        windows(width, 2, 0.8, 0.6)
    with at(z=1.7):
        gable(3, 2.4, 1.1, roof)
        with at(-0.8, 0.5, 0.4):
            box(0.4, 0.4, 1.2, "stone", bevel=0.02)
