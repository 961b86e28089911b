#pragma once

#include "game/CCache.h"
#include "game/cup/HCup.h"

namespace game {

// The world cup of a club that leads a national team. The team has its own squad and game plans.
class CWorldCup : public CCache<Ref<HCup>> {
public:
    // `plans` are the game plans of the national team.
    CWorldCup(CMain& root, Ref<CStrategy> plans);

    const Ref<CWorldCupAuctions> cauctions; // auctions in which clubs bid for national teams
    const Ref<CTeam> cteam; // actions with the players of the national team
    const Ref<CStrategy> cstrategy;
    // The national team and its cup. Null until they are loaded, and if the club leads no national team.
    Ref<Team> team;
    Ref<HCup> worldcup;

    // Returns null if the club leads no national team.
    Promise<Ref<HCup>> getWorldCup();
    Promise<Ref<HCup>> loadWorldCup();
    Promise<> leaveWorldCup(); // gives up the national team

protected:
    void onDispose() override;

private:
    void clear();
};

}
