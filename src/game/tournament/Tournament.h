#pragma once

#include "game/match/Match.h"

namespace game {

// A knockout tournament. CTournament fills its rounds.
class Tournament : public Model {
public:
    static constexpr double DRAW_TIME = 60'000; // milliseconds that the server needs to draw the matches

    std::vector<std::vector<Ref<Match>>> steps; // the rounds; null for a match whose clubs aren't known yet
    int step = -1; // index of the round that is played, -1 before the first
    int nbTeams = 0;
    int maxTeams = 0;
    Value rewards; // by the number of matches in the round; undefined for the usual ones
    std::string rewardType; // "money" or "premium"
    std::string code; // code to join a private tournament
    double startTime = NAN; // when the matches will have been drawn, in milliseconds since 1970
    bool event = false; // a special tournament, see TournamentEvent
    unsigned level = 0; // league level of the club whose tournament was loaded
    bool own = false; // the tournament of the manager's club

    Signal<> signalUpdated;

    bool started() const { return step >= 0; }
    bool finished() const; // whether the manager's club has no match left, even if it never took part

    const Fields& fields() const override;
};

}
