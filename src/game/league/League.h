#pragma once

#include "game/league/LeagueTeam.h"
#include "game/match/Match.h"

namespace game {

class League : public Model {
public:
    int leagueId = 0;
    int day = 0; // from 0
    int duration = 0; // number of match days
    unsigned level = 0;
    unsigned maxLevel = 0;
    double endTime = NAN;
    std::vector<Ref<LeagueTeam>> teams;
    std::vector<Ref<Match>> matchs;
    bool own = false; // the league of the manager's club

    Signal<> signalUpdated;

    double remainingTime() const; // until `endTime`, in milliseconds
    int remainingDays() const; // until the next season begins
    // True when clubs can rise by one level at most.
    bool isTop() const { return level >= maxLevel; }
    // True when clubs can rise by two levels at most.
    bool isNearTop() const;

    const Fields& fields() const override;
};

}
