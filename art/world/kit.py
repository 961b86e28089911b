"""Paint, solid shapes, light and camera for every picture of the club's town.

The ground is z = 0. On the picture x runs down to the right, y up to the right, z up.
A building stands on a plot of 10 x 10 around the origin, the stadium on one of 29 x 29.
"""
import math
import random
import subprocess
from contextlib import contextmanager
from pathlib import Path

import bmesh
import bpy
from mathutils import Matrix, Vector

from layout import SIGNS

PALETTE = {
    "ink": "1B2433", "navy": "14315C", "royal": "2668C4", "glass": "3C78B4", "sky": "8ED0F2",
    "field": "48A042", "grass": "7AB84C", "lawn": "8AC45C", "meadow": "68A845", "leaf": "4A9A3E", "pine": "2F8049",
    "gold": "FAC83C", "orange": "F08A2C", "red": "D64034", "crimson": "B01E34", "violet": "7A5AC8", "teal": "1E9E98",
    "white": "F5F6F8", "paving": "E9E4D6", "concrete": "C9CFD6", "stone": "9AA4B0", "asphalt": "8793A1",
    "sand": "E9CF9C", "wood": "B97A45", "bark": "7C5236", "leather": "A0522D", "skin": "E3A77C", "hair": "7A4026",
    "bun": "E0A050", "sausage": "B5432A", "chalk": "D6EBCB", "straw": "C9BE5A", "lilac": "AE8FEB", "pale": "DCCBFA",
    "honey": "D9931E", "silver": "D5DBE2", "copper": "D08A50", "rust": "A5592A", "turf": "6CAE48",
    "azure": "3F82D8", "clover": "82BE54", "water": "62C3E8", "deep": "46AEDC",
}
PLOT, STADIUM = 10, 29
PIXELS = 155 / (PLOT * math.sqrt(2))  # of the map, for one unit across the picture
RAISE = math.asin(23 / 30)            # of the camera: a square on the ground becomes the map's diamond
TOWN, ABOVE, FRONT = (RAISE, math.pi / 4), (math.pi / 2, 0), (math.radians(24), 0)  # views: height and side of the camera
DENSITY = 1                           # pixels of the picture for one of the map; 2 for the HD pictures
RAYS = 400                            # for each pixel
SAMPLES = Path(__file__).parent / "pictures"

# Paint

def paint(colour, gloss=0.3, glow=0):
    """A material in a colour of the palette. Lamps and screens glow."""
    name = f"{colour} {gloss} {glow}"
    if name in bpy.data.materials:
        return bpy.data.materials[name]
    material = bpy.data.materials.new(name)
    material.use_nodes = True
    shader = material.node_tree.nodes["Principled BSDF"].inputs
    shader["Base Color"].default_value = shader["Emission"].default_value = light_of(colour)
    shader["Roughness"].default_value = 0.8 - 0.6 * gloss
    shader["Specular"].default_value = gloss
    shader["Emission Strength"].default_value = glow
    return material


def light_of(colour):
    parts = [part / 255 for part in bytes.fromhex(PALETTE[colour])]
    return [p / 12.92 if p < 0.04045 else ((p + 0.055) / 1.055) ** 2.4 for p in parts] + [1]


# Places: what is made inside "with at(...)" stands at that place. Places nest.

_places = [Matrix()]


@contextmanager
def placed(matrix):
    _places.append(_places[-1] @ matrix)
    yield
    _places.pop()


def at(x=0, y=0, z=0, turn=0, tilt=0, size=1):
    """A place, turned about the upright axis, then tilted about x, in degrees."""
    return placed(Matrix.Translation((x, y, z)) @ Matrix.Rotation(math.radians(turn), 4, "Z")
                  @ Matrix.Rotation(math.radians(tilt), 4, "X") @ Matrix.Scale(size, 4))


def stretched(x, y, z):
    return placed(Matrix.Diagonal((x, y, z, 1)))


def on_side():
    """A place where upright things lie along x."""
    return placed(Matrix.Rotation(math.pi / 2, 4, "Y"))


# Solids: each takes a colour, a bevel (0 for none) and the look of its paint.

