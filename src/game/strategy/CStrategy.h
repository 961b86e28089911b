#pragma once

#include "game/CCache.h"
#include "game/strategy/StrategyGroup.h"

#include <map>

namespace game {

// Loads and changes the game plans of a club. Each plan and play stays the same object when it is loaded again.
class CStrategy : public CCache<std::vector<Ref<StrategyGroup>>> {
public:
    using Groups = std::vector<Ref<StrategyGroup>>;
    using Strategies = std::vector<Ref<Strategy>>;

    using CCache::CCache;

    Groups groups;
    std::optional<int> teamId; // empty for the manager's own club

    virtual void init() { } // called once the configuration is loaded

    Promise<Groups> getStrategies(); // loads the plans only if they are out of date
    // Returns the formations.
    virtual Promise<Strategies> getBaseStrategies();
    Ref<StrategyGroup> getEnabledFormation() const; // the enabled plan, or null
    virtual Promise<Groups> loadStrategies();

    Promise<Ref<Strategy>> saveStrategy(Ref<Strategy> strategy);
    // Shows the change at once, and undoes it if the call fails. Refuses formations and plays that can't be edited.
    Promise<Ref<Strategy>> enableStrategy(Ref<Strategy> strategy, bool enabled);
    // Deleting the only play of a plan also deletes the plan, and is refused if that is the only plan.
    Promise<> deleteStrategy(Ref<Strategy> strategy);

    Promise<Ref<StrategyGroup>> saveGroup(Ref<StrategyGroup> group); // saves the plan without its plays
    // Enabling a plan disables the others. Disabling one leaves none enabled.
    Promise<Value> enableStrategyGroup(Ref<StrategyGroup> group, bool enabled);
    // Refuses to delete the only plan. After the enabled one, the first of the others is enabled.
    Promise<> deleteGroup(Ref<StrategyGroup> group);
    // Saves a new plan with all its plays.
    Promise<Ref<StrategyGroup>> registerStrategyGroup(Ref<StrategyGroup> group);

    // Lets the server play a trial of the play. Returns the data of a MatchPhase.
    Promise<Value> test(Ref<Strategy> strategy);

    // These create plays and plans without saving them or adding a play to its plan. For a plan without a formation,
    // createStrategy() creates a formation.
    Ref<Strategy> createStrategy(Ref<StrategyGroup> group) const;
    // Continues a play: each player starts at the end of his first leg, and goes on in the same direction.
    Ref<Strategy> createNext(const Ref<Strategy>& strategy) const;
    virtual Ref<Strategy> createCopy(const Ref<Strategy>& strategy) const;
    virtual Ref<StrategyGroup> createStrategyGroup() const;
    // Places the opponents in a play, in sports where its type tells how they stand.
    virtual void setupOpponents(Strategy&) const { }

    // Gives the settings of a plan their standard values, without saving them.
    void resetToDefault(const Ref<StrategyGroup>& group) const;

protected:
    // Returns whether the plan is a remainder of a failed operation, and may be deleted.
    virtual bool isUseless(const StrategyGroup& group) const { return C::SPORT.needsDrawnFormation && !group.base; }
    // Plays: the formation first, then those that can't be edited, by type and name. Plans: StrategyGroup::FIRST first,
    // then those that can't be edited, by name.
    static void sort(Strategies& strategies);
    static void sort(Groups& groups);

private:
    void merge(const Value& json);
    void sendUnsaved();
    // Deletes the `lost` plays, whose plan no longer exists, and plans that a failed operation has left.
    void deleteLeftovers(const Strategies& lost);
    // Updates the id of a play that the server only offered before, with an id below 0, and has stored now.
    void renumber(int offeredId, int strategyId);
    // Takes over what the server has, except for a switch of which it doesn't know yet.
    void update(Strategy& play, const Value& json) const;
    // Reloads the plans after a successful change. Failures are ignored.
    Promise<> reload();
    Promise<Ref<StrategyGroup>> saveWithPlays(Ref<StrategyGroup> group);
    Promise<Ref<Strategy>> sendEnabled(Ref<Strategy> strategy, bool enabled, Promise<> previous);

    Groups _plansBeingSaved; // plans that registerStrategyGroup() is saving
    // When plans without plays were first loaded, by their ids. The manager's other device may just be saving them.
    std::map<int, Millis> _withoutPlays;
    // Plans whose settings may not have reached the server. They are sent once more when the plans have been loaded,
    // since the manager may be told then that everything he sees is up to date.
    Groups _unsaved;
    // How often a plan or a play was enabled or disabled, or the settings of a plan were saved.
    unsigned _changeCount = 0;
    // Resolves when all calls of enableStrategy() have ended, and the plays of new plans are saved.
    Promise<> _enableQueue = resolvedWith();
    Strategies _waiting; // the plays of those calls that still wait to be sent, once for each call
};

}
