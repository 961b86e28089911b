#!/usr/bin/python3
"""look.py STAGE OUT: the town's map put together from its pictures, with every slot built at a stage."""
import sys
from pathlib import Path

from PIL import Image

sys.dont_write_bytecode = True
from layout import CROSSINGS, ROADS, SIGNS, SIZE, SLOTS

PICTURES = Path(__file__).parent / "pictures"
TYPES = "training", "snack", "strategy", "shop", "bank", "auctions", "infirmary", "ticket", "finance", "guild", "gear"
SITE = 4  # the slot that is under construction


def picture(name):
    return Image.open(next(PICTURES.glob(f"{name}.*"))).convert("RGBA")


def put(town, what, x, y):
    """Pastes a picture so that the middle of its lower edge stands at this point."""
    town.alpha_composite(what, (round(x - what.width / 2), max(0, round(y - what.height))))


def ground():
    town = Image.new("RGBA", SIZE)
    for name, x in ("bottom_left", 0), ("bottom_middle", 960), ("bottom_right", None), ("top_right", None), \
            ("buildings_background_left", 0), ("buildings_background_right", 960):
        piece = picture(name)
        if name == "top_right":
            piece = piece.transpose(Image.ROTATE_270)
        y = SIZE[1] - piece.height if "bottom" in name else 0
        town.paste(piece, (SIZE[0] - piece.width if x is None else x, y))
    return town


def traffic(town):
    """Cars keep 7 pixels to the right of the road's middle; those that drive left are mirrored."""
    for i, (a, b) in enumerate(ROADS[::3]):
        (ax, ay), (bx, by) = CROSSINGS[a], CROSSINGS[b]
        length, part = ((bx - ax) ** 2 + (by - ay) ** 2) ** 0.5, 0.3 + i * 7 % 5 / 12
        x, y = ax + (bx - ax) * part - 7 * (by - ay) / length, ay + (by - ay) * part + 7 * (bx - ax) / length
        kind = ("cadillac", "pickup", "truck", "bike")[i % 4]
        car = picture(f"car_{kind}_{'down' if by > ay else 'up'}")
        car = car.resize([round(side * 0.6) for side in car.size], Image.LANCZOS)
        put(town, car.transpose(Image.FLIP_LEFT_RIGHT) if bx < ax else car, x, y + car.height / 2)


def main(stage, out):
    town = ground()
    traffic(town)
    for slot, (x, y) in sorted(enumerate(SLOTS), key=lambda slot: slot[1][1] - (172 if slot[0] == 0 else 59)):
        kind = TYPES[slot % len(TYPES)] if slot else "stadium"
        if slot == SITE:
            put(town, picture("construction_back"), x, y)
        building = picture(f"{kind}_{stage}")
        put(town, building, x, y)
        if kind in SIGNS:
            across, down = SIGNS[kind][stage - 1]
            sign = picture(f"icon_{kind}_0002")
            put(town, sign, x - building.width / 2 + across, y - building.height + down + sign.height / 2)
        if slot == SITE:
            put(town, picture("construction_front"), x, y + 14)
            put(town, picture("construction_crane_0005"), x, y + 23)
    town.convert("RGB").save(out, quality=92)


if __name__ == "__main__":
    main(int(sys.argv[1]), sys.argv[2])
