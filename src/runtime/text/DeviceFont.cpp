/*
 * Opens a font twice from the same bytes: with HarfBuzz, which turns text into glyph ids and
 * distances, and with FreeType, which loads the outlines for drawing. shape() reuses words kept in
 * _words where letters don't depend on the next word, and otherwise shapes the whole part anew.
 * image() rounds size and shift, looks in the shared GlyphAtlas, and draws only what isn't there
 * yet.
 */
#include "runtime/text/DeviceFont.h"

#include "runtime/DataError.h"
#include "runtime/text/GlyphAtlas.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb.h>

#include <cmath>

namespace runtime {

constexpr unsigned LARGEST_FILE = 64 << 20;
// The largest size in which letters are drawn. Larger texts scale these letters.
constexpr double MOST_PIXELS = 160;
constexpr double STEPS = 4; // different sizes in a pixel
constexpr std::size_t MOST_WORDS = 5000;
// From this character on, letters look different beside others, even beyond a blank.
constexpr char32_t FIRST_JOINED = 0x300;
constexpr double BOLDER = 1 / 24.0;
// In 16.16 fixed point, 0x3000 is 0.1875: a point moves right by that share of its height, and the
// baseline stays.
constexpr FT_Matrix SLANT { 0x10000, 0x3000, 0, 0x10000 };

// Never closed, because fonts may be freed as late as the end of the program.
static FT_Library library()
{
    static const FT_Library opened = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made))
            throw std::bad_alloc();
        return made;
    }();
    return opened;
}

static FT_Face open(hb_blob_t* data, int face)
{
    const unsigned size = hb_blob_get_length(data);
    if (size > LARGEST_FILE)
        throw DataError("The font is too large.");
    unsigned length = 0;
    const auto* bytes = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(data, &length));
    FT_Face opened = nullptr;
    if (!length || FT_New_Memory_Face(library(), bytes, long(length), face, &opened))
        throw DataError("Not a font.");
    if (FT_IS_SCALABLE(opened) && opened->units_per_EM > 0)
        return opened;
    // No owner holds the face yet, so it is freed by hand before the throw.
    FT_Done_Face(opened);
    throw DataError("The font has no outlines.");
}

static hb_font_t* openShaper(hb_blob_t* data, int face)
{
    hb_face_t* opened = hb_face_create(data, unsigned(face));
    hb_font_t* font = hb_font_create(opened);
    hb_face_destroy(opened);
    return font;
}

DeviceFont::Data DeviceFont::read(const std::string& file)
{
    return { hb_blob_create_from_file(file.c_str()), hb_blob_destroy };
}

DeviceFont::Data DeviceFont::wrap(const unsigned char* bytes, std::size_t size)
{
    const auto* data = reinterpret_cast<const char*>(bytes);
    return { hb_blob_create(data, unsigned(size), HB_MEMORY_MODE_READONLY, nullptr, nullptr), hb_blob_destroy };
}

// _data must stay declared before _face and _shaper: members are destroyed in reverse, and
// FreeType needs the bytes as long as the face is open.
DeviceFont::DeviceFont(Data data, int face, Style lacking, std::vector<LetterLayer> layers)
    : _data(std::move(data))
    , _face(open(_data.get(), face), FT_Done_Face)
    , _shaper(openShaper(_data.get(), face), hb_font_destroy)
    , _lacking(lacking)
    , _layers(std::move(layers))
    , _unit(1 / float(_face->units_per_EM))
{
    static std::uint64_t opened = 0;
    // Numbers aren't used again, so images of a freed font can't be taken for those of a newer
    // one.
    _number = ++opened;
    _ascent = double(_face->ascender) / _face->units_per_EM;
    // The descender is negative below the baseline: 800 and -200 of 1000 units give a line height
    // of 1.
    _lineHeight = double(_face->ascender - _face->descender) / _face->units_per_EM;
}

DeviceFont::~DeviceFont() = default;

std::uint32_t DeviceFont::find(char32_t character) const
{
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(_shaper.get(), character, &glyph) ? glyph : 0;
}

void DeviceFont::shape(
    std::u32string_view text, std::size_t from, std::size_t to, bool rightToLeft, std::vector<Glyph>& glyphs) const
{
    const auto part = text.substr(from, to - from);
    if (rightToLeft || std::ranges::any_of(part, [](char32_t character) { return character >= FIRST_JOINED; })) {
        shapeAnew(text, from, to, rightToLeft, glyphs);
        return;
    }
    while (from < to) {
        // A word takes its blank with it. In "to be", the first word ends at 3. No blank follows
        // the second, so it ends at `to`, which is 5.
        const std::size_t end = std::min(text.find(U' ', from), to - 1) + 1;
        shapeWord(text, from, end, glyphs);
        from = end;
    }
}