def solid(points, faces, colour, bevel=0.06, smooth=40, **look):
    mesh = bpy.data.meshes.new("solid")
    mesh.from_pydata([_places[-1] @ Vector(point) for point in points], [], faces)
    form = bmesh.new()
    form.from_mesh(mesh)
    bmesh.ops.recalc_face_normals(form, faces=form.faces)
    form.to_mesh(mesh)
    form.free()
    mesh.materials.append(paint(colour, **look))
    mesh.polygons.foreach_set("use_smooth", [True] * len(faces))
    mesh.use_auto_smooth, mesh.auto_smooth_angle = True, math.radians(smooth)
    thing = bpy.data.objects.new("solid", mesh)
    bpy.context.collection.objects.link(thing)
    if bevel:
        edge = thing.modifiers.new("edge", "BEVEL")
        edge.width, edge.segments, edge.harden_normals = bevel, 3, True
        edge.angle_limit = math.radians(smooth)
    return thing


def between(outline, end, colour, **look):
    """The solid between two outlines with equally many points."""
    n = len(outline)
    sides = [(i, (i + 1) % n, n + (i + 1) % n, n + i) for i in range(n)]
    return solid(outline + end, [tuple(range(n)), tuple(range(n, 2 * n))] + sides, colour, **look)


def prism(outline, height, colour, top=1, **look):
    """An outline (x, y) drawn up to a height. `top` narrows or widens the upper end."""
    return between([(x, y, 0) for x, y in outline], [(x * top, y * top, height) for x, y in outline], colour, **look)


def beam(profile, length, colour, **look):
    """A profile (y, z) drawn along x. The given place is its middle."""
    return between(*([(x, y, z) for y, z in profile] for x in (-length / 2, length / 2)), colour, **look)


def box(x, y, z, colour, **look):
    return prism([(-x / 2, -y / 2), (x / 2, -y / 2), (x / 2, y / 2), (-x / 2, y / 2)], z, colour, **look)


def circle(radius, sides=32):
    turns = [2 * math.pi * i / sides for i in range(sides)]
    return [(radius * math.cos(turn), radius * math.sin(turn)) for turn in turns]


def drum(radius, height, colour, sides=32, **look):
    """A cylinder. With another size of `top` it is a cone."""
    return prism(circle(radius, sides), height, colour, **look)


def rounded(x, y, corner, out=0):
    """The outline of a rectangle with round corners. With out > 0 it lies that much further outside."""
    outline = []
    for quarter, (right, up) in enumerate(((1, 1), (-1, 1), (-1, -1), (1, -1))):
        for i in range(9):
            turn = math.pi / 2 * (quarter + i / 8)
            outline.append((right * (x / 2 - corner) + (corner + out) * math.cos(turn),
                            up * (y / 2 - corner) + (corner + out) * math.sin(turn)))
    return outline


def band(x, y, corner, height, colour, **look):
    """A box with round corners."""
    return prism(rounded(x, y, corner), height, colour, **look)


def ring(profile, x, y, corner, colour, lean=0, **look):
    """A profile (outwards, height) led around a rounded rectangle: stands, walls, roofs with a hole.
    Parts that lean are higher at the back of the picture."""
    loops = [[(px, py, z * (1 + lean * (py - px))) for px, py in rounded(x, y, corner, out)] for out, z in profile]
    n, m = len(loops[0]), len(loops)
    faces = [(k * n + i, k * n + (i + 1) % n, (k + 1) % m * n + (i + 1) % n, (k + 1) % m * n + i)
             for k in range(m) for i in range(n)]
    return solid(sum(loops, []), faces, colour, **look)


def turned(profile, colour, **look):
    """A profile (radius, height) turned about the upright axis."""
    n = 32
    points = [(x, y, z) for radius, z in profile for x, y in circle(radius, n)]
    faces = [(k + i, k + (i + 1) % n, k + n + (i + 1) % n, k + n + i)
             for k in range(0, len(points) - n, n) for i in range(n)]
    return solid(points, faces, colour, bevel=0, **look)


