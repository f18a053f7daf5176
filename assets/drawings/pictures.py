"""Draws the pictures of the welcome pages, and the bull and the bear of the profit card. Needs Blender:

    blender -b -P assets/drawings/pictures.py -- OUT_FOLDER [markets security earn launch bull bear] [size=800] [samples=512]
"""

import math
import sys

import bpy
from mathutils import Vector

args = sys.argv[sys.argv.index("--") + 1 :]
out = args[0]
options = dict(arg.split("=") for arg in args[1:] if "=" in arg)
wanted = [arg for arg in args[1:] if "=" not in arg] or ["markets", "security", "earn", "launch", "bull", "bear"]
size = int(options.get("size", 800))
samples = int(options.get("samples", 512))


# ---- materials -------------------------------------------------------------------------------------------------


def linear(hex_colour):
    """sRGB, as the theme writes it, to the light that Blender counts in."""
    parts = [int(hex_colour[i : i + 2], 16) / 255 for i in (1, 3, 5)]
    return tuple(p / 12.92 if p <= 0.04045 else ((p + 0.055) / 1.055) ** 2.4 for p in parts) + (1,)


def material(colour, metal=0.0, rough=0.3, coat=0.6, glow=0.0, clear=0.0):
    made = bpy.data.materials.new(colour)
    made.use_nodes = True
    shader = made.node_tree.nodes["Principled BSDF"]
    shader.inputs["Base Color"].default_value = linear(colour)
    shader.inputs["Metallic"].default_value = metal
    shader.inputs["Roughness"].default_value = rough
    shader.inputs["Clearcoat"].default_value = coat
    shader.inputs["Clearcoat Roughness"].default_value = 0.08
    shader.inputs["Transmission"].default_value = clear
    if glow:
        shader.inputs["Emission"].default_value = linear(colour)
        shader.inputs["Emission Strength"].default_value = glow
    return made


class Paint:
    def __init__(self):
        self.green = material("#00d68f", rough=0.22, coat=1.0, glow=0.12)
        self.deep = material("#0c7f5a", rough=0.25, coat=1.0)
        self.slate = material("#24433b", rough=0.32, coat=0.8)
        self.night = material("#16302a", rough=0.35, coat=0.8)
        self.gold = material("#ffbe24", metal=0.55, rough=0.24, coat=1.0, glow=0.1)
        self.flame = material("#ff9d1f", glow=1.6)
        self.violet = material("#8b5cf6", rough=0.22, coat=1.0, glow=0.1)
        self.white = material("#f2f7f5", rough=0.3, coat=0.8)
        self.light = material("#8dffd6", glow=2.2)
        self.red = material("#f5475d", rough=0.22, coat=1.0, glow=0.12)
        self.rose = material("#ffc9c4", rough=0.3, coat=0.8)


# ---- shapes ----------------------------------------------------------------------------------------------------


def finish(thing, paint, bevel=0.0, smooth=True, segments=6):
    thing.data.materials.append(paint)
    if bevel:
        rounding = thing.modifiers.new("round", "BEVEL")
        rounding.width = bevel
        rounding.segments = segments
        rounding.limit_method = "ANGLE"
        rounding.angle_limit = math.radians(40)
    if smooth:
        for face in thing.data.polygons:
            face.use_smooth = True
        thing.data.use_auto_smooth = True
        thing.data.auto_smooth_angle = math.radians(40)
    return thing


def box(at, dims, paint, bevel=0.08, turn=(0, 0, 0)):
    bpy.ops.mesh.primitive_cube_add(size=1, location=at, rotation=turn)
    thing = bpy.context.object
    thing.scale = dims
    bpy.ops.object.transform_apply(location=False, rotation=False, scale=True)
    return finish(thing, paint, bevel)


def tube(at, radius, depth, paint, bevel=0.03, turn=(0, 0, 0), top=None):
    if top is None:
        bpy.ops.mesh.primitive_cylinder_add(vertices=96, radius=radius, depth=depth, location=at, rotation=turn)
    else:
        bpy.ops.mesh.primitive_cone_add(
            vertices=96, radius1=radius, radius2=top, depth=depth, location=at, rotation=turn
        )
    return finish(bpy.context.object, paint, bevel)


def ball(at, radius, paint, stretch=(1, 1, 1)):
    bpy.ops.mesh.primitive_uv_sphere_add(segments=64, ring_count=32, radius=radius, location=at)
    bpy.context.object.scale = stretch
    return finish(bpy.context.object, paint)


