#include "server/competition/WorldCups.h"

#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/club/NewClub.h"
#include "server/office/Inbox.h"
#include "server/office/Office.h"
#include "server/office/Rivals.h"
#include "server/store/Store.h"

#include <algorithm>
#include <array>
#include <random>

namespace server {

using core::WRITTEN;

constexpr auto KIND = "worldcup", LEADER = "nationOf";
// Time between the founding of a club and its first world cup, and time between two world cups: two seasons.
constexpr double FIRST_OPENING = 5 * Time::MINUTE, PERIOD = 26 * Time::DAY;
constexpr double AUCTIONS = 2 * Time::HOUR, FIRST_MATCH = Time::HOUR / 2;
constexpr double ANNOUNCED = Time::DAY; // the next world cup is announced this long before its auctions
constexpr std::array COUNTRIES { "us", "ca", "mx", "br", "ar", "cl", "co", "uy", "de", "fr", "es", "it", "pt", "nl",
    "be", "ch", "dk", "se", "pl", "cz", "gr", "hr", "ie", "tr", "jp", "cn", "kr", "in", "au", "nz", "za", "ng" };
constexpr int IDS = 100; // team ids reserved for each cup
// League levels of the best and the last team, and what clubs of the first league bid for them.
constexpr double BEST_LEVEL = 12, LAST_LEVEL = 3, BEST_WORTH = 600, LAST_WORTH = 25;

const Fields& WorldCup::fields() const
{
    static const Fields fields {
        { "number", &WorldCup::number, WRITTEN },
        { "openTime", &WorldCup::openTime, WRITTEN },
        { "startTime", &WorldCup::startTime, WRITTEN },
        { "endTime", &WorldCup::endTime, WRITTEN },
        { "offers", &WorldCup::offers, WRITTEN },
        { "nation", &WorldCup::nation, WRITTEN },
    };
    return fields;
}

static std::string cupId(const WorldCup& cup) { return "worldcup" + std::to_string(cup.number); }

int WorldCups::nationOf(Store& store, int teamId) { return toInt(store.load(LEADER, teamId).number(0)); }

Ref<WorldCup> WorldCups::load() const
{
    const auto cup = _office.store().read<WorldCup>(KIND, _office.club->teamId);
    return cup ? cup : make<WorldCup>();
}

void WorldCups::save(const WorldCup& cup) const { _office.store().save(KIND, _office.club->teamId, cup); }

void WorldCups::plan(double openTime)
{
    const auto cup = make<WorldCup>();
    cup->number = _office.count("worldcups");
    cup->openTime = openTime;
    save(*cup);
}

bool WorldCups::mustWait() const
{
    Value told = Value::record();
    Cups(_office).addTo(told);
    return told["inHCup"].flag() || told["hcupTime"].isNumber();
}

// Starts the auctions now, also when the club was away at the planned time. Each team has a first bidder, and most get
// a second one later.
void WorldCups::openAuctions(WorldCup& cup)
{
    // As with the seasons, only a longer absence delays the next cup. Otherwise each one would come later in its
    // season.
    cup.openTime = std::max(cup.openTime, _office.now - Time::DAY);
    cup.startTime = _office.now + AUCTIONS;
    auto countries = COUNTRIES;
    std::ranges::shuffle(countries, std::minstd_rand(unsigned(cup.number)));
    for (std::size_t place = 0; place < countries.size(); ++place) {
        const double weakness = double(place) / double(countries.size() - 1);
        const double worth = _office.club->level * BEST_WORTH * std::pow(LAST_WORTH / BEST_WORTH, weakness);
        const auto& offer = cup.offers.emplace_back(make<Offer>());
        offer->id = NATIONS + cup.number * IDS + int(place);
        offer->type = countries[place];
        offer->level = toInt(BEST_LEVEL + (LAST_LEVEL - BEST_LEVEL) * weakness);
        offer->endTime = cup.startTime;
        Dice dice(offer->id);
        offer->value = std::floor(worth * dice.between(0.1, 0.4));
        offer->bid(1 + dice.number(OTHER_CLUBS), std::floor(worth * dice.between(0.4, 0.8)));
        offer->rivalTime = _office.now + AUCTIONS * dice.between(0.3, 1.3);
        offer->rivalMost = std::floor(worth * dice.between(0.5, 1.1));
    }
    save(cup);
}

bool WorldCups::letOthersBid(WorldCup& cup)
{
    bool changed = false;
    auto& club = *_office.club;
    for (const auto& offer : cup.offers) {
        if (offer->rivalTime > std::min(_office.now, cup.startTime))
            continue;
        const double paid = offer->leader() == club.teamId ? offer->most : 0;
        offer->bid(1 + offer->id % OTHER_CLUBS, offer->rivalMost);
        const double time = std::exchange(offer->rivalTime, NEVER);
        changed = true;
        if (!paid || offer->leader() == club.teamId)
            continue;
        club.recruiterPoints += toInt(paid);
        _office.inbox().send("worldcup.overbid", { { "country", offer->type } }, time);
    }
    return changed;
}

Value WorldCups::bid(int offerId, double most)
{
    const auto cup = load();
    const auto found = std::ranges::find(cup->offers, offerId, &Offer::id);
    if (found == cup->offers.end())
        throw Refusal("auctions.finished");
    auto& offer = **found;
    const auto& club = *_office.club;
    const auto isLed = [&](const auto& each) { return each->leader() == club.teamId; };
    const bool led = isLed(*found);
    if (!led && std::ranges::any_of(cup->offers, isLed))
        throw Refusal("worldcup.oneTeam");
    if (!led && most <= offer.value)
        throw Refusal("auctions.bidTooLow");
    const double before = led ? offer.most : 0;
    offer.bid(club.teamId, most);
    if (isLed(*found))
        _office.payScoutPoints(toInt(offer.most - before));
    save(*cup);
    return describe(*cup, offer);
}

// The team that the manager has won plays against all others that were for sale. Without a team, he misses the cup.
void WorldCups::start(WorldCup& cup)
{
    auto& club = *_office.club;
    auto& store = _office.store();
    const auto won = std::ranges::find(cup.offers, club.teamId, &Offer::leader);
    if (won != cup.offers.end()) {
        const auto& offer = **won;
        cup.nation = offer.id;
        club.recruiterPoints += toInt(offer.most - offer.value);
        store.save(LEADER, club.teamId, cup.nation);
        std::vector<int> teams;
        for (const auto& each : cup.offers) {
            store.save(NATION, each->id,
                { { "country", each->type }, { "level", each->level },
                    { "leader", each->id == cup.nation ? Value(club.teamId) : Value() } });
            teams.push_back(each->id);
        }
        std::ranges::shuffle(teams, std::minstd_rand(unsigned(cup.number)));
        // The game shows the first group first, so the manager's team is in it.
        std::iter_swap(teams.begin(), std::ranges::find(teams, cup.nation));
        cup.endTime = Cups(_office)
                          .create(cupId(cup), teams, club.level, cup.startTime + FIRST_MATCH, Fixture::WorldCup)
                          ->endTime();
        _office.inbox().send("worldcup.start", { { "country", offer.type } }, cup.startTime);
    }
    cup.offers.clear();
    save(cup);
}

void WorldCups::enter()
{
    plan(_office.now);
    const auto cup = load();
    openAuctions(*cup);
    const auto& offer = cup->offers.front();
    offer->bid(_office.club->teamId, _office.club->level * BEST_WORTH);
    cup->startTime = _office.now;
    start(*cup);
}

void WorldCups::advance()
{
    const auto cup = load();
    if (!cup->openTime) {
        // The first world cup waits for the end of the club's own cup, since the game shows only one of them.
        if (!Cups(_office).of(_office.club->teamId))
            plan(_office.now + FIRST_OPENING);
        return;
    }
    if (cup->openTime > _office.now)
        return;
    if (!cup->startTime) {
        if (mustWait())
            return;
        openAuctions(*cup);
    }
    if (letOthersBid(*cup))
        save(*cup);
    if (!cup->offers.empty() && cup->startTime <= _office.now)
        start(*cup);
    if (cup->nation)
        Cups(_office).current(cupId(*cup)); // draws the next round
    if (!cup->nation && cup->openTime + PERIOD - ANNOUNCED <= _office.now)
        planNext(*cup);
}

// The club's own cup would put off auctions that open later than in the first days of a season. Those are planned for
// the start of the next season.
void WorldCups::planNext(const WorldCup& cup)
{
    // Time after the start of a season. A manager who looks in a day later still comes before the club's own cup.
    constexpr double LATEST = 3 * Time::DAY;
    const auto season = League(_office).last(_office.club->teamId);
    double openTime = std::max(cup.openTime + PERIOD, _office.now);
    const bool canOpen = openTime <= _office.now && !mustWait();
    if (!canOpen && openTime > season->startTime + LATEST)
        openTime = std::max(openTime, season->endTime());
    if (openTime - ANNOUNCED <= _office.now)
        plan(openTime);
}

double WorldCups::nextTime() const
{
    const auto cup = load();
    return cup->nation ? cup->endTime : INFINITY;
}

void WorldCups::payOut()
{
    if (const auto cup = load(); cup->nation && cup->endTime <= _office.now)
        payOut(*cup);
}

bool WorldCups::payOut(WorldCup& cup)
{
    Cups cups(_office);
    const auto found = cup.nation ? cups.current(cupId(cup)) : nullptr;
    const auto rank = found ? cups.rankOf(cup.nation, *found) : std::nullopt;
    if (!rank)
        return false;
    cups.payOut(*rank, found->level, cup.number, "worldcup.rewards", std::min(cup.endTime, _office.now));
    cup.nation = 0;
    _office.store().remove(LEADER, _office.club->teamId);
    save(cup);
    return true;
}

void WorldCups::leave()
{
    // The prize for a cup that is over has been paid already.
    if (const auto cup = load(); cup->nation && !payOut(*cup))
        throw Refusal("worldcup.playing");
}

void WorldCups::addTo(Value& club) const
{
    const auto cup = load();
    const bool isOn
        = cup->openTime && (cup->nation || cup->startTime > _office.now || (!cup->startTime && !mustWait()));
    club.set("worldcupTime", isOn ? Value(cup->openTime) : Value(nullptr));
}

Value WorldCups::describe(const WorldCup& cup, const Offer& offer) const
{
    const int own = _office.club->teamId;
    auto json = Value::record({ { "auctionId", offer.id }, { "country", offer.type },
        { "quality", toInt(Rivals::strength(_office.rules, offer.id, offer.level)) }, { "value", offer.value },
        { "endTime", cup.startTime }, { "team", _office.describeBriefly(offer.leader()) },
        { "followed", std::ranges::count(offer.bidders, own) > 0 }, { "valueMax", nullptr } });
    if (offer.leader() == own)
        json.set("valueMax", offer.most);
    return json;
}

Value WorldCups::describe()
{
    const auto cup = load();
    Cups cups(_office);
    if (cup->nation) {
        const auto found = cups.current(cupId(*cup));
        Value json = cups.describe(*found);
        json.set("canLeave", cups.rankOf(cup->nation, *found).has_value());
        json.set("rewards", cups.rewards(found->level, cup->number));
        return { { "worldcup", json }, { "team", _office.clubOf(cup->nation)->describeToOwner() } };
    }
    return { { "auctions", listOf(cup->offers, [&](const auto& offer) { return describe(*cup, *offer); }) },
        { "endTime", cup->startTime }, { "lastTime", cup->startTime },
        { "rewards", cups.rewards(_office.club->level, cup->number) },
        { "recruiterPoints", _office.club->recruiterPoints } };
}

}