def ball(x, y, z, colour, **look):
    """An egg of this size, standing on the ground."""
    arc = [math.pi * i / 12 for i in range(13)]
    with stretched(x, y, z):
        return turned([(math.sin(a) / 2 + 1e-4, (1 - math.cos(a)) / 2) for a in arc], colour, **look)


def pipe(points, radius, colour, **look):
    """A round bar through these points."""
    curve = bpy.data.curves.new("pipe", "CURVE")
    curve.dimensions, curve.bevel_depth, curve.use_fill_caps = "3D", radius * _places[-1].median_scale, True
    line = curve.splines.new("POLY")
    line.points.add(len(points) - 1)
    for knot, point in zip(line.points, points):
        knot.co = *(_places[-1] @ Vector(point)), 1
    curve.materials.append(paint(colour, **look))
    thing = bpy.data.objects.new("pipe", curve)
    bpy.context.collection.objects.link(thing)
    return thing


def letters(text, size, colour, **look):
    """Writing that lies flat around the given place. Its letters are drawn four times side by side, since they are too thin alone."""
    for i, aside in enumerate(((-1, -1), (-1, 1), (1, -1), (1, 1))):
        writing = bpy.data.curves.new("letters", "FONT")
        writing.body, writing.size, writing.align_x, writing.align_y = text, size, "CENTER", "CENTER"
        writing.materials.append(paint(colour, **look))
        thing = bpy.data.objects.new("letters", writing)
        thing.matrix_world = _places[-1] @ Matrix.Translation((aside[0] * size / 60, aside[1] * size / 60, i / 500))
        bpy.context.collection.objects.link(thing)


def blot(x, y, strength=0.6):
    """A soft shadow of this size under things that move over the ground."""
    shade = paint("ink").copy()
    box(x, y, 0.01, "ink", bevel=0).active_material = shade
    nodes, link = shade.node_tree.nodes, shade.node_tree.links.new
    place, centre = nodes.new("ShaderNodeTexCoord"), nodes.new("ShaderNodeVectorMath")
    fade, thin = nodes.new("ShaderNodeTexGradient"), nodes.new("ShaderNodeMath")
    centre.operation, fade.gradient_type = "MULTIPLY_ADD", "QUADRATIC_SPHERE"
    centre.inputs[1].default_value, centre.inputs[2].default_value = (2, 2, 0), (-1, -1, 0)
    thin.operation, thin.inputs[1].default_value = "MULTIPLY", strength
    link(place.outputs["Generated"], centre.inputs[0])
    link(centre.outputs[0], fade.inputs[0])
    link(fade.outputs["Fac"], thin.inputs[0])
    link(thin.outputs[0], nodes["Principled BSDF"].inputs["Alpha"])


# Rows

def around(outline, gap):
    """Places along an outline at even steps, facing outwards. Gives each place."""
    sides = list(zip(outline, outline[1:] + outline[:1]))
    total = sum(math.dist(*side) for side in sides)
    step = total / round(total / gap)
    due = 0
    for (ax, ay), (bx, by) in sides:
        length = math.dist((ax, ay), (bx, by))
        while due < length - 1e-6:
            x, y = ax + (bx - ax) * due / length, ay + (by - ay) * due / length
            with at(x, y, turn=math.degrees(math.atan2(by - ay, bx - ax))):
                yield x, y
            due += step
        due -= length


def fronts(x, y):
    """Places on the two visible walls of a house of this size, one after the other. Gives the width of the wall."""
    with at(0, -y / 2):
        yield x
    with at(x / 2, 0, turn=90):
        yield y


# Light and camera

def daylight(sun=(-0.68, -0.52, 0.9)):
    """An empty world under the town's sun."""
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    scene.render.engine = "CYCLES"
    scene.cycles.samples, scene.cycles.use_denoising = RAYS, False
    scene.cycles.filter_width = 1.1
    scene.render.film_transparent = True
    scene.view_settings.view_transform = "Standard"

    scene.world = bpy.data.worlds.new("sky")
    scene.world.use_nodes = True
    sky = scene.world.node_tree.nodes["Background"].inputs
    sky["Color"].default_value, sky["Strength"].default_value = (0.72, 0.87, 1, 1), 0.45

    light = bpy.data.lights.new("sun", "SUN")
    light.energy, light.color, light.angle = 2.7, (1, 0.95, 0.86), math.radians(8)
    lamp = bpy.data.objects.new("sun", light)
    lamp.rotation_euler = Vector(sun).to_track_quat("Z", "Y").to_euler()
    scene.collection.objects.link(lamp)

    with at(z=-0.5):
        box(120, 120, 0.1, "concrete", bevel=0).visible_camera = False  # invisible, only throws light back