def ring(at, radius, thick, paint, turn=(0, 0, 0)):
    bpy.ops.mesh.primitive_torus_add(
        major_segments=128, minor_segments=32, major_radius=radius, minor_radius=thick, location=at, rotation=turn
    )
    return finish(bpy.context.object, paint)


def wire(points, thick, paint, cyclic=False):
    """A smooth round tube through the points."""
    curve = bpy.data.curves.new("wire", "CURVE")
    curve.dimensions = "3D"
    curve.bevel_depth = thick
    curve.bevel_resolution = 8
    curve.use_fill_caps = True
    line = curve.splines.new("BEZIER")
    line.bezier_points.add(len(points) - 1)
    for knot, point in zip(line.bezier_points, points):
        knot.co = point
        knot.handle_left_type = knot.handle_right_type = "AUTO"
    line.use_cyclic_u = cyclic
    thing = bpy.data.objects.new("wire", curve)
    thing.data.materials.append(paint)
    bpy.context.collection.objects.link(thing)
    return thing


def plate(outline, thick, paint, at=(0, 0, 0), turn=(0, 0, 0), bevel=0.05, scale=1.0):
    """A flat shape in the upright x-z plane with rounded edges; the outline is a list of points."""
    curve = bpy.data.curves.new("plate", "CURVE")
    curve.dimensions = "2D"
    curve.fill_mode = "BOTH"
    curve.extrude = thick / 2 - bevel
    curve.bevel_depth = bevel
    curve.bevel_resolution = 6
    curve.offset = -bevel
    line = curve.splines.new("POLY")
    line.points.add(len(outline) - 1)
    for knot, (x, y) in zip(line.points, outline):
        knot.co = (x * scale, y * scale, 0, 1)
    line.use_cyclic_u = True
    thing = bpy.data.objects.new("plate", curve)
    thing.data.materials.append(paint)
    thing.location = at
    thing.rotation_euler = (turn[0] + math.pi / 2, turn[1], turn[2])
    bpy.context.collection.objects.link(thing)
    return thing


def group(things, at=(0, 0, 0), turn=(0, 0, 0), scale=1.0):
    holder = bpy.data.objects.new("group", None)
    bpy.context.collection.objects.link(holder)
    for thing in things:
        thing.parent = holder
    holder.location = at
    holder.rotation_euler = turn
    holder.scale = (scale, scale, scale)
    return holder


def coin(paint, face, at, radius=0.5, turn=(0, 0, 0)):
    """Lies flat until it is turned; both faces carry the brand's letter."""
    thick = radius * 0.26
    parts = [
        tube((0, 0, 0), radius, thick, paint, bevel=radius * 0.06),
        ring((0, 0, thick / 2), radius * 0.8, radius * 0.035, paint),
    ]
    bar = radius * 0.15
    height = radius * 0.76
    for x in (-0.29, 0.29):
        parts.append(box((x * radius, 0, thick / 2), (bar, height, bar), face, bevel=bar * 0.3))
    length = math.hypot(0.58 * radius, height - bar)
    angle = math.atan2(height - bar, -0.58 * radius)
    parts.append(box((0, 0, thick / 2), (length, bar, bar * 0.98), face, bevel=bar * 0.3, turn=(0, 0, angle)))
    return group(parts, at, turn)


# ---- the four pictures -----------------------------------------------------------------------------------------


def stand(paint, radius=1.95):
    """The round table on which each picture stands."""
    tube((0, 0, -0.16), radius, 0.32, paint.slate, bevel=0.1)
    ring((0, 0, 0.0), radius - 0.16, 0.03, paint.light)


def markets(paint):
    """Candles that climb, under a rising line."""
    stand(paint)
    candles = [
        (-1.15, 0.42, 0.7, paint.violet),
        (-0.4, 0.5, 1.15, paint.green),
        (0.4, 0.95, 0.95, paint.violet),
        (1.15, 1.0, 1.6, paint.green),
    ]
    for x, low, high, colour in candles:
        middle = low + high / 2
        top = low + high + 0.34
        tube((x, 0.25, top / 2), 0.05, top, paint.white, bevel=0.03)
        box((x, 0.25, middle), (0.54, 0.54, high), colour, bevel=0.14)
    line = [(-1.6, -0.45, 0.75), (-0.85, -0.45, 1.3), (-0.1, -0.45, 1.2), (0.7, -0.45, 2.0), (1.35, -0.45, 3.0)]
    wire(line, 0.07, paint.gold)
    tip = Vector(line[-1])
    way = (tip - Vector(line[-2])).normalized()
    arrow = tube(tip + way * 0.16, 0.24, 0.46, paint.gold, bevel=0.04, top=0.0)
    arrow.rotation_euler = way.to_track_quat("Z", "Y").to_euler()
    coin(paint.gold, paint.gold, (-0.15, -1.15, 0.52), 0.52, (math.radians(80), 0, math.radians(-14)))


