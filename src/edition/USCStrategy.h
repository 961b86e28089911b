#pragma once

#include "edition/Forward.h"
#include "game/strategy/CStrategy.h"

#include <map>

namespace edition {

// Knows the formations, who faces whom, and which plans suit the next play. The types of plays are a letter for the
// side and a number, such as "A1" or "D1".
class USCStrategy : public CStrategy {
public:
    using CStrategy::CStrategy;

    Strategies positions; // the formations
    std::map<std::string, std::vector<std::string>> postsPerBaseStrategy; // that each formation accepts

    void init() override;
    Promise<Strategies> getBaseStrategies() override { return resolvedWith(positions); }
    Promise<Groups> loadStrategies() override;

    Ref<StrategyGroup> createStrategyGroup() const override;
    Ref<Strategy> createCopy(const Ref<Strategy>& strategy) const override;
    Ref<Strategy> createUSStrategy(const Ref<StrategyGroup>& group, const std::string& type) const;

    static std::string getOpponentStrategy(std::string type);
    static void setupOpponents(Strategy& strategy);

    // What the next play is about. Distances are in field units.
    struct Situation {
        int winning; // 1 in front, 0 behind, -1 level
        int quarter;
        int phase; // the down
        double objectiveDistance;
        double touchdownDistance;
    };
    // The plans with the plays that can be called, the best one first.
    Groups getNextStrategies(const Situation& situation) const;
    static double nextStrategyScore(const StrategyGroup& group, const Situation& situation);

protected:
    bool isUseless(const StrategyGroup& group) const override { return group.strategies.empty(); }
};

}
