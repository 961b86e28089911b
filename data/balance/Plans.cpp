/*
 * Builds plays and plans out of the standard ones in the rules. Plays begin as known ones and are
 * altered from there, and a plan joins the default settings with lists of such plays.
 */
#include "balance/Plans.h"

#include "server/field/Game.h"

namespace balance {

Value known(const Rules& rules, std::string_view type)
{
    return { { "strategyId", -1 }, { "type", type }, { "me", rules["usRealStrategies"][type] } };
}

static Value allKnown(const Rules& rules, char side)
{
    Value plays = Value::list();
    for (const auto& [type, ways] : rules["usRealStrategies"].entries())
        if (type.starts_with(side))
            plays.push(known(rules, type));
    return plays;
}

Value plan(const Rules& rules, const Value& settings, Value attacks, Value defences)
{
    Value data = rules["defaultStrategy"]["data"];
    for (const auto& [name, value] : settings.entries())
        data.set(name, value);
    return Value::list({ Value::record({ { "data", data }, { "attacks", attacks ? attacks : allKnown(rules, 'A') },
        { "defences", defences ? defences : allKnown(rules, 'D') } }) });
}

Value pass(const Rules& rules, int id, int receiver, double yards, std::string_view type)
{
    Value play = known(rules, type);
    play.set("strategyId", id);
    Value& ways = play.at("me");
    ways.at(receiver).set("xf", LINE + yards);
    // The ball names its receiver by the place where he starts, not by where he catches it.
    // Describing a play finds him again by that place.
    ways.at(QUARTERBACK)
        .set("ball", { { "type", "pass" }, { "xf", ways[receiver]["x0"] }, { "yf", ways[receiver]["y0"] } });
    return play;
}

}