def shoot(name, left, bottom, width, height, density=1, view=TOWN, few=True):
    """Renders a window of map pixels; the world's origin is at 0, 0 of it, up is more.
    Few colours are enough for all but the largest pictures."""
    scene = bpy.context.scene
    camera = scene.camera = bpy.data.objects.new("camera", bpy.data.cameras.new("camera"))
    scene.collection.objects.link(camera)
    camera.data.type, camera.data.sensor_fit = "ORTHO", "HORIZONTAL"
    camera.data.ortho_scale, camera.data.clip_end = width / PIXELS, 500
    camera.rotation_euler = math.pi / 2 - view[0], 0, view[1]
    middle = Vector((left + width / 2, bottom + height / 2, 200 * PIXELS)) / PIXELS
    camera.location = camera.rotation_euler.to_matrix() @ middle
    scene.render.resolution_percentage = 100
    scene.render.resolution_x, scene.render.resolution_y = (round(side * density * DENSITY) for side in (width, height))
    scene.render.filepath = str(SAMPLES / f"{name}.png")
    bpy.ops.render.render(write_still=True)
    if few:
        shrink(scene.render.filepath)


def shrink(path):
    """Reduces a picture to 256 colours, which takes a third of the size."""
    subprocess.run(["pngquant", "--speed", "1", "--strip", "--force", "--output", path, "256", path], check=True)


def corners():
    """All points of the things that the camera sees."""
    graph = bpy.context.evaluated_depsgraph_get()
    return [point.co.copy() for thing in bpy.context.scene.objects if thing.type != "LIGHT" and thing.visible_camera
            for point in thing.evaluated_get(graph).to_mesh().vertices]


# Where the game draws the moving sign on the building's picture. Once sign() has placed it, the height at which the
# picture must end.
_sign = None


@contextmanager
def sign(x=0, y=0, z=0):
    """The place where the moving sign's middle must stand, near the given place. It also decides how high the picture is."""
    global _sign
    across, down = _sign
    point = _places[-1] @ Vector((x, y, z))
    aside = (across / PIXELS - PLOT / math.sqrt(2)) / math.sqrt(2) - (point.x + point.y) / 2
    _sign = height_of(point) + down
    with at(x + aside, y + aside, z):
        yield


def height_of(point):
    """How far above the origin a point shows, in pixels of the map."""
    return ((point[1] - point[0]) / math.sqrt(2) * math.sin(RAISE) + point[2] * math.cos(RAISE)) * PIXELS


def shoot_plot(name, side=PLOT):
    """Renders a building. The picture is as wide as the plot, and as high as the building or its moving sign demands."""
    width = round(side * math.sqrt(2) * PIXELS)
    foot = width * 23 / 60
    points = corners()
    over = max(abs(x + y) for x, y, z in points) / side - 1
    if over > 0.002:
        print(f"{name} is cut off: it leaves its plot by {over:.1%}")
    top = max(foot, *map(height_of, points))
    if isinstance(_sign, float):
        if top > _sign + 1:
            print(f"{name} is cut off: it rises {top - _sign:.0f} over the end that its sign demands")
        top = _sign
    shoot(name, -width / 2, -foot, width, math.ceil(foot + top))


def shoot_stages(name, builds, side=PLOT):
    """Renders the ten stages of a type of building. Every third stage has a new building; the stages between add one thing or two to it."""
    global _sign
    for stage in range(1, 11):
        build, more = divmod(stage - 1, 3)
        _sign = SIGNS[name][stage - 1] if name in SIGNS else None
        random.seed(build)
        daylight()
        builds[build](more)
        shoot_plot(f"{name}_{stage}", side)
