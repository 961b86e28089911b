/*
 * Maps the data of a table row to its fields, and gives the id of its club, or 0 without a club.
 */
#include "game/league/LeagueTeam.h"

#include "core/Fields.h"
#include "game/team/Team.h"

namespace game {

const Fields& LeagueTeam::fields() const
{
    // Built on the first call and shared by all rows, since pointers to members belong to no
    // single object.
    static const Fields fields {
        { "team", &LeagueTeam::team },
        { "ranking", &LeagueTeam::ranking },
        { "wins", &LeagueTeam::wins },
        { "losses", &LeagueTeam::losses },
        { "draws", &LeagueTeam::draws },
        { "goals", &LeagueTeam::goals },
        { "offensiveBonus", &LeagueTeam::offensiveBonus },
        { "defensiveBonus", &LeagueTeam::defensiveBonus },
        { "points", &LeagueTeam::points },
    };
    return fields;
}

int LeagueTeam::teamId() const { return team ? team->teamId : 0; }

}
