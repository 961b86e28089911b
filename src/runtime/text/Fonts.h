#pragma once

#include "runtime/text/BitmapFont.h"
#include "runtime/text/DeviceFont.h"
#include "runtime/text/TextFormat.h"

#include <map>
#include <set>
#include <unordered_set>

namespace runtime {

// The fonts of the program, by name.
class Fonts {
public:
    static Fonts& shared();

    // Registers a bitmap font, in place of any former one of the same name.
    void add(const std::string& name, Ref<BitmapFont> font) { _bitmapFonts[name] = std::move(font); }
    void remove(const std::string& name) { _bitmapFonts.erase(name); }
    // Returns null if there is no such bitmap font.
    Ref<BitmapFont> bitmapFont(const std::string& name) const;
    // Returns the names of the program's own font and of all fonts of the system. Only the first call lists them.
    static const std::set<std::string>& deviceFonts();

    // Makes a font with the letters of the program's own bold one, each drawn in these layers.
    static Ref<DeviceFont> ownBold(std::vector<LetterLayer> layers);

    // Returns the bitmap font of the format's name or, if there is none, the program's own font.
    Ref<Font> fontFor(const TextFormat& format);
    // Returns a font for a character that the text's own font lacks: the program's own, or one of the system's. If none
    // has the character, it shows as an empty box.
    Ref<Font> fontWith(char32_t character, const TextFormat& format);

private:
    using Style = DeviceFont::Style;
    struct SystemFont {
        Style style;
        Ref<Font> font;
    };

    const Ref<Font>& own(Style style);
    Ref<Font> openSystemFont(char32_t character, Style style);

    std::map<std::string, Ref<BitmapFont>> _bitmapFonts;
    Ref<Font> _own[4]; // plain, bold, italic, both
    std::vector<SystemFont> _systemFonts; // opened so far
    std::unordered_set<char32_t> _missing; // characters that no font has
};

}
