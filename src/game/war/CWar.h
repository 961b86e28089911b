#pragma once

#include "game/CCache.h"
#include "game/war/War.h"

namespace game {

// Loads the war of the manager's guild, and sends his actions in it.
class CWar : public CCache<Ref<War>> {
public:
    explicit CWar(CMain& root);

    const Ref<War> war; // the war of the manager's guild, with STATE_NONE if there isn't any

    // Loads the war of the manager's guild the first time, or if `forceReload` is set. Otherwise returns the known war
    // at once, and loads an old one again in the background.
    Promise<Ref<War>> getMyWar(bool forceReload = false);
    // Loads the war of a guild, by default the manager's.
    Promise<Ref<War>> loadWar(Ref<Guild> guild = nullptr);
    // Lets the guild search for an opponent.
    Promise<Ref<War>> joinWar();
    // Replaces a fighting club by another member of the guild.
    Promise<> swapTeams(Ref<WarTeam> warTeam, Ref<Team> team);
    // Attacks a club. Resolves once the match is arranged, before its kick-off.
    Promise<Ref<Match>> playWarMatch(Ref<Team> team);
    // Returns how many more attacks the manager's club can make.
    unsigned remainingMatches() const;
    // Returns whether the manager's club can attack this club.
    bool canAttack(const Ref<Team>& team) const;

private:
    // Reads the data into `target`, or into a new war if that is null.
    Ref<War> handleWar(const Value& json, Ref<War> target = nullptr);
};

}
