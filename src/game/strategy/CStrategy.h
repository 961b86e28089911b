#pragma once

#include "game/CCache.h"
#include "game/strategy/StrategyGroup.h"

namespace game {

// The game plans of a club. Plans and plays stay the same objects whatever is loaded.
class CStrategy : public CCache<std::vector<Ref<StrategyGroup>>> {
public:
    using Groups = std::vector<Ref<StrategyGroup>>;
    using Strategies = std::vector<Ref<Strategy>>;

    using CCache::CCache;

    Groups groups;
    std::optional<int> teamId; // none for the manager's own club

    virtual void init() { }

    Promise<Groups> getStrategies();
    virtual Promise<Strategies> getBaseStrategies();
    Ref<StrategyGroup> getEnabledFormation() const;
    virtual Promise<Groups> loadStrategies();

    Promise<Ref<Strategy>> saveStrategy(Ref<Strategy> strategy);
    // Shows at once, and is taken back when the server refuses.
    Promise<Ref<Strategy>> enableStrategy(Ref<Strategy> strategy, bool enabled);
    // The last play takes its plan with it.
    Promise<> deleteStrategy(Ref<Strategy> strategy);

    Promise<Ref<StrategyGroup>> saveGroup(Ref<StrategyGroup> group);
    // At most one is enabled.
    Promise<Value> enableStrategyGroup(Ref<StrategyGroup> group, bool enabled);
    Promise<> deleteGroup(Ref<StrategyGroup> group);
    // Saves a new plan with all its plays.
    Promise<Ref<StrategyGroup>> registerStrategyGroup(Ref<StrategyGroup> group);

    // How the play might go, as one phase of a match.
    Promise<Value> test(Ref<Strategy> strategy);

    // These are not saved yet.
    Ref<Strategy> createStrategy(Ref<StrategyGroup> group) const;
    Ref<Strategy> createNext(const Ref<Strategy>& strategy) const;
    virtual Ref<Strategy> createCopy(const Ref<Strategy>& strategy) const;
    virtual Ref<StrategyGroup> createStrategyGroup() const;
    void resetToDefault(const Ref<StrategyGroup>& group) const;

protected:
    // Left over from something that failed.
    virtual bool isUseless(const StrategyGroup& group) const { return C::SPORT.needsDrawnFormation && !group.base; }
    static void sort(Strategies& strategies);
    static void sort(Groups& groups);

private:
    void merge(const Value& json);
    void cleanUp(const Strategies& lost);
    // What the server only offered bears the id under which it is stored now.
    void renumber(int offeredId, int strategyId);
    // After something that is done in any case.
    Promise<> reload();
    Promise<Ref<StrategyGroup>> saveWithPlays(Ref<StrategyGroup> group);
    Promise<Ref<Strategy>> sendEnabled(Ref<Strategy> strategy, bool enabled, Promise<Ref<Strategy>> previous);

    Ref<StrategyGroup> _registered; // under way
    unsigned _switches = 0; // of plans and plays, so far
    Promise<Ref<Strategy>> _enableQueue = resolvedWith(Ref<Strategy>());
};

}
