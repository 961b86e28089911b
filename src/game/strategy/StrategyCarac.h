#pragma once

#include "game/strategy/StrategyGroup.h"

#include <array>

namespace game {

// One setting of a game plan, as its screen edits it. The value stays in the plan.
class StrategyCarac : public Object {
public:
    StrategyCarac(Ref<StrategyGroup> plan, std::string setting);

    Ref<StrategyGroup> group;
    std::string name;

    double value() const;
    void setValue(double value) { group->data.set(name, value); }
    // Undefined for a share from 0 to 1.
    const Value& range() const;
    // As a share of its range.
    double progress() const;
    void setProgress(double progress);

    bool isSub() const;
    int subNumber() const;
    // The shirt numbers of who leaves and who comes on.
    using Sub = std::array<std::string, 2>;
    Sub subValues() const;
    void setSubValues(const Sub& sub);
};

}
