/*
 * Lets a club live through time that nobody watched. Nothing ticks here: each call is handed the
 * present time, and advance catches up on finished buildings, scout points, training and daily
 * settlements from the times stored with the club. Energy and the stock of a building are worked
 * out when asked for, from a stored amount and the moment when it held. The sums go through total,
 * which goes by building levels, so advance has to run first for finished buildings to count.
 */
#include "server/Club.h"

#include "runtime/Numbers.h"
#include "server/Rules.h"

#include <algorithm>

namespace server {

using core::WRITTEN;

// Times are in milliseconds, so an hourly rate is multiplied by a span and divided by HOUR.
constexpr double HOUR = 3600000, DAY = 24 * HOUR;
// Who stays away longer finds as much as after that time.
constexpr int SETTLED_DAYS = 30;

const Fields& Building::fields() const
{
    // Built at the first call and shared from then on, as it holds pointers to members and no
    // values.
    static const Fields fields {
        { "buildingId", &Building::buildingId, WRITTEN },
        { "type", &Building::type, WRITTEN },
        { "level", &Building::level, WRITTEN },
        { "position", &Building::position, WRITTEN },
        { "buildingTime", &Building::buildingTime, WRITTEN },
        { "productionTime", &Building::productionTime, WRITTEN },
        { "moneyTickets", &Building::moneyTickets, WRITTEN },
    };
    return fields;
}

double Building::stock(const Rules& rules, double now) const
{
    // A building under construction yields nothing, and one without a rate has no stock. Otherwise
    // it grows evenly up to the value of its level: at 100 an hour, 90 minutes give 150, or 120
    // where that is the limit. A productionTime in the future counts as no time at all.
    const double hourly = rules.production(type, level);
    if (isBusy() || !hourly)
        return 0;
    return std::min(rules.value(type, level), hourly * std::max(now - productionTime, 0.0) / HOUR);
}

const Fields& Player::fields() const
{
    static const Fields fields {
        { "playerId", &Player::playerId, WRITTEN },
        { "name", &Player::name, WRITTEN },
        { "age", &Player::age, WRITTEN },
        { "position", &Player::position, WRITTEN },
        { "post", &Player::post, WRITTEN },
        { "card", &Player::card, WRITTEN },
        { "updateTime", &Player::updateTime, WRITTEN },
        { "energy", &Player::energy, WRITTEN },
        { "energySpeed", &Player::energySpeed, WRITTEN },
        { "injuryTime", &Player::injuryTime, WRITTEN },
        { "training", &Player::training, WRITTEN },
        { "trainingSpeed", &Player::trainingSpeed, WRITTEN },
        { "salary", &Player::salary, WRITTEN },
        { "maxSalary", &Player::maxSalary, WRITTEN },
        { "positions", &Player::positions, WRITTEN },
    };
    return fields;
}

// His skills stand beside the other fields.
void Player::fromJSON(const Value& json, const core::ModelProvider& provider)
{
    Model::fromJSON(json, provider);
    // A key that fields() doesn't know is taken for a skill, so a new member that gets saved needs
    // its entry in the table, or it would turn up among the skills.
    for (const auto& [key, value] : json.entries())
        if (!fields().find(key))
            caracs[key] = value.number(0);
}

Value Player::toJSON() const
{
    Value json = Model::toJSON();
    for (const auto& [carac, value] : caracs)
        json.set(carac, value);
    return json;
}

const Fields& Club::fields() const
{
    static const Fields fields {
        { "teamId", &Club::teamId, WRITTEN },
        { "name", &Club::name, WRITTEN },
        { "country", &Club::country, WRITTEN },
        { "level", &Club::level, WRITTEN },
        { "money", &Club::money, WRITTEN },
        { "builders", &Club::builders, WRITTEN },
        { "heals", &Club::heals, WRITTEN },
        { "recruiterPoints", &Club::recruiterPoints, WRITTEN },
        { "spectators", &Club::spectators, WRITTEN },
        { "renamePrice", &Club::renamePrice, WRITTEN },
        { "matchLeft", &Club::matchLeft, WRITTEN },
        { "auctionsVideo", &Club::auctionsVideo, WRITTEN },
        { "matchBonus", &Club::matchBonus, WRITTEN },
        { "trainingTime", &Club::trainingTime, WRITTEN },
        { "salaryTime", &Club::salaryTime, WRITTEN },
        { "changeSalaryTime", &Club::changeSalaryTime, WRITTEN },
        { "players", &Club::players, WRITTEN },
        { "memberId", &Club::memberId, WRITTEN },
        { "recruiterTime", &Club::recruiterTime, WRITTEN },
        { "trainingType", &Club::trainingType, WRITTEN },
        { "trained", &Club::trained, WRITTEN },
        { "buildings", &Club::buildings, WRITTEN },
        { "salaries", &Club::salaries, WRITTEN },
        { "salariesCount", &Club::salariesCount, WRITTEN },
    };
    return fields;
}

Value Club::describe() const
{
    // Starts from everything and takes away what others mustn't see. A new private field that
    // joins the table above has to join this list, too, or everybody gets it.
    Value json = toJSON();
    for (const auto* hidden :
        { "memberId", "recruiterTime", "trainingType", "trained", "buildings", "salaries", "salariesCount" })
        json.remove(hidden);
    if (country.empty())
        json.remove("country");
    return json;
}

int Club::stadiumLevel() const
{
    // The first stadium counts. Without one the level is 0, and during an extension it is still
    // the old one, as advance raises it at the end.
    const auto stadium = std::ranges::find(buildings, "stadium", [](const auto& each) { return each->type; });
    return stadium == buildings.end() ? 0 : (*stadium)->level;
}

int Club::count(std::string_view type) const
{
    return int(std::ranges::count(buildings, type, [](const auto& each) { return std::string_view(each->type); }));
}

double Club::total(const Rules& rules, std::string_view type) const
{
    // Levels are turned into values one by one before they are added, so two buildings of level 1
    // needn't equal one of level 2.
    double sum = 0;
    for (const auto& building : buildings)
        if (building->type == type)
            sum += rules.value(type, building->level);
    return sum;
}

double Club::capacity(const Rules& rules) const
{
    // The base is a help for clubs with small banks and falls away at the threshold. With a
    // threshold of 1000 and a base of 500, banks for 800 hold 1300, but banks for 1000 hold just
    // these.
    const double banks = total(rules, "bank");
    return banks + (banks < rules.data("moneyCapacityBaseThreshold") ? rules.data("moneyCapacityBase") : 0);
}

void Club::earn(const Rules& rules, double amount)
{
    // Money above the capacity stays, but doesn't grow. With room for 1000, a club that has 900
    // and earns 250.7 ends at 1000, and one that has 1200 keeps 1200. A negative amount changes
    // nothing, which is why settle takes losses off by itself.
    money = std::max(money, std::min(money + std::floor(amount), capacity(rules)));
}

void Club::advance(const Rules& rules, double now)
{
    // Buildings come first, so that all the steps below count with the new levels. A buildingTime
    // of NEVER fails the comparison, as NaN does with each number.
    for (const auto& building : buildings)
        if (building->buildingTime <= now) {
            ++building->level;
            // Production starts when the construction ended, not when somebody looked, and the
            // building is free again.
            building->productionTime = std::exchange(building->buildingTime, NEVER);
        }
    // The fraction of a point goes on growing.
    if (const double hourly = total(rules, "auctions"); hourly > 0) {
        // At 2 points an hour, 100 minutes make 3.33: 3 points are paid, and recruiterTime moves
        // on by 90 minutes. The other 10 count next time.
        const double points = std::floor((now - recruiterTime) / HOUR * hourly);
        recruiterPoints += int(points);
        recruiterTime += points / hourly * HOUR;
    } else {
        // Time without such a building must not pile up, or the first one would pay for all of it
        // at once.
        recruiterTime = now;
    }
    if (!trained.empty() && trainingTime <= now) {
        // Players who have left the club meanwhile are passed over. The list is cleared
        // afterwards, or the next call would train them again.
        for (const auto& player : players)
            if (std::ranges::count(trained, player->playerId))
                train(rules, *player, trainingType);
        trained.clear();
    }
    // Both ends count: after a year away the club settles 31 times, from 30 days ago up to now,
    // and the next settlement is due a day from now.
    salaryTime = std::max(salaryTime, now - SETTLED_DAYS * DAY);
    for (; salaryTime <= now; salaryTime += DAY)
        settle(rules);
}

// The sponsor pays, and the players get their salaries as long as there is money.
void Club::settle(const Rules& rules)
{
    double bill = 0;
    for (const auto& player : players)
        bill += player->salary;
    // Holds the result of the latest settlement, not a sum; salariesCount tells how many there
    // were. A gain is cut at the capacity by earn, and a loss stops at 0, so a club has no debts.
    salaries = std::floor(total(rules, "finance")) - bill;
    ++salariesCount;
    if (salaries > 0)
        earn(rules, salaries);
    else
        money = std::max(money + salaries, 0.0);
    matchLeft = int(rules.data("matchMaxChallenges"));
    auctionsVideo = int(rules.data("auctionVideoMax"));
}

double Club::energyOf(const Rules& rules, const Player& player, double now) const
{
    // An injured player doesn't recover: his energy stands still until the injury ends.
    if (player.injuryTime > now)
        return player.energy;
    // The infirmary shortens the time of recovery: a total of 0.5 doubles the speed. The total has
    // to stay below 1.
    const double hourly = player.energySpeed / (1 - total(rules, "infirmary")) * rules.data("energyPerHour");
    // Rest begins at the later of both times. With 40 left, an injury that ended two hours ago and
    // 5 an hour, he has 50, however old updateTime is.
    const double rested = std::max(now - std::max(player.updateTime, player.injuryTime), 0.0);
    return std::clamp(player.energy + hourly * rested / HOUR, 0.0, 100.0);
}

void Club::setEnergy(Player& player, double energy, double now) const
{
    // Energy and its time change together. With the old time, the rest that is already in the new
    // amount would be added once more.
    player.energy = std::clamp(energy, 0.0, 100.0);
    player.updateTime = now;
}

void Club::train(const Rules& rules, Player& player, int type) const
{
    // These are points to spend, not skills. A training worth 10 gives 18 to a player with a speed
    // of 1.5 whose club has a bonus of 0.2.
    player.training
        += rules["trainingTypes"][type]["points"].number(0) * player.trainingSpeed * (1 + total(rules, "training"));
}

}
