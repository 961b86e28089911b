/*
 * Answers the calls about clubs: showing one, listing those of friends, changing name, flag,
 * salaries or match bonus, and buying with gems. The handlers change office.club in place.
 * Purchases keep one order: refuse what can't be sold, call payGems, then credit the club, so an
 * exception on the way leaves the club without the goods. They answer with the new amount and the
 * gems left, while the other changes answer with describeOwn, which also hands over the salary
 * report and clears it.
 */
#include "runtime/Numbers.h"
#include "runtime/Text.h"
#include "server/club/NewClub.h"
#include "server/competition/Knockout.h"
#include "server/competition/WorldCups.h"
#include "server/guild/Guilds.h"
#include "server/host/Graph.h"
#include "server/office/Inbox.h"
#include "server/office/Office.h"
#include "server/office/Rivals.h"

#include <algorithm>
#include <cmath>

namespace server {

// Price for another name or flag of a club, in gems. The first time is free.
constexpr int RENAME_PRICE = 20;
constexpr double SALARIES_PAUSE = Time::DAY;

// Describing the own club changes it: the salary report is taken out, so a second call finds
// salariesCount at 0 and leaves its three fields out.
static Value describeOwn(Office& office)
{
    Value json = office.describeClub();
    Cups(office).addTo(json);
    WorldCups(office).addTo(json);
    json.set("tournamentEvent", Knockout(office).event());
    json.set("nbUnreadMessages", office.inbox().countUnread(office.now));
    // Each payday is reported only once.
    if (const int days = std::exchange(office.club->salariesCount, 0)) {
        // The sum is the net change of money over the reported days, negative when salaries cost
        // more than the sponsor paid: -900 over 3 days is reported as -300. The condition above
        // keeps the divisor from being 0.
        json.set("salaries", std::exchange(office.club->salaries, 0) / days); // of a day
        json.set("salariesCount", days);
        json.set("sponsor", std::exchange(office.club->sponsorMoney, 0) / days);
    }
    return json;
}

static Value load(Office& office, const Value& teamId)
{
    const auto club = office.clubOf(teamId);
    // The nation that belongs to the manager's club is shown to him with the owner's fields,
    // though it isn't his own club.
    const bool isNation = club->teamId == WorldCups::nationOf(office.store(), office.club->teamId);
    // The game doesn't know the infirmary of another club, with which its players have rested until now.
    if (club != office.club)
        for (const auto& player : club->players)
            club->setEnergy(*player, club->energyOf(office.rules, *player, office.now), office.now);
    // Must come after the loop above, which stores the energy of this moment together with its
    // time; described earlier, the players would show their old energy.
    Value json = club == office.club ? describeOwn(office) : isNation ? club->describeToOwner() : club->describe();
    if (club->teamId < NATIONS)
        json.set("ranking", office.ranking.placeOf(club->teamId, club->spectators));
    Guilds(office).addTo(json, club->teamId);
    return json;
}

// Returns the clubs of the manager's friends in the social network, then those of his guild.
static Value loadFriends(Office& office)
{
    Value list = Value::list();
    // The own club counts as listed from the start, so it is left out. A club found in several
    // ways appears once, as first found.
    std::vector<int> listed { office.club->teamId };
    const auto add = [&](int teamId, const std::string& account) {
        if (std::ranges::count(listed, teamId))
            return;
        listed.push_back(teamId);
        Value club = Rivals(office).describe(teamId);
        if (!account.empty())
            club.set("facebookId", account);
        list.push(club);
    };
    auto& store = office.store();
    for (const auto& account : parts(store.load("friends", office.club->memberId))) {
        // An account without a member, or a member without a club, gives no number for the team
        // and is passed over.
        const Value memberId = store.load("facebook", account);
        if (const Value teamId = memberId ? store.load("owner", memberId.text()) : Value(); teamId.isNumber())
            add(toInt(teamId.number()), account);
    }
    const Value me = store.load("member", office.club->memberId);
    for (const auto& account : Graph(store, office.now).playersAmong(me["facebookId"].text()))
        add(Graph::clubOf(account), account);
    // Guild members come last and without an account, so clubs added here have no facebookId set.
    if (const auto guild = Guilds(office).of(office.club->teamId))
        for (const auto& member : guild->members)
            add(member->teamId, {});
    return { { "list", list } };
}

// The price is charged once, whether the name, the flag or both differ. Paying comes before the
// changes, so if payGems throws, the club keeps its name and flag.
static Value edit(Office& office, std::string name, std::string country)
{
    if (name.empty())
        throw Refusal("team.nameEmpty");
    // Filled in before the comparison below, so a missing country counts as a change for a club
    // with another flag, but not for one that already has "us".
    if (country.empty())
        country = "us";
    auto& club = *office.club;
    // The game asks for the price of any change, also of the flag alone.
    if (name != club.name || country != club.country)
        office.payGems(club.renamePrice);
    if (name != club.name)
        office.rename(name);
    club.country = country;
    club.renamePrice = RENAME_PRICE;
    return describeOwn(office);
}

// The moral arrives as a percentage, while agreeTo takes a part from 0 to 1: 75 becomes 0.75.
// Every player gets the same morale, but a salary according to his own maximum.
static Value setSalaries(Office& office, double moral)
{
    if (office.club->changeSalaryTime > office.now)
        throw Refusal("team.salariesTooSoon");
    for (const auto& player : office.club->players)
        player->agreeTo(office.rules, moral / 100);
    // Set only after the salaries were changed, so a refused call doesn't prolong the pause.
    office.club->changeSalaryTime = office.now + SALARIES_PAUSE;
    return describeOwn(office);
}

static Value setMatchBonus(Office& office, double bonus)
{
    office.club->matchBonus = bonus;
    return describeOwn(office);
}

static Value buyMoney(Office& office, double wanted)
{
    // Nobody can buy more money than his banks have room for.
    const double room = office.club->capacity(office.rules) - office.club->money;
    // Rounded down before the price is asked, so only whole money is paid for. With room for 499.5
    // and 1000 wanted, 499 is sold. A club that holds more than its capacity has negative room and
    // is refused below.
    const double money = std::floor(std::min(wanted, room));
    if (money <= 0)
        throw Refusal("lackMoneyMax");
    office.payGems(office.rules.moneyPrice(money));
    office.club->money += money;
    return { { "money", office.club->money }, { "premium", office.gems() } };
}

static Value buyBuilder(Office& office)
{
    // The entry for the next builder stands at the present number less one: a club with 1 builder
    // reads entry 0. An entry that isn't a number means there are no more to buy.
    const Value& price = office.rules["builderPremiumCosts"][office.club->builders - 1];
    if (!price.isNumber())
        throw Refusal("shop.soldOut");
    office.payGems(toInt(price.number()));
    ++office.club->builders;
    return { { "builders", office.club->builders }, { "premium", office.gems() } };
}

// Charges for a pack. Throws for a size that isn't on sale.
static int buyPack(Office& office, const char* table, int size)
{
    // Sizes are the keys of the table, as text: a pack of 5 is looked up as "5". This is what
    // limits the sizes, since the calls admit a wide range of numbers.
    const Value& price = office.rules[table][std::to_string(size)];
    if (!price.isNumber())
        throw Refusal("shop.soldOut");
    office.payGems(toInt(price.number()));
    return size;
}

static Value buyHeals(Office& office, int heals)
{
    // The pack is paid for before the sum is stored, so heals stay as they were if buyPack throws.
    office.club->heals += buyPack(office, "healPremiumCosts", heals);
    return { { "heals", office.club->heals }, { "premium", office.gems() } };
}

static Value buyRecruiterPoints(Office& office, int points)
{
    office.club->recruiterPoints += buyPack(office, "recruiterPointsPremiumCosts", points);
    return { { "recruiterPoints", office.club->recruiterPoints }, { "premium", office.gems() } };
}

std::vector<Call> teamCalls()
{
    return {
        Office::call("GET", "/teams", load, club("teamId")),
        Office::call("GET", "/teams/friends", loadFriends),
        Office::call("POST", "/teams/edit", edit, line("name", LONGEST_NAME, "teamName"), text("country", 10)),
        Office::call("POST", "/teams/salaries", setSalaries, number("moral", 0, 100)),
        Office::call("POST", "/teams/matchBonus", setMatchBonus, number("bonus", 0, 1)),
        Office::call("POST", "/teams/money", buyMoney, number("money", 0, 1e9)),
        Office::call("POST", "/teams/builders", buyBuilder),
        Office::call("POST", "/teams/heals", buyHeals, number("heals", 0, 1e6), SELECTED_TEAM),
        Office::call("POST", "/teams/recruiterPoints", buyRecruiterPoints, number("recruiterPoints", 0, 1e6)),
    };
}

}
