/*
 * Keeps a list of final places for each club in the store; a club without a stored list gets
 * places made up by dice that start from its id, rather than an empty history.
 */
#include "server/competition/History.h"

#include "server/club/Dice.h"
#include "server/club/NewClub.h"
#include "server/office/Office.h"
#include "server/store/Store.h"

namespace server {

constexpr auto KIND = "history";
constexpr const char* TYPES[] { "league", "tournament" };
// Number of places stored for a club with a manager, enough for years, and for one of the many without.
constexpr std::size_t KEPT = 1000, OTHERS_KEPT = 30;

Value History::rise(int teamId) const
{
    Value list = Value::list();
    Dice dice(teamId);
    // A club on level 4 gets places on levels 1 to 3, while a club with a manager gets none.
    for (int level = 1; !_office.isPlayed(teamId) && level < levelOf(teamId); ++level)
        list.push({ { "type", TYPES[League] }, { "level", level },
            { "position", 1 + dice.number(std::size_t(_office.rules.data("leagueUp"))) },
            { "recordTime", _office.now } });
    return list;
}

Value History::of(int teamId) const
{
    const Value list = _office.store().load(KIND, teamId);
    return list.isList() ? list : rise(teamId);
}

void History::add(int teamId, Competition competition, int level, int position, double time)
{
    // Starting from of() means that the made-up places are stored along with the first real one,
    // and stay before it.
    Value list = of(teamId);
    list.push({ { "type", TYPES[competition] }, { "level", level }, { "position", position }, { "recordTime", time } });
    const auto most = std::ptrdiff_t(_office.isPlayed(teamId) ? KEPT : OTHERS_KEPT);
    if (const auto places = list.items(); std::ssize(places) > most)
        list = std::vector<Value>(places.end() - most, places.end());
    _office.store().save(KIND, teamId, list);
}

}
