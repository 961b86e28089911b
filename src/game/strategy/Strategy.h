#pragma once

#include "game/strategy/StrategyPlayer.h"
#include "runtime/Signal.h"

namespace game {

// One play: where everybody starts and runs, and where the ball goes. The side with the ball attacks towards a larger
// x.
class Strategy : public Model {
public:
    static constexpr auto TYPE_BASE = "base"; // the formation that a plan's plays start from
    static constexpr auto TYPE_OPTIONS = "options"; // stands for the plan's settings in a list of plays

    int strategyId = 0; // 0 before it is saved; negative for one that the server offers and has not stored yet
    std::string name;
    std::string type; // empty for none
    WeakRef<StrategyGroup> group;
    int groupId = 0;
    bool enabled = false;
    bool offensive = false;
    bool editable = false;
    std::vector<Ref<StrategyPlayer>> me; // by their places
    std::vector<Ref<StrategyPlayer>> opponent; // only where they start matters

    Signal<> signalUpdated;

    std::string title() const;
    std::string typeName() const;
    bool isBase() const { return type == TYPE_BASE; }
    bool isOptions() const { return type == TYPE_OPTIONS; }

    void fromField(const Field& field);
    // What the server stores.
    Value toShortJSON() const;
    Value toJSON() const override { return toShortJSON(); }
    // Only what the server would store is copied.
    Ref<Strategy> clone(Ref<Strategy> target = {}) const;

    const Fields& fields() const override;
};

}
