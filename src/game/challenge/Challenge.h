#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

namespace game {

// An opponent whom the manager may challenge.
class Challenge : public Model {
public:
    Ref<Team> team;
    double changeTime = NAN; // date from which the opponent may be replaced
    int position = 0; // on the map of challenges
    int money = 0; // money for a win
    int spectators = 0; // fans for a win

    Signal<> signalUpdated;

    int teamId() const;
    double remainingChangeDelay() const; // milliseconds until `changeTime`
    bool changeable() const { return remainingChangeDelay() < 0; }

    const Fields& fields() const override;
};

}
