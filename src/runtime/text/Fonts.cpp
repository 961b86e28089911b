/*
 * Chooses the font for a text or for a single character. fontFor() prefers a bitmap font of the
 * format's name to a built-in one. fontWith() starts from the built-in font of the style, and asks
 * fontconfig for a system font only if that one lacks the character. Opened system fonts and
 * characters found nowhere are remembered, which spares further searches.
 */
#include "runtime/text/Fonts.h"

#include "runtime/DataError.h"

#include <fontconfig/fontconfig.h>

#include <algorithm>

#if __has_feature(address_sanitizer)
// fontconfig and the graphics drivers never free a few bytes.
extern "C" const char* __lsan_default_suppressions();
// LeakSanitizer calls a function of this name and ignores leaks that match its lines.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\nleak:libgallium"; }
#endif

namespace runtime {

static constexpr unsigned char REGULAR[] {
#embed "Asap-Regular.ttf"
};
static constexpr unsigned char BOLD[] {
#embed "Asap-Bold.ttf"
};

Fonts& Fonts::shared()
{
    static Fonts fonts;
    return fonts;
}

Ref<BitmapFont> Fonts::bitmapFont(const std::string& name) const
{
    const auto found = _bitmapFonts.find(name);
    return found == _bitmapFonts.end() ? nullptr : found->second;
}

// "Arial Black" is bold by its name.
static DeviceFont::Style styleOf(const TextFormat& format)
{
    // The blank before each word keeps out names that merely end in the same letters.
    return { format.bold || format.font.ends_with(" Black") || format.font.ends_with(" Bold"), format.italic };
}

Ref<DeviceFont> Fonts::ownBold(std::vector<LetterLayer> layers)
{
    // The layers belong to the font, so each call makes a new one instead of using _own.
    return make<DeviceFont>(DeviceFont::wrap(BOLD, sizeof BOLD), 0, Style {}, std::move(layers));
}

Ref<Font> Fonts::fontFor(const TextFormat& format)
{
    if (const auto font = bitmapFont(format.font))
        return font;
    return own(styleOf(format));
}

const Ref<Font>& Fonts::own(Style style)
{
    // Regular is 0, bold 1, italic 2, and both together 3.
    Ref<Font>& font = _own[(style.bold ? 1 : 0) + (style.italic ? 2 : 0)];
    if (!font) {
        auto data = style.bold ? DeviceFont::wrap(BOLD, sizeof BOLD) : DeviceFont::wrap(REGULAR, sizeof REGULAR);
        // Bold letters have a file of their own and need no emboldening. Italic ones have none, so
        // they are slanted.
        font = make<DeviceFont>(std::move(data), 0, Style { false, style.italic });
    }
    return font;
}

Ref<Font> Fonts::fontWith(char32_t character, const TextFormat& format)
{
    const Style style = styleOf(format);
    if (own(style)->has(character) || _missing.contains(character))
        return own(style);
    // The style must match exactly, since emboldening and slant are fixed when a font is opened.
    for (const SystemFont& opened : _systemFonts) {
        if (opened.style == style && opened.font->has(character))
            return opened.font;
    }
    if (const auto font = openSystemFont(character, style))
        return font;
    // The style changes only the order in which fonts are tried, not which are found, so a miss
    // counts for all styles.
    _missing.insert(character);
    return own(style);
}

namespace {

    struct Found {
        std::string file;
        int face;
        int weight;
        std::string name;

        // Returns a lower number for a better font: plain letters come first, as the program's own are.
        int rank(bool bold) const
        {
            // If regular letters are wanted, "Noto Sans" gets 9 in regular weight, the length of
            // its name, and 129 in bold, as fontconfig's weights are 80 and 200. "Noto Sans Mono"
            // gets 2014.
            const auto named = [this](const char* part) { return name.find(part) != std::string::npos; };
            const int weightOff = std::abs(weight - (bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR));
            return weightOff + (named("Sans") ? 0 : 1000) + (named("Noto Sans") ? 0 : 500) + (named("Mono") ? 2000 : 0)
                + (named("Condensed") ? 2000 : 0) + int(name.size());
        }
    };

    // Returns the fonts of the system that have all these characters.
    std::vector<Found> systemFontsWith(std::u32string_view characters)
    {
        const std::unique_ptr<FcCharSet, decltype(&FcCharSetDestroy)> needed(FcCharSetCreate(), FcCharSetDestroy);
        for (const char32_t character : characters)
            FcCharSetAddChar(needed.get(), character);
        const std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)> wanted(FcPatternCreate(), FcPatternDestroy);
        FcPatternAddCharSet(wanted.get(), FC_CHARSET, needed.get());
        // DeviceFont throws for fonts without outlines.
        FcPatternAddBool(wanted.get(), FC_OUTLINE, FcTrue);
        FcPatternAddBool(wanted.get(), FC_VARIABLE, FcFalse);
        // Only upright faces are wanted, because DeviceFont slants them itself and would slant an
        // italic one twice.
        FcPatternAddInteger(wanted.get(), FC_SLANT, FC_SLANT_ROMAN);
        const std::unique_ptr<FcObjectSet, decltype(&FcObjectSetDestroy)> told(
            FcObjectSetBuild(FC_FILE, FC_INDEX, FC_WEIGHT, FC_FAMILY, nullptr), FcObjectSetDestroy);
        const std::unique_ptr<FcFontSet, decltype(&FcFontSetDestroy)> set(
            FcFontList(nullptr, wanted.get(), told.get()), FcFontSetDestroy);

        std::vector<Found> all;
        for (int i = 0; set && i < set->nfont; ++i) {
            FcChar8 *file = nullptr, *name = nullptr;
            int face = 0, weight = FC_WEIGHT_REGULAR;
            FcPatternGetString(set->fonts[i], FC_FILE, 0, &file);
            FcPatternGetString(set->fonts[i], FC_FAMILY, 0, &name);
            FcPatternGetInteger(set->fonts[i], FC_INDEX, 0, &face);
            FcPatternGetInteger(set->fonts[i], FC_WEIGHT, 0, &weight);
            // The strings belong to the set, so they are copied before it is freed.
            if (file && name)
                all.push_back({ reinterpret_cast<char*>(file), face, weight, reinterpret_cast<char*>(name) });
        }
        return all;
    }

}

const std::set<std::string>& Fonts::deviceFonts()
{
    static const auto names = [] {
        std::set<std::string> all { "Asap" };
        // Without characters, fonts of any script match. A family may come once for each of its
        // faces, but its name is kept once.
        for (const Found& font : systemFontsWith({}))
            all.insert(font.name);
        return all;
    }();
    return names;
}

Ref<Font> Fonts::openSystemFont(char32_t character, Style style)
{
    auto found = systemFontsWith({ &character, 1 });
    // The file decides between equal ranks, so that the choice doesn't depend on the order of
    // fontconfig's list.
    std::ranges::sort(found, {}, [&](const Found& font) { return std::pair(font.rank(style.bold), font.file); });
    for (const Found& font : found) {
        try {
            // A face from demibold on is bold enough, while one of regular weight is emboldened.
            const bool bolder = style.bold && font.weight < FC_WEIGHT_DEMIBOLD;
            const Ref<Font> opened
                = make<DeviceFont>(DeviceFont::read(font.file), font.face, Style { bolder, style.italic });
            if (!opened->has(character))
                continue;
            // From here, fontWith() takes the font for later characters without a search.
            _systemFonts.push_back({ style, opened });
            return opened;
        } catch (const DataError&) {
            // The system's file is damaged, so the next one is tried.
        }
    }
    return nullptr;
}

}
