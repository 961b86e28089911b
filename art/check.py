#!/usr/bin/python3
"""Reports what is wrong with the drawings, and which pictures are asked for that nobody drew."""
import json, re, sys
from itertools import zip_longest
import pack
import font
from frames import COLORS
sys.path.append(str(pack.HERE / "world"))
import layout

ROOT = pack.HERE.parent
# The tables of data.json that ask for pictures, and the pictures that each of their types needs.
ASKED = {"buildingTypes": "{}_{{1..10}}", "gears": "gear_{}"}
# What the town is drawn by, by the names of the same tables in the game's code.
TOWN = {"BUILDING_POSITIONS": layout.SLOTS, "INTERSECTIONS": layout.CROSSINGS, "ROADS": layout.ROADS, **layout.SIGNS}


def drawing_faults(path):
    """Colours outside the palette; a nine-slice whose stretched middle is not the same all over."""
    text = path.read_text()
    yield from (f"{path.name}: {color} is not in club.gpl" for color in sorted({c.upper() for c in re.findall(r"#[0-9A-Fa-f]{6}\b", text)} - set(COLORS.values())))
    grid = re.search(r'data-grid="([^"]+)"', text)
    if not grid:
        return
    x, y, w, h = (2 * int(v) for v in grid[1].split(","))
    image = pack.svg(text, "-z", "2")
    column, row = (lambda i: image.crop((i, 0, i + 1, image.height)).tobytes()), (lambda i: image.crop((0, i, image.width, i + 1)).tobytes())
    if any(column(i) != column(x) for i in range(x, x + w)):
        yield f"{path.name}: columns {x // 2} to {(x + w) // 2} differ"
    if "data-keep" not in text and any(row(i) != row(y) for i in range(y, y + h)):     # pieces with data-keep are never stretched in height
        yield f"{path.name}: rows {y // 2} to {(y + h) // 2} differ"


def asked(names):
    """Texts in the code that look like the name of a picture: two words or more, of which the first begins another picture's name."""
    families = {name.split("_")[0] for name in names if "_" in name} - {"strategy", "match", "event", "training"}
    for path in (ROOT / "src").rglob("*.cpp"):
        for text in re.findall(r'"([a-z]+_\w*[A-Za-z0-9])"', path.read_text()):
            if text.split("_")[0] in families:
                yield text, path.relative_to(ROOT)
    tables = ROOT / "data/data.json"
    for key, pictures in ASKED.items() if tables.exists() else ():
        for kind in json.loads(tables.read_text()).get(key, ()):
            yield from ((name, "data/data.json") for name, *_ in pack.expand(pictures.format(kind["type"])))


def unreadable():
    """Letters of the language tables that the bitmap fonts lack, so that a whole text falls back to the plain face."""
    letters = {chr(code) for code in (*font.LETTERS, *font.SPACES)} | {"\n"}
    for path in (ROOT / "data").rglob("??.json"):
        missing = {letter: key for key, text in json.loads(path.read_text()).items() for letter in set(str(text)) - letters}
        yield from (f"{path.name}: the fonts have no {letter!r}, as in {key}" for letter, key in missing.items())


def moved():
    """Slots, roads and signs that the game has elsewhere than the drawn town."""
    code = (ROOT / "src/edition/US.cpp").read_text()
    for name, drawn in TOWN.items():
        table = re.search(rf'\b{name}"?,?\s+{{ ({{.*?}}) }}', code, re.S)
        placed = [(int(x), int(y)) for x, y in re.findall(r"{ (-?\d+), (-?\d+) }", table[1])]
        for number, (here, there) in enumerate(zip_longest(placed, drawn)):
            if here != there:
                yield f"US.cpp: {name} has {here} at {number}, but art/world/layout.py has {there}"


def faults():
    names = {name for pictures in pack.table().values() for name in pictures}
    # Atlases, sounds and the letters of the field are asked for by their names, too.
    known = {*names, *pack.table(), *(path.stem for path in (pack.HERE / "sounds").glob("*.mp3")), "font_white_small_field"}
    # The code puts a state or a number behind the name of a picture.
    known |= {name.rsplit("_", 1)[0] for name in names}
    yield from (f"{name}: not in assets.txt, but asked for in {where}" for name, where in asked(names) if name not in known)
    yield from (f"{name}: not drawn" for pictures in pack.table().values() for name, (drawing, _) in pictures.items() if not pack.source(drawing))
    yield from unreadable()
    yield from moved()
    for path in sorted((pack.HERE / "flat/pieces").glob("*.svg")):
        yield from drawing_faults(path)


if __name__ == "__main__":
    found = list(faults())
    print(*found, f"{len(found)} faults", sep="\n")
    sys.exit(bool(found))
