#pragma once

#include "framework/Forward.h"

#include <string>
#include <vector>

namespace framework {

// Adapts the themes of some languages. Instead of a language code, "default" stands for all languages without a
// modifier of their own, and "air" for every language, in addition to its own modifier.
class MiniGameThemeModifier : public Object {
public:
    explicit MiniGameThemeModifier(std::vector<std::string> languages, bool rightToLeft = false)
        : langs(std::move(languages))
        , isRTL(rightToLeft)
    {
    }

    const std::vector<std::string> langs;
    const bool isRTL;

    bool matches(std::string_view search) const;
    virtual void init(MiniGameTheme& theme);

    // The modifiers of this program; the first match is used.
    static std::vector<Ref<MiniGameThemeModifier>>& registered();
    // Returns the modifier for a language code or "air". For a language without one, returns that for "default", or
    // null.
    static Ref<MiniGameThemeModifier> find(std::string_view search);
};

}
