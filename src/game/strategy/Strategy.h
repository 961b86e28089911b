#pragma once

#include "game/strategy/StrategyPlayer.h"
#include "runtime/Signal.h"

namespace game {

// One play: where each player starts and runs, and where the ball goes. The side with the ball attacks towards larger
// x.
class Strategy : public Model {
public:
    static constexpr auto TYPE_BASE = "base"; // formation from which the plays of a plan start
    static constexpr auto TYPE_OPTIONS = "options"; // item for the plan's settings in a list of plays

    int strategyId = 0; // 0 until saved; negative for a play that the server offers but has not stored yet
    std::string name;
    std::string type; // empty if the play has no type
    WeakRef<StrategyGroup> group;
    int groupId = 0;
    bool enabled = false; // whether the team may use the play
    bool offensive = false; // for the side with the ball
    bool editable = false;
    std::vector<Ref<StrategyPlayer>> me; // the manager's players, by place
    std::vector<Ref<StrategyPlayer>> opponent; // the opponents, by place; only their starting places are used

    Signal<> signalUpdated; // fromJSON() and fromField() do not send it

    std::string title() const; // the name, after that of the plan
    std::string typeName() const { return typeName(type); }
    static std::string typeName(const std::string& type); // in the manager's language
    bool isBase() const { return type == TYPE_BASE; }
    bool isOptions() const { return type == TYPE_OPTIONS; }

    void fromField(const Field& field); // takes over the ways of the players as they are drawn
    // Returns the fields that the server stores.
    Value toShortJSON() const;
    Value toJSON() const override { return toShortJSON(); }
    // Copies the plan and the fields of toShortJSON() into `target` or a new play. `editable` and an id of 0 are not
    // among them.
    Ref<Strategy> clone(Ref<Strategy> target = {}) const;

    const Fields& fields() const override;
    std::string toString() const;
};

}
