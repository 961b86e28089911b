#pragma once

#include "game/CCache.h"
#include "game/tournament/Tournament.h"

namespace game {

// Loads, joins, creates and leaves tournaments.
class CTournament : public CCache<Ref<Tournament>> {
public:
    explicit CTournament(CMain& root);

    // The tournament of the manager's club. If the club isn't in any, this may still be the former one: see
    // Team::inTournament.
    const Ref<Tournament> tournament;

    // Both return null if the club isn't in a tournament. getMyTournament() may return a `tournament` that is out of
    // date, and then updates it in the background. Just after leaveTournament(), it may return the emptied one.
    Promise<Ref<Tournament>> getMyTournament();
    Promise<Ref<Tournament>> loadTournament(Ref<Team> team = nullptr);
    // Joins a tournament by its code, or a public one without a code.
    Promise<Ref<Tournament>> joinTournament(std::string code = {});
    // Creates a private tournament. Others can join it for `preparationDuration` milliseconds.
    Promise<Ref<Tournament>> createTournament(int maxTeams, double preparationDuration);
    Promise<> leaveTournament();

    // Adds a null for each match up to the final whose clubs aren't known yet, and removes empty rounds from the start.
    static void fillTournament(Tournament& filled);

protected:
    // Reads a tournament into `merged`, or into a new object if that is null.
    Ref<Tournament> handleTournament(Value json, Ref<Tournament> merged = nullptr);

private:
    Ref<Tournament> setJoined(const Value& json);
};

}