// Keeps shaped words, since they come again and again, and shaping takes long.
void DeviceFont::shapeWord(std::u32string_view text, std::size_t from, std::size_t to, std::vector<Glyph>& glyphs) const
{
    const auto word = text.substr(from, to - from);
    auto known = _words.find(word);
    if (known == _words.end()) {
        if (_words.size() == MOST_WORDS)
            _words.clear();
        std::vector<Glyph> shaped;
        shapeAnew(word, 0, word.size(), false, shaped);
        known = _words.emplace(word, std::move(shaped)).first;
    }
    for (Glyph glyph : known->second) {
        // The kept positions count from the start of the word.
        glyph.character += std::uint32_t(from);
        glyphs.push_back(glyph);
    }
}

void DeviceFont::shapeAnew(
    std::u32string_view text, std::size_t from, std::size_t to, bool rightToLeft, std::vector<Glyph>& glyphs) const
{
    // One buffer serves all fonts, so shaping must not run on two threads at once.
    static const std::unique_ptr<hb_buffer_t, void (*)(hb_buffer_t*)> buffer(hb_buffer_create(), hb_buffer_destroy);
    hb_buffer_clear_contents(buffer.get());
    const auto* characters = reinterpret_cast<const std::uint32_t*>(text.data());
    // HarfBuzz gets the whole text, so that letters at the edges of the part see their neighbours,
    // and its clusters are positions in `text`.
    hb_buffer_add_utf32(buffer.get(), characters, int(text.size()), unsigned(from), int(to - from));
    hb_buffer_guess_segment_properties(buffer.get());
    // This comes after the guess, so that the caller's direction wins.
    hb_buffer_set_direction(buffer.get(), rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_shape(_shaper.get(), buffer.get(), nullptr, 0);

    unsigned count = 0;
    const auto* shapes = hb_buffer_get_glyph_infos(buffer.get(), &count);
    const auto* places = hb_buffer_get_glyph_positions(buffer.get(), &count);
    for (unsigned i = 0; i < count; ++i) {
        // HarfBuzz gives glyphs from left to right, but they are wanted in reading order: of 3
        // from right to left, the one at 2 comes first.
        const unsigned at = rightToLeft ? count - 1 - i : i;
        glyphs.push_back({ shapes[at].codepoint, shapes[at].cluster, float(places[at].x_advance) * _unit,
            float(places[at].x_offset) * _unit, -float(places[at].y_offset) * _unit });
    }
}

Font::Image DeviceFont::image(std::uint32_t glyph, double pixels, double shift) const
{
    // This counts quarters of a pixel: 12.3 pixels become 49, which is 12.25. The largest value is
    // 640, which stays below the glyph's bits in the key.
    const auto size = std::uint64_t(std::clamp(pixels, 1.0, MOST_PIXELS) * STEPS + 0.5);
    const auto part = std::uint64_t(shift * shifts());
    GlyphAtlas& atlas = GlyphAtlas::shared();
    const std::uint64_t key = _number << 32 | std::uint64_t(glyph) << 16 | size << 4 | part;
    if (const Image* found = atlas.find(key))
        return *found;

    // At 72 dots per inch a point is a pixel, and FreeType counts in 64ths: 49 steps give 784.
    FT_Set_Char_Size(_face.get(), 0, FT_F26Dot6(double(size) * 64 / STEPS), 72, 72);
    const FT_GlyphSlot slot = _face->glyph;
    // Bitmaps inside the font are skipped, since emboldening, slanting and layers need an outline.
    // A glyph without one is entered in the atlas with no letter.
    if (FT_Load_Glyph(_face.get(), glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)
        || slot->format != FT_GLYPH_FORMAT_OUTLINE)
        return atlas.add(key, nullptr, {}, 1);
    if (_lacking.bold)
        FT_Outline_Embolden(&slot->outline, FT_Pos(double(size) * 64 / STEPS * BOLDER));
    if (_lacking.italic)
        FT_Outline_Transform(&slot->outline, &SLANT);
    const double drawn = double(size) / STEPS;
    const auto [letter, corner] = drawLetter(slot, _layers, drawn, shift);
    return atlas.add(key, letter, corner, drawn);
}

}
