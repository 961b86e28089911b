/*
 * Searches the registered language modifiers in their order, falls back to "default" when a code
 * has none, and lets the modifier that is found mark a theme as right-to-left.
 */
#include "framework/MiniGameThemeModifier.h"

#include "core/Program.h"
#include "framework/MiniGameTheme.h"

#include <algorithm>

namespace framework {

bool MiniGameThemeModifier::matches(std::string_view search) const
{
    return std::ranges::find(langs, search) != langs.end();
}

// Only ever turns the flag on, so the "air" modifier, applied second, can't undo what the
// language's own modifier has set.
void MiniGameThemeModifier::init(MiniGameTheme& theme) { theme.isRTL = theme.isRTL || isRTL; }

std::vector<Ref<MiniGameThemeModifier>>& MiniGameThemeModifier::registered()
{
    struct Kept {
        std::vector<Ref<MiniGameThemeModifier>> modifiers;
    };
    return Program::current().shared<Kept>().modifiers;
}

Ref<MiniGameThemeModifier> MiniGameThemeModifier::find(std::string_view search)
{
    for (const auto& modifier : registered()) {
        if (modifier->matches(search))
            return modifier;
    }
    // Ends the recursion when "default" itself is missing, and keeps "air" from applying the
    // default modifier to every language.
    return search == "air" || search == "default" ? nullptr : find("default");
}

}
