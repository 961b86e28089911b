/*
 * Gives the items of a settings list access to the plan's `data`, without keeping a value of their
 * own, so several items for one setting agree. Plain settings are numbers, which sliders can
 * handle as a share of their range. The substitutions share a single text, with commas between the
 * slots and a colon between the two players.
 */
#include "game/strategy/StrategyCarac.h"

#include "core/StringUtils.h"
#include "game/C.h"

namespace game {

static std::vector<std::string> split(std::string_view text, char separator)
{
    std::vector<std::string> parts;
    while (!text.empty()) {
        // Empty parts in the middle are kept, but a separator at the end adds none: "7:" gives
        // only "7", and an empty text gives no parts.
        const auto end = std::min(text.find(separator), text.size());
        parts.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

StrategyCarac::StrategyCarac(Ref<StrategyGroup> plan, std::string setting)
    : group(std::move(plan))
    , name(std::move(setting))
{
}

double StrategyCarac::value() const
{
    const Value& own = group->data[name];
    return own.isNumber() ? own.number() : C::DEFAULT_STRATEGY()["data"][name].number();
}

const Value& StrategyCarac::range() const
{
    static constexpr ConfigValue RANGES { "strategyDataRanges" };
    return RANGES()[name];
}

double StrategyCarac::progress() const
{
    // With a range from 10 to 30, a value of 15 gives 0.25. Without a range, the share is the
    // value itself.
    const double min = range()["min"].number(0), max = range()["max"].number(1);
    return (value() - min) / (max - min);
}

void StrategyCarac::setProgress(double progress)
{
    const double min = range()["min"].number(0), max = range()["max"].number(1), step = range()["step"].number(0);
    const double value = min + progress * (max - min);
    // Steps count from 0, not from `min`. From 0 to 100 with a step of 5, a share of 0.52 gives 52
    // and is stored as 50.
    setValue(step ? nearest(value / step) * step : value);
}

bool StrategyCarac::isSub() const { return name.starts_with("substitutions") && name != "substitutionsOK"; }
int StrategyCarac::subNumber() const { return toInt(Value(name.substr(name.find('_') + 1)).toNumber()); }

StrategyCarac::Sub StrategyCarac::subValues() const
{
    const auto subs = split(group->data["substitutions"].text(), ',');
    const auto slot = std::size_t(subNumber());
    if (slot >= subs.size())
        return {};
    auto sides = split(subs[slot], ':');
    // Needed for a slot like "7:", which split() returns as one part.
    sides.resize(2);
    return { sides[0], sides[1] };
}

void StrategyCarac::setSubValues(const Sub& sub)
{
    auto subs = split(group->data["substitutions"].text(), ',');
    const auto slot = std::size_t(subNumber());
    // Fills up with empty slots, so that the position in the text remains the slot's number. With
    // three slots and no text yet, setting slot 1 to 7 and 12 gives ":,7:12,:".
    if (slot >= subs.size())
        subs.resize(std::max(slot + 1, std::size_t(C::MAX_SUBS())), ":");
    subs[slot] = sub[0] + ":" + sub[1];
    group->data.set("substitutions", StringUtils::join(subs, ","));
}

}
