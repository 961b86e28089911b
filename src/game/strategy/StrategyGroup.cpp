/*
 * Keeps the plays and settings of a game plan consistent while they are edited and loaded again.
 * Each added play is linked back to the plan, and a formation becomes its `base`. The settings
 * exist twice, as edited in `data` and as last known to the server in `savedData`; their
 * difference is what is still unsaved, and fromJSON() carries it over. The items of caracs() write
 * straight into `data`.
 */
#include "game/strategy/StrategyGroup.h"

#include "core/Fields.h"
#include "core/Lang.h"
#include "core/ObjectUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/strategy/StrategyCarac.h"

#include <algorithm>

namespace game {

void StrategyGroup::addStrategy(Ref<Strategy> strategy)
{
    const bool isKnown = std::ranges::find(strategies, strategy) != strategies.end();
    // Unsaved plays share the id 0, so they are told apart only as objects, and several of them
    // can be added.
    if (!isKnown && !(strategy->strategyId && hasStrategyId(strategy->strategyId)))
        strategies.push_back(strategy);
    // Also done for a play already in the list: adding it again gives it the plan's present id.
    strategy->groupId = groupId;
    strategy->group = Ref(this);
    if (strategy->isBase())
        base = strategy;
    signalUpdated.dispatch();
}

void StrategyGroup::removeStrategy(const Ref<Strategy>& strategy)
{
    // Unsaved plays all have the id 0.
    std::erase_if(strategies, [&](const auto& play) {
        // Comparing ids also removes another object for the same saved play. Without the test for
        // 0, removing one unsaved play would remove them all.
        return play == strategy || (strategy->strategyId && play->strategyId == strategy->strategyId);
    });
}

bool StrategyGroup::hasStrategyId(int strategyId) const
{
    return std::ranges::find(strategies, strategyId, [](const auto& play) { return play->strategyId; })
        != strategies.end();
}

std::vector<Ref<StrategyCarac>> StrategyGroup::caracs()
{
    static constexpr ConfigValue NAMES { "strategyData" };
    const auto setting = [this](std::string key) { return make<StrategyCarac>(Ref(this), std::move(key)); };
    std::vector<Ref<StrategyCarac>> settings { setting("match") };
    for (const Value& key : NAMES().items())
        settings.push_back(key.isNothing() ? nullptr : setting(key.toText()));
    // Only sports without plays have settings for substitutions.
    if (C::SPORT.hasPlays)
        return settings;
    settings.push_back(nullptr);
    settings.push_back(setting("substitutionsOK"));
    for (int slot = 0; slot < C::MAX_SUBS(); ++slot)
        settings.push_back(setting("substitutions_" + std::to_string(slot)));
    return settings;
}

std::string StrategyGroup::title() const { return name == FIRST ? G::lang().t("strategy.formation.first") : name; }

// Unsaved settings stay, while others may have changed on another device of the manager.
void StrategyGroup::fromJSON(const Value& json, const ModelProvider& provider)
{
    // Must come before Model::fromJSON(), which overwrites `data`. If a was changed from 1 to 5
    // here and the server now sends a = 1 and b = 3, `savedData` gets 1 and 3, and `data` ends
    // with 5 and 3.
    const Value changes = ObjectUtils::diff(savedData, data);
    Model::fromJSON(json, provider);
    if (!json.has("data"))
        return;
    // Takes the server's settings before the patch is applied, so isChanged() still reports the
    // unsaved ones.
    savedData = data;
    ObjectUtils::applyPatch(data, changes);
}

const Fields& StrategyGroup::fields() const
{
    // `former` puts `savedData` next to `data`, so the JSON shows the settings before and after
    // the manager's changes.
    static const Fields fields {
        { "groupId", &StrategyGroup::groupId, WRITTEN },
        { "name", &StrategyGroup::name, WRITTEN },
        { "data", &StrategyGroup::data, WRITTEN },
        { "former", &StrategyGroup::savedData, WRITTEN },
        { "enabled", &StrategyGroup::enabled, WRITTEN },
        { "editable", &StrategyGroup::editable },
    };
    return fields;
}

std::string StrategyGroup::toString() const
{
    return "[StrategyGroup #" + std::to_string(groupId) + " \"" + name + "\"]";
}

}
