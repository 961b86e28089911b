#!/usr/bin/python3
"""pack.py FOLDER: turns the sources here into the assets that the game loads. Packs only what changed.

SD/NAME.png and .xml     an atlas of assets.txt
SD/fonts/NAME.xml        a bitmap font, whose letters lie in an atlas
SD/NAME.png              a picture of its own
HD/                      atlases and pictures at twice the size
pictures/NAME.png        a picture that is built into the program
sounds/NAME.mp3"""
import io, itertools, os, re, shutil, subprocess, sys
from functools import lru_cache
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path
from xml.sax.saxutils import quoteattr
from PIL import Image

HERE = Path(__file__).parent
sys.dont_write_bytecode = True
sys.path.append(str(HERE / "flat"))
import font, frames

TABLE = HERE / "assets.txt"
SOURCES = {p.stem: p for folder in ("world/pictures", "flat/pieces") for p in (HERE / folder).iterdir() if p.suffix in (".svg", ".png", ".jpg")}
LARGE = {p.stem: p for p in (HERE / "world/pictures/HD").glob("*.*")}
FONTS = {**os.environ, "FONTCONFIG_FILE": str(HERE / "flat/fonts/fonts.conf")}
HD = "main", "misc", "help", "field", "buildings_"  # Large screens get the atlases whose names begin with these at twice the size.
GAP = 8  # distance between pictures, so that even at a quarter of its size none shows anything of its neighbour


def expand(word):
    """The names that a word of the table stands for, each with its drawing and width."""
    name, _, drawing = word.partition("=")
    drawing, _, width = drawing.partition("*")
    choices = []
    for group in re.findall(r"{(.*?)}", name):
        first, dots, last = group.partition("..")
        choices.append([f"{n:0{len(first)}}" for n in range(int(first), int(last) + 1)] if dots else group.split(","))
    fill = lambda text, picks: "".join(itertools.chain(*itertools.zip_longest(re.split(r"{.*?}", text), picks, fillvalue="")))
    for picks in itertools.product(*choices):
        full = fill(name, picks)
        yield full, fill(drawing, picks) if "{" in drawing else drawing or full, int(width or 0)


def table():
    """Each atlas with its pictures: {atlas: {name: (drawing, width)}}."""
    atlases = {}
    for line in TABLE.read_text().splitlines():
        if line.startswith(" "):
            pictures.update((name, what) for word in line.split() for name, *what in expand(word))
        elif line and line[0] != "#":
            pictures = atlases[line.partition(":")[0]] = {}
    return atlases


def source(drawing):
    """The file or script that a drawing comes from."""
    for script in (font, frames):
        if script.draws(drawing):
            return Path(script.__file__)
    return SOURCES.get(drawing)


@lru_cache(None)
def newest_piece():
    return max((path for path in SOURCES.values() if path.suffix in (".svg", ".jpg")), key=lambda path: path.stat().st_mtime)


def made_of(drawing):
    """The files that a drawing is made from: when one changes, the drawing is old. A picture that frames.py computes may use any of the pieces."""
    return (source(drawing), newest_piece()) if frames.draws(drawing) else (source(drawing), LARGE.get(drawing, TABLE))


def svg(text, *size):
    png = subprocess.run(["rsvg-convert", *size], input=text.encode(), env=FONTS, capture_output=True, check=True).stdout
    return Image.open(io.BytesIO(png)).convert("RGBA")


def enlarged(image, scale):
    return image if scale == 1 else image.resize((image.width * scale, image.height * scale), Image.LANCZOS)


def draw(drawing, width=0, scale=1):
    """A picture, and whether its empty edges must stay: a nine-slice's grid and a font's letters count from its corner."""
    if font.draws(drawing):
        return enlarged(font.bake(drawing)[0], scale), True          # only enlarged, since the game draws the letters itself in HD
    path = SOURCES.get(drawing)
    if path and path.suffix != ".svg":
        if scale == 2 and drawing in LARGE:
            return Image.open(LARGE[drawing]).convert("RGBA"), False
        return enlarged(Image.open(path).convert("RGBA"), scale), False
    text = path.read_text() if path else frames.draw(drawing)
    return svg(text, *(("-w", str(width * scale)) if width else ("-z", str(scale)))), "data-grid" in text


def place(sizes, width):
    """Places the boxes, highest first, where they lie lowest on the skyline. Returns their corners and the height used."""
    skyline, corners = [(0, 0, width)], {}                       # x, y, width of each step
    for name, (w, h) in sorted(sizes.items(), key=lambda item: (-item[1][1], -item[1][0], item[0])):
        best = None
        for i, (x, _, _) in enumerate(skyline):
            if x + w <= width:
                y = max(top for left, top, wide in skyline if left < x + w and left + wide > x)
                if best is None or (y, x) < best:
                    best = (y, x)
        if best is None:
            return None, 1 << 30
        y, x = best
        corners[name] = x, y
        cut = []
        for left, top, wide in skyline:
            if left < x:
                cut.append((left, top, min(wide, x - left)))
            if left + wide > x + w:
                start = max(left, x + w)
                cut.append((start, top, left + wide - start))
        skyline = sorted(cut + [(x, y + h, w)])
    return corners, max(top for _, top, _ in skyline)


