"""Draws the pictures that a script can compute: the frames of the fireworks and the birds, the banners of a match in both languages, the flags, the boards of the help."""
import re
from base64 import b64encode
from functools import lru_cache
from io import BytesIO
from math import cos, pi, sin
from pathlib import Path
from PIL import Image
import font

HERE = Path(__file__).parent
COLORS = {name: "#%02X%02X%02X" % tuple(map(int, rgb)) for *rgb, name in (line.split() for line in (HERE / "club.gpl").read_text().split("#\n")[1].splitlines())}
INK = COLORS["ink"]


def draws(name):
    return any(re.fullmatch(pattern, name) for pattern in FAMILIES)


def draw(name):
    return next(make(*match.groups()) for pattern, make in FAMILIES.items() if (match := re.fullmatch(pattern, name)))


def svg(width, height, body):
    return f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" fill="none" stroke-linecap="round" stroke-linejoin="round">{body}</svg>'


# Fireworks are added to what lies behind them, so black would not show. For each: x, y, radius, first frame, colours of
# both rings.
SHELLS = [(126, 100, 96, 0, "#FAC83C", "#FFEBA3"), (192, 72, 66, 4, "#F58476", "#FFD0A3"), (70, 78, 66, 7, "#5A9EEE", "#D8EFFB"), (138, 112, 94, 11, "#7AC04C", "#DCCBFA")]
BURNS = 13                                                     # frames from the spark to the last ember


def firework(frame):
    return svg(250, 210, "".join(shell(x, y, reach, int(frame) - start, colors) for x, y, reach, start, *colors in SHELLS))


def shell(x, y, reach, age, colors):
    if not 0 <= age < BURNS:
        return ""
    t, body = (age + 1) / BURNS, ""
    flown = lambda at: 1 - (1 - max(at, 0)) ** 2.6
    for ring, color in enumerate(colors):
        rays = 18 - 6 * ring
        for i in range(rays):
            angle, far = 2 * pi * (i + ring / 2) / rays, reach * (.94 - .42 * ring) * (1, .84)[i % 2]
            tail, head = (f"{x + cos(angle) * r:.1f} {y + sin(angle) * r + 14 * t * t * r / far:.1f}" for r in (far * flown(t - .34 + .16 * t), far * flown(t)))
            thick, glow = 1.4 + 5 * (1 - t) ** .5, min(1, 2.6 * (1 - t) + .1)
            body += f'<path stroke="{color}" stroke-width="{thick:.1f}" opacity="{glow:.2f}" d="M{tail}L{head}"/>'
            if t > .35 and (i + age) % 3:                      # the heads twinkle
                body += f'<path stroke="#FFFFFF" stroke-width="{thick * 1.5:.1f}" opacity="{glow:.2f}" d="M{head}h0"/>'
    if age < 3:
        body += f'<circle cx="{x}" cy="{y}" r="{12 + 6 * age}" fill="#FFFFFF" opacity="{.95 - .3 * age:.2f}"/>'
    return body


# Birds: where each flies in the flock, which heads down to the right, and how far it is in its beat.
FLOCK = [(112, 112, 0), (82, 116, .3), (116, 80, .55), (52, 118, .75), (120, 50, .1), (24, 108, .45), (90, 56, .9)]


def birds(frame):
    return svg(140, 140, "".join(f'<g transform="translate({x} {y}) rotate(45)">{bird(int(frame) / 7 + beat)}</g>' for x, y, beat in FLOCK))


def bird(beat):
    """A bird from above, heading right. Its wings seem shorter while they are up or down."""
    span, back = 13 + 5 * cos(2 * pi * beat), 4 + 3 * sin(2 * pi * beat)
    left, right = (f"M4.5 0Q6.5 {side * span * .25:.1f} 4 {side * span * .5:.1f}Q1.5 {side * span * .8:.1f} {-back:.1f} {side * span:.1f}"
                   f"Q-2 {side * span * .7:.1f} -1.2 {side * span * .5:.1f}Q-1 {side * span * .2:.1f} -4 0z" for side in (-1, 1))
    body = "M10 0C9 -2.2 6 -2.8 2 -2.5L-8 -1L-12 -3L-11 0L-12 3L-8 1L2 2.5C6 2.8 9 2.2 10 0z"
    return (f'<path stroke="{INK}" stroke-width="2" opacity=".4" d="{left}{right}{body}"/><path fill="#FFFFFF" d="{left}"/><path fill="#C6D9EE" d="{right}"/>'
            f'<path fill="#FFFFFF" d="{body}"/><path fill="#F59A45" d="M11.6 0L8.4 -1.3V1.3z"/>')


