#pragma once

#include "game/CCache.h"
#include "game/ranking/Record.h"

namespace game {

// Loads the results of clubs in former seasons. Only those of the manager's club are cached.
class CRecords : public CCache<std::vector<Ref<Record>>> {
public:
    using Records = std::vector<Ref<Record>>;

    explicit CRecords(CMain& root)
        : CCache(root)
    {
        _cacheMaxAge = 5 * C::CACHE_MAX_AGE();
    }

    // Returns the records of the manager's club, in the order of loadRecord().
    Promise<Records> getRecords();
    // Loads the records of a club, or of the manager's if `team` is null. The first three count the first, second and
    // third places in tournaments. Leagues follow, highest level first.
    Promise<Records> loadRecord(Ref<Team> team = nullptr);

private:
    static Records groupTournaments(const Records& records);
};

}
