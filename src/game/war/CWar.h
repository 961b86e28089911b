#pragma once

#include "game/CCache.h"
#include "game/war/War.h"

namespace game {

// The war of the manager's guild, which is one object for good, and what he does in it.
class CWar : public CCache<Ref<War>> {
public:
    explicit CWar(CMain& root);

    const Ref<War> war; // also without one: its state is none then

    Promise<Ref<War>> getMyWar(bool forceReload = false);
    // Without a guild the manager's own.
    Promise<Ref<War>> loadWar(Ref<Guild> guild = nullptr);
    // The guild looks for an opponent from now on.
    Promise<Ref<War>> joinWar();
    // Another member fights in the place of that one.
    Promise<> swapTeams(Ref<WarTeam> warTeam, Ref<Team> team);
    Promise<Ref<Match>> playWarMatch(Ref<Team> team);
    // Attacks that the manager's club may still make.
    unsigned remainingMatches() const;
    // Whether one of them may be on that club.
    bool canAttack(const Ref<Team>& team) const;

private:
    Ref<War> handleWar(const Value& json, Ref<War> merged = nullptr);
};

}
