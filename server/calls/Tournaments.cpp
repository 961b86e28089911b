#include "server/Knockout.h"
#include "server/Office.h"

#include <algorithm>

namespace server {

constexpr int PUBLIC_TEAMS = 16;
constexpr double HOUR = 3600000;
constexpr double PUBLIC_PREPARATION = HOUR / 12;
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
    if (!fields.has("code"))
        return knockout.describe(*knockout.create(PUBLIC_TEAMS, PUBLIC_PREPARATION, false));
    knockout.join(std::string(fields["code"].text()));
    return load(office, {});
}

static Value create(Office& office, const Value& fields)
{
    const int size = whole(fields["maxTeams"]);
    const double preparation = upTo(72 * HOUR, fields["startTime"]);
    if (!std::ranges::count(SIZES, size) || preparation <= 0)
        throw Refusal("tournament.badSize");
    office.payGems(int(office.rules.data("premiumCreateTournament")));
    Knockout knockout(office);
    return knockout.describe(*knockout.create(size, preparation, true));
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
