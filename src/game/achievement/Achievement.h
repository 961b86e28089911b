#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Signal.h"

namespace game {

// A goal for the manager, with a reward for each of its steps.
class Achievement : public Model {
public:
    static constexpr unsigned STEPS = 3;

    std::string type;
    unsigned value = 0; // progress so far
    unsigned max = 0; // value at which the step is reached
    unsigned step = 0; // present step, from 1
    bool complete = false; // the reward of the final step was claimed
    unsigned premium = 0; // reward of the step, in premium currency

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
