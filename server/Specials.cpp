/*
 * Offers one bundle from a table during the first two days of each week and gives it to a club
 * that has paid. keepSpecial() only notes the paid name in the store, under the member's id.
 * handOverSpecial() later turns that note into heals, points, gems and perhaps a player, and sets
 * specialTime, by which describeSpecial() leaves out the offer for the rest of the week.
 */
#include "server/Specials.h"

#include "server/Office.h"
#include "server/Store.h"

#include <algorithm>
#include <cmath>

namespace server {

constexpr double DAY = 24 * 3600000.0, WEEK = 7 * DAY, OPEN = 2 * DAY;
constexpr int STADIUM_LEVEL = 6, NEW_PLAYER_AGE = 18;
constexpr auto PAID = "special";

namespace {

    struct Special {
        const char* name;
        const char* price; // in dollars, as the store has it for the gems that come with this
        const char* post; // of a young player, as good as his league allows
        int gems, heals, points;
    };
    // One after the other, each for a week.
    constexpr Special SPECIALS[] { { "passer", "9.99", "QB", 0, 20, 0 }, { "scouting", "4.99", "", 0, 10, 300 },
        { "receiver", "9.99", "WR", 0, 20, 0 }, { "gems", "19.99", "", 60, 40, 0 } };

}

void describeSpecial(const Office& office, Value& club)
{
    // Weeks are counted from zero of the clock: on day 15, week is 2 and end is day 16, so the
    // third special is on for one more day.
    const double week = std::floor(office.now / WEEK), end = week * WEEK + OPEN;
    if (office.club->stadiumLevel() < STADIUM_LEVEL || office.now >= end || office.club->specialTime >= week * WEEK)
        return;
    const auto& special = SPECIALS[std::size_t(week) % std::size(SPECIALS)];
    club.set("premiumPack",
        { { "name", special.name }, { "price", special.price }, { "playerPost", special.post },
            { "premium", special.gems }, { "heals", special.heals }, { "recruiterPoints", special.points } });
    club.set("premiumPackTime", end);
}

void keepSpecial(Store& store, std::string_view memberId, std::string_view name)
{
    if (std::ranges::count(SPECIALS, name, &Special::name))
        store.save(PAID, memberId, std::string(name));
}

void handOverSpecial(Office& office)
{
    auto& club = *office.club;
    const Value paid = office.store().load(PAID, club.memberId);
    const auto* const special = std::ranges::find(SPECIALS, paid.text(), &Special::name);
    // A name that isn't in the table gives nothing, and its record stays.
    if (special == std::end(SPECIALS))
        return;
    // Once the note is gone, the next call finds nothing to hand over again.
    office.store().remove(PAID, club.memberId);
    club.specialTime = office.now;
    club.heals += special->heals;
    club.recruiterPoints += special->points;
    office.earnGems(special->gems);
    if (!*special->post)
        return;
    auto& player = office.hire(special->post);
    player.age = NEW_PLAYER_AGE;
    for (const auto& carac : office.rules.trainableCaracs())
        player.caracs[carac] = office.rules.caracMax(club.level);
}

}