# The banners of a match: colours of the plate, its shade, its light and the letters; the icon that hangs over the left end
# of the plate; the words.
BLUE, GOLD, RED = ("#2668C4", "#1F4A86", "#5A9EEE", "#FFFFFF"), ("#FAC83C", "#D9931E", "#FFEBA3", INK), ("#D64034", "#A12C2B", "#F58476", "#FFFFFF")
EVENTS = {
    "start": (BLUE, "ball", "KICKOFF!", "COUP D’ENVOI !"),
    "end": (BLUE, "icon_time", "FINAL", "FIN DU MATCH"),
    "touchdown": (GOLD, "ball", "TOUCHDOWN!", "TOUCHDOWN !"),
    "fieldgoal": (GOLD, "icon_goal", "FIELD GOAL!", "FIELD GOAL !"),
    "safety": (GOLD, "icon_war", "SAFETY!", "SAFETY !"),
    "card_yellow": (RED, "penalty", "PENALTY", "PÉNALITÉ"),
    "blitz": (RED, "icon_energy", "BLITZ!", "BLITZ !"),
    "turnover": (RED, "icon_change", "TURNOVER!", "BALLON PERDU !"),
}


def banner(event, language):
    (plate, shade, light, letters), icon, *words = EVENTS[event]
    text = words[language == "fr"]
    w, h = font.length(text, 56) + 196, 104
    slant = lambda l, t, r, b: f"M{l + (h - t) * .28:.1f} {t}H{r + (h - t) * .28:.1f}L{r + (h - b) * .28:.1f} {b}H{l + (h - b) * .28:.1f}z"
    write = lambda more: f'<text x="138" y="70" font-family="Asap" font-weight="bold" font-size="56" transform="skewX(-12)" {more}>{text}</text>'
    return svg(w + 50, 120, f'''
  <path fill="{INK}" stroke="{INK}" stroke-width="12" opacity=".4" d="{slant(34, 18, w, 100)}"/>
  <path fill="#F5F6F8" stroke="#F5F6F8" stroke-width="12" d="{slant(34, 12, w, 94)}"/>
  <path fill="{shade}" stroke="{shade}" stroke-width="4" d="{slant(34, 12, w, 94)}"/>
  <path fill="{plate}" stroke="{plate}" stroke-width="4" d="{slant(34, 12, w, 86)}"/>
  <path fill="{light}" opacity=".55" d="{slant(w - 40, 11, w - 26, 94)}{slant(w - 16, 11, w - 8, 94)}"/>
  <path stroke="{light}" stroke-width="4" d="M{34 + 26} 12H{w + 26}"/>
  {write(f'stroke="{INK if letters != INK else light}" stroke-width="9" opacity=".5"')}{write(f'fill="{letters}"')}
  <g transform="translate(8 8) scale(3.2)">{inside(icon)}</g>''')


def flag(country):
    """A flag on a little plate like the other pieces: round corners and a shade below."""
    cloth = (HERE / f"flags/{country}.svg").read_text().replace("<svg", '<svg width="34" height="23" preserveAspectRatio="none"', 1)
    return svg(34, 24, f'''<clipPath id="plate"><rect width="34" height="23" rx="3"/></clipPath><rect width="34" height="24" rx="3" fill="{INK}"/>
  <g clip-path="url(#plate)"><g fill="#000000" stroke-linecap="butt" stroke-linejoin="miter">{cloth}</g><path fill="#FFFFFF" opacity=".35" d="M0 0h34v1H0z"/></g>''')


@lru_cache(None)
def inside(piece):
    text = (HERE / f"pieces/{piece}.svg").read_text()
    return text[text.index(">") + 1:text.rindex("</svg>")]


def stadium(crop, width, height):
    with Image.open(HERE.parent / "world/pictures/splash_stadium.jpg") as photo, BytesIO() as part:
        photo.crop(crop).resize((width, height)).save(part, "PNG")
        picture = b64encode(part.getvalue()).decode()
    return f'<image width="{width}" height="{height}" href="data:image/png;base64,{picture}"/>'


