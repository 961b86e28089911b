#pragma once

#include "game/Forward.h"

namespace game {

// For whom a screen works: the manager's club, or the national team that he leads.
struct Side {
    // That of a team, or of the one that plays a match. For all others the club.
    static Side of(const CMain& root, const Ref<Team>& team = nullptr);
    static Side in(const CMain& root, const Match& match);
    // That for which a call to the server was made.
    static Side ofCall(const CMain& root, const Value& params);

    bool isNation() const { return !market; }
    Ref<Team> team() const;
    Promise<> loadTeam() const;

    Ref<CTeam> teams; // decides for it
    Ref<CStrategy> plans;
    Ref<CAuction> market; // null for a national team, which neither buys players nor sells them
};

}
