#pragma once

#include "game/CCache.h"
#include "game/cup/HCup.h"

namespace game {

// The world cup, for a club that leads a national team. That team has a squad and game plans of its own.
class CWorldCup : public CCache<Ref<HCup>> {
public:
    // With the game plans of the national team.
    CWorldCup(CMain& root, Ref<CStrategy> plans);

    const Ref<CWorldCupAuctions> cauctions; // that decide who leads which team
    const Ref<CTeam> cteam; // for all that he decides about its players
    const Ref<CStrategy> cstrategy;
    Ref<Team> team; // null when the club is in no cup
    Ref<HCup> worldcup;

    // Null when the club is in none.
    Promise<Ref<HCup>> getWorldCup();
    Promise<Ref<HCup>> loadWorldCup();
    Promise<> leaveWorldCup();

protected:
    void onDispose() override;

private:
    void clear();
};

}
