#include "core/StringUtils.h"
#include "runtime/Numbers.h"
#include "runtime/Text.h"
#include "server/Dice.h"
#include "server/Incoming.h"
#include "server/Office.h"

#include <algorithm>

namespace server {

static Value save(Office& office, const Value& fields)
{
    const Value edited = readData(fields["player"]);
    auto& player = office.player(edited["playerId"]);
    if (const auto name = core::StringUtils::trim(edited["name"].text()); !name.empty())
        player.name = slice16(name, 0, LONGEST_NAME);
    return player.toJSON();
}

// In the formation of that type, else in the squad.
static Value swap(Office& office, const Value& fields)
{
    auto& first = office.player(fields["playerId1"]);
    auto& second = office.player(fields["playerId2"]);
    const std::string type(fields["strategy"].text());
    if (type.empty()) {
        std::swap(first.position, second.position);
        return nullptr;
    }
    if (!office.rules["usStrategies"].has(type))
        throw Refusal("unknownError");
    const Value place = first.positions[type], other = second.positions[type];
    const auto put = [&](Player& player, const Value& at) {
        if (at.isNumber())
            player.positions.set(type, at);
        else
            player.positions.remove(type);
    };
    put(first, other);
    put(second, place);
    return nullptr;
}

// Each heal shortens an injury, and then gives energy.
static void heal(const Office& office, Player& player, int heals)
{
    const double step = office.rules.data("healInjuryTime");
    const double energy = office.club->energyOf(office.rules, player, office.now);
    const int ofInjury = std::clamp(toInt(std::ceil((player.injuryTime - office.now) / step)), 0, heals);
    player.injuryTime -= ofInjury * step;
    if (player.injuryTime <= office.now)
        player.injuryTime = 0;
    office.club->setEnergy(player, energy + (heals - ofInjury) * office.rules.data("healEnergy"), office.now);
}

static int neededHeals(const Office& office, const Player& player)
{
    const double injury = std::max(player.injuryTime - office.now, 0.0) / office.rules.data("healInjuryTime");
    const double energy = 100 - office.club->energyOf(office.rules, player, office.now);
    return toInt(std::ceil(injury) + std::ceil(energy / office.rules.data("healEnergy")));
}

static Value healOne(Office& office, const Value& fields)
{
    auto& player = office.player(fields["playerId"]);
    const int heals = whole(fields["quantity"]);
    office.payHeals(heals);
    heal(office, player, heals);
    return { { "heals", office.club->heals }, { "player", player.toJSON() } };
}

static Value healAll(Office& office, const Value& fields)
{
    for (const auto& player : office.players(fields["playerIds"])) {
        const int heals = neededHeals(office, *player);
        office.payHeals(heals);
        heal(office, *player, heals);
    }
    return office.describeClub();
}

static Value changePost(Office& office, const Value& fields)
{
    auto& player = office.player(fields["playerId"]);
    const std::string post(fields["post"].text());
    if (!std::ranges::count(office.rules.posts(), post))
        throw Refusal("unknownError");
    office.payGems(int(office.rules.data("premiumPostChange")));
    player.post = post;
    return player.toJSON();
}

static Value dismiss(Office& office, const Value& fields)
{
    office.release(office.player(fields["playerId"]));
    return nullptr;
}

static Value startTraining(Office& office, const Value& fields)
{
    auto& club = *office.club;
    const int type = whole(fields["type"]);
    const Value& training = office.rules["trainingTypes"][std::max(type, 0)];
    const auto players = office.players(Value(fields["playerIds"].text()));
    if (!training.isRecord() || players.empty())
        throw Refusal("training.noPlayer");
    if (club.trainingTime > office.now)
        throw Refusal("training.running");
    for (const auto& player : players) {
        if (player->injuryTime > office.now)
            throw Refusal("player.injured");
        const double energy = club.energyOf(office.rules, *player, office.now);
        club.setEnergy(*player, energy - training["energy"].number(0), office.now);
        club.trained.push_back(player->playerId);
    }
    club.trainingType = type;
    club.countFeat("trainings");
    club.trainingTime = office.now + training["time"].number(0);
    return office.describeClub();
}

// The intensive one, without its price in energy.
static Value trainAtOnce(Office& office, const Value& fields)
{
    constexpr int INTENSIVE = 2;
    const int times = std::clamp(whole(fields["nb"]), 0, 1000);
    office.payGems(toInt(times * office.rules.data("premiumTraining")));
    for (int time = 0; time < times; ++time)
        for (const auto& player : office.club->players)
            office.club->train(office.rules, *player, INTENSIVE);
    office.club->countFeat("trainings", times);
    return office.describeClub();
}

static bool canGrow(const Office& office, const Player& player, const std::string& carac)
{
    const auto found = player.caracs.find(carac);
    return found != player.caracs.end() && found->second < office.rules.caracMax(office.club->level);
}

static Value allocate(Office& office, const Value& fields)
{
    auto& player = office.player(fields["playerId"]);
    for (const auto& carac : parts(fields["carac"])) {
        if (player.training < 1)
            throw Refusal("training.noPoint");
        if (!std::ranges::count(office.rules.trainableCaracs(), carac) || !canGrow(office, player, carac))
            throw Refusal("player.caracMax");
        ++player.caracs[carac];
        --player.training;
    }
    return nullptr;
}

// What a player does best, he trains first.
static Value allocateAll(Office& office, const Value& fields)
{
    const auto caracs = office.rules.trainableCaracs();
    for (const auto& player : office.players(fields["playerIds"]))
        for (; player->training >= 1; --player->training) {
            const std::string* best = nullptr;
            for (const auto& carac : caracs)
                if (canGrow(office, *player, carac) && (!best || player->caracs[carac] > player->caracs[*best]))
                    best = &carac;
            if (!best)
                break;
            ++player->caracs[*best];
        }
    return office.describeClub();
}

// A few new players at once, of any posts.
static Value buyPlayers(Office& office, const Value&)
{
    constexpr int COUNT = 3;
    office.payGems(int(office.rules.data("premiumPackCost")));
    const auto posts = office.rules.posts();
    Dice dice(office.count("packs"));
    for (int bought = 0; bought < COUNT; ++bought)
        office.hire(posts[std::size_t(dice.number(posts.size()))]);
    return office.describeClub();
}

std::span<const Call> playerCalls()
{
    static const Call CALLS[] {
        { "POST", "/players", Office::call(save) },
        { "POST", "/players/swap", Office::call(swap) },
        { "POST", "/players/heal", Office::call(healOne) },
        { "POST", "/players/heal/all", Office::call(healAll) },
        { "POST", "/players/post", Office::call(changePost) },
        { "DELETE", "/players", Office::call(dismiss) },
        { "POST", "/premium/pack", Office::call(buyPlayers) },
        { "POST", "/trainings", Office::call(startTraining) },
        { "POST", "/trainings/premium", Office::call(trainAtOnce) },
        { "POST", "/trainings/allocate", Office::call(allocate) },
        { "POST", "/trainings/allocate/all", Office::call(allocateAll) },
    };
    return CALLS;
}

}