def pack(pictures, scale=1):
    """Draws the atlas of these pictures, and lists them."""
    longest = 2048 * scale
    with ThreadPoolExecutor() as pool:
        drawn = dict(zip(pictures, pool.map(lambda what: draw(*what, scale), pictures.values())))
    boxes = {}
    for name, (image, whole) in drawn.items():
        box = None if whole else image.getchannel("A").getbbox()
        boxes[name] = box or ((0, 0, *image.size) if whole else (0, 0, 1, 1))
    sizes = {name: (r - l + GAP, b - t + GAP) for name, (l, t, r, b) in boxes.items()}
    layouts = [(*place(sizes, width), width) for width in (256, 512, 768, 1024, 1536, 2048, 3072, 4096) if width <= longest]
    corners, height, width = min(layouts, key=lambda layout: (max(layout[1], layout[2]) > longest, layout[1] * layout[2]))
    atlas, rows = Image.new("RGBA", (width, height)), []
    for name, (image, _) in drawn.items():
        (l, t, r, b), (x, y) = boxes[name], corners[name]
        part, x, y = image.crop(boxes[name]), x + GAP // 2, y + GAP // 2
        w, h = part.size
        # Where a picture reaches its own edge, that edge is repeated in the gap, so that it stays solid at any size.
        g = GAP // 2
        for ends, strip, at, size in ((t == 0, (0, 0, w, 1), (x, y - g), (w, g)), (b == image.height, (0, h - 1, w, h), (x, y + h), (w, g)),
                                      (l == 0, (0, 0, 1, h), (x - g, y), (g, h)), (r == image.width, (w - 1, 0, w, h), (x + w, y), (g, h))):
            if ends:
                atlas.paste(part.crop(strip).resize(size), at)
        atlas.paste(part, (x, y))
        frame = "" if part.size == image.size else f' frameX="{-l}" frameY="{-t}" frameWidth="{image.width}" frameHeight="{image.height}"'
        rows.append(f'  <SubTexture name={quoteattr(name)} x="{x}" y="{y}" width="{w}" height="{h}"{frame}/>\n')
    return atlas, rows


def stale(out, *sources):
    return not out.exists() or out.stat().st_mtime < max(p.stat().st_mtime for p in sources)


def finish(target, write):
    """Writes a file beside its place first: a half one, left when somebody stops the build, would count as packed."""
    part = target.with_name("part-" + target.name)
    write(part)
    part.replace(target)


def main(out):
    tools = [TABLE, Path(__file__)]
    (out / "SD/fonts").mkdir(parents=True, exist_ok=True)
    (out / "HD").mkdir(exist_ok=True)
    (out / "sounds").mkdir(exist_ok=True)
    missing = []
    atlases = table()
    for kind, folder in (("alone", out / "SD"), ("carried", out / "pictures")):
        for name, (drawing, width) in atlases.pop(kind).items():
            photo = name == "splash"                                   # the first picture that players see: a photo is read faster than a png
            target = folder / f"{name}{'.jpg' if photo else '.png'}"
            if not source(drawing):
                missing.append(name)
            elif stale(target, *tools, *made_of(drawing)):
                target.parent.mkdir(exist_ok=True)
                if drawing in LARGE and folder.name == "SD":
                    draw(drawing, width, 2)[0].save(out / f"HD/{name}.png")
                picture = draw(drawing, width)[0].convert("RGB" if photo else "RGBA")
                finish(target, lambda path: picture.save(path, quality=92))
    for atlas, pictures in atlases.items():
        missing += [f"{atlas}/{name}" for name, (drawing, _) in pictures.items() if not source(drawing)]
        pictures = {name: what for name, what in pictures.items() if source(what[0])}
        for definition, scale in (("SD", 1), ("HD", 2))[:1 + atlas.startswith(HD)]:
            xml = out / f"{definition}/{atlas}.xml"
            if pictures and stale(xml, *tools, *(path for drawing, _ in pictures.values() for path in made_of(drawing))):
                image, rows = pack(pictures, scale)
                image.save(out / f"{definition}/{atlas}.png")
                finish(xml, lambda path: path.write_text(f'<TextureAtlas imagePath="{atlas}.png">\n{"".join(rows)}</TextureAtlas>\n'))
                print(f"{definition}/{atlas}: {len(rows)} pictures, {image.width} x {image.height}")
    for name in font.FONTS:
        xml = out / f"SD/fonts/{name}.xml"
        if stale(xml, Path(font.__file__)):
            finish(xml, lambda path: path.write_text(font.describe(name)))
    for sound in (HERE / "sounds").glob("*.mp3"):
        if stale(out / "sounds" / sound.name, sound):
            finish(out / "sounds" / sound.name, lambda path: shutil.copy(sound, path))
    if missing:
        print(f"not drawn yet: {len(missing)} pictures, such as", *missing[::len(missing) // 5 + 1])


if __name__ == "__main__":
    main(Path(sys.argv[1]))
