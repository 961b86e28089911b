#pragma once

#include "game/CCache.h"
#include "game/cup/HCup.h"

namespace game {

// Loads the cups of clubs.
class CHCup : public CCache<Ref<HCup>> {
public:
    explicit CHCup(CMain& root);

    const Ref<HCup> hcup; // the cup of the manager's club, as it was loaded last; empty before, never null

    // Returns the cup of the manager's club without waiting if it was loaded before, even if it is old. Resolves to
    // null if the club isn't in a cup.
    Promise<Ref<HCup>> getMyHCup();
    // Always loads the cup of a club from the server; null means the manager's own. Resolves to null if the club isn't
    // in a cup.
    Promise<Ref<HCup>> loadHCup(Ref<Team> team = nullptr);
    // Reads the server's data of a cup into `merged`, or into a new object if that is null.
    Ref<HCup> handleHCup(const Value& json, Ref<HCup> merged = nullptr);
};

}
