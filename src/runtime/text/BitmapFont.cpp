/*
 * Turns an XML description and a picture into letters that can be looked up, laid out and shown.
 * The constructor fills _letters, and _first and _others lead from a character to its index there.
 * Index 0 holds an empty letter, so a failed lookup needs no special case. shape() hands out these
 * indices as glyph ids, and image() takes them back to return either a cut from the picture or a
 * letter drawn by _outlines.
 */
#include "runtime/text/BitmapFont.h"

#include "runtime/DataError.h"
#include "runtime/Text.h"
#include "runtime/text/Characters.h"
#include "runtime/text/Fonts.h"

#include <hb.h>
#include <pugixml.hpp>

#include <algorithm>

namespace runtime {

constexpr double LARGEST_NUMBER = 4096;
constexpr std::size_t MOST_LAYERS = 16;
constexpr double CLOSE = 0.01; // sizes that differ by less count as equal

// Reads a number, and throws if it is so large or small that it could do harm.
static double number(pugi::xml_node node, const char* name, double least = -LARGEST_NUMBER)
{
    // A missing attribute reads as 0. The comparison is negated as a whole, so that NaN, which
    // fails both parts, throws too.
    const double value = node.attribute(name).as_double();
    if (!(value >= least && value <= LARGEST_NUMBER))
        throw DataError("The font's \"" + std::string(name) + "\" is out of range.");
    return value;
}

static std::uint64_t pair(char32_t former, char32_t character) { return std::uint64_t(former) << 32 | character; }

BitmapFont::BitmapFont(std::string_view description, Ref<Texture> texture, Smoothing smoothing)
    : _texture(std::move(texture))
    , _smoothing(smoothing)
{
    pugi::xml_document document;
    if (const auto read = document.load_buffer(description.data(), description.size()); !read)
        throw DataError(std::string("Not a bitmap font: ") + read.description());
    const auto font = document.child("font"), common = font.child("common");
    // The size may be negative in the description: -32 counts as 32. A size of 0 makes the
    // divisions below give infinity or NaN, and the check after them throws.
    _size = std::abs(number(font.child("info"), "size"));
    _lineHeight = number(common, "lineHeight") / _size;
    _ascent = common.attribute("base") ? number(common, "base") / _size : _lineHeight * 0.8;
    if (!(_size >= 1 && _lineHeight > 0))
        throw DataError("Not a bitmap font: it has no size.");

    // This must come before the letters, each of which looks up its outline in _outlines.
    if (const auto drawing = font.child("drawing"))
        readDrawing(drawing);
    for (const auto& read : font.child("chars").children("char")) {
        const Rectangle part { number(read, "x", 0), number(read, "y", 0), number(read, "width", 0),
            number(read, "height", 0) };
        // The empty margins of the picture may have been trimmed.
        const Rectangle& frame = _texture->frame();
        const Rectangle place { part.x + frame.x, part.y + frame.y, part.width, part.height };
        // A letter sticks out if cutting it to the texture changes it. Empty ones, such as blanks,
        // may lie anywhere.
        if (part.width > 0 && part.height > 0 && place.cutTo({ 0, 0, _texture->width(), _texture->height() }) != place)
            throw DataError("The font's letters lie outside its picture.");
        // The index is the number of letters before this one is added, so the first one read gets
        // 1.
        const char32_t character = read.attribute("id").as_uint();
        (character < _first.size() ? _first[character] : _others[character]) = std::uint32_t(_letters.size());
        // The y offset counts from the top of the line, the area from the baseline. With size 32
        // and base 26, an offset of 6 becomes -20, and an advance of 16 becomes 0.5.
        _letters.push_back({ _texture->placeOf(place),
            { number(read, "xoffset"), number(read, "yoffset") - _ascent * _size, part.width, part.height },
            number(read, "xadvance") / _size, _outlines ? _outlines->find(character) : 0 });
    }
    for (const auto& read : font.child("kernings").children("kerning")) {
        const char32_t first = read.attribute("first").as_uint(), second = read.attribute("second").as_uint();
        _kernings[pair(first, second)] = number(read, "amount") / _size;
    }
}

void BitmapFont::readDrawing(pugi::xml_node drawing)
{
    const double size = number(drawing, "size", 1);
    std::vector<LetterLayer> layers;
    for (const auto& read : drawing.children("layer")) {
        layers.push_back({ read.attribute("color").as_uint() & 0xffffff, std::min(number(read, "alpha", 0), 1.0),
            number(read, "right") / size, number(read, "down") / size, number(read, "rim", 0) / size });
        // Other letters would take long to draw, and much memory.
        const LetterLayer& layer = layers.back();
        if (layers.size() > MOST_LAYERS || std::max({ std::abs(layer.right), std::abs(layer.down), layer.rim }) > 1)
            throw DataError("The font's letters have too many layers, or too large ones.");
    }
    _outlines = Fonts::ownBold(std::move(layers));
    // With a size of 24 here and letters of 32 pixels in the picture, this is 0.75.
    _outlineSize = size / _size;
}

std::uint32_t BitmapFont::find(char32_t character) const
{
    if (character < _first.size())
        return _first[character];
    const auto found = _others.find(character);
    return found == _others.end() ? 0 : found->second;
}

double BitmapFont::kerning(char32_t former, char32_t character) const
{
    if (_kernings.empty())
        return 0;
    const auto found = _kernings.find(pair(former, character));
    return found == _kernings.end() ? 0 : found->second;
}

bool BitmapFont::hasAll(std::string_view text) const
{
    // A letter with a separate accent is looked up as the joined character, if there is one.
    return std::ranges::all_of(
        toCharacters(text), [this](char32_t character) { return isBlank(character) || has(character); });
}

void BitmapFont::shape(
    std::u32string_view text, std::size_t from, std::size_t to, bool rightToLeft, std::vector<Glyph>& glyphs) const
{
    for (std::size_t at = from; at < to; ++at) {
        // From right to left, an opening bracket looks like a closing one.
        const std::uint32_t letter
            = find(rightToLeft ? hb_unicode_mirroring(hb_unicode_funcs_get_default(), text[at]) : text[at]);
        // Kerning changes the advance of the former letter, which this loop has just added. A
        // letter before `from` is left as it is.
        if (at > from && !_kernings.empty())
            glyphs.back().advance += float(kerning(text[at - 1], text[at]));
        glyphs.push_back({ letter, std::uint32_t(at), float(_letters[letter].advance) });
    }
}

Font::Image BitmapFont::image(std::uint32_t glyph, double pixels, double shift) const
{
    const Letter& letter = _letters[glyph];
    const bool asInPicture = _texture->scale() == 1 && std::abs(pixels - _size) < CLOSE;
    if (letter.outline && !asInPicture) {
        // With an _outlineSize of 0.75, a text of 40 pixels has its letters drawn at 30, and the
        // division below reports them as 40, so that they fit the text unscaled.
        Image drawn = _outlines->image(letter.outline, pixels * _outlineSize, shift);
        drawn.size /= _outlineSize;
        return drawn;
    }
    return { letter.area.width > 0 ? _texture->bitmap() : nullptr, letter.part, letter.area, _size, _smoothing };
}

}
