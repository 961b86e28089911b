/*
 * Lets a manager unlock plots, build, upgrade, collect from and rearrange the buildings of the
 * club. A plot and a building are the same record: an empty type marks a free plot, and a level of
 * 0 with a type marks a first construction. `add` and `upgrade` both go through `build`, which
 * needs a free builder, takes the cost and sets the time when the work ends. Handlers look a
 * record up by position or by id, throw a `Refusal` when a rule is broken, and mostly answer with
 * the changed building for the game to show.
 */
#include "server/office/Office.h"

#include <algorithm>
#include <cmath>

namespace server {

static Value describe(const Building& building)
{
    Value json = building.toJSON();
    if (building.type.empty())
        json.set("type", nullptr);
    return json;
}

// The free plots are subtracted first, so with 3 of them and 5 records the index is 2, the third
// price. Below that number the index stays at 0, as a negative one would point before the list.
static double positionPrice(const Office& office)
{
    const int bought = int(office.club->buildings.size()) - int(office.rules.data("buildingFreePosition"));
    return office.rules["positionPrices"][std::max(bought, 0)].number(0);
}

static Value list(Office& office, const Value& teamId)
{
    // The buildings may be those of another club, but the price is for the manager's own club, as
    // `positionPrice` looks only at that.
    const auto club = office.clubOf(teamId);
    const double price = positionPrice(office);
    return { { "money", price }, { "premium", office.rules.moneyPrice(price) },
        { "list", listOf(club->buildings, [](const auto& building) { return describe(*building); }) } };
}

// Finds free plots as well as buildings. The pointer belongs to the club's list, and null means
// that the position hasn't been unlocked.
static Building* at(const Office& office, int position)
{
    for (const auto& building : office.club->buildings)
        if (building->position == position)
            return building.get();
    return nullptr;
}

static Building& find(const Office& office, int id)
{
    // Free plots are passed over, so that an id of one can't be upgraded, cancelled or demolished.
    for (const auto& building : office.club->buildings)
        if (building->buildingId == id && !building->type.empty())
            return *building;
    throw Refusal("building.notFound");
}

// Plots can be unlocked in any order. The price depends on how many were bought.
static Value unlock(Office& office, int position, bool forGems)
{
    // With 3 free plots and 5 prices there are 8 positions, 0 to 7. The call lets -1 through, so
    // the lower bound is checked here too.
    const int most = int(office.rules["positionPrices"].size() + office.rules.data("buildingFreePosition"));
    if (position < 0 || position >= most)
        throw Refusal("building.notFound");
    if (at(office, position))
        throw Refusal("building.plotTaken");
    // Worked out before the new plot joins the list, because each record in it moves the price on
    // to the next step.
    const double price = positionPrice(office);
    if (forGems)
        office.payGems(office.rules.moneyPrice(price));
    else
        office.payMoney(price);
    const auto plot = make<Building>();
    // Counting gives a new id because no handler here takes a record out of the list; `demolish`
    // only empties it. Removing records would make ids come up twice.
    plot->buildingId = int(office.club->buildings.size()) + 1;
    plot->position = position;
    office.club->buildings.push_back(plot);
    return list(office, {});
}

static void build(Office& office, Building& building)
{
    auto& club = *office.club;
    const auto isBusy = [](const auto& each) { return each->isBusy(); };
    // The building itself isn't counted, as its own time is set at the end. With 2 builders, a
    // third construction is refused.
    if (std::ranges::count_if(club.buildings, isBusy) >= club.builders)
        throw Refusal("building.noBuilder");
    // The stock can't help to pay, but paying first makes room for it. With room for 1000, 900 in
    // the bank, a stock of 300 and a cost of 400, the club ends with 800; the other way round it
    // would be 600.
    const double stock = building.stock(office.rules, office.now);
    office.payMoney(office.rules.cost(building.type, building.level + 1));
    // The bank may have had no room for what the building holds, which would be lost now.
    const double former = club.money;
    club.earn(office.rules, stock);
    // Counts what has really reached the bank, not the whole stock.
    club.countFeat("productions", club.money - former);
    building.buildingTime = office.now + office.rules.time(building.type, building.level + 1);
}

static Value add(Office& office, std::string type, int position)
{
    auto* const plot = at(office, position);
    const int stadium = office.club->stadiumLevel();
    if (!plot || office.rules.building(type).isUndefined())
        throw Refusal("building.notFound");
    if (!plot->type.empty())
        throw Refusal("building.plotTaken");
    if (!office.rules.fits(type, plot->position))
        throw Refusal("building.reservedPosition");
    if (office.club->count(type) >= office.rules.allowed(type, stadium))
        throw Refusal("building.upgradeStadium", { { "stadiumLevel", office.rules.nextStadiumLevel(type, stadium) } });
    plot->type = type;
    // `build` charges for the level after this one, so a new building pays for level 1. `cancel`
    // also recognizes a first construction by the 0.
    plot->level = 0;
    plot->moneyTickets = 0;
    build(office, *plot);
    return describe(*plot);
}

static Value upgrade(Office& office, int buildingId)
{
    auto& building = find(office, buildingId);
    // The level hasn't risen yet during the work, so a second upgrade would pay for the same level
    // again and restart its time.
    if (building.isBusy())
        throw Refusal("building.underConstruction");
    if (building.level >= office.rules.building(building.type)["levelMax"].number(0))
        throw Refusal("building.levelMax");
    build(office, building);
    return describe(building);
}

static Value cancel(Office& office, int buildingId)
{
    auto& building = find(office, buildingId);
    if (!building.isBusy())
        throw Refusal("building.finished");
    // Pays back the full cost that `build` took for the next level. It is added directly instead
    // of through `earn`, so that a full bank doesn't cut it.
    office.club->money += office.rules.cost(building.type, building.level + 1);
    building.buildingTime = NEVER;
    // Production counts from now on, so the time spent on the construction yields nothing.
    building.productionTime = office.now;
    // A building that never reached level 1 becomes a free plot again, while a cancelled upgrade
    // leaves the building at its level.
    if (!building.level)
        building.type.clear();
    return describe(building);
}

// Finishes a construction for gems. Costs nothing if it has ended meanwhile.
static Value accelerate(Office& office, int buildingId)
{
    auto& building = find(office, buildingId);
    if (building.isBusy()) {
        office.payGems(office.rules.timePrice(building.buildingTime - office.now));
        // The end is moved to now before the club advances to now, so that the construction is due
        // at that moment.
        building.buildingTime = office.now;
        office.club->advance(office.rules, office.now);
    }
    return { { "premium", office.gems() } };
}

// Collects money from buildings. What the banks have no room for stays there.
static Value pickup(Office& office, const Value& buildingIds)
{
    auto& club = *office.club;
    const double former = club.money;
    for (const auto& id : parts(buildingIds)) {
        auto& building = find(office, whole(id));
        const double before = club.money, stock = building.stock(office.rules, office.now);
        if (before >= club.capacity(office.rules))
            break;
        // Tickets go first and on their own: the stock of such a building waits for another
        // pickup. What doesn't fit remains as tickets.
        if (building.moneyTickets > 0) {
            club.earn(office.rules, building.moneyTickets);
            building.moneyTickets -= club.money - before;
        } else if (stock >= 1) {
            club.earn(office.rules, stock);
            const double hourly = office.rules.production(building.type, building.level);
            // What didn't fit is kept by dating the production back. With a stock of 120, 60 an
            // hour and room for 90, 30 are left, so production starts half an hour ago. Rounding
            // the time up keeps the rest from shrinking.
            const double rest = std::floor(stock) - (club.money - before);
            building.productionTime = office.now - std::ceil(rest / hourly * Time::HOUR);
        }
    }
    club.countFeat("productions", club.money - former);
    return { { "money", club.money } };
}

// `buildingId` is the building or plot that moves from the first position to the second. If it is there already, the
// two have been swapped on another device of the manager.
static void swap(Office& office, int position1, int position2, int buildingId)
{
    auto* const first = at(office, position1);
    auto* const second = at(office, position2);
    if (!first || !second)
        throw Refusal("building.notFound");
    if (second->buildingId == buildingId)
        return;
    // A free plot may go anywhere, so only real buildings are held to the reserved positions. Both
    // directions are checked before either record moves.
    const auto fits = [&](const Building& building, int position) {
        return building.type.empty() || office.rules.fits(building.type, position);
    };
    if (!fits(*first, second->position) || !fits(*second, first->position))
        throw Refusal("building.reservedPosition");
    std::swap(first->position, second->position);
}

// Empties the record but keeps it with its id and position, so the plot stays unlocked and the
// price of the next one doesn't change. Nothing is paid back, not even for a construction under
// way.
static Value demolish(Office& office, int buildingId)
{
    auto& building = find(office, buildingId);
    building.type.clear();
    building.level = 0;
    building.buildingTime = NEVER;
    building.moneyTickets = 0;
    return describe(building);
}

std::vector<Call> buildingCalls()
{
    return {
        Office::call("GET", "/buildings", list, club("teamId")),
        Office::call("POST", "/buildings/position", unlock, number("position", -1, 1e6), flag("premium")),
        Office::call("PUT", "/buildings", add, text("type"), number("position", -1, 1e6)),
        Office::call("POST", "/buildings", upgrade, id("buildingId")),
        Office::call("POST", "/buildings/cancel", cancel, id("buildingId")),
        Office::call("POST", "/buildings/accelerate", accelerate, id("buildingId")),
        Office::call("POST", "/buildings/pickup", pickup, several("buildingId")),
        Office::call("POST", "/buildings/swap", swap, number("position1", -1, 1e6), number("position2", -1, 1e6),
            id("buildingId")),
        Office::call("DELETE", "/buildings", demolish, id("buildingId")),
    };
}

}
