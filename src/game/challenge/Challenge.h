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
    double changeTime = NAN; // from when the opponent may be replaced, in milliseconds since 1970
    int position = 0; // on the map of challenges, from 0
    int money = 0; // money for a win
    int spectators = 0; // fans for a win

    Signal<> signalUpdated;

    int teamId() const;
    double remainingChangeDelay() const; // milliseconds until `changeTime`
    bool changeable() const { return remainingChangeDelay() < 0; }

    const Fields& fields() const override;
};

}