def curve_points(start, first, second, end, steps=24):
    for i in range(steps):
        t = i / steps
        u = 1 - t
        yield tuple(
            u**3 * a + 3 * u * u * t * b + 3 * u * t * t * c + t**3 * d for a, b, c, d in zip(start, first, second, end)
        )


def shield_outline():
    right = [
        *curve_points((0, 1.3), (0.35, 1.08), (0.7, 0.98), (1.05, 0.96)),
        *curve_points((1.05, 0.96), (1.12, -0.15), (0.8, -0.95), (0, -1.35)),
    ]
    # Few points, so that the corners become as round as the edge that runs along them.
    return rounded([*right, *[(-x, y) for x, y in reversed(right[1:])]][::5], 4)


def rounded(outline, times):
    """Cuts every corner into two flatter ones."""
    for _ in range(times):
        after = [*outline[1:], outline[0]]
        outline = [
            (a[0] * w + b[0] * (1 - w), a[1] * w + b[1] * (1 - w)) for a, b in zip(outline, after) for w in (0.75, 0.25)
        ]
    return outline


def security(paint):
    """A shield before the door of a vault, and a lock beside it."""
    stand(paint)
    upright = (math.pi / 2, 0, 0)
    centre = 1.75
    tube((0, 0.75, centre), 1.62, 0.36, paint.deep, bevel=0.1, turn=upright)
    ring((0, 0.56, centre), 1.32, 0.07, paint.slate, turn=upright)
    for i in range(12):
        angle = math.tau * (i + 0.5) / 12
        ball((1.47 * math.cos(angle), 0.56, centre + 1.47 * math.sin(angle)), 0.075, paint.gold, (1, 0.7, 1))
    outline = shield_outline()
    plate(outline, 0.42, paint.white, (0, 0.12, centre), bevel=0.12, scale=1.02)
    plate(outline, 0.3, paint.green, (0, -0.1, centre), bevel=0.1, scale=0.84)
    wire([(-0.36, -0.3, centre + 0.02), (-0.1, -0.3, centre - 0.26)], 0.085, paint.white)
    wire([(-0.1, -0.3, centre - 0.26), (0.42, -0.3, centre + 0.36)], 0.085, paint.white)

    lock = (0.95, -0.75, 0.4)
    box(lock, (0.86, 0.42, 0.74), paint.gold, bevel=0.13)
    x, y, z = lock
    wire(
        [(x - 0.26, y, z + 0.3), (x - 0.26, y, z + 0.62), (x, y, z + 0.9), (x + 0.26, y, z + 0.62), (x + 0.26, y, z + 0.3)],
        0.075,
        paint.white,
    )
    ball((x, y - 0.2, z + 0.05), 0.1, paint.night, (1, 0.5, 1))
    box((x, y - 0.2, z - 0.09), (0.07, 0.06, 0.2), paint.night, bevel=0.02)
    coin(paint.violet, paint.white, (-1.2, -0.85, 0.42), 0.42, (math.radians(80), 0, math.radians(16)))


def leaf(paint, at, turn, length=0.62):
    thing = ball((0, 0, 0), length, paint)
    # Pointed at both ends, and a little hollow.
    for point in thing.data.vertices:
        along = point.co.x / length
        point.co.y *= 0.5 * (1 - along * along) ** 0.5 if abs(along) < 1 else 0
        point.co.z = point.co.z * 0.1 + 0.14 * along * along * length
        point.co.x += length
    thing.location = at
    thing.rotation_euler = turn
    return thing


