"""Bakes the bitmap fonts. Each has a sheet of letters, which lies in an atlas, and an AngelCode description."""
from functools import lru_cache
from pathlib import Path
from PIL import Image, ImageDraw, ImageFont

FACE = str(Path(__file__).parent / "fonts/Asap-Bold.ttf")
WHITE, INK = (255, 255, 255), (27, 36, 51)
SHADE, EDGE, RIM = (10, 20, 40, 150), (255, 255, 255, 95), (255, 255, 255, 235)
# For each font: line height; colour; shades under a letter (colour, right, down, outline); pixels that the game takes off
# the width of each letter, and off its top.
FONTS = {
    "font_white": (24, WHITE, [(SHADE, 0, 1, 0), (SHADE, 1, 1, 0)], 1, 2),
    "font_white_small": (18, WHITE, [(SHADE, 0, 1, 0), (SHADE, 1, 1, 0)], 1, 1),
    "font_black": (24, INK, [(EDGE, 0, 1, 0)], 2, 2),
    "font_black_small": (18, INK, [(EDGE, 0, 1, 0)], 2, 1),
    "font_map": (24, INK, [(RIM, 0, 0, 2)], 0, 0),
    "font_map_small": (18, INK, [(RIM, 0, 0, 2)], 0, 0),
}
SPACES = {9: 4, 32: 1, 160: 1, 8239: .6}                     # tab, space, and the fixed ones of French, in widths of a space
LETTERS = [*range(33, 127), *range(161, 173), *range(174, 384), 0x218, 0x219, 0x21A, 0x21B, *map(ord, "–—‘’‚“”„†•…‹›€−∞≤≥™")]
EDGES = 4


def size_for(line):
    return ImageFont.truetype(FACE, round(line * .87))


def length(text, size):
    return round(ImageFont.truetype(FACE, size).getlength(text))


def draws(name):
    return name in FONTS


@lru_cache(None)
def bake(name):
    """The sheet of a font, where each letter lies on it, and the line that they stand on."""
    line, color, under, less_advance, less_top = FONTS[name]
    face = size_for(line)
    none = face.getmask("\uffff").getbbox(), face.getlength("\uffff")
    base = round(line / 2 + face.size * .352)                  # capitals stand in the middle of the line
    letters = [chr(code) for code in LETTERS if (face.getmask(chr(code)).getbbox(), face.getlength(chr(code))) != none]
    sheet, x, y = Image.new("RGBA", (round((len(letters) * line * line * .8) ** .5), 4096)), 0, 0
    rows, high = [], 0
    for letter in letters:
        cell = Image.new("RGBA", (line * 2, line * 2))
        for fill, right, down, outline in under + [(color, 0, 0, 0)]:
            layer = Image.new("RGBA", cell.size, fill[:3] + (0,))
            ImageDraw.Draw(layer).text((EDGES + right, line + down), letter, font=face, fill=fill, anchor="ls", stroke_width=outline)
            cell.alpha_composite(layer)
        l, t, r, b = cell.getchannel("A").getbbox()
        if x + r - l > sheet.width:
            x, y, high = 0, y + high + 1, 0
        sheet.paste(cell.crop((l, t, r, b)), (x, y))
        rows.append(char(ord(letter), x, y, r - l, b - t, l - EDGES, t - line + base + less_top, round(face.getlength(letter)) + less_advance))
        x, high = x + r - l + 1, max(high, b - t)
    rows += [char(code, 0, 0, 0, 0, 0, 0, round(face.getlength(" ") * n) + (code > 32) * less_advance) for code, n in SPACES.items()]
    return sheet.crop((0, 0, sheet.width, y + high)), rows, base


def describe(name):
    sheet, rows, base = bake(name)
    line, pairs = FONTS[name][0], kernings(FONTS[name][0])
    return "\n".join([
        "<font>", f'  <info face="{name}" size="{line}"/>', *drawing(name), f'  <common lineHeight="{line}" base="{base}" scaleW="{sheet.width}" scaleH="{sheet.height}" pages="1"/>',
        f'  <pages><page id="0" file="{name}.png"/></pages>', f'  <chars count="{len(rows)}">', *rows, "  </chars>", f'  <kernings count="{len(pairs)}">', *pairs, "  </kernings>", "</font>", ""])


def drawing(name):
    """What the game needs to draw the letters itself at any other size."""
    line, color, under, _, _ = FONTS[name]
    return [f'  <drawing size="{size_for(line).size}">', *(
        f'    <layer color="0x{bytes(fill[:3]).hex()}" alpha="{(*fill, 255)[3] / 255:.3f}" right="{right}" down="{down}" rim="{rim}"/>'
        for fill, right, down, rim in under + [(color, 0, 0, 0)]), "  </drawing>"]


def char(code, x, y, width, height, left, top, advance):
    return f'    <char id="{code}" x="{x}" y="{y}" width="{width}" height="{height}" xoffset="{left}" yoffset="{top}" xadvance="{advance}" page="0" chnl="15"/>'


@lru_cache(None)
def kernings(line):
    """The pairs of English and French letters that stand closer or wider than others."""
    face, letters = size_for(line), [chr(code) for code in LETTERS if code < 256 or code > 0x2000]
    alone = {letter: face.getlength(letter) for letter in letters}
    by = {(a, b): round(face.getlength(a + b) - alone[a] - alone[b]) for a in letters for b in letters}
    return [f'    <kerning first="{ord(a)}" second="{ord(b)}" amount="{amount}"/>' for (a, b), amount in by.items() if amount]
