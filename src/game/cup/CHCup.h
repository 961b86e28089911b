#pragma once

#include "game/CCache.h"
#include "game/cup/HCup.h"

namespace game {

// The cups of the clubs. The manager's own is one object for good.
class CHCup : public CCache<Ref<HCup>> {
public:
    explicit CHCup(CMain& root);

    const Ref<HCup> hcup; // the manager's own, also when he is in none

    Promise<Ref<HCup>> getMyHCup();
    // Null when there is none.
    Promise<Ref<HCup>> loadHCup(Ref<Team> team = nullptr);
    Ref<HCup> handleHCup(const Value& json, Ref<HCup> merged = nullptr);
};

}
