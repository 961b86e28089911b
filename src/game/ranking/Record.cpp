/*
 * Maps a record to its JSON fields and decides whether it counts as a success.
 */
#include "game/ranking/Record.h"

#include "core/Fields.h"
#include "game/C.h"

#include <ctime>

namespace game {

// Before 16 March 2016 the number of promoted clubs was fixed. Since then the rules set it.
constexpr int FORMERLY_PROMOTED = 7;

static double promotionReform()
{
    // Months count from 0, so 2 is March. mktime() works in local time and returns seconds, which
    // are scaled to the unit of recordTime.
    std::tm date { .tm_mday = 16, .tm_mon = 2, .tm_year = 2016 - 1900, .tm_isdst = -1 };
    return double(std::mktime(&date)) * C::SECOND;
}

const Fields& Record::fields() const
{
    // `multiplier` is not among the fields, as CRecords counts it itself.
    static const Fields fields {
        { "type", &Record::type },
        { "level", &Record::level },
        { "position", &Record::position },
        { "recordTime", &Record::recordTime },
    };
    return fields;
}

bool Record::won() const
{
    if (type == TYPE_TOURNAMENT)
        return multiplier > 0;
    // A record without a date has NaN here, which compares as false, so the present rules apply to
    // it.
    return type == TYPE_LEAGUE
        && position <= (recordTime < promotionReform() ? FORMERLY_PROMOTED : int(C::LEAGUE_PROMOTED()));
}

}