def splash():
    """The first picture. The name stands above the loading bar, which is at three quarters of a window of any shape."""
    return svg(1280, 960, f'{stadium((0, 0, 1280, 960), 1280, 960)}<g transform="translate(320 362) scale(.64)" font-family="Asap" font-weight="bold" text-anchor="middle">{inside("logo")}</g>')


def dusk():
    """The background of a page with little of its own. It is out of focus, so that it takes no eye."""
    night = f'<path fill="{COLORS["night"]}" opacity=".6" d="M0 0H960V720H0z"/>'
    return svg(960, 720, f'<filter id="far" x="0" y="0" width="1" height="1"><feGaussianBlur stdDeviation="2"/></filter><g filter="url(#far)" transform="translate(-10 -8) scale(1.02)">{stadium((0, 0, 1280, 960), 960, 720)}</g>{night}')


# Boards of the help: the figures on each, in the order in which they are drawn. A play goes to the right.
BOARDS = {
    "strategy.formation.title": "attack defense",
    "strategy.type.base": "attack swap",
    "strategy.action.title": "defense runs pass attack",
    "strategy.formation.new.1": "list plus",
    "strategy.formation.new.2": "list pen",
    "strategy.formation.new.3": "sliders",
    "strategy.formation.new.4": "list ticks",
    "strategy.action.new.1": "attack plus",
    "strategy.action.new.2": "pass runs attack",
    "strategy.action.new.3": "attack drag",
    "strategy.action.new.4": "runs attack pull",
    "strategy.action.new.5": "runs pass attack throw",
    "strategy.action.new.6": "defense runs pass attack play",
    "strategy.action.test": "defense runs pass attack play",
    "strategy.action.next": "runs pass attack next",
}
LINE = [(176, y) for y in (46, 58, 70, 82, 94)]
RECEIVERS, BACKS = [(176, 18), (176, 122)], [(146, 70), (112, 70), (146, 98)]
DEFENDERS = [(200, 52), (200, 70), (200, 88), (236, 40), (236, 70), (236, 100), (216, 18), (216, 122), (296, 46), (296, 94)]


def discs(places, color):
    return "".join(f'<circle cx="{x}" cy="{y + 1.5}" r="6.5" fill="{INK}" opacity=".4"/><circle cx="{x}" cy="{y}" r="5.5" fill="{color}" stroke="#FFFFFF" stroke-width="1.6"/>' for x, y in places)


def arrow(path, x, y, angle, color, dashes=""):
    head = f'<path transform="translate({x} {y}) rotate({angle})" fill="{color}" d="M7 0L-4 -6V6z"/>'
    return f'<path stroke="{INK}" stroke-width="6" opacity=".3" d="{path}"/><path stroke="{color}" stroke-width="3.2" {dashes} d="{path}"/>{head}'


def icon(name, x, y, size):
    piece = (HERE / f"pieces/{name}.svg").read_text()
    width, height = (float(re.search(rf'{side}="([\d.]+)"', piece)[1]) for side in ("width", "height"))
    return f'<g transform="translate({x} {y}) scale({size / max(width, height):.3f}) translate({-width / 2} {-height / 2})">{inside(name)}</g>'


def rows(mark):
    return "".join(f'<rect x="96" y="{18 + 36 * i}" width="208" height="30" rx="5" fill="{INK}" opacity=".55"/><rect x="{mark}" y="{30 + 36 * i}" width="{(112, 84, 100)[i]}" height="6" rx="3" fill="#FFFFFF" opacity=".9"/>' for i in range(3))


