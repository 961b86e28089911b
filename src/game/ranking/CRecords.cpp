/*
 * Loads the results of a club and condenses them for display. Tournament records are counted into
 * three summary records, and league records are sorted behind them. Results of the manager's own
 * club also go into the cache, from which getRecords() can serve them.
 */
#include "game/ranking/CRecords.h"

#include "core/JSONUtils.h"
#include "core/Log.h"
#include "game/CServer.h"
#include "game/team/Team.h"
#include "runtime/Sort.h"

#include <array>

namespace game {

Promise<CRecords::Records> CRecords::getRecords()
{
    log<CRecords>().info("getRecords");
    return getData([this] { return loadRecord(); }, true);
}

Promise<CRecords::Records> CRecords::loadRecord(Ref<Team> team)
{
    log<CRecords>().info("loadRecord", team ? team->toString() : "");
    // A null team and the manager's own team are treated alike: both ask the server without a team
    // id.
    const bool own = !team || team->me;
    if (own)
        resetUpdateTime();
    const Value json = co_await server().loadRecords(own ? CServer::Id() : CServer::Id(team->teamId));
    Records records;
    for (const Value& item : json["list"].items())
        records.push_back(JSONUtils::fromJSON(make<Record>(), item));
    records = groupTournaments(records);
    if (own)
        setCache(records);
    co_return records;
}

// A club has a record for each late round that it has won, three of them for a whole tournament. Only the best place in
// each tournament counts.
CRecords::Records CRecords::groupTournaments(const Records& records)
{
    // Index 0 counts position 1, index 1 counts positions 2 and 3, and index 2 counts position 4.
    // Other positions are dropped.
    std::array<int, 3> reached {};
    Records leagues;
    for (const auto& record : records)
        if (record->type != Record::TYPE_TOURNAMENT)
            leagues.push_back(record);
        else if (record->position >= 1 && record->position <= 4)
            ++reached[std::size_t(record->position == 1 ? 0 : record->position == 4 ? 2 : 1)];
    // Third places go first, since they need the count of second places before that is reduced.
    // One tournament won, one lost in the final and one ended a round earlier give 1, 2 and 3,
    // which become 1, 1 and 1. The lower bound of 0 matters because the counts are converted to
    // unsigned below.
    reached[2] = std::max(reached[2] - reached[1], 0);
    reached[1] = std::max(reached[1] - reached[0], 0);
    sortStable(leagues, [](const auto& one, const auto& other) {
        return one->level != other->level ? one->level > other->level : one->position < other->position;
    });

    Records grouped;
    // Places that were not reached get a record too, with multiplier 0, because VRecordList takes
    // the first three records for tournaments.
    for (std::size_t place = 0; place < reached.size(); ++place) {
        const auto record = make<Record>();
        record->type = Record::TYPE_TOURNAMENT;
        record->position = int(place) + 1;
        record->multiplier = unsigned(reached[place]);
        grouped.push_back(record);
    }
    grouped.insert(grouped.end(), leagues.begin(), leagues.end());
    return grouped;
}

}