def earn(paint):
    """Savings that grow: stacks of coins, and a plant on the tallest."""
    stand(paint)
    stacks = [(-1.08, -0.25, 3, paint.violet), (0.02, 0.4, 7, paint.gold), (1.1, -0.2, 5, paint.green)]
    for x, y, count, colour in stacks:
        for i in range(count):
            shift = 0.045 * math.sin(i * 2.4 + x)
            last = i == count - 1
            at = (x + shift, y + 0.04 * math.cos(i * 1.7), 0.105 + i * 0.205)
            if last:
                coin(colour, colour, at, 0.62, (0, 0, 0.3))
            else:
                tube(at, 0.62, 0.18, colour, bevel=0.05)
    root = (0.02, 0.4, 7 * 0.205)
    x, y, z = root
    wire([(x, y, z), (x + 0.03, y, z + 0.4), (x - 0.02, y, z + 0.85)], 0.055, paint.deep)
    leaf(paint.green, (x, y, z + 0.8), (math.radians(62), math.radians(-40), 0), 0.56)
    leaf(paint.green, (x, y, z + 0.62), (math.radians(-62), math.radians(214), 0), 0.46)
    coin(paint.gold, paint.gold, (0.1, -1.2, 0.46), 0.46, (math.radians(80), 0, math.radians(-12)))


def lathe(profile, paint):
    """Turns a profile of (radius, height) round the upright axis."""
    around = 96
    points = [
        (r * math.cos(math.tau * i / around), r * math.sin(math.tau * i / around), z)
        for r, z in profile
        for i in range(around)
    ]
    faces = [
        (row * around + i, row * around + (i + 1) % around, (row + 1) * around + (i + 1) % around, (row + 1) * around + i)
        for row in range(len(profile) - 1)
        for i in range(around)
    ]
    mesh = bpy.data.meshes.new("lathe")
    mesh.from_pydata(points, [], faces)
    thing = bpy.data.objects.new("lathe", mesh)
    bpy.context.collection.objects.link(thing)
    return finish(thing, paint)


def launch(paint):
    """A rocket that leaves from a phone."""
    stand(paint)
    phone = [
        box((0, 0, 0), (1.9, 0.24, 2.9), paint.night, bevel=0.11),
        box((0, -0.1, 0), (1.7, 0.08, 2.68), paint.deep, bevel=0.03),
        box((0, -0.15, 1.2), (0.44, 0.03, 0.1), paint.night, bevel=0.014),
        box((-0.42, -0.15, 0.9), (0.56, 0.05, 0.12), paint.white, bevel=0.024),
        box((-0.52, -0.15, 0.7), (0.36, 0.05, 0.08), paint.green, bevel=0.024),
        wire([(-0.66, -0.16, 0.0), (-0.36, -0.16, 0.26), (-0.1, -0.16, 0.14), (0.3, -0.16, 0.5)], 0.035, paint.light),
    ]
    group(phone, (0, 0.55, 1.5), (math.radians(-8), 0, 0))

    def hull(t):
        return 0.5 * math.sin(math.pi * (0.2 + 0.8 * t)) ** 0.75

    steps = 40
    body = [(hull(i / steps), 1.75 * i / steps) for i in range(int(steps * 0.68) + 1)]
    nose = [(max(hull(i / steps), 0.001), 1.75 * i / steps) for i in range(int(steps * 0.68), steps + 1)]
    parts = [lathe(body, paint.white), lathe(nose, paint.green)]
    window = (math.pi / 2, 0, 0)
    parts += [
        ring((0, -0.47, 0.86), 0.2, 0.055, paint.gold, turn=window),
        ball((0, -0.42, 0.86), 0.19, paint.violet, (1, 0.45, 1)),
        tube((0, 0, -0.06), 0.3, 0.18, paint.gold, bevel=0.04, top=0.24),
    ]
    fin = [*curve_points((0, 0.62), (0.32, 0.5), (0.5, 0.2), (0.5, -0.3)), *curve_points((0.5, -0.3), (0.36, -0.08), (0.2, 0.0), (0, 0.02))]
    for turn in (-20, 100, 220):
        angle = math.radians(turn)
        wing = plate(fin, 0.14, paint.violet, (0.3 * math.cos(angle), 0.3 * math.sin(angle), 0.1), (0, 0, angle), bevel=0.045)
        parts.append(wing)
    parts += [
        lathe([(0.001, -0.95), (0.1, -0.7), (0.2, -0.4), (0.22, -0.2), (0.16, -0.1)], paint.flame),
        lathe([(0.001, -0.62), (0.07, -0.45), (0.13, -0.25), (0.1, -0.1)], paint.light),
    ]
    group(parts, (0.1, -0.55, 1.55), (math.radians(8), math.radians(22), 0), 1.12)
    for x, y, z, r in [(-0.75, -0.7, 0.3, 0.36), (-0.3, -0.95, 0.26, 0.3), (0.15, -0.8, 0.22, 0.26), (-1.15, -0.5, 0.2, 0.24), (-0.5, -0.45, 0.45, 0.34)]:
        ball((x, y, z), r, paint.white)
    coin(paint.gold, paint.gold, (1.15, -0.75, 0.42), 0.42, (math.radians(80), 0, math.radians(-20)))