PIECES = {
    "attack": lambda: discs(LINE + RECEIVERS + BACKS, "#2668C4") + icon("ball", 158, 70, 11),
    "defense": lambda: discs(DEFENDERS, "#D64034"),
    "runs": lambda: arrow("M176 18H250Q268 18 280 32", 283, 36, 50, "#FAC83C") + arrow("M176 122H300", 304, 122, 0, "#FAC83C") + arrow("M112 70Q120 112 160 110", 164, 110, 0, "#FAC83C"),
    "pass": lambda: arrow("M146 70Q200 20 272 40", 277, 42, 14, "#FFFFFF", 'stroke-dasharray="1 7"'),
    "swap": lambda: arrow("M112 58Q126 30 142 56", 143, 59, 70, "#FAC83C") + arrow("M146 84Q132 112 115 86", 114, 83, 250, "#FAC83C"),
    "drag": lambda: arrow("M176 122H216", 220, 122, 0, "#FFFFFF", 'stroke-dasharray="1 7"') + discs([(236, 118)], "#5A9EEE") + icon("finger", 250, 116, 40),
    "pull": lambda: icon("finger", 318, 112, 40),
    "throw": lambda: icon("finger", 294, 50, 40),
    "list": lambda: rows(110),
    "sliders": lambda: "".join(f'<path stroke="{INK}" opacity=".55" stroke-width="12" d="M110 {34 + 36 * i}H290"/><path stroke="#FAC83C" stroke-width="6" d="M110 {34 + 36 * i}H{x}"/>{icon("slider_button", x, 34 + 36 * i, 28)}' for i, x in enumerate((230, 160, 262))),
    "ticks": lambda: "".join(icon(name, 284, 33 + 36 * i, 22) for i, name in enumerate(("check_checked", "check_checked", "check_unchecked"))),
    "plus": lambda: '<circle cx="330" cy="70" r="21" fill="#48A042" stroke="#FFFFFF" stroke-width="3"/><path stroke="#FFFFFF" stroke-width="6" d="M320 70H340M330 60V80"/>',
    "pen": lambda: '<circle cx="284" cy="33" r="13" fill="#FAC83C"/>' + icon("icon_black_edit", 284, 33, 18),
    "play": lambda: '<circle cx="350" cy="70" r="23" fill="#FAC83C" stroke="#FFFFFF" stroke-width="3"/><path fill="#1B2433" d="M343 58L362 70L343 82z"/>',
    "next": lambda: '<path stroke="#FFFFFF" stroke-width="2" stroke-dasharray="4 5" d="M320 12V128"/>' + discs([(336, 122), (336, 32)], "#5A9EEE") + arrow("M336 122H372", 376, 122, 0, "#FAC83C") + arrow("M336 32H372", 376, 32, 0, "#FAC83C"),
}


def board(key):
    grass = "".join(f'<path fill="#{("48A042", "3F9440")[i % 2]}" d="M{40 * i} 0h40v140h-40z"/>' for i in range(10))
    yards = "".join(f'<path stroke="#FFFFFF" stroke-width="1.5" opacity=".5" d="M{x} 4V136"/>' for x in range(28, 400, 40))
    return svg(400, 140, f'<clipPath id="board"><rect width="400" height="140" rx="7"/></clipPath><g clip-path="url(#board)">{grass}{yards}</g>{"".join(PIECES[piece]() for piece in BOARDS[key].split())}')


# The manager's friends: background, shirt, skin, hair, haircut.
FRIENDS = ["gold red leather ink long", "sky moss skin honey short", "coral pure skin rust long", "lime royal leather night cap",
           "lilac gold leather ink bun", "ice wine leather ink short", "peach plum skin honey bun", "grass harbor skin leather short"]
FRINGE = "M15 18a10 10 0 0 1 20 0c-6 -1 -9 -3 -11 -5c-2 3 -5 4.5 -9 5z"
# for each haircut: the hair behind the head, and the hair before it
CUTS = {"short": ("", FRINGE), "long": ("M13 37V19a12 12 0 0 1 24 0V37z", FRINGE), "bun": ("M19.5 7a5.5 5.5 0 0 1 11 0a5.5 5.5 0 0 1 -11 0z", FRINGE), "cap": ("", "M14 17a11 11 0 0 1 22 0l4 1.5v2H14z")}


def friend(number):
    *colors, cut = FRIENDS[int(number) - 1].split()
    ground, shirt, skin, hair = (COLORS[color] for color in colors)
    behind, before = CUTS[cut]
    return svg(50, 50, f'<path fill="{ground}" d="M0 0H50V50H0z"/><path fill="{hair}" d="{behind}"/><path fill="{shirt}" d="M8 50v-3a17 17 0 0 1 34 0v3z"/><circle cx="25" cy="19" r="10" fill="{skin}"/><path fill="{hair}" d="{before}"/>')


FAMILIES = {r"(strategy\..+)": board, r"splash_title": splash, r"page_stadium": dusk, r"flag_(\w\w)": flag, r"icon_stadium_(\d+)": firework, r"birds_(\d+)": birds, r"event_(\w+)_(en|fr)": banner, r"friend_(\d)": friend}
