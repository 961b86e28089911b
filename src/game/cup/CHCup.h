#pragma once

#include "game/CCache.h"
#include "game/cup/HCup.h"

namespace game {

// Loads the cups of clubs.
class CHCup : public CCache<Ref<HCup>> {
public:
    explicit CHCup(CMain& root);

    const Ref<HCup> hcup; // the cup of the manager's club; empty if it isn't in any

    Promise<Ref<HCup>> getMyHCup();
    // Returns null if the club isn't in a cup.
    Promise<Ref<HCup>> loadHCup(Ref<Team> team = nullptr);
    Ref<HCup> handleHCup(const Value& json, Ref<HCup> merged = nullptr);
};

}
