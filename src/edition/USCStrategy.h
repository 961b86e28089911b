#pragma once

#include "edition/Forward.h"
#include "game/strategy/CStrategy.h"

#include <map>

namespace edition {

// Knows the formations, the opposing formations, and which game plans suit the next play. Types of formations and plays
// are a letter and a number, such as "A1": A for attack, D for defence, S for kicks.
class USCStrategy : public CStrategy {
public:
    using CStrategy::CStrategy;

    Strategies positions; // the formations
    // By type of formation: the posts of the players who may play in it.
    std::map<std::string, std::vector<std::string>> postsPerBaseStrategy;

    void init() override;
    Promise<Strategies> getBaseStrategies() override { return resolvedWith(positions); }
    Promise<Groups> loadStrategies() override;

    // Creates a game plan with a copy of each standard play.
    Ref<StrategyGroup> createStrategyGroup() const override;

    Ref<Strategy> createCopy(const Ref<Strategy>& strategy) const override;
    // Creates a standard play of that type for a game plan, without adding it to the plan.
    Ref<Strategy> createUSStrategy(const Ref<StrategyGroup>& group, const std::string& type) const;

    // Returns the type of play that the other side shows: the same number, with D against A, and A against D or S.
    static std::string getOpponentStrategy(std::string type);
    void setupOpponents(Strategy& strategy) const override;
    // Gives the places on a field the posts of the two formations that meet in a play.
    static void setupField(Field& field, const Strategy& play);

    // The situation before the next play. Distances are in yards.
    struct Situation {
        int winning; // 1 ahead, 0 behind, -1 level
        int quarter; // from 1
        int phase; // the down, from 1; 0 before a play without one, such as a kickoff
        double objectiveDistance; // to the first down; NaN if there is no line to reach
        double touchdownDistance;
    };
    // Returns copies of the game plans with only the plays that the attack can call, best plan first. The plays are not
    // copied.
    Groups getNextStrategies(const Situation& situation) const;
    // Returns how well a plan suits the situation. More is better.
    static double nextStrategyScore(const StrategyGroup& group, const Situation& situation);

protected:
    bool isUseless(const StrategyGroup& group) const override { return group.strategies.empty(); }
};

}
