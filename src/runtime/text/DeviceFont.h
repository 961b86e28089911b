#pragma once

#include "runtime/TextHash.h"
#include "runtime/text/Font.h"
#include "runtime/text/LetterLayer.h"

#include <memory>
#include <string>
#include <unordered_map>

struct FT_FaceRec_;
struct hb_blob_t;
struct hb_font_t;

namespace runtime {

// Letters drawn from outlines, at any size. Lengths are relative to the size of the text.
class DeviceFont : public Font {
public:
    struct Style {
        bool bold = false;
        bool italic = false;
        bool operator==(const Style&) const = default;
    };
    using Data = std::unique_ptr<hb_blob_t, void (*)(hb_blob_t*)>;

    // A file that can't be read gives empty data, for which the constructor throws.
    static Data read(const std::string& file);
    // Does not copy the bytes, which must last as long as the font.
    static Data wrap(const unsigned char* bytes, std::size_t size);

    // `face` is the number of the font in a file that holds several. The letters are made bolder or slanted for a style
    // that the face lacks. The lowest layer comes first. Throws a DataError for data that is no font.
    DeviceFont(Data data, int face, Style lacking, std::vector<LetterLayer> layers = { {} });
    ~DeviceFont() override;

    double size() const override { return 12; } // of a text that asks for no size
    double ascent() const override { return _ascent; }
    double lineHeight() const override { return _lineHeight; }
    bool has(char32_t character) const override { return find(character); }
    // Returns the id of the character's glyph, or 0 if the font has none.
    std::uint32_t find(char32_t character) const;
    void shape(std::u32string_view text, std::size_t from, std::size_t to, bool rightToLeft,
        std::vector<Glyph>& glyphs) const override;
    Image image(std::uint32_t glyph, double pixels, double shift) const override;
    int shifts() const override { return 4; }

private:
    using Words = std::unordered_map<std::u32string, std::vector<Glyph>, TextHash, std::equal_to<>>;

    void shapeWord(std::u32string_view text, std::size_t from, std::size_t to, std::vector<Glyph>& glyphs) const;
    void shapeAnew(
        std::u32string_view text, std::size_t from, std::size_t to, bool rightToLeft, std::vector<Glyph>& glyphs) const;

    Data _data;
    std::unique_ptr<FT_FaceRec_, int (*)(FT_FaceRec_*)> _face;
    std::unique_ptr<hb_font_t, void (*)(hb_font_t*)> _shaper;
    Style _lacking;
    std::vector<LetterLayer> _layers;
    std::uint64_t _number; // tells the fonts apart in the GlyphAtlas
    double _ascent = 0;
    double _lineHeight = 0;
    float _unit = 0; // of the font's outlines, relative to the size of the text
    mutable Words _words; // shaped words, to be used again
};

}
