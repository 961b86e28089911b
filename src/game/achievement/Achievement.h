#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Signal.h"

namespace game {

// A goal of the manager, in steps that each bring a reward.
class Achievement : public Model {
public:
    static constexpr unsigned STEPS = 3;

    std::string type;
    unsigned value = 0; // so far
    unsigned max = 0; // of the step
    unsigned step = 0; // from 1
    bool complete = false; // the manager has the step's reward
    unsigned premium = 0; // which is that much

    Signal<> signalUpdated;

    std::string title() const;
    std::string description() const;
    bool waitingReward() const { return value >= max && !complete; }
    bool finished() const { return step == STEPS && complete; }

    const Fields& fields() const override;

private:
    std::string textOf(const std::string& part) const;
};

}
