#pragma once

#include "game/strategy/StrategyGroup.h"

#include <array>

namespace game {

// One setting of a game plan, as an item of a list. The value is stored in the plan.
class StrategyCarac : public Object {
public:
    StrategyCarac(Ref<StrategyGroup> plan, std::string setting);

    Ref<StrategyGroup> group;
    std::string name;

    double value() const; // the default plan's value if this plan has none
    void setValue(double value) { group->data.set(name, value); }
    // Returns the configuration's `min`, `max` and `step`, or undefined for a share from 0 to 1.
    const Value& range() const;
    // The value as a share of its range, from 0 to 1.
    double progress() const;
    void setProgress(double progress);

    bool isSub() const; // returns whether the setting is a substitution
    int subNumber() const; // number of the substitution, from 0
    // Shirt numbers of the player who goes off and of the one who comes on; empty where none is chosen.
    using Sub = std::array<std::string, 2>;
    Sub subValues() const;
    void setSubValues(const Sub& sub);
};

}
