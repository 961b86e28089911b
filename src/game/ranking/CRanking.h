#pragma once

#include "game/CCache.h"

namespace game {

// Loads the best clubs of the overall ranking, best first.
class CRanking : public CCache<std::vector<Ref<Team>>> {
public:
    using Teams = std::vector<Ref<Team>>;

    using CCache::CCache;

    Promise<Teams> getRanking(); // from the cache if it is up to date
    Promise<Teams> loadRanking();
    // Sorts this list itself, and returns it.
    static Teams& sort(Teams& teams);
};

}
