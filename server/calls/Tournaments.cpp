#include "server/Knockout.h"
#include "server/Office.h"

#include <algorithm>

namespace server {

constexpr double HOUR = 3600000;
constexpr int SIZES[] { 4, 8, 16, 32 };

static Value load(Office& office, const Value& fields)
{
    Knockout knockout(office);
    const auto bracket = knockout.of(fields.has("teamId") ? whole(fields["teamId"]) : office.club->teamId);
    if (!bracket)
        throw Refusal("tournament.noTournament");
    return knockout.describe(*bracket);
}

static Value join(Office& office, const Value& fields)
{
    Knockout knockout(office);
    const auto bracket = fields.has("code") ? knockout.join(std::string(fields["code"].text())) : knockout.joinPublic();
    return knockout.describe(*bracket);
}

static Value create(Office& office, const Value& fields)
{
    const int size = whole(fields["maxTeams"]);
    const double preparation = upTo(72 * HOUR, fields["startTime"]);
    if (!std::ranges::count(SIZES, size) || preparation <= 0)
        throw Refusal("tournament.badSize");
    office.payGems(int(office.rules.data("premiumCreateTournament")));
    Knockout knockout(office);
    return knockout.describe(*knockout.create(size, preparation));
}

static Value leave(Office& office, const Value&)
{
    Knockout(office).leave();
    return nullptr;
}

std::span<const Call> tournamentCalls()
{
    static const Call CALLS[] {
        { "GET", "/tournaments", Office::call(load) },
        { "POST", "/tournaments", Office::call(join) },
        { "PUT", "/tournaments", Office::call(create) },
        { "POST", "/tournaments/leave", Office::call(leave) },
    };
    return CALLS;
}

}
