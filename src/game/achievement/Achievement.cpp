/*
 * Maps an achievement's fields to their JSON names, and finds its title and description in the
 * language files.
 */
#include "game/achievement/Achievement.h"

#include "core/Fields.h"
#include "core/Lang.h"
#include "game/G.h"

namespace game {

const Fields& Achievement::fields() const
{
    static const Fields fields {
        { "type", &Achievement::type },
        { "value", &Achievement::value },
        { "max", &Achievement::max },
        { "step", &Achievement::step },
        { "complete", &Achievement::complete },
        { "premium", &Achievement::premium },
    };
    return fields;
}

// Returns the text of the present step, or else the one that all steps share.
std::string Achievement::textOf(const std::string& part) const
{
    const auto key = "achievements." + type + part;
    // For type "fans" and step 2, the title is looked up as "achievements.fans.title.2", then as
    // "achievements.fans.title". Either text can use `n`, the goal, and `step`.
    return G::lang().or_(key + "." + std::to_string(step), key, { { "n", max }, { "step", step } });
}

std::string Achievement::title() const { return textOf(".title"); }
std::string Achievement::description() const { return textOf(".description"); }

}
