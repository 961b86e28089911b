#pragma once

#include "game/CCache.h"
#include "game/ranking/Record.h"

namespace game {

// What clubs have achieved in former seasons. Only the manager's own is kept.
class CRecords : public CCache<std::vector<Ref<Record>>> {
public:
    using Records = std::vector<Ref<Record>>;

    explicit CRecords(CMain& root)
        : CCache(root)
    {
        _cacheMaxAge = 5 * C::CACHE_MAX_AGE();
    }

    Promise<Records> getRecords();
    // The first three tell how often the club was first, second and third in tournaments. Leagues follow, the highest
    // first.
    Promise<Records> loadRecord(Ref<Team> team = nullptr);

private:
    static Records groupTournaments(const Records& records);
};

}