def taper(points, paint):
    """A round tube of changing width: (x, y, z, radius)."""
    thing = wire([point[:3] for point in points], 1, paint)
    for knot, point in zip(thing.data.splines[0].bezier_points, points):
        knot.radius = point[3]
    return thing


def animal(fur, skin, paint, arms):
    """What bull and bear have in common: body, limbs, and a head with a face."""
    ball((0, 0, 1.02), 0.78, fur, (1, 0.84, 1.08))
    ball((0, -0.2, 0.98), 0.62, skin, (0.95, 0.86, 1.08))
    for side in (-1, 1):
        taper([(side * 0.34, 0, 0.6, 0.26), (side * 0.42, -0.04, 0.1, 0.25)], fur)
        ball((side * 0.43, -0.14, 0.02), 0.3, paint.night, (1, 1.2, 0.62))
    for arm in arms:
        taper(arm, fur)
        ball(arm[-1][:3], 0.23, fur)
    ball((0, -0.08, 2.22), 0.7, fur, (1.06, 0.94, 0.94))
    ball((0, -0.62, 2.04), 0.4, skin, (1.12, 0.72, 0.8))
    for side in (-1, 1):
        ball((side * 0.27, -0.63, 2.42), 0.145, paint.white, (0.9, 0.6, 1.1))
        ball((side * 0.25, -0.72, 2.41), 0.085, paint.night, (0.9, 0.6, 1.1))
        ball((side * 0.25 - 0.03, -0.775, 2.45), 0.025, paint.white)


def bull(paint):
    """Head up, one fist in the air."""
    animal(
        paint.green,
        paint.white,
        paint,
        [
            [(0.62, 0, 1.4, 0.22), (1.04, -0.16, 1.55, 0.2), (1.12, -0.26, 2.05, 0.19)],
            [(-0.62, 0, 1.4, 0.22), (-1.0, -0.1, 1.1, 0.2), (-0.78, -0.4, 0.86, 0.19)],
        ],
    )
    for side in (-1, 1):
        taper(
            [
                (side * 0.45, -0.05, 2.68, 0.17),
                (side * 0.86, -0.08, 2.84, 0.14),
                (side * 1.02, -0.12, 3.18, 0.08),
                (side * 0.9, -0.14, 3.42, 0.02),
            ],
            paint.gold,
        )
        ball((side * 0.86, 0, 2.42), 0.24, paint.green, (1.2, 0.45, 0.62)).rotation_euler = (0, side * 0.35, 0)
        ball((side * 0.16, -0.91, 2.1), 0.055, paint.night, (0.8, 0.5, 1.1))
        taper([(side * 0.13, -0.72, 2.56, 0.035), (side * 0.4, -0.66, 2.68, 0.035)], paint.deep)
    ring((0, -0.93, 1.93), 0.12, 0.032, paint.gold, turn=(math.pi / 2 - 0.3, 0, 0))
    ball((0, -0.12, 2.86), 0.2, paint.deep, (1.2, 1, 0.7))


def bear(paint):
    """Shoulders down, one paw at its head."""
    animal(
        paint.red,
        paint.rose,
        paint,
        [
            [(0.62, 0, 1.36, 0.22), (1.08, -0.2, 1.5, 0.2), (0.84, -0.5, 1.98, 0.19)],
            [(-0.62, 0, 1.36, 0.22), (-0.94, -0.08, 0.98, 0.21), (-0.92, -0.24, 0.62, 0.19)],
        ],
    )
    for side in (-1, 1):
        ball((side * 0.54, 0.0, 2.76), 0.26, paint.red, (1, 0.6, 1))
        ball((side * 0.54, -0.1, 2.76), 0.16, paint.rose, (1, 0.6, 1))
        taper([(side * 0.13, -0.7, 2.66, 0.035), (side * 0.4, -0.64, 2.58, 0.035)], paint.night)
    ball((0, -0.92, 2.17), 0.12, paint.night, (1.3, 0.6, 0.85))
    taper([(-0.14, -0.9, 1.88, 0.024), (0, -0.93, 1.94, 0.024), (0.14, -0.9, 1.88, 0.024)], paint.night)


