/*
 * Simulates how a manager with given habits runs a club, to find out how his seasons end and how
 * the club grows. The constructor founds the club on an in-process host whose clock moves when the
 * code here moves it, so whole seasons pass without waiting. After it, playSeason() is called once
 * for each season, in order, and reckons its start from the number of seasons already recorded. It
 * moves the clock from visit to visit, and visit() does what the habits allow. Decisions are taken
 * on copies of the club that club() loads, while nearly all changes go through call(), where a
 * refusal is an ordinary answer. describe() hands over what was recorded on the way.
 */
#include "balance/Manager.h"

#include "balance/Matches.h"
#include "balance/Plans.h"
#include "core/JSONUtils.h"
#include "runtime/Json.h"
#include "runtime/Numbers.h"
#include "server/club/NewClub.h"
#include "server/competition/Fixtures.h"
#include "server/field/Duties.h"
#include "server/field/Lineup.h"
#include "server/store/Store.h"

#include <algorithm>
#include <numeric>
#include <ranges>

namespace balance {

// In milliseconds, unlike the constants below. It converts to and from the times of the host, the
// rules and the matches.
constexpr double HOUR = 3600000;
// All times are in hours.
constexpr double DAY = 24;
// Length of the first evening. The first regular visit comes at hour MATCH + FIRST_VISIT = 4, just
// when this evening ends.
constexpr double FIRST_EVENING = 4;
// The hour of a day at which league matches are played, counted from the hour at which the club was founded.
constexpr double MATCH = 2;
// Days in a season. playSeason() multiplies by it to find where a season starts, so it has to
// agree with the server's calendar.
constexpr int DAYS = 13;
// The manager's first visit after the match, and how long he looks in from time to time.
constexpr double FIRST_VISIT = 2, AWAKE = 16;
// A manager who is always there takes a look every few minutes on the first evening.
constexpr double LOOK = 1 / 12.0;
// The manager plays a match when there was nothing new to build for so long.
constexpr double PATIENCE = 1 / 3.0;
// A quarter of an hour, by which playChallenge() moves the clock.
constexpr double MATCH_LENGTH = 0.25;
// Players whom the manager keeps. buyPlayers() dismisses the worst beyond this number,
// tradePlayers() offers the least valuable ones for sale.
constexpr std::size_t SQUAD = 27;
constexpr int OLDEST_BOUGHT = 27;

// Connects one device after another and keeps the ids of the last. With `others` = 2, devices 0, 1
// and 2 connect, and the manager runs the club of device 2.
Manager::Manager(const Habit& habit, int others, const Value& bestPlans)
    : _habit(habit)
    , _host({ .files = Folder(FILES), .hasOnePlayer = true })
{
    for (int device = 0; device <= others; ++device) {
        _memberId = call("POST", "/connect", { { "deviceId", device } })["memberId"].text();
        _teamId = call("GET", "/teams")["teamId"].toText();
    }
    // Habit::Standard and Habit::FittingDefence fall through both branches, as they keep the plan
    // that the club was founded with.
    if (!_habit.plan)
        playFirstEvening();
    else if (_habit.plan == Habit::Best || _habit.plan == Habit::Fitting)
        replaceStandardPlan(bestPlans);
}

// Makes a call as the game does. A refused call changes nothing.
Value Manager::call(std::string_view verb, std::string_view path, const Value& fields)
{
    // Catches nothing but refusals, so other errors still end the run. Callers tell a refusal by
    // isUndefined(), and some loops here rely on it to stop.
    try {
        return _host.callAs(_memberId, std::string(verb) + " " + std::string(path), fields);
    } catch (const Refusal&) {
        return {};
    }
}

// Loads the club afresh and keeps count of the scout points got. Changes to the result stay in
// this copy unless they are saved, as in improveSquad(). A copy is out of date after the next call
// that changes the club, which is why many methods load it again within their loops.
Ref<Club> Manager::club()
{
    call("GET", "/teams");
    const auto now = core::JSONUtils::fromJSON(make<Club>(), _host.store().load("club", _teamId));
    // The points of running bids count, since they may come back.
    double points = now->recruiterPoints;
    // With 100 points, a bid of 30 leaves 70 + 30 = 100, so neither the bid nor its return looks
    // like income.
    for (const auto& [id, bid] : now->deals["auction"].entries())
        points += bid.number(0);
    // Adds rises and ignores falls. From 100 to 120 adds 20, from 120 down to 80 adds nothing, and
    // 80 becomes the new base. As `_points` starts at 0, the points of a new club count as got.
    _pointsGot += std::max(points - std::exchange(_points, points), 0.0);
    return now;
}

double Manager::hours() const { return _clock.elapsed() / 1h; }

// Never turns the clock back. If challenges have taken longer than the time to the next visit,
// that visit simply happens at once.
void Manager::waitUntil(double hour) { _clock.moveTo(std::max(_clock.elapsed(), Millis(hour * 1h))); }

// Looks in every five minutes, collects and builds. If nothing new could be begun for about 20
// minutes, he plays a challenge instead, which itself moves the clock on by 15 minutes.
void Manager::playFirstEvening()
{
    call("POST", "/teams/builders");
    if (_habit.draws)
        drawPlays();
    for (double last = 0; hours() < FIRST_EVENING; waitUntil(hours() + LOOK)) {
        // build() raises `_works` for each work that the server accepts, so comparing it before
        // and after tells whether anything was begun.
        const int before = _works;
        const double now = hours();
        collect();
        build();
        // The order of the tests matters: a challenge is started only if nothing was built and the
        // patience has run out. If it is refused, `last` stays, so he tries again at the next
        // look.
        if (_works == before && (now - last < PATIENCE || !playChallenge()))
            continue;
        // Uses the hour at which the look began, before a challenge moved the clock.
        _starts.push(toInt(now * 60));
        _longestPause = std::max(_longestPause, now - last);
        last = now;
    }
}

Value Manager::describe() const
{
    return { { "places", _places }, { "levels", _levels }, { "starts", _starts }, { "pause", 60 * _longestPause },
        { "growth", _growth }, { "stuck", _isStuck } };
}

// Visits are spread over the 16 waking hours. With 4 visits the pause is 4 hours, and they fall on
// hours 4, 8, 12 and 16 of each day, the first one two hours after the match.
void Manager::playSeason()
{
    const double start = double(_places.size()) * DAYS * DAY, pause = AWAKE / _habit.visits;
    for (int day = 0; day < DAYS; ++day)
        for (int visits = 0; visits < _habit.visits; ++visits) {
            waitUntil(start + day * DAY + MATCH + FIRST_VISIT + visits * pause);
            // Tells how long the manager stays away, which limits the training. With 4 visits it
            // is 4 hours, but 24 - 16 + 4 = 12 after the last one, from hour 16 to hour 4 of the
            // next day.
            visit(visits + 1 < _habit.visits ? pause : DAY - AWAKE + pause);
            // Gems, challenges and the record come once a day, after the first visit. The record
            // is last, so it shows the club after that day's spending.
            if (!visits) {
                spendGems();
                playChallenges();
                recordDay();
            }
        }
    // The last match is over, and the next season hasn't begun.
    waitUntil(start + DAYS * DAY - 0.1);
    // Level and place must be read before the season changes. Pushing the place comes last,
    // because the size of `_places` is the number of finished seasons, on which the next start and
    // `saves` depend.
    _levels.push(club()->level);
    const Value league = call("GET", "/league")["teams"];
    const auto isOwn = [&](const Value& row) { return row["team"]["teamId"].toText() == _teamId; };
    // The place is the position in the server's list, starting at 1, so it relies on the list
    // being sorted with the best club first.
    _places.push(1 + int(std::ranges::find_if(league.items(), isOwn) - league.items().begin()));
}

// Does one visit. Money is collected before it is spent, and players are bought before the
// training and the line-up, so that both work with the squad as it is then. A manager with a plan
// skips all of this, as his squad is set anew each time.
void Manager::visit(double hoursToNext)
{
    if (_habit.plan) {
        improveSquad();
        if (_habit.plan == Habit::Fitting || _habit.plan == Habit::FittingDefence)
            fitDefence();
        return;
    }
    collect();
    build();
    // Goes on until the server refuses another video.
    if (_habit.watches)
        while (!call("POST", "/auctions/video").isUndefined())
            ;
    // Counts finished seasons. With `saves` = 2, the first two seasons pass without buying players
    // or gear.
    const bool isSaving = int(_places.size()) < _habit.saves;
    if (_habit.buys && !isSaving)
        buyPlayers();
    if (_habit.trade)
        tradePlayers();
    if (_habit.equips && !isSaving && club()->count("gear"))
        buyGear();
    if (_habit.trains && club()->count("training"))
        train(hoursToNext);
    if (_habit.trains || _habit.buys)
        fieldTheBest();
}

// Names all buildings in one list of ids separated by commas. Plots without a building have an
// empty type and are left out.
void Manager::collect()
{
    const auto now = club();
    std::string ids;
    for (const auto& building : now->buildings)
        if (!building->type.empty())
            ids += (ids.empty() ? "" : ",") + std::to_string(building->buildingId);
    // The first call collects the tickets, the second one what was produced.
    for (int times = 0; times < 2; ++times)
        call("POST", "/buildings/pickup", { { "buildingId", ids } });
}

// Compares three kinds of work: raising a building, putting up a new one, and buying another plot
// when no empty one fits. At equal prices the one found first stays. The result is empty if there
// is nothing left to do, and it may cost more than the club has, which build() checks.
std::optional<Manager::Work> Manager::cheapestWork(const Club& club)
{
    const auto& rules = _host.rules();
    const int stadium = club.stadiumLevel();
    std::optional<Work> cheapest;
    const auto offer = [&](double price, const char* verb, const char* path, Value fields) {
        if (!cheapest || price < cheapest->price)
            cheapest = { price, verb, path, std::move(fields) };
    };
    for (const auto& building : club.buildings) {
        const auto& type = building->type;
        // Keeps other buildings at most two levels above the stadium. With a stadium of level 3, a
        // building of level 4 may still be raised to 5, and then has to wait for the stadium.
        const bool isUseful = type == "stadium" || building->level < stadium + 2;
        if (!type.empty() && !building->isBusy() && isUseful
            && building->level < rules.building(type)["levelMax"].number(0))
            offer(rules.cost(type, building->level + 1), "POST", "/buildings",
                Value::record({ { "buildingId", building->buildingId } }));
    }
    for (const Value& kind : rules["buildingTypes"].items()) {
        const std::string type(kind["type"].text());
        // Skips the type that the habit forbids, and those of which the club has as many as its
        // stadium level allows. There is one stadium at most.
        if (type == _habit.without || club.count(type) >= (type == "stadium" ? 1 : rules.allowed(type, stadium)))
            continue;
        const auto plot = std::ranges::find_if(
            club.buildings, [&](const auto& each) { return each->type.empty() && rules.fits(type, each->position); });
        // Plots beyond the free ones, which is also the index of the next price. If 9 plots were
        // free and the club had 11, `extra` would be 2, and the third price would apply. After the
        // last price no more plots are offered.
        const auto extra = club.buildings.size() - std::size_t(rules.data("buildingFreePosition"));
        if (plot != club.buildings.end())
            offer(rules.cost(type, 1), "PUT", "/buildings",
                Value::record({ { "position", (*plot)->position }, { "type", type } }));
        else if (extra < rules["positionPrices"].size())
            offer(rules["positionPrices"][extra].number(), "POST", "/buildings/position",
                Value::record({ { "position", club.buildings.size() } }));
    }
    return cheapest;
}

// Finishes works whose last minutes are free.
void Manager::skipFreeMinutes()
{
    // Ends a running work at once when its remaining time costs nothing, which frees a builder.
    const auto now = club();
    for (const auto& building : now->buildings)
        if (building->isBusy() && !_host.rules().timePrice(building->buildingTime - _host.now()))
            call("POST", "/buildings/accelerate", { { "buildingId", building->buildingId } });
}

// Begins works, cheapest first, until the builders are busy, the money is short, nothing is left
// or the server refuses. Each round loads the club again, since the last work has changed its
// money and builders. Free minutes are skipped in each round too, so a short work can make room
// for the next one at once.
void Manager::build()
{
    for (;;) {
        skipFreeMinutes();
        const auto now = club();
        const auto works = std::ranges::count_if(now->buildings, [](const auto& each) { return each->isBusy(); });
        const auto work = cheapestWork(*now);
        // Stays true once it was true. Money above the capacity can't be saved up, so such a price
        // blocks the club until the capacity grows.
        _isStuck |= work && work->price > now->capacity(_host.rules());
        if (works >= now->builders || !work || work->price > moneyToSpend(*now)
            || call(work->verb, work->path, work->fields).isUndefined())
            return;
        ++_works;
    }
}

// Returns the money that the club can spend. With a sponsor, it puts aside the salaries that he does not pay.
double Manager::moneyToSpend(const Club& club) const
{
    // With salaries of 100 and a sponsor who pays 60, 40 are put aside. Without a sponsor the
    // whole money may be spent. The result is negative if the money doesn't cover what is put
    // aside, and then nothing with a price is bought.
    const double sponsored = club.total(_host.rules(), "finance");
    double bill = 0;
    for (const auto& player : club.players)
        bill += player->salary;
    return club.money - (sponsored > 0 ? std::max(bill - sponsored, 0.0) : 0);
}

// Bids for the best players among those who are better than half of the squad. Even a high bid pays no more than the
// next one.
void Manager::buyPlayers()
{
    const auto& rules = _host.rules();
    auto squad = club()->players;
    const auto quality = [&](const auto& player) { return player->quality(rules); };
    std::ranges::sort(squad, std::ranges::greater(), quality);
    // The player in the middle of the sorted squad, number 14 of 27. The squad must not be empty.
    // An offer has to beat him by more than 5%.
    const double usual = quality(squad[squad.size() / 2]);

    std::vector<std::pair<double, Value>> offers;
    for (const Value list = call("GET", "/auctions", { { "limit", 100 } })["list"]; const Value& offer : list.items()) {
        const auto player = core::JSONUtils::fromJSON(make<Player>(), offer["player"]);
        if (!offer["followed"].flag() && player->age <= OLDEST_BOUGHT && quality(player) > usual * 1.05)
            offers.emplace_back(quality(player), offer);
    }
    std::ranges::sort(offers, std::ranges::greater(), &std::pair<double, Value>::first);
    // The best offers come first, and the points are loaded again for each, as earlier bids have
    // used some up. With 400 points, a value of 20 leads to a bid of max(61, 100) = 100, a value
    // of 50 to 151, and a value of 150 is passed over, because 451 is too much.
    for (const auto& offer : offers | std::views::values)
        if (const double points = club()->recruiterPoints, bid = std::max(3 * offer["value"].number() + 1, points / 4);
            bid <= points)
            call("POST", "/auctions", { { "playerId", offer["player"]["playerId"] }, { "value", bid } });
    // Dismisses from the end of the sorted list, so of 30 players the three worst leave. It uses
    // the squad as it was before the bids.
    for (std::size_t last = squad.size(); last > SQUAD; --last)
        call("DELETE", "/players", { { "playerId", squad[last - 1]->playerId } });
}

// Gets players for as little as others let him, and sells all whom he doesn't need.
void Manager::tradePlayers()
{
    // He bids 55% of what a player is worth. The other two factors move his asking price from
    // visit to visit.
    constexpr double BID = 0.55, LOWER = 0.8, HIGHER = 1.1;
    const auto& rules = _host.rules();
    double points = club()->recruiterPoints;
    for (const Value list = call("GET", "/auctions", { { "limit", 100 } })["list"]; const Value& offer : list.items()) {
        const auto player = core::JSONUtils::fromJSON(make<Player>(), offer["player"]);
        const double bid = std::floor(BID * player->worth(rules));
        if (offer["followed"].flag() || bid <= offer["value"].number() || bid > points)
            continue;
        // Takes the bid off the local count when the answer has a "valueMax", so that the
        // following bids stay within the points that are left.
        if (call("POST", "/auctions", { { "playerId", player->playerId }, { "value", bid } }).has("valueMax"))
            points -= bid;
    }
    auto squad = club()->players;
    std::ranges::sort(squad, std::ranges::greater(), [&](const auto& player) { return player->worth(rules); });
    // A player who comes back from the market was too dear, and is sold for whatever anybody pays.
    const auto isBack = [&](const auto& player) { return _offered.contains(player->playerId); };
    // Finds the price that the market bears: a fifth less when somebody came back, a tenth more
    // otherwise. From 1 it goes to 0.8 or to 1.1, and it stays between 0.05 and 2. This must
    // happen before the loop, which adds to `_offered`.
    _asked = std::clamp(_asked * (std::ranges::any_of(squad, isBack) ? LOWER : HIGHER), 0.05, 2.0);
    for (std::size_t i = SQUAD; i < squad.size(); ++i) {
        const bool asks = _habit.trade == Habit::Asks && !isBack(squad[i]);
        const double least = asks ? std::floor(_asked * squad[i]->worth(rules)) : 0;
        // Asked before the offer, so that a refusal can be told from a lack of points for the fee.
        // Without the fee, the player stays in the squad for now.
        const bool canPay = club()->recruiterPoints >= rules.data("auctionPrice");
        if (call("PUT", "/auctions", { { "playerId", squad[i]->playerId }, { "value", least } }).isUndefined()
            && canPay)
            call("DELETE", "/players", { { "playerId", squad[i]->playerId } }); // nobody would pay enough for him
        _offered.insert(squad[i]->playerId);
    }
}

// Buys gear that is better than the club's own, for no more than a part of the money. Some scout points are left for
// players.
void Manager::buyGear()
{
    constexpr double PART = 0.5;
    // Loads the club for each comparison, so gear bought a moment ago counts. A type that the club
    // lacks has level -1, so even gear of level 0 is better.
    const auto isBetter
        = [this](const Value& gear) { return gear["level"].number() > club()->gears[gear["type"].text()].number(-1); };
    const Value offers = call("GET", "/gears", { { "limit", 100 } });
    for (const Value& gear : offers["shop"].items()) {
        const auto now = club();
        // The limit depends on the currency: half of the money that can be spent, or half of the
        // scout points if he also buys players, otherwise all of them. For other currencies the
        // limit is 0.
        const double most = gear["priceType"].text() == "money" ? PART * moneyToSpend(*now)
            : gear["priceType"].text() == "recruiterPoints"     ? (_habit.buys ? PART : 1) * now->recruiterPoints
                                                                : 0;
        if (isBetter(gear) && gear["price"].number() <= most)
            call("POST", "/gears/shop/buy", { { "gearId", gear["gearId"] } });
    }
    // Bids three times the present value if that stays within half of the money. With 1000 to
    // spend, a value of 150 leads to a bid of 450, while 200 would need 600 and is left.
    for (const Value& gear : offers["list"].items())
        if (const double most = PART * moneyToSpend(*club());
            isBetter(gear) && !gear["followed"].flag() && 3 * gear["value"].number() <= most)
            call("POST", "/gears", { { "gearId", gear["gearId"] }, { "value", 3 * gear["value"].number() } });
}

// A trader buys new players to sell, other managers train theirs.
void Manager::spendGemsOnPlayers()
{
    if (_habit.trade)
        while (!call("POST", "/premium/pack").isUndefined())
            ;
    // Reads the gems again, so a trader trains his players with whatever the packs have left over.
    const double gems = _host.store().load("member", _memberId)["premium"].number();
    call("POST", "/trainings/premium", { { "nb", toInt(gems / _host.rules().data("premiumTraining")) } });
}

void Manager::spendGems()
{
    if (!_habit.gems)
        return;
    // Adds gems as if a store had sold them.
    Value member = _host.store().load("member", _memberId);
    member.set("premium", member["premium"].number() + _habit.gems);
    _host.store().save("member", _memberId, member);
    // The builder comes first, as he is paid from the same gems. Until there are three builders, a
    // manager who doesn't trade keeps the rest, so that it adds up for the next one.
    call("POST", "/teams/builders");
    if (_habit.trade || club()->builders == 3)
        spendGemsOnPlayers();
}

// At hour 4 this is 22. Exactly at a match it is 24, the time to the following one. It holds from
// hour 2 on, and the callers here run during visits, which begin at hour 4.
double Manager::hoursToMatch() const { return DAY - std::fmod(hours() - MATCH, DAY); }

// Takes the energy from each player in a loaded copy that is never saved, so asking costs nothing.
// For a manager who rests his players, it then looks at their energy at the next league match,
// with the recovery until then, and wants an average of 99. Otherwise an average of 45 right now
// is enough.
bool Manager::canSpend(double spent)
{
    const auto& rules = _host.rules();
    const auto now = club();
    const double then = _host.now() + (_habit.rests ? hoursToMatch() * HOUR : 0);
    double left = 0;
    for (const auto& player : now->players) {
        now->setEnergy(*player, now->energyOf(rules, *player, _host.now()) - spent, _host.now());
        left += now->energyOf(rules, *player, then) / double(now->players.size());
    }
    return left >= (_habit.rests ? 99 : 45);
}

// Starts the training that brings most, among those that take at most `maxHours` and leave the players rested.
void Manager::train(double maxHours)
{
    const auto now = club();
    call("POST", "/trainings/allocate/all");
    Value best;
    // `best` starts undefined and counts as 0 points, so a type must bring more than 0 to be
    // chosen. The limit in hours is converted, as the rules give times in milliseconds.
    for (const Value& type : _host.rules()["trainingTypes"].items())
        if (type["points"].number() > best["points"].number(0) && type["time"].number() <= maxHours * HOUR
            && canSpend(type["energy"].number()))
            best = type;
    if (best.isUndefined())
        return;
    std::string ids;
    // Injured players are left out of the training.
    for (const auto& player : now->players)
        if (!(player->injuryTime > _host.now()))
            ids += (ids.empty() ? "" : ",") + std::to_string(player->playerId);
    call("POST", "/trainings", { { "type", best["type"] }, { "playerIds", ids } });
}

// Fields the best player at each post, as far as he is rested.
void Manager::fieldTheBest()
{
    // Goes through the places of each strategy in order and gives each the best player who is
    // still free, so earlier places have first choice. There must be at least as many players as
    // places.
    const auto& rules = _host.rules();
    const auto now = club();
    for (const auto& [type, places] : rules["usStrategies"].entries()) {
        auto left = now->players;
        for (std::size_t place = 0; place < places.size(); ++place) {
            const std::string post(places[place]["post"].text());
            const auto best = std::ranges::max_element(left, {}, [&](const auto& player) {
                return worthAt(rules, *now, *player, type, post) * now->formOf(rules, *player, _host.now());
            });
            const auto former = std::ranges::find(
                now->players, Value(place), [&](const auto& player) { return player->positions[type]; });
            if (former != now->players.end() && *former != *best) {
                call("POST", "/players/swap",
                    { { "playerId1", (*former)->playerId }, { "playerId2", (*best)->playerId }, { "strategy", type } });
                // Repeats the server's swap in the loaded copy, because later places look up their
                // present holder there. If A held place 0 and B place 5, B now has 0 and A has 5.
                const Value other = (*best)->positions[type];
                (*best)->positions.set(type, place);
                (*former)->positions.set(type, other);
            }
            left.erase(best);
        }
    }
}

void Manager::playChallenges()
{
    // Energy that a challenge is taken to cost each player. canSpend() is asked before every
    // match, so the series ends early when the squad gets tired.
    constexpr double TIRES = 8;
    for (int played = 0; played < _habit.challenges && canSpend(TIRES); ++played)
        playChallenge();
}

// Picks the club with the lowest quality on the list. A refused start takes no time, while a match
// that is played moves the clock.
bool Manager::playChallenge()
{
    const Value list = call("GET", "/challenges")["list"];
    const auto weakest = std::ranges::min_element(
        list.items(), {}, [](const Value& each) { return each["team"]["quality"].number(); });
    if (call("POST", "/challenges/start", { { "teamId", (*weakest)["teamId"] } }).isUndefined())
        return false;
    waitUntil(hours() + MATCH_LENGTH);
    return true;
}

// Replaces the standard attacks with drawn ones.
void Manager::drawPlays()
{
    // Deletes the attacks and leaves the defences alone. The drawn plays then go into group 1,
    // which is the standard group that replaceStandardPlan() removes.
    const Value known = call("GET", "/strategy")["strategies"];
    for (const Value& play : known.items())
        if (play["offensive"].flag())
            call("DELETE", "/strategy", { { "strategyId", play["strategyId"] } });
    const Value drawn = drawnAttacks(_host.rules(), 9);
    for (Value play : drawn.items()) {
        play.set("strategyId", 0);
        play.set("groupId", 1);
        play.set("enabled", true);
        call("POST", "/strategy", { { "strategy", runtime::writeJson(play) } });
    }
}

// Creates a group for each plan and puts its plays there, using the id from the server's answer.
// The standard group is deleted last, so the club has a plan all the time.
void Manager::replaceStandardPlan(const Value& plans)
{
    const Value standard = balance::plan(_host.rules());
    for (Value plan : plans.items()) {
        // This manager chooses among the standard defences.
        if (_habit.plan == Habit::Fitting)
            plan.set("defences", standard[0]["defences"]);
        const Value group = call("POST", "/strategy/group",
            { { "group", runtime::writeJson({ { "groupId", 0 }, { "name", "" }, { "data", plan["data"] } }) } });
        for (const auto* side : { "attacks", "defences" })
            for (Value play : plan[side].items()) {
                play.set("strategyId", 0);
                play.set("groupId", group["groupId"]);
                play.set("enabled", true);
                call("POST", "/strategy", { { "strategy", runtime::writeJson(play) } });
            }
    }
    call("DELETE", "/strategy/group", { { "groupId", 1 } });
}

// Makes all players rested, and so much better than those of the other clubs.
void Manager::improveSquad()
{
    // Writes straight to the store, as no call of the game could do this. It happens at every
    // visit, so tiredness, injuries and cards from the matches in between don't build up.
    constexpr double BETTER = 1.2;
    const auto& rules = _host.rules();
    const auto now = club();
    setQuality(*now, rules, BETTER * rivalQuality());
    for (const auto& player : now->players) {
        now->setEnergy(*player, 100, _host.now());
        player->salary = player->maxSalary;
        player->injuryTime = NEVER;
        player->card = 0;
    }
    now->money = 1e9;
    now->specialLevels = int(rules["leagueRewards"].size());
    _host.store().save("club", _teamId, *now);
}

// Looks through the replay of the club's latest match and counts its attacks and those with a
// pass. 30 passes in 50 attacks give 0.6. Without any attack there is no result, which also avoids
// a division by zero.
std::optional<double> Manager::passesOf(const Value& teamId)
{
    const Value matches = call("GET", "/matches", { { "teamId", teamId } })["matches"];
    Value last;
    // Start times count from now, in milliseconds, and are negative for the past. The match must
    // have begun over an hour ago. The last one found wins, so the list has to be in order of
    // time.
    for (const Value& match : matches.items())
        if (match["startTime"].number() < -HOUR)
            last = match;
    const bool isHome = last["dom"]["teamId"] == teamId;
    double passes = 0, plays = 0;
    for (const Value replay = call("GET", "/matches/replay", { { "matchId", last["matchId"] } });
        const Value& phase : replay["phases"].items())
        if (const Value& ball = phase["ball"]; phase["phase"].number() > 0 && ball["dom"].flag() == isHome) {
            ++plays;
            passes += std::ranges::any_of(
                ball["actions"].items(), [](const Value& action) { return action["type"].text() == "pass"; });
        }
    return plays ? std::optional(passes / plays) : std::nullopt;
}

// Looks at how the next rival has played, and chooses the defence that stops it.
void Manager::fitDefence()
{
    // Above 68% passes only "D2" stays enabled, below 44% only "D3", and in between all defences.
    // So 0.7 leaves "D2", 0.4 leaves "D3". The tactics in Matches.cpp try the same two against
    // passers and runners.
    constexpr double MANY = 0.68, FEW = 0.44;
    const Value matches = call("GET", "/matches")["matches"];
    const auto next = std::ranges::find_if(matches.items(), [](const Value& match) {
        return match["startTime"].number() > 0 && match["type"] == Value(int(Fixture::League));
    });
    // Without a league match ahead, the defences stay as they are.
    if (next == matches.items().end())
        return;
    const bool isHome = (*next)["dom"]["teamId"].toText() == _teamId;
    // An unknown share counts as 0.5, which lies between the two limits and enables all defences.
    const double passes = passesOf((*next)[isHome ? "ext" : "dom"]["teamId"]).value_or(0.5);
    for (const Value known = call("GET", "/strategy")["strategies"]; const Value& play : known.items())
        if (!play["offensive"].flag())
            call("POST", "/strategy/enable",
                { { "strategyId", play["strategyId"] },
                    { "enabled", passes > MANY ? play["type"] == "D2" : passes >= FEW || play["type"] == "D3" } });
}

double Manager::rivalQuality()
{
    double sum = 0;
    const Value league = call("GET", "/league")["teams"];
    for (const Value& row : league.items())
        if (const Value& team = row["team"]; team["teamId"].toText() != _teamId)
            sum += team["quality"].number();
    // The own club is left out of the sum, and so out of the number of clubs.
    return sum / double(league.size() - 1);
}

// Adds one record of the day to `_growth`. "works" and "got" are totals since the founding, while
// "hourly", "money" and "points" describe the present moment. "next" is 0 if there is nothing left
// to build.
void Manager::recordDay()
{
    const auto now = club();
    const auto& rules = _host.rules();
    double hourly = 0;
    for (const auto& building : now->buildings)
        hourly += rules.production(building->type, building->level);
    const auto work = cheapestWork(*now);
    // Measures the fielded players as they will be at the next league match, and takes the mean of
    // four forces. Shooting isn't part of it.
    const auto force = forceOf(rules, *now, Lineup(*now), _host.now() + hoursToMatch() * HOUR);
    const double squad = (force.running + force.passing + force.tackling + force.covering) / 4;
    _growth.push(Value::record({ { "day", toInt(hours() / DAY) }, { "stadium", now->stadiumLevel() },
        { "buildings",
            std::ranges::count_if(now->buildings, [](const auto& building) { return !building->type.empty(); }) },
        { "works", _works }, { "hourly", hourly }, { "next", work ? work->price : 0 }, { "money", now->money },
        { "room", now->capacity(rules) }, { "scouted", DAY * now->total(rules, "auctions") },
        { "points", now->recruiterPoints }, { "got", _pointsGot }, { "squad", squad }, { "rivals", rivalQuality() } }));
}

}
