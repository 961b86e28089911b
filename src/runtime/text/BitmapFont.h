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

// Letters cut from a picture, described by AngelCode's XML format. Where the description also tells how they are drawn,
// the picture serves only for texts of its own size, and any other one is as sharp.
class BitmapFont : public Font {
public:
    // Throws a DataError when the description is broken or does not fit the picture.
    BitmapFont(std::string_view description, Ref<Texture> texture, Smoothing smoothing = Smoothing::Bilinear);

    // Blanks need no letter.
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
        Rectangle part;
        Rectangle area;
        double advance;
        std::uint32_t outline;
    };

    void readDrawing(pugi::xml_node drawing);
    // 0 when there is none.
    std::uint32_t find(char32_t character) const;
    double kerning(char32_t former, char32_t character) const;

    Ref<Texture> _texture;
    Smoothing _smoothing;
    Ref<DeviceFont> _outlines; // null when it is not told
    double _outlineSize = 0; // over that of the text
    double _size = 0;
    double _ascent = 0;
    double _lineHeight = 0;
    std::vector<Letter> _letters { 1 };
    std::array<std::uint32_t, 256> _first {}; // the most frequent ones, by character
    std::unordered_map<char32_t, std::uint32_t> _others;
    std::unordered_map<std::uint64_t, double> _kernings;
};

}
