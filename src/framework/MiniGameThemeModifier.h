#pragma once

#include "framework/Forward.h"

#include <string>

namespace framework {

// Adapts the themes of some languages. "default" stands for all languages without a modifier, "air" for all themes.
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
    // Returns null when there is none.
    static Ref<MiniGameThemeModifier> find(std::string_view search);
};

}
