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
    int offensiveBonus = 0; // bonus points, as in rugby
    int defensiveBonus = 0;
    int points = 0; // as the server counts them

    int teamId() const;
    int matches() const { return wins + draws + losses; }
    // Points by the usual count, and by that of rugby.
    int score() const { return 3 * wins + draws; }
    int scoreRugby() const { return 4 * wins + 2 * draws + offensiveBonus + defensiveBonus; }

    const Fields& fields() const override;
};

}
