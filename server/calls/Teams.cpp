#include "core/StringUtils.h"
#include "runtime/Numbers.h"
#include "server/Graph.h"
#include "server/Guilds.h"
#include "server/Inbox.h"
#include "server/Knockout.h"
#include "server/Office.h"
#include "server/Rivals.h"
#include "server/WorldCups.h"

#include <algorithm>
#include <cmath>

namespace server {

// In gems; the first name is free.
constexpr int RENAME_PRICE = 20;
constexpr double SALARIES_PAUSE = 24 * 3600000;

static Value describeOwn(Office& office)
{
    Value json = office.describeClub();
    Cups(office).addTo(json);
    WorldCups(office).addTo(json);
    json.set("tournamentEvent", Knockout(office).event());
    json.set("nbUnreadMessages", Inbox(office.store(), office.club->teamId).countUnread(office.now));
    // Told once.
    if (office.club->salariesCount) {
        json.set("salaries", std::exchange(office.club->salaries, 0));
        json.set("salariesCount", std::exchange(office.club->salariesCount, 0));
    }
    return json;
}

static Value load(Office& office, const Value& fields)
{
    const auto club = office.clubOf(fields["teamId"]);
    if (!club)
        throw Refusal("team.notFound");
    Value json = club == office.club ? describeOwn(office) : club->describe();
    if (club->teamId < NATIONS)
        json.set("ranking", office.ranking.placeOf(club->teamId, club->spectators));
    Guilds(office).addTo(json, club->teamId);
    return json;
}

// Those of his friends in the social network, then those of his guild.
static Value loadFriends(Office& office, const Value&)
{
    Value list = Value::list();
    std::vector<int> told { office.club->teamId };
    const auto tell = [&](int teamId, const std::string& account) {
        if (std::ranges::count(told, teamId))
            return;
        told.push_back(teamId);
        Value club = Rivals(office).describe(teamId);
        if (!account.empty())
            club.set("facebookId", account);
        list.push(club);
    };
    auto& store = office.store();
    for (const auto& account : parts(store.load("friends", office.club->memberId))) {
        const Value teamId = store.load("owner", store.load("facebook", account).text());
        if (teamId.isNumber())
            tell(toInt(teamId.number()), account);
    }
    const Value me = store.load("member", office.club->memberId);
    for (const auto& account : Graph(store, office.now).playersAmong(me["facebookId"].text()))
        tell(Graph::clubOf(account), account);
    if (const auto guild = Guilds(office).of(office.club->teamId))
        for (const auto& member : guild->members)
            tell(member->teamId, {});
    return { { "list", list } };
}

static Value edit(Office& office, const Value& fields)
{
    const std::string name(core::StringUtils::trim(fields["name"].text()));
    if (name.empty())
        throw Refusal("team.nameEmpty");
    if (name != office.club->name) {
        office.payGems(office.club->renamePrice);
        office.rename(name);
    }
    const std::string country(fields["country"].text());
    office.club->country = country.empty() ? "us" : country;
    office.club->renamePrice = RENAME_PRICE;
    return describeOwn(office);
}

static Value setSalaries(Office& office, const Value& fields)
{
    if (office.club->changeSalaryTime > office.now)
        throw Refusal("team.salariesTooSoon");
    const double moral = upTo(100, fields["moral"]);
    for (const auto& player : office.club->players) {
        const int range = player->maxSalary - toInt(office.rules.data("salaryMinRate") * player->maxSalary);
        player->salary
            = toInt(player->maxSalary - range * std::pow(1 - moral / 100, 1 / office.rules.data("salaryPow")));
    }
    office.club->changeSalaryTime = office.now + SALARIES_PAUSE;
    return describeOwn(office);
}

static Value setMatchBonus(Office& office, const Value& fields)
{
    office.club->matchBonus = upTo(1, fields["bonus"]);
    return describeOwn(office);
}

static Value buyMoney(Office& office, const Value& fields)
{
    // As much as there is room for.
    const double room = office.club->capacity(office.rules) - office.club->money;
    const double money = std::min<double>(whole(fields["money"]), std::floor(room));
    if (money <= 0)
        throw Refusal("lackMoneyMax");
    office.payGems(office.rules.moneyPrice(money));
    office.club->money += money;
    return { { "money", office.club->money }, { "premium", office.gems() } };
}

static Value buyBuilder(Office& office, const Value&)
{
    const Value& price = office.rules["builderPremiumCosts"][office.club->builders - 1];
    if (!price.isNumber())
        throw Refusal("shop.soldOut");
    office.payGems(toInt(price.number()));
    ++office.club->builders;
    return { { "builders", office.club->builders }, { "premium", office.gems() } };
}

// Sold in packs only.
static int buyPack(Office& office, const char* table, const Value& size)
{
    const Value& price = office.rules[table][size.text()];
    if (!price.isNumber())
        throw Refusal("shop.soldOut");
    office.payGems(toInt(price.number()));
    return whole(size);
}

static Value buyHeals(Office& office, const Value& fields)
{
    office.club->heals += buyPack(office, "healPremiumCosts", fields["heals"]);
    return { { "heals", office.club->heals }, { "premium", office.gems() } };
}

static Value buyRecruiterPoints(Office& office, const Value& fields)
{
    office.club->recruiterPoints += buyPack(office, "recruiterPointsPremiumCosts", fields["recruiterPoints"]);
    return { { "recruiterPoints", office.club->recruiterPoints }, { "premium", office.gems() } };
}

std::span<const Call> teamCalls()
{
    static const Call CALLS[] {
        { "GET", "/teams", Office::call(load) },
        { "GET", "/teams/friends", Office::call(loadFriends) },
        { "POST", "/teams/edit", Office::call(edit) },
        { "POST", "/teams/salaries", Office::call(setSalaries) },
        { "POST", "/teams/matchBonus", Office::call(setMatchBonus) },
        { "POST", "/teams/money", Office::call(buyMoney) },
        { "POST", "/teams/builders", Office::call(buyBuilder) },
        { "POST", "/teams/heals", Office::call(buyHeals) },
        { "POST", "/teams/recruiterPoints", Office::call(buyRecruiterPoints) },
    };
    return CALLS;
}

}
