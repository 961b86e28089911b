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
    unsigned maxLevel = 0; // level of the best league
    double endTime = NAN; // end of the season, in milliseconds since 1970
    std::vector<Ref<LeagueTeam>> teams;
    std::vector<Ref<Match>> matchs; // only for a group of a cup; CLeague::loadLeagueMatches() loads those of a league
    bool own = false; // the league of the manager's club

    Signal<> signalUpdated;

    double remainingTime() const; // until `endTime`, in milliseconds
    int remainingDays() const; // until the next season begins
    // Returns whether the best clubs rise by that many levels, from 1 to 3. In the groups of a cup, nobody rises.
    bool canRise(int levels) const;
    // Returns by how many levels the club on a place, from 1, rises at the end of the season.
    int riseOf(int place) const;

    const Fields& fields() const override;
};

}
