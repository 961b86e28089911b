/*
 * Changes the manager's squad: names, places, posts, health, training and new players.
 * playerCalls() ties the paths to functions that look up players through the office and change
 * them in place. Where something costs heals or gems, the payment comes before the change. Healing
 * one or all players rests on neededHeals() and heal(), and spending training points on canGrow().
 */
#include "runtime/Numbers.h"
#include "runtime/Text.h"
#include "server/club/Dice.h"
#include "server/club/Names.h"
#include "server/host/Incoming.h"
#include "server/office/Office.h"

#include <algorithm>

namespace server {

static Value save(Office& office, const Value& edited)
{
    auto& player = office.player(edited["playerId"]);
    // The name is cut first and cleaned afterwards. If nothing readable is left, the player keeps
    // his old name; other fields of the record are ignored.
    if (const auto name = readable(slice16(edited["name"].text(), 0, LONGEST_NAME)); !name.empty())
        player.name = name;
    return player.toJSON();
}

// Swaps two players in a formation, or in the squad when `type` is empty. `aim` is the place that the first one is to
// get. If he has it already, they have been swapped on another device of the manager.
static void swap(Office& office, int playerId1, int playerId2, std::string type, const Value& aim)
{
    auto& first = office.player(playerId1);
    auto& second = office.player(playerId2);
    if (type.empty()) {
        if (aim != Value(first.position))
            std::swap(first.position, second.position);
        return;
    }
    // The type becomes a key in the players' positions, so only known formations are accepted.
    if (!office.rules["usStrategies"].has(type))
        throw Refusal("unknownError");
    // Both places are read before either is written, since the first put() overwrites one of them.
    const Value place = first.positions[type], other = second.positions[type];
    if (Value(place.number(-1)) == aim) // players without a place are on the bench
        return;
    // A player on the bench has no entry at all, so a missing place is passed on by removing the
    // entry.
    const auto put = [&](Player& player, const Value& at) {
        if (at.isNumber())
            player.positions.set(type, at);
        else
            player.positions.remove(type);
    };
    put(first, other);
    put(second, place);
}

// Each heal shortens the player's injury. When there is none left, the remaining heals give him energy.
static void heal(const Office& office, Player& player, int heals)
{
    // With a step of 1 hour, an injury of 2.5 more hours and 4 heals, 3 heals go to the injury and
    // 1 to energy.
    const double step = office.rules.data("healInjuryTime");
    const double energy = office.club->energyOf(office.rules, player, office.now);
    // A started step takes a whole heal. The limits keep the share between none and all of the
    // heals.
    const int ofInjury = std::clamp(toInt(std::ceil((player.injuryTime - office.now) / step)), 0, heals);
    player.injuryTime -= ofInjury * step;
    // The last heal usually overshoots, which leaves a moment in the past; 0 stands for no injury.
    if (player.injuryTime <= office.now)
        player.injuryTime = 0;
    office.club->setEnergy(player, energy + (heals - ofInjury) * office.rules.data("healEnergy"), office.now);
}

// Injury and energy are rounded up separately, because heal() never splits one heal between them.
// With 2.5 steps of injury, energy 70 and 20 energy per heal, that makes 3 + 2 = 5.
static int neededHeals(const Office& office, const Player& player)
{
    const double injury = std::max(player.injuryTime - office.now, 0.0) / office.rules.data("healInjuryTime");
    const double energy = 100 - office.club->energyOf(office.rules, player, office.now);
    return toInt(std::ceil(injury) + std::ceil(energy / office.rules.data("healEnergy")));
}

static Value healOne(Office& office, int playerId, int heals)
{
    auto& player = office.player(playerId);
    // He may have rested since the manager saw how many heals he needs.
    heals = std::min(heals, neededHeals(office, player));
    // Only the reduced number is paid: a manager who offers 5 heals for a player who needs 3 pays
    // 3.
    office.payHeals(heals);
    heal(office, player, heals);
    return { { "heals", office.club->heals }, { "player", player.toJSON() } };
}

static Value healAll(Office& office, const Value& playerIds)
{
    for (const auto& player : office.players(playerIds)) {
        // The need is worked out here for each player, so the request names only the players and
        // no quantities.
        const int heals = neededHeals(office, *player);
        office.payHeals(heals);
        heal(office, *player, heals);
    }
    return office.describeClub();
}

static Value changePost(Office& office, int playerId, std::string post)
{
    auto& player = office.player(playerId);
    // An unknown post must be refused before any gems are paid.
    if (!std::ranges::count(office.rules.posts(), post))
        throw Refusal("unknownError");
    // He may have got the post on another device of the manager.
    if (player.post != post)
        office.payGems(int(office.rules.data("premiumPostChange")));
    player.post = post;
    return player.toJSON();
}

static void dismiss(Office& office, int playerId) { office.release(office.player(playerId)); }

static Value startTraining(Office& office, int type, std::string playerIds)
{
    auto& club = *office.club;
    // The call allows types up to 100. One that the rules don't describe yields no record and is
    // refused below.
    const Value& training = office.rules["trainingTypes"][type];
    const auto players = office.players(playerIds);
    if (!training.isRecord() || players.empty())
        throw Refusal("training.noPlayer");
    // A club has one training at a time. trainingTime is the moment it ends, so a new one may
    // start from exactly then.
    if (club.trainingTime > office.now)
        throw Refusal("training.running");
    for (const auto& player : players) {
        if (player->injuryTime > office.now)
            throw Refusal("player.injured");
        const double energy = club.energyOf(office.rules, *player, office.now);
        // The cost is taken from the energy he has now, which is why it is worked out first and
        // stored with the present time.
        club.setEnergy(*player, energy - training["energy"].number(0), office.now);
        club.trained.push_back(player->playerId);
    }
    club.trainingType = type;
    club.countFeat("trainings");
    club.trainingTime = office.now + training["time"].number(0);
    return office.describeClub();
}

// Gives all players the intensive training at once, without its cost in energy.
static Value trainAtOnce(Office& office, int times)
{
    constexpr int INTENSIVE = 2;
    // The price is multiplied before it is made a whole number, so fractions add up over all the
    // times instead of being lost in each.
    office.payGems(toInt(times * office.rules.data("premiumTraining")));
    for (int time = 0; time < times; ++time)
        for (const auto& player : office.club->players)
            office.club->train(office.rules, *player, INTENSIVE);
    office.club->countFeat("trainings", times);
    return office.describeClub();
}

// Tells whether one more point fits: the skill must exist and lie below the maximum for the club's
// level.
static bool canGrow(const Office& office, const Player& player, const std::string& carac)
{
    const auto found = player.caracs.find(carac);
    return found != player.caracs.end() && found->second < office.rules.caracMax(office.club->level);
}

// Each entry of the list spends one point, so a skill named twice grows by 2. Points and maximum
// are checked anew for each entry, since the one before may have used them up.
static void allocate(Office& office, int playerId, const Value& caracs)
{
    auto& player = office.player(playerId);
    for (const auto& carac : parts(caracs)) {
        if (player.training < 1)
            throw Refusal("training.noPoint");
        if (!std::ranges::count(office.rules.trainableCaracs(), carac) || !canGrow(office, player, carac))
            throw Refusal("player.caracMax");
        // canGrow() has found the skill, so this access can't add a new one.
        ++player.caracs[carac];
        --player.training;
    }
}

// Spends the points of each player on his best skill that can still grow.
static Value allocateAll(Office& office, const Value& playerIds)
{
    const auto caracs = office.rules.trainableCaracs();
    for (const auto& player : office.players(playerIds))
        for (; player->training >= 1; --player->training) {
            // The choice is repeated for each point, since a skill may reach its maximum. With 12,
            // 15 and 15, a maximum of 16 and 3 points, both 15s become 16, then the 12 becomes 13.
            // Among equals the first in the rules' order wins.
            const std::string* best = nullptr;
            for (const auto& carac : caracs)
                if (canGrow(office, *player, carac) && (!best || player->caracs[carac] > player->caracs[*best]))
                    best = &carac;
            // Leaving the loop here skips the decrement, so points that fit nowhere stay with the
            // player.
            if (!best)
                break;
            ++player->caracs[*best];
        }
    return office.describeClub();
}

// Buys some new players with random posts.
static Value buyPlayers(Office& office)
{
    constexpr int COUNT = 3;
    office.payGems(int(office.rules.data("premiumPackCost")));
    // One Dice serves the whole pack, and each post is drawn from the full list, so posts may
    // repeat.
    Dice dice(office.count("packs"));
    for (int bought = 0; bought < COUNT; ++bought)
        office.hire(dice.pick(office.rules.posts()));
    return office.describeClub();
}

std::vector<Call> playerCalls()
{
    // The order of the fields must follow the functions' parameters. "carac" may be long because
    // allocate() expects one name per point.
    return {
        Office::call("POST", "/players", save, record("player"), SELECTED_TEAM),
        Office::call("POST", "/players/swap", swap, id("playerId1"), id("playerId2"), text("strategy"),
            number("position", -1, 1e6), SELECTED_TEAM),
        Office::call("POST", "/players/heal", healOne, id("playerId"), number("quantity", 0, 1e6), SELECTED_TEAM),
        Office::call("POST", "/players/heal/all", healAll, several("playerIds"), SELECTED_TEAM),
        Office::call("POST", "/players/post", changePost, id("playerId"), text("post"), SELECTED_TEAM),
        Office::call("DELETE", "/players", dismiss, id("playerId")),
        Office::call("POST", "/premium/pack", buyPlayers),
        Office::call("POST", "/trainings", startTraining, number("type", 0, 100), several("playerIds"), SELECTED_TEAM),
        Office::call("POST", "/trainings/premium", trainAtOnce, number("nb", 0, 1000), SELECTED_TEAM),
        Office::call("POST", "/trainings/allocate", allocate, id("playerId"), text("carac", 50'000),
            number("value", 0, 1e9), SELECTED_TEAM),
        Office::call("POST", "/trainings/allocate/all", allocateAll, several("playerIds"), SELECTED_TEAM),
    };
}

}
