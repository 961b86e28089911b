/*
 * Models a club with its buildings, players and plans: what is stored, what is shown to others and
 * to the owner, and how time changes it. The centre is advance, which brings a club up to a given
 * moment by replaying finished buildings and paydays in order, with scout points credited in
 * between, and then ends a training that is due. Energy and the stock of a building are instead
 * worked out when asked for, from a stored time. Building levels act on the rest mainly through
 * total, with the numbers taken from the rules.
 */
#include "server/club/Club.h"

#include "core/ObjectUtils.h"
#include "runtime/Numbers.h"
#include "server/club/NewClub.h"
#include "server/club/Rules.h"

#include <algorithm>

namespace server {

using core::WRITTEN;

// After a longer absence, only this many days bring salaries and scout points.
constexpr int COUNTED_DAYS = 30;
// Once the stadium is this many levels above the one that allows a sponsor, players expect the club to have one.
constexpr int GROWN = 2;
constexpr double LEAST_SALARY = 0.25; // unpaid players lower their salaries at most to this part of the maximum

// Only these keys are read into caracs by fromJSON. A skill missing here would still be written by
// toJSON, but not read back.
constexpr const char* SKILLS[] { "acceleration", "accelerationWithBall", "antiDodge", "antiFumble", "attackSpeed",
    "block", "defenseSpeed", "dodge", "dribble", "endurance", "fumble", "kickForce", "kickPrecision", "kickReception",
    "kickReceptionRange", "passDistancePrecision", "passForce", "passPrecision", "passReception", "passReceptionRange",
    "speed", "strength", "tackle", "toughness" };

// Descriptions are built from such lists of names, so a new field isn't shown to anybody until it
// is named in one.
Value pick(const Model& record, std::initializer_list<std::string_view> names)
{
    Value json = Value::record();
    for (const auto name : names)
        json.set(name, record.get(name));
    return json;
}

// The table is built on the first call and shared by all buildings, since it holds pointers to
// members and no values. The other models here do the same.
const Fields& Building::fields() const
{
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

// What the building has produced since productionTime, up to the value of its level. At 100 an
// hour and a value of 500, 3 hours give 300 and 8 hours give 500. It is 0 while the building is
// busy, and a productionTime still ahead counts as no time at all.
double Building::stock(const Rules& rules, double now) const
{
    const double hourly = rules.production(type, level);
    if (isBusy() || !hourly)
        return 0;
    return std::min(rules.value(type, level), hourly * std::max(now - productionTime, 0.0) / Time::HOUR);
}

const Fields& Player::fields() const
{
    static const Fields fields {
        { "playerId", &Player::playerId, WRITTEN },
        { "name", &Player::name, WRITTEN },
        { "age", &Player::age, WRITTEN },
        { "birthday", &Player::birthday, WRITTEN },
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
        { "unpaid", &Player::unpaid, WRITTEN },
        { "positions", &Player::positions, WRITTEN },
    };
    return fields;
}

// Each skill of a player is stored as a field of its own.
void Player::fromJSON(const Value& json, const core::ModelProvider& provider)
{
    Model::fromJSON(json, provider);
    for (const auto* skill : SKILLS)
        if (json.has(skill))
            caracs[skill] = json[skill].number(0);
}

Value Player::toJSON() const
{
    Value json = Model::toJSON();
    for (const auto& [carac, value] : caracs)
        json.set(carac, value);
    return json;
}

// Leaves out birthday, training, unpaid and positions, so others don't see them. The energy goes
// with its updateTime and energySpeed, as it is the value of that time and not of now.
Value Player::describe() const
{
    Value json = pick(*this,
        { "playerId", "name", "age", "position", "post", "card", "updateTime", "energy", "energySpeed", "injuryTime",
            "trainingSpeed", "salary", "maxSalary" });
    for (const auto& [carac, value] : caracs)
        json.set(carac, value);
    return json;
}

double Player::quality(const Rules& rules) const { return qualityOf(caracs, rules); }

// Grows steeply with quality: 50 gives about 2070, and twice the quality is worth some 18 times as
// much. Below a quality of about 12, the least worth of 5 applies.
double Player::worth(const Rules& rules) const { return std::max(std::pow(quality(rules), 4.2) / 6600, 5.0); }

// The unpaid part is taken off the worth, down to 1 at the least: a worth of 100 with 30 unpaid
// gives 70.
double Player::worthPaid(const Rules& rules) const { return std::max(worth(rules) - unpaid, 1.0); }

// Goes from 0 at the least salary to 1 at the maximum. With a maximum of 1000, a salaryMinRate of
// 0.4 and a salaryPow of 2, a salary of 700 lacks 300 of the range of 600, which gives 1 - 0.5 *
// 0.5 = 0.75. The check of the range also prevents a division by 0.
double Player::morale(const Rules& rules) const
{
    const int least = toInt(rules.data("salaryMinRate") * maxSalary), range = maxSalary - least;
    return salary > least && range > 0 ? 1 - std::pow(double(maxSalary - salary) / range, rules.data("salaryPow")) : 0;
}

// The inverse of morale, apart from rounding: with the same numbers, 0.75 gives 1000 - 600 * 0.5 =
// 700. The two must be changed together. The morale must not exceed 1, or the power would be taken
// of a negative number.
void Player::agreeTo(const Rules& rules, double morale)
{
    const int range = maxSalary - toInt(rules.data("salaryMinRate") * maxSalary);
    salary = toInt(maxSalary - range * std::pow(1 - morale, 1 / rules.data("salaryPow")));
}

void Player::renewContract(const Rules& rules)
{
    // Read before the maximum is replaced, so the player keeps his part of it: 300 of 400 becomes
    // 600 of a new 800. A player without a maximum so far starts at half.
    const double part = maxSalary > 0 ? double(salary) / maxSalary : 0.5;
    maxSalary = toInt(rules.data("maxSalaryRate") * std::pow(quality(rules), rules.data("maxSalaryPow")));
    salary = toInt(part * maxSalary);
}

// The key need not be the name of the member: "me" stands for ways here, and "data" for settings
// in GamePlan.
const Fields& Strategy::fields() const
{
    static const Fields fields {
        { "strategyId", &Strategy::strategyId, WRITTEN },
        { "groupId", &Strategy::groupId, WRITTEN },
        { "name", &Strategy::name, WRITTEN },
        { "type", &Strategy::type, WRITTEN },
        { "enabled", &Strategy::enabled, WRITTEN },
        { "editable", &Strategy::editable, WRITTEN },
        { "offensive", &Strategy::offensive, WRITTEN },
        { "me", &Strategy::ways, WRITTEN },
    };
    return fields;
}

const Fields& GamePlan::fields() const
{
    static const Fields fields {
        { "groupId", &GamePlan::groupId, WRITTEN },
        { "name", &GamePlan::name, WRITTEN },
        { "enabled", &GamePlan::enabled, WRITTEN },
        { "editable", &GamePlan::editable, WRITTEN },
        { "data", &GamePlan::settings, WRITTEN },
    };
    return fields;
}

const Fields& Plans::fields() const
{
    static const Fields fields {
        { "groups", &Plans::groups, WRITTEN },
        { "strategies", &Plans::strategies, WRITTEN },
    };
    return fields;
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
        { "guildHealTime", &Club::guildHealTime, WRITTEN },
        { "players", &Club::players, WRITTEN },
        { "gears", &Club::gears, WRITTEN },
        { "gearTimes", &Club::gearTimes, WRITTEN },
        { "memberId", &Club::memberId, WRITTEN },
        { "recruiterTime", &Club::recruiterTime, WRITTEN },
        { "specialTime", &Club::specialTime, WRITTEN },
        { "specialSeenTime", &Club::specialSeenTime, WRITTEN },
        { "specialLevels", &Club::specialLevels, WRITTEN },
        { "trainingType", &Club::trainingType, WRITTEN },
        { "trained", &Club::trained, WRITTEN },
        { "buildings", &Club::buildings, WRITTEN },
        { "salaries", &Club::salaries, WRITTEN },
        { "salariesCount", &Club::salariesCount, WRITTEN },
        { "sponsorMoney", &Club::sponsorMoney, WRITTEN },
        { "deals", &Club::deals, WRITTEN },
        { "feats", &Club::feats, WRITTEN },
        { "claimedFeats", &Club::claimedFeats, WRITTEN },
        { "gearShop", &Club::gearShop, WRITTEN },
        { "gearShopTime", &Club::gearShopTime, WRITTEN },
        { "roundWonTime", &Club::roundWonTime, WRITTEN },
        { "plans", &Club::plans, WRITTEN },
        { "tendencies", &Club::tendencies, WRITTEN },
    };
    return fields;
}

// The public view of a club. Money and other matters of the owner are added by describeToOwner,
// and a club without a country has no such key.
Value Club::describe() const
{
    Value json = pick(*this, { "teamId", "name", "level", "spectators" });
    if (!country.empty())
        json.set("country", country);
    json.set("gears", wornGears());
    Value squad = Value::list();
    for (const auto& player : players)
        squad.push(player->describe());
    json.set("players", squad);
    return json;
}

// Both records passed to extend have players: describe makes them with Player::describe, while
// pick takes the field of the club.
Value Club::describeToOwner() const
{
    return core::ObjectUtils::extend(describe(),
        pick(*this,
            { "money", "builders", "heals", "recruiterPoints", "renamePrice", "matchLeft", "auctionsVideo",
                "matchBonus", "trainingTime", "salaryTime", "changeSalaryTime", "guildHealTime", "players" }));
}

// Returns null for a player who isn't in the club. The pointer doesn't own the player, so it must
// not outlive his place in the list.
Player* Club::find(int playerId) const
{
    const auto found = std::ranges::find(players, playerId, &Player::playerId);
    return found == players.end() ? nullptr : found->get();
}

void Club::sign(Ref<Player> player)
{
    // Taken before the player is added, so it is his index in the list: the first gets 0, the
    // sixteenth 15.
    player->position = int(players.size());
    player->positions = Value::record();
    players.push_back(std::move(player));
}

void Club::wear(const std::string& gear, int gearLevel, double time)
{
    // Better gear of the same kind stays on. The same level passes, which replaces the time of the
    // worn gear. Gear that isn't worn counts as -1, so level 0 can be put on.
    if (gears[gear].number(-1) > gearLevel)
        return;
    gears.set(gear, gearLevel);
    gearTimes.set(gear, time);
}

// Takes off gear whose time has come, also when it is exactly the given time. Gear without a time
// counts as 0 and goes too. Both records lose the key, so they stay in step.
void Club::wearOut(double time)
{
    for (const Value worn = gears; const auto& [gear, gearLevel] : worn.entries())
        if (!(gearTimes[gear].number(0) > time)) {
            gears.remove(gear);
            gearTimes.remove(gear);
        }
}

// Joins kind and level into one text, such as "shoes_2,gloves_1", which is empty if nothing is
// worn.
std::string Club::wornGears() const
{
    std::string worn;
    for (const auto& [gear, gearLevel] : gears.entries())
        worn += (worn.empty() ? "" : ",") + std::string(gear) + "_" + gearLevel.toText();
    return worn;
}

// A club without a stadium has level 0.
int Club::stadiumLevel() const
{
    const auto stadium = std::ranges::find(buildings, "stadium", &Building::type);
    return stadium == buildings.end() ? 0 : (*stadium)->level;
}

int Club::count(std::string_view type) const
{
    return int(std::ranges::count(buildings, type, [](const auto& each) { return std::string_view(each->type); }));
}

// Adds up the values of all buildings of a type at their present level, so two with 500 and 300
// give 800. A building that is being extended still counts at its old level, which rises only in
// advance.
double Club::total(const Rules& rules, std::string_view type) const
{
    double sum = 0;
    for (const auto& building : buildings)
        if (building->type == type)
            sum += rules.value(type, building->level);
    return sum;
}

// The base helps only clubs with small banks. With a threshold of 1000 and a base of 500, a club
// without banks can hold 500, while banks for 2000 hold just that.
double Club::capacity(const Rules& rules) const
{
    const double banks = total(rules, "bank");
    return banks + (banks < rules.data("moneyCapacityBaseThreshold") ? rules.data("moneyCapacityBase") : 0);
}

// The mean over the squad, which must not be empty, since the sum is divided by its size.
double Club::morale(const Rules& rules) const
{
    double sum = 0;
    for (const auto& player : players)
        sum += player->morale(rules);
    return sum / double(players.size());
}

// A feat that wasn't counted before starts at 0.
void Club::countFeat(std::string_view type, double times) { feats.set(type, feats[type].number(0) + times); }

void Club::earn(const Rules& rules, double amount)
{
    // Income above the capacity is lost: with room for 1000, 900 and 250 make 1000. The outer
    // maximum keeps money that is already above the capacity, so earning never takes any away.
    money = std::max(money, std::min(money + std::floor(amount), capacity(rules)));
}

// Moves both clocks forward, never back. It must run before the loop in advance, which would
// otherwise replay each day of a long absence.
void Club::skipAbsence(double now)
{
    const double earliest = now - COUNTED_DAYS * Time::DAY;
    salaryTime = std::max(salaryTime, earliest);
    recruiterTime = std::max(recruiterTime, earliest);
}

void Club::advance(const Rules& rules, double now)
{
    skipAbsence(now);
    // An idle building ends at infinity, so the search below finds the busy one that finishes
    // first.
    const auto end
        = [](const Ref<Building>& building) { return building->isBusy() ? building->buildingTime : INFINITY; };
    // Events are applied in the order of time, since a finished building counts from that moment on.
    for (;;) {
        const auto next = std::ranges::min_element(buildings, {}, end);
        const double built = next == buildings.end() ? INFINITY : end(*next);
        // The next event, or now if none is due. For a building done at 10:00, a payday at 12:00
        // and now at 13:00, the loop takes three rounds. The minimum is one of these very values,
        // so comparing with == below is exact.
        const double then = std::min({ built, salaryTime, now });
        // Points up to this moment are credited before a level rises, so the hours before count at
        // the old level.
        scout(rules, then);
        if (then == built) {
            // Tested before the payday, so a building finished at the same moment already counts
            // for it. Its production starts when it was finished, not when the club is brought up
            // to date.
            ++(*next)->level;
            (*next)->productionTime = std::exchange((*next)->buildingTime, NEVER);
        } else if (then == salaryTime) {
            paySalaries(rules);
            // One day on from the last payday rather than from now, so each day that was missed
            // gets a round of its own.
            salaryTime += Time::DAY;
        } else {
            break;
        }
    }
    // Comes after the loop, so the training counts with the buildings finished by now. Clearing
    // the list keeps it from being applied again, and ids of players who have left match nobody.
    if (!trained.empty() && trainingTime <= now) {
        for (const auto& player : players)
            if (std::ranges::count(trained, player->playerId))
                train(rules, *player, trainingType);
        trained.clear();
    }
}

// Credits whole scout points. The time for the remaining fraction counts towards the next point.
void Club::scout(const Rules& rules, double now)
{
    // A clock that is still ahead would give negative points.
    if (now < recruiterTime)
        return;
    // At 0.5 points an hour, 5 hours make 2.5, of which 2 are credited. The clock then moves on by
    // the 4 hours these took, and 1 hour is left for the next point.
    const double hourly = total(rules, "auctions"), points = std::floor((now - recruiterTime) / Time::HOUR * hourly);
    recruiterPoints += int(points);
    // Without production the clock follows the given time, so a later building earns nothing for
    // the hours before it.
    recruiterTime = hourly > 0 ? recruiterTime + points / hourly * Time::HOUR : now;
}

// The sponsor pays, and the players get their salaries as far as there is money. If the club has a sponsor, or should
// have one by now, players who weren't paid in full lower their salaries, but not below a part of the maximum.
void Club::paySalaries(const Rules& rules)
{
    const double sponsored = std::floor(total(rules, "finance"));
    double bill = 0;
    // Players ask for nothing before their club can have a sponsor.
    if (rules.allowed("finance", stadiumLevel()) > 0)
        for (const auto& player : players)
            bill += player->salary;
    // Former days without salaries aren't reported with today's.
    salariesCount = salaries ? salariesCount + 1 : 1;
    // Like the line above, this needs salaries as they were before today, so both must stay ahead
    // of the line that adds today's change. A former sum of 0 starts the report anew.
    sponsorMoney = salaries ? sponsorMoney + sponsored : sponsored;
    // If the rules allow a sponsor from stadium level 3 on, this holds from level 5 on.
    const bool couldHaveOne = rules.allowed("finance", stadiumLevel() - GROWN) > 0;
    if ((sponsored > 0 || couldHaveOne) && money + sponsored < bill)
        for (const auto& player : players) {
            // All get the same part of their salary. For salaries of 100 and 300 and 200 at hand,
            // the bill of 400 leaves 50 and 150. The minimum below keeps a salary that is already
            // under the least part from rising.
            const double paid = player->salary * (sponsored + money) / bill;
            player->salary = std::min(player->salary, toInt(std::max(paid, LEAST_SALARY * player->maxSalary)));
        }
    // The new amount is worked out from the old money before it is stored, and debts aren't kept:
    // what is lacking is dropped at 0.
    const double former = std::exchange(money, std::max(money + sponsored - bill, 0.0));
    // Adds the net change, with the sponsor's money in it: from 500, with 200 from the sponsor and
    // a bill of 400, the club goes to 300, which adds -200.
    salaries += money - former;
    // A payday also sets the allowances for matches and auction videos back to full. What was left
    // over isn't added.
    matchLeft = int(rules.data("matchMaxChallenges"));
    auctionsVideo = int(rules.data("auctionVideoMax"));
}

// An injured player doesn't rest, and his rest counts from the later of the last update and the
// end of the injury. Updated at hour 0 and injured until hour 5, he has rested 3 hours at hour 8.
double Club::energyOf(const Rules& rules, const Player& player, double now) const
{
    if (player.injuryTime > now)
        return player.energy;
    const double rested = now - std::max(player.updateTime, player.injuryTime);
    return std::clamp(player.energy + regained(rules, player, rested), 0.0, 100.0);
}

double Club::regained(const Rules& rules, const Player& player, double rested) const
{
    // The infirmaries shorten the time needed, so their total is a part that must stay below 1:
    // 0.2 turns 4 points an hour into 5, and 0.5 would double them.
    const double hourly = player.energySpeed / (1 - total(rules, "infirmary")) * rules.data("energyPerHour");
    return hourly * std::max(rested, 0.0) / Time::HOUR;
}

// The worn level is the index into the levels of its kind, whose bonuses are added to the player's
// skills. A kind that isn't worn has no number and adds nothing.
Caracs Club::equipped(const Rules& rules, const Player& player) const
{
    Caracs caracs = player.caracs;
    for (const Value& kind : rules["gears"].items())
        if (const Value& worn = gears[kind["type"].text()]; worn.isNumber())
            for (const auto& [carac, bonus] : kind["levels"][toInt(worn.number())].entries())
                caracs[std::string(carac)] += bonus.number(0);
    return caracs;
}

// Combines energy and morale into a factor from 0.595 to 1. Energy 50 and morale 0.5 give 0.85 *
// 0.925, about 0.79. An injured player counts as having no energy, though energyOf still returns
// his stored value.
double Club::formOf(const Rules& rules, const Player& player, double now) const
{
    const double energy = player.injuryTime > now ? 0 : energyOf(rules, player, now);
    return (0.7 + 0.3 * energy / 100) * (0.85 + 0.15 * player.morale(rules));
}

// Energy and time must be set together, because energyOf adds the rest since updateTime. With the
// old time, the same hours would count twice.
void Club::setEnergy(Player& player, double energy, double now) const
{
    player.energy = std::clamp(energy, 0.0, 100.0);
    player.updateTime = now;
}

// Only adds to the training points and leaves the skills alone. With 10 points for the type, a
// trainingSpeed of 1.5 and buildings worth 0.2, the player gains 10 * 1.5 * 1.2 = 18. A type
// without points adds 0.
void Club::train(const Rules& rules, Player& player, int type) const
{
    player.training
        += rules["trainingTypes"][type]["points"].number(0) * player.trainingSpeed * (1 + total(rules, "training"));
}

}
