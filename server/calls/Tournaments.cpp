/*
 * Answers the calls about tournaments: showing a bracket, joining, creating one for gems, and
 * leaving. Each handler puts a Knockout of its own on the office and lets it do the work.
 */
#include "server/competition/Knockout.h"
#include "server/office/Office.h"

#include <algorithm>

namespace server {

constexpr int SIZES[] { 4, 8, 16, 32 };

static Value load(Office& office, const Value& teamId)
{
    Knockout knockout(office);
    const auto bracket = knockout.of(teamId.isUndefined() ? office.club->teamId : whole(teamId));
    if (!bracket)
        throw Refusal("tournament.noTournament");
    return knockout.describe(*bracket);
}

static Value join(Office& office, const Value& code)
{
    Knockout knockout(office);
    const auto bracket = code.isUndefined() ? knockout.joinPublic() : knockout.join(std::string(code.text()));
    return knockout.describe(*bracket);
}

// The preparation comes from startTime, which is a span of up to 72 hours and not a moment.
static Value create(Office& office, int size, double preparation)
{
    // The call admits any maxTeams from 0 to 100, so sizes such as 12 are refused here, before
    // gems are charged.
    if (!std::ranges::count(SIZES, size) || preparation <= 0)
        throw Refusal("tournament.badSize");
    office.payGems(int(office.rules.data("premiumCreateTournament")));
    Knockout knockout(office);
    return knockout.describe(*knockout.create(size, preparation));
}

static void leave(Office& office) { Knockout(office).leave(); }

std::vector<Call> tournamentCalls()
{
    return {
        Office::call("GET", "/tournaments", load, club("teamId")),
        Office::call("POST", "/tournaments", join, text("code")),
        Office::call(
            "PUT", "/tournaments", create, number("maxTeams", 0, 100), number("startTime", 0, 72 * Time::HOUR)),
        Office::call("POST", "/tournaments/leave", leave),
    };
}

}
