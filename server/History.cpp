/*
 * Keeps the list of places that a club has reached, stored under its team id. A club without a
 * stored list gets one made up at each reading, which is saved only when add puts a real place
 * behind it.
 */
#include "server/History.h"

#include "server/Dice.h"
#include "server/Office.h"
#include "server/Store.h"

namespace server {

constexpr auto KIND = "history";
constexpr const char* TYPES[] { "league", "tournament" };
constexpr std::size_t KEPT = 100;

Value History::rise(int teamId) const
{
    Value list = Value::list();
    // Seeding with the club's id repeats the same places at each reading. An unplayed club at
    // level 3 gets levels 1 and 2, a played one an empty list.
    Dice dice(teamId);
    for (int level = 1; !_office.isPlayed(teamId) && level < levelOf(teamId); ++level)
        list.push({ { "type", TYPES[League] }, { "level", level },
            { "position", 1 + dice.number(std::size_t(_office.rules.data("leagueUp"))) },
            { "recordTime", _office.now } });
    return list;
}

Value History::of(int teamId) const
{
    const Value list = _office.store().load(KIND, std::to_string(teamId));
    return list.isList() ? list : rise(teamId);
}

void History::add(int teamId, Competition competition, int level, int position, double time)
{
    Value list = of(teamId);
    list.push({ { "type", TYPES[competition] }, { "level", level }, { "position", position }, { "recordTime", time } });
    if (list.size() > KEPT)
        list = std::vector<Value>(list.items().end() - KEPT, list.items().end());
    _office.store().save(KIND, std::to_string(teamId), list);
}

}
