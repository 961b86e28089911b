#pragma once

#include "game/CCache.h"
#include "game/league/League.h"

namespace game {

// The leagues of the clubs. The manager's own is one object for good, whatever reply brings it.
class CLeague : public CCache<Ref<League>> {
public:
    explicit CLeague(CMain& root);

    const Ref<League> league; // the manager's own

    Promise<Ref<League>> getMyLeague();
    // The own one without a team.
    Promise<Ref<League>> loadLeague(Ref<Team> team = nullptr);
    Promise<std::vector<Ref<Match>>> loadLeagueMatches(Ref<Team> team = nullptr);

    // Merges data, orders the table and tells each club its place.
    // A group of a cup is read as one, too, but is not the league in which its clubs have their place.
    Ref<League> handleLeague(const Value& json, Ref<League> merged = nullptr, bool ranksClubs = true);

protected:
    static void sortTeams(League& sorted);
};

}
