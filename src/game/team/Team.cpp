/*
 * Keeps a club's balances, splits its squad into first team and bench, and derives strengths,
 * costs and waiting times from the players. Replies, payments and earnings end in the same
 * setters, which signal a change when the value differs from the present one. The premium balance
 * is held by the member in G, the others by the team itself. Figures about players are worked out
 * anew on every call, so they follow `players` without a refresh, and the order of that list
 * decides who is in the first team.
 */
#include "game/team/Team.h"

#include "core/ArrayUtils.h"
#include "core/Fields.h"
#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/G.h"
#include "game/ZKMember.h"
#include "game/guild/Guild.h"
#include "game/market/Gear.h"
#include "game/market/PremiumPack.h"
#include "game/tournament/TournamentEvent.h"
#include "runtime/Text.h"
#include "services/facebook/FacebookFriend.h"

#include <algorithm>

namespace game {

// The client hides the offer this long before the server's deadline, so that no purchase comes too late.
constexpr double PACK_MARGIN = 2 * C::MINUTE;

Team::Team()
    : premiumPack(make<PremiumPack>())
{
}

bool Team::hasAsGood(const Gear& gear) const
{
    // The first gear of the type decides, so the list is expected to hold one per type.
    const auto own = std::ranges::find(gears, gear.type, [](const auto& each) { return each->type; });
    return own != gears.end() && (*own)->level >= gear.level;
}

const Fields& Team::fields() const
{
    // Built once and shared by all teams. Where a second member is given, it is the setter for the
    // value: "money" goes through mergeMoney(), which adds the earnings that the server hasn't
    // counted yet.
    static const Fields fields {
        { "teamId", &Team::teamId },
        { "name", &Team::name, &Team::setName },
        { "level", &Team::level },
        { "country", &Team::country },
        { "ranking", &Team::ranking },
        { "players", &Team::players },
        { "matchLeft", &Team::matchLeft },
        { "guild", &Team::guild },
        { "guildTitle", &Team::guildTitle },
        { "guildHealTime", &Team::guildHealTime },
        { "trainingTime", &Team::trainingTime },
        { "salaryTime", &Team::salaryTime },
        { "changeSalaryTime", &Team::changeSalaryTime },
        { "matchBonus", &Team::matchBonus },
        { "inTournament", &Team::inTournament },
        { "nbUnreadMessages", &Team::nbUnreadMessages },
        { "premiumPack", &Team::premiumPack },
        { "premiumPackTime", &Team::premiumPackTime },
        { "renamePrice", &Team::renamePrice },
        { "facebookId", &Team::facebookId },
        { "quality", &Team::quality },
        { "auctionsVideo", &Team::auctionsVideo },
        { "gears", &Team::gears },
        { "tournamentEvent", &Team::tournamentEvent },
        { "worldcup", &Team::worldcup },
        { "worldcupTime", &Team::worldcupTime },
        { "inHCup", &Team::inHCup },
        { "hcupTime", &Team::hcupTime },
        { "money", &Team::money, &Team::mergeMoney },
        { "builders", &Team::builders, &Team::setBuilders },
        { "spectators", &Team::spectators, &Team::setSpectators },
        { "recruiterPoints", &Team::recruiterPoints, &Team::setRecruiterPoints },
        { "heals", &Team::heals, &Team::setHeals },
        { "premium", &Team::premium, &Team::setPremium },
    };
    return fields;
}

// For a national team, `_name` is the country's key, lowercased to match the keys of the
// translations.
std::string Team::name() const { return worldcup ? G::lang().t("lib.countries." + toLower(_name)) : _name; }

void Team::updateBalances(const Value& reply)
{
    // A balance that the reply leaves out keeps its value, so a partial reply doesn't reset the
    // others. The names must match those in fields().
    for (const auto* balance : { "money", "premium", "heals", "recruiterPoints", "builders" })
        if (!reply[balance].isNothing())
            set(balance, reply[balance]);
}

void Team::pay(const Price& price)
{
    // Parts of the price that are 0 leave their balance as it is and send no signal: `{ .premium =
    // 30 }` touches the premium currency alone. Nothing here checks that the balance suffices.
    setMoney(money() - price.money);
    setPremium(premium() - price.premium);
    setHeals(heals() - price.heals);
    setRecruiterPoints(recruiterPoints() - price.recruiterPoints);
}

double Team::earn(double money)
{
    const double former = this->money();
    setMoney(addWithinCapacity(former, money));
    // Measured from the balance itself, so that the limit and the rounding are accounted for. With
    // 900 in a bank for 1000, earning 250 stores 1000 and returns 100.
    return this->money() - former;
}

double Team::addWithinCapacity(double money, double more) const
{
    // The outer max keeps a balance that is already above the capacity: 1200 in a bank for 1000
    // stays 1200. The order of the arguments of min matters, because a comparison with NaN is
    // false and min then returns its first argument, the full sum. Swapped, an unset capacity
    // would swallow the earnings.
    return std::max(money, std::min(money + more, _moneyMax));
}

void Team::setMoney(double money)
{
    if (money == this->money())
        return;
    _money.setValue(std::floor(money));
    signalMoneyChanged.dispatch();
}

void Team::change(SecureValue& counter, int value)
{
    if (value == counter.integer())
        return;
    counter.setValue(value);
    signalMoneyChanged.dispatch();
}

int Team::premium() const { return G::member().premium(); }

// Only the manager's own premium currency is known. Listeners of his club are notified by the account's signal, also
// when his national team pays.
void Team::setPremium(int premium)
{
    // For a team that isn't the manager's, nothing is stored, so pay() leaves the account alone
    // there.
    if (!me || premium == this->premium())
        return;
    // Stored before the signals, so that listeners who call premium() read the new balance.
    G::member().setPremium(premium);
    signalMoneyChanged.dispatch();
    G::member().signalChanged.dispatch();
}

Color Team::color() const
{
    // The first match wins: a friend's club keeps the friend's colour even if it has a guild, and
    // white is left for clubs with neither.
    if (me)
        return 0xFFF200;
    if (facebookFriend)
        return 0x85B0F8;
    return guild ? guild->color() : 0xFFFFFF;
}

int Team::nextBuilderPremiumCost() const
{
    const Value& costs = C::BUILDER_PREMIUM_COSTS();
    // The list starts with the price of the second builder, so one builder reads index 0. Without
    // builders the index would be -1, hence the check.
    return builders() > 0 ? toInt(costs[builders() - 1].number(0)) : 0;
}

static std::size_t firstTeamSize(const std::vector<Ref<Player>>& players)
{
    // The limit keeps the iterators of firstTeam() and substitutes() within the list. If a team
    // has 11 places, 9 players all belong to the first team and the bench is empty; both methods
    // split at the same place, so nobody is in both.
    return std::min(players.size(), std::size_t(toUint(C::PLAYERS_PER_TEAM())));
}

std::vector<Ref<Player>> Team::firstTeam() const
{
    return { players.begin(), players.begin() + std::ptrdiff_t(firstTeamSize(players)) };
}

std::vector<Ref<Player>> Team::substitutes() const
{
    return { players.begin() + std::ptrdiff_t(firstTeamSize(players)), players.end() };
}

std::vector<Ref<Player>> Team::selectedPlayers() const
{
    return ArrayUtils::filter(players, [](const auto& player) { return player->selected; });
}

int Team::neededHeals(const std::vector<Ref<Player>>& injured)
{
    // Returns the heals for a lack of time or energy: 0 if nothing is lacking, or if the value is NaN.
    const auto heals
        = [](double lacking, double healed) { return lacking > 0 ? toInt(std::ceil(lacking / healed)) : 0; };
    int needed = 0;
    // Rounded up per player and per need, since a heal isn't shared. If one heal restores 20
    // energy, two players at 70 lack 30 each and need 2 + 2 heals, not 3.
    for (const auto& player : injured)
        needed += heals(player->injuryRemainingTime(), C::HEAL_INJURY_TIME())
            + heals(100 - player->currentEnergy(), C::HEAL_ENERGY());
    return needed;
}

// Divided by the full size of a team, not by the players present: 9 players at 80 in a team of 11
// give 720 / 11, about 65. This also avoids a division by 0 for an empty squad.
double Team::firstTeamEnergy() const { return sum(&Player::currentEnergy, true) / C::PLAYERS_PER_TEAM(); }
bool Team::isRested() const { return firstTeamEnergy() >= C::ENERGY_AUTO_TRAINING; }
double Team::firstTeamQuality() const { return sum(&Player::quality, true) / C::PLAYERS_PER_TEAM(); }

double Team::averageQuality() const
{
    // An empty squad gives 0 / 0, which is NaN, and then the quality sent for the club is used.
    const double average = mean(&Player::quality);
    return isSet(average) ? average : quality;
}

// Returns the largest figure of the players, at least 0.
template <class Figure> static double largest(const std::vector<Ref<Player>>& players, Figure figure)
{
    // Starting from 0 turns negative times into 0, and a NaN figure is skipped because its
    // comparison is false.
    double most = 0;
    for (const auto& player : players)
        most = std::max(most, std::invoke(figure, *player));
    return most;
}

double Team::energyMax() const { return largest(players, &Player::currentEnergy); }
double Team::injuryRemainingTime() const { return largest(players, &Player::injuryRemainingTime); }

static double timeToRest(const Player& player, double energy)
{
    // Going from 40 to 100 at 12 energy per hour takes 60 / 12 = 5 hours. The result is negative
    // if the player has more than `energy` already.
    return (energy - player.currentEnergy()) / player.energyPerHour() * C::HOUR;
}

double Team::energyRecoveringRemaningTime() const
{
    return largest(players, [](const Player& player) { return timeToRest(player, 100); });
}

double Team::minEnergyTrainingTime() const
{
    // Stays infinite without players. Negative times aren't cut off, as they show that somebody is
    // ready now.
    double least = INFINITY;
    for (const auto& player : players)
        least = std::min(least, timeToRest(*player, C::ENERGY_AUTO_TRAINING));
    return least;
}

bool Team::hasTrainingPoints(const std::vector<Ref<Player>>& among) const
{
    const double most = C::playersCaracsMax(unsigned(level));
    // A fraction of a point can't be spent, so a player needs at least one whole point, and a
    // quality below the maximum for the club's level.
    return std::ranges::any_of(
        among, [=](const auto& player) { return player->training >= 1 && player->quality() < most; });
}

unsigned Team::trainingPoint() const
{
    // Cut to whole points before adding: 1.7 and 1.6 give 2, not 3.
    return toUint(sum([](const Player& player) { return toInt(player.training); }));
}

double Team::trainingRemainingTime() const
{
    const double left = trainingTime - TimeUtils::now();
    // A NaN `trainingTime` fails the comparison too and gives 0.
    return left > 0 ? left : 0;
}

double Team::remainingPremiumPackTime() const { return premiumPackTime - TimeUtils::now() - PACK_MARGIN; }
double Team::guildHealRemainingTime() const { return guildHealTime - TimeUtils::now(); }
// With a rate of 0.5, a highest salary of 1000 and a bonus rate of 3, the bonus costs 1500. It is
// 0 until `highestMaxSalary` has been set.
double Team::_matchBonusSum(double rate) const { return std::floor(rate * highestMaxSalary * C::MATCH_BONUS_RATE()); }

void Team::setRanking(int place)
{
    // Place 0 becomes rank 1, and -1 becomes 0, the value for an unknown rank.
    leagueRanking = unsigned(place + 1);
    signalUpdated.dispatch();
}

std::string Team::toString() const { return "[Team #" + std::to_string(teamId) + " \"" + name() + "\"]"; }

}
