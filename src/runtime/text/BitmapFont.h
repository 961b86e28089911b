#pragma once

#include "runtime/gpu/Texture.h"
#include "runtime/text/DeviceFont.h"

#include <array>
#include <string>
#include <unordered_map>

namespace pugi {
class xml_node;
}

namespace runtime {

// Letters cut from a picture, described by AngelCode's XML format. If the description also tells how to draw the
// letters, the picture serves only for texts of its own size, and those of other sizes are drawn, which keeps them
// sharp.
class BitmapFont : public Font {
public:
    // Throws a DataError if the description is broken or does not fit the picture.
    BitmapFont(std::string_view description, Ref<Texture> texture, Smoothing smoothing = Smoothing::Bilinear);

    // Returns whether the font has all letters of a text. Blanks need none.
    bool hasAll(std::string_view text) const;

    double size() const override { return _size; }
    double ascent() const override { return _ascent; }
    double lineHeight() const override { return _lineHeight; }
    bool has(char32_t character) const override { return find(character); }
    void shape(std::u32string_view text, std::size_t from, std::size_t to, bool rightToLeft,
        std::vector<Glyph>& glyphs) const override;
    Image image(std::uint32_t glyph, double pixels, double shift) const override;
    int shifts() const override { return _outlines ? _outlines->shifts() : 1; }

private:
    struct Letter {
        Rectangle part; // in the bitmap, whose sides count 1
        Rectangle area; // relative to the pen, in pixels
        double advance; // relative to the size of the text
        std::uint32_t outline; // the glyph in _outlines; 0 if there is none
    };

    void readDrawing(pugi::xml_node drawing);
    // Returns 0 if there is no such letter.
    std::uint32_t find(char32_t character) const;
    // Returns the change of the distance between two letters, relative to the size of the text.
    double kerning(char32_t former, char32_t character) const;

    Ref<Texture> _texture;
    Smoothing _smoothing;
    Ref<DeviceFont> _outlines; // null if the description does not tell how to draw letters
    double _outlineSize = 0; // relative to the size of the text
    double _size = 0; // of the letters in the picture, in pixels
    double _ascent = 0; // relative to _size, as is _lineHeight
    double _lineHeight = 0;
    std::vector<Letter> _letters { 1 };
    std::array<std::uint32_t, 256> _first {}; // letters of the first characters
    std::unordered_map<char32_t, std::uint32_t> _others;
    std::unordered_map<std::uint64_t, double> _kernings;
};

}
