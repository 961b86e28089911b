#pragma once

#include "game/CCache.h"
#include "game/league/League.h"

namespace game {

// Loads leagues. The league of the manager's club is always the same object, whichever reply brings its data.
class CLeague : public CCache<Ref<League>> {
public:
    explicit CLeague(CMain& root);

    const Ref<League> league; // the league of the manager's club

    // Returns the league at once if it was loaded before, and then updates it in the background if it is old.
    Promise<Ref<League>> getMyLeague();
    // Loads the league of the team, or of the manager's club.
    Promise<Ref<League>> loadLeague(Ref<Team> team = nullptr);
    // Loads the season's matches of all clubs in the league of the team, or of the manager's club.
    Promise<std::vector<Ref<Match>>> loadLeagueMatches(Ref<Team> team = nullptr);

    // Merges data into `merged`, or into a new league if that is null, even for data of the manager's league. Sorts the
    // table and, if `ranksClubs`, sets each club's place. Groups of a cup are read as leagues, too, but don't change
    // the places of their clubs.
    Ref<League> handleLeague(const Value& json, Ref<League> merged = nullptr, bool ranksClubs = true);

protected:
    static void sortTeams(League& sorted);
};

}
