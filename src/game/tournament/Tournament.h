#pragma once

#include "game/match/Match.h"

namespace game {

// Clubs knock each other out. Its controller fills the rounds.
class Tournament : public Model {
public:
    std::vector<std::vector<Ref<Match>>> steps; // the rounds; null for a match whose clubs aren't known yet
    int step = -1; // the round that is played, -1 before the first
    int nbTeams = 0;
    int maxTeams = 0;
    Value rewards; // by round
    std::string rewardType;
    std::string code; // to join it
    double startTime = NAN;
    bool event = false;
    unsigned level = 0;
    bool own = false;

    Signal<> signalUpdated;

    bool started() const { return step >= 0; }
    bool finished() const; // for the manager's club

    const Fields& fields() const override;
};

}
