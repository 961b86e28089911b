#pragma once

#include "game/CCache.h"

namespace game {

// Loads the best clubs of the overall ranking, best first.
class CRanking : public CCache<std::vector<Ref<Team>>> {
public:
    using Teams = std::vector<Ref<Team>>;

    using CCache::CCache;

    Promise<Teams> getRanking();
    Promise<Teams> loadRanking();
    static Teams& sort(Teams& teams);
};

}
