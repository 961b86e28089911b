#pragma once

#include "game/CCache.h"
#include "game/tournament/Tournament.h"

namespace game {

// The tournament that the manager's club takes part in, and the ways into one.
class CTournament : public CCache<Ref<Tournament>> {
public:
    explicit CTournament(CMain& root);

    const Ref<Tournament> tournament; // the manager's own, also when he is in none

    Promise<Ref<Tournament>> getMyTournament();
    // Null when there is none.
    Promise<Ref<Tournament>> loadTournament(Ref<Team> team = nullptr);
    // The public one without a code.
    Promise<Ref<Tournament>> joinTournament(std::string code = {});
    // Others can join for so many milliseconds.
    Promise<Ref<Tournament>> createTournament(int maxTeams, double preparationDuration);
    Promise<> leaveTournament();

    // Adds the places whose clubs aren't known yet, up to the final.
    static void fillTournament(Tournament& filled);

protected:
    Ref<Tournament> handleTournament(Value json, Ref<Tournament> merged = nullptr);

private:
    Ref<Tournament> enter(const Value& json);
};

}
