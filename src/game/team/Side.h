#pragma once

#include "game/Forward.h"

namespace game {

// The team that a screen works for: the manager's club, or the national team that he leads.
struct Side {
    // Returns the national side for a national team, and the club's side for any other team or null.
    static Side of(const CMain& root, const Ref<Team>& team = nullptr);
    static Side ofMatch(const CMain& root, const Match& match);
    // Returns the side that a call to the server was about, from its parameters.
    static Side ofCall(const CMain& root, const Value& params);

    bool isNation() const { return !market; }
    Ref<Team> team() const;
    Promise<> loadTeam() const; // from the server, even if the team is known already

    Ref<CTeam> teams; // sends the decisions about the team
    Ref<CStrategy> plans; // game plans of the team
    Ref<CAuction> market; // null for a national team, which neither buys players nor sells them
};

}
