#include "server/office/Specials.h"

#include "server/office/Inbox.h"
#include "server/office/Office.h"
#include "server/store/Store.h"

#include <algorithm>
#include <cmath>

namespace server {

constexpr double OPEN = 2 * Time::DAY; // how long an offer can be bought, from the start of the week
// For this long after a manager first saw the offer, the game opens it by itself.
constexpr double FIRST_SIGHT = Time::HOUR;
constexpr int STADIUM_LEVEL = 6, NEW_PLAYER_AGE = 18;
constexpr auto PAID = "special", PAID_TIME = "specialPaidTime";

namespace {

    struct Special {
        const char* name;
        const char* price; // in dollars, as in the store's list
        const char* post = ""; // post of a young player with the best skills that his league allows
        int premium = 0;
        int heals = 0;
        int recruiterPoints = 0;
        int rewards = 0; // money, as a multiple of the reward for the last place of the league
        int leagueLevel = 0; // levels to rise at the end of the season
        int attributes = 0; // training points for each player
    };
    // The offers take turns, one a week.
    constexpr Special SPECIALS[] {
        { .name = "passer", .price = "9.99", .post = "QB", .heals = 20 },
        { .name = "scouting", .price = "4.99", .heals = 10, .recruiterPoints = 300 },
        { .name = "savings", .price = "9.99", .rewards = 10 },
        { .name = "receiver", .price = "9.99", .post = "WR", .heals = 20 },
        { .name = "promotion", .price = "19.99", .leagueLevel = 1, .attributes = 15 },
        { .name = "gems", .price = "19.99", .premium = 60, .heals = 40 },
    };

    double moneyOf(const Special& special, const Office& office)
    {
        const Value& rewards = office.rules["leagueRewards"];
        return special.rewards * rewards[std::clamp(office.club->level, 1, int(rewards.size())) - 1].number(0);
    }

    // Gives the player of an offer the best skills that the league allows, and a contract for them.
    void perfect(Player& player, const Office& office)
    {
        for (const auto& carac : office.rules.trainableCaracs())
            player.caracs[carac] = office.rules.caracMax(office.club->level);
        player.maxSalary = 0;
        player.renewContract(office.rules);
    }

    int salaryOf(const Special& special, const Office& office)
    {
        const auto player = make<Player>();
        perfect(*player, office);
        return *special.post ? player->salary : 0;
    }

}

void describeSpecial(const Office& office, Value& json)
{
    auto& club = *office.club;
    const double week = std::floor(office.now / Time::WEEK), start = week * Time::WEEK, end = start + OPEN;
    if (club.stadiumLevel() < STADIUM_LEVEL || office.now >= end || club.specialTime >= start)
        return;
    if (club.specialSeenTime < start)
        club.specialSeenTime = office.now;
    const auto& special = SPECIALS[std::size_t(week) % std::size(SPECIALS)];
    // Even the first club of a league must rise by all levels that it pays for.
    const int best = int(office.rules["leagueRewards"].size());
    if (special.leagueLevel && office.rules.nextLevel(club.level, 1) + special.leagueLevel > best)
        return;
    json.set("premiumPack",
        { { "name", special.name }, { "price", special.price }, { "playerPost", special.post },
            { "playerSalary", salaryOf(special, office) }, { "premium", special.premium }, { "heals", special.heals },
            { "recruiterPoints", special.recruiterPoints }, { "money", moneyOf(special, office) },
            { "leagueLevel", special.leagueLevel }, { "attributes", special.attributes },
            { "popup", office.now < club.specialSeenTime + FIRST_SIGHT } });
    json.set("premiumPackTime", end);
}

// The paid offers of a member are saved as their names, separated by commas, with the time of the last payment.
void saveSpecial(Store& store, std::string_view memberId, std::string_view name, double now)
{
    if (!std::ranges::count(SPECIALS, name, &Special::name))
        return;
    const std::string waiting(store.load(PAID, memberId).text());
    store.save(PAID, memberId, waiting + (waiting.empty() ? "" : ",") + std::string(name));
    store.save(PAID_TIME, memberId, now);
}

double paidTime(const Office& office)
{
    const auto& memberId = office.club->memberId;
    if (office.store().load(PAID, memberId).isUndefined())
        return INFINITY;
    // Older servers didn't store the time. 0 delivers the offers before the end of any season during the absence.
    return office.store().load(PAID_TIME, memberId).number(0);
}

static void deliver(Office& office, const Special& special)
{
    auto& club = *office.club;
    club.specialTime = office.now;
    club.heals += special.heals;
    club.recruiterPoints += special.recruiterPoints;
    club.money += moneyOf(special, office);
    club.specialLevels += special.leagueLevel;
    office.earnGems(special.premium);
    for (const auto& player : club.players)
        player->training += special.attributes;
    if (!*special.post)
        return;
    auto& player = office.hire(special.post, NEW_PLAYER_AGE);
    perfect(player, office);
    player.unpaid = player.worth(office.rules);
    office.inbox().send("player.joined", pick(player, { "name", "playerId" }), office.now);
}

void deliverSpecials(Office& office)
{
    if (paidTime(office) > office.now)
        return;
    const Value paid = office.store().load(PAID, office.club->memberId);
    for (const auto* kind : { PAID, PAID_TIME })
        office.store().remove(kind, office.club->memberId);
    for (const auto& name : parts(paid))
        if (const auto* const special = std::ranges::find(SPECIALS, name, &Special::name);
            special != std::end(SPECIALS))
            deliver(office, *special);
}

}
