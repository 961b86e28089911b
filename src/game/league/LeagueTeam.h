#pragma once

#include "core/Model.h"
#include "game/Forward.h"

namespace game {

// A club's place in the table of its league.
class LeagueTeam : public Model {
public:
    Ref<Team> team;
    int ranking = 0; // from 0
    int wins = 0;
    int losses = 0;
    int draws = 0;
    int goals = 0; // scored, minus those against
    // Bonus points, as sent; not used.
    int offensiveBonus = 0;
    int defensiveBonus = 0;

    int points = 0;

    int teamId() const;
    int matches() const { return wins + draws + losses; }

    const Fields& fields() const override;
};

}
