#pragma once

#include "framework/Forward.h"

#include <string>

namespace framework {

// Adapts every theme of some languages, or of "default" for all that have none of their own; "air" is for all themes
// on a device.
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

    // Those of this program; the first one that matches counts.
    static std::vector<Ref<MiniGameThemeModifier>>& registered();
    // Null when there is none.
    static Ref<MiniGameThemeModifier> find(std::string_view search);
};

}