pictures = {
    "markets": markets,
    "security": security,
    "earn": earn,
    "launch": launch,
    "bull": bull,
    "bear": bear,
}


# ---- stage -----------------------------------------------------------------------------------------------------


def lamp(at, power, colour, width, target=(0, 0, 1)):
    light = bpy.data.lights.new("lamp", "AREA")
    light.energy = power
    light.color = linear(colour)[:3]
    light.size = width
    thing = bpy.data.objects.new("lamp", light)
    thing.location = at
    thing.rotation_euler = (Vector(target) - Vector(at)).to_track_quat("-Z", "Y").to_euler()
    bpy.context.collection.objects.link(thing)


def sky(tree):
    """Light from above, so that metal has something to mirror."""
    place = tree.nodes.new("ShaderNodeTexCoord")
    split = tree.nodes.new("ShaderNodeSeparateXYZ")
    ramp = tree.nodes.new("ShaderNodeValToRGB")
    ramp.color_ramp.elements[0].position = 0.0
    ramp.color_ramp.elements[0].color = linear("#1d4a3d")
    ramp.color_ramp.elements[1].position = 0.9
    ramp.color_ramp.elements[1].color = linear("#ffffff")
    tree.links.new(place.outputs["Generated"], split.inputs[0])
    tree.links.new(split.outputs["Z"], ramp.inputs[0])
    tree.links.new(ramp.outputs[0], tree.nodes["Background"].inputs[0])
    tree.nodes["Background"].inputs[1].default_value = 0.75


def draw(name):
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    scene.render.engine = "CYCLES"
    scene.cycles.samples = samples
    scene.cycles.use_denoising = False
    scene.cycles.max_bounces = 6
    scene.cycles.sample_clamp_indirect = 3
    scene.render.threads_mode = "FIXED"
    scene.render.threads = int(options.get("threads", 3))
    scene.render.resolution_x = scene.render.resolution_y = size
    scene.render.film_transparent = True
    scene.render.image_settings.file_format = "PNG"
    scene.render.image_settings.color_mode = "RGBA"
    scene.view_settings.view_transform = "Standard"

    world = bpy.data.worlds.new("world")
    world.use_nodes = True
    sky(world.node_tree)
    scene.world = world

    pictures[name](Paint())

    lamp((-4, -5, 7), 620, "#ffffff", 4)
    lamp((5, -3, 3), 190, "#c9b8ff", 3)
    lamp((0, 5, 4.5), 520, "#8dffd6", 4)
    lamp((-6, 1, 2), 160, "#ffe2a0", 2)

    lens = bpy.data.cameras.new("camera")
    lens.lens = 85
    camera = bpy.data.objects.new("camera", lens)
    view = views[name]
    # Texts stand to the left of the animals.
    lens.shift_x = -0.09 if name in ("bull", "bear") else 0
    centre, far, up, round_ = Vector(view[0]), view[1], math.radians(view[2]), math.radians(view[3])
    camera.location = centre + far * Vector(
        (math.sin(round_) * math.cos(up), -math.cos(round_) * math.cos(up), math.sin(up))
    )
    camera.rotation_euler = (centre - camera.location).to_track_quat("-Z", "Y").to_euler()
    bpy.context.collection.objects.link(camera)
    scene.camera = camera
    scene.render.filepath = f"{out}/{name}.png"
    bpy.ops.render.render(write_still=True)


# Point looked at, distance, degrees above the table, degrees to the side.
views = {
    "markets": ((0, 0, 1.36), 11.7, 17, -20),
    "security": ((0, 0, 1.34), 11.7, 17, -20),
    "earn": ((0, 0, 1.14), 11.3, 19, -20),
    "launch": ((0, 0, 1.34), 11.7, 17, -20),
    "bull": ((0.05, 0, 1.66), 9.1, 6, -16),
    "bear": ((0.05, 0, 1.46), 8.4, 6, -16),
}

for picture in wanted:
    draw(picture)
