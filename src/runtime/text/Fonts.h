#pragma once

#include "runtime/text/BitmapFont.h"
#include "runtime/text/DeviceFont.h"
#include "runtime/text/TextFormat.h"

#include <map>
#include <unordered_set>

namespace runtime {

// The fonts of the program, by name.
class Fonts {
public:
    static Fonts& shared();

    void add(const std::string& name, Ref<BitmapFont> font) { _bitmapFonts[name] = std::move(font); }
    void remove(const std::string& name) { _bitmapFonts.erase(name); }
    // Null for every other name.
    Ref<BitmapFont> bitmapFont(const std::string& name) const;
    // Those that can be drawn at any size. Other names stand for them, too.
    static const std::vector<std::string>& deviceFonts();

    // The program's own bold letters with others below them.
    static Ref<DeviceFont> ownBold(std::vector<LetterLayer> layers);

    Ref<Font> find(const TextFormat& format);
    // For what another font lacks: the program's own, or one of the system's. Without any it shows as an empty box.
    Ref<Font> findFor(char32_t character, const TextFormat& format);

private:
    using Style = DeviceFont::Style;
    struct Opened {
        Style style;
        Ref<Font> font;
    };

    const Ref<Font>& own(Style style);
    Ref<Font> open(char32_t character, Style style);

    std::map<std::string, Ref<BitmapFont>> _bitmapFonts;
    Ref<Font> _own[4];
    std::vector<Opened> _opened;
    std::unordered_set<char32_t> _missing;
};

}
