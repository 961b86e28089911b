/*
 * Sends the manager's decisions about his squad to the server and merges most replies through
 * handleTeam() or handlePlayer(). Spent training points, swaps and changes of post show before the
 * server answers: applyPending() changes the player and lists the change in cmain.cteam,
 * reapplyPending() repeats it on data that arrives meanwhile, and removePending() takes it off the
 * list once the call has ended. Training points also wait in _allocations, one entry per player,
 * until a countdown or sendAllocations() sends them.
 */
#include "core/ArrayUtils.h"
#include "core/Log.h"
#include "framework/MiniGameUI.h"
#include "game/CErrors.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"
#include "runtime/Tween.h"

namespace game {

// How long to wait for another training point of the same player before the server is told.
constexpr Millis ALLOCATION_DELAY = 2s;

static std::vector<int> idsOf(const CTeam::Players& players) { return ArrayUtils::pluck(players, &Player::playerId); }

static void change(Player& player, std::string_view field, const Fn<Value(Value)>& how)
{
    player.set(field, how(player.get(field)));
}

Ref<CTeam::PendingChange> CTeam::applyPending(const Ref<Player>& player, Changes changes)
{
    const auto pending = make<PendingChange>();
    pending->player = player;
    pending->changes = std::move(changes);
    for (const auto& [field, how] : pending->changes)
        change(*player, field, how);
    cmain.cteam->_pendingChanges.push_back(pending);
    return pending;
}

// Fields that the data lacks still have their changed value.
void CTeam::reapplyPending(const Ref<Player>& player, const Value& json)
{
    // Relative changes add up: with two points pending, a reply that says `training` is 5 gives 4,
    // then 3. Of absolute ones, such as a position, the latest wins, as the list is oldest first.
    for (const auto& pending : _pendingChanges)
        for (const auto& [field, how] : pending->changes)
            if (pending->player == player && json.has(field))
                change(*player, field, how);
}

void CTeam::removePending(const PendingChanges& finished)
{
    for (const auto& pending : finished)
        ArrayUtils::remove(cmain.cteam->_pendingChanges, pending);
}

void CTeam::dispatch(const Players& changed)
{
    Teams clubs;
    // The copy keeps the loop valid if a listener alters the list that was passed in. Each club is
    // collected once, so a swap of two teammates notifies their club once, after both players.
    for (const auto& player : Players(changed)) {
        player->signalUpdated.dispatch();
        if (const auto club = player->team())
            ArrayUtils::addOnce(clubs, club);
    }
    for (const auto& club : clubs)
        club->signalUpdated.dispatch();
}

// Doesn't check that the manager can pay: TeamInfoVisit::save() calls hasPremium() first. The
// price goes to the server with the name and the country.
Promise<Ref<Team>> CTeam::saveTeam(Ref<Team> edited)
{
    log<CTeam>().info("saveTeam", edited->toString());
    if (!edited->me)
        refuse();
    co_return handleTeam(co_await server().saveTeam(edited->name(), edited->country, edited->renamePrice));
}

Promise<Ref<Team>> CTeam::setSalaries(double moral)
{
    log<CTeam>().info("setSalaries", moral);
    co_return handleTeam(co_await server().setSalaries(moral));
}

Promise<Ref<Team>> CTeam::setMatchBonus(double bonus)
{
    log<CTeam>().info("setMatchBonus", bonus);
    cmain.team->matchBonus = bonus;
    co_return handleTeam(co_await server().setMatchBonus(bonus));
}

Promise<Ref<Team>> CTeam::startTraining(unsigned type, Players trained)
{
    log<CTeam>().info("startTraining", type);
    if (trained.empty())
        refuse();
    co_return co_await mergeOrReload(server().startTraining(int(type), idsOf(trained), myTeamId()));
}

Promise<Ref<Team>> CTeam::mergeOrReload(Promise<Value> call)
{
    Value json;
    try {
        json = co_await call;
    } catch (const Failure&) {
    }
    // Both a failed call and an empty reply leave `json` null. The reload stands here because C++
    // allows no co_await in a catch block.
    if (!json)
        co_return co_await loadTeam(myTeamId());
    co_return handleTeam(json);
}

Promise<Ref<Team>> CTeam::premiumTraining(unsigned nb)
{
    log<CTeam>().info("premiumTraining", nb);
    const int price = toInt(nb * C::TRAINING_PREMIUM_COST());
    co_await hasPremium(price, "premiumTraining", { { "trainings", nb } });
    const Value json = co_await cmain.ui->withLoadingModal(server().premiumTraining(int(nb), myTeamId()));
    // Reached only if the call succeeded, as a failure throws at the co_await above. The manager's
    // own club pays even when this instance trains the national team.
    cmain.team->pay({ .premium = price });
    co_return handleTeam(json);
}

Promise<> CTeam::allocateTrainingPoint(Ref<PlayerCarac> carac)
{
    const auto player = carac->player;
    log<CTeam>().info("allocateTrainingPoint", player->toString(), carac->name);
    if (player->training < 1)
        return rejectedWith(Failure::Kind::Refused);
    const auto club = player->team();
    // A player without a club has no limit here. The value already includes points that are shown
    // but not yet sent, so quick taps can't pass the limit.
    if (club && carac->value() >= C::playersCaracsMax(unsigned(club->level))) {
        cmain.cerrors->handleErrorOf(Side::of(cmain, club), "player.caracMax");
        return rejectedWith(Failure::Kind::Refused);
    }
    auto& allocation = _allocations[player->playerId];
    allocation.names.push_back(carac->name);
    const auto more = [](double points) { return [=](const Value& known) { return known.toNumber() + points; }; };
    // Both fields change together: with 3 points left and a value of 40, the player shows 2 and
    // 41.
    allocation.shown.push_back(applyPending(player, { { carac->name, more(1) }, { "training", more(-1) } }));
    // Taken before dispatch(), because a listener that calls sendAllocations() would empty the map
    // and leave `allocation` dangling.
    const auto sent = allocation.sent.promise();
    // Each point replaces the countdown: points spent at 0 s and 1.5 s go out together at 3.5 s.
    allocation.countdown = delayedCall(life(), ALLOCATION_DELAY, [this, playerId = player->playerId] {
        // Taking the entry out first lets a point spent during the request start a new one.
        const auto ended = _allocations.extract(playerId);
        sendAllocation(playerId, std::move(ended.mapped())).silent();
    });
    dispatch({ player });
    return sent;
}

// The allocation is passed by value, so it outlives its map entry while the call runs. `names` has
// one item per point, so two points on the same field repeat its name.
Promise<> CTeam::sendAllocation(int playerId, Allocation allocation)
{
    const auto call = server().allocateTrainingPoint(playerId, allocation.names, myTeamId());
    allocation.sent.resolve();
    co_await call.silent();
    removePending(allocation.shown);
}

void CTeam::sendAllocations()
{
    // The loop runs over the former content of the map, so a point spent when a promise resolves
    // goes into a new entry and doesn't disturb it.
    for (auto& [playerId, allocation] : std::exchange(_allocations, {})) {
        allocation.countdown.end();
        sendAllocation(playerId, std::move(allocation)).silent();
    }
}

Promise<Ref<Team>> CTeam::allocateTrainingPoints(Players trained)
{
    log<CTeam>().info("allocateTrainingPoints", trained.size());
    // Single points go first, so that the server has the manager's own choices before it spends
    // the rest.
    sendAllocations();
    co_return handleTeam(co_await server().allocateTrainingPoints(idsOf(trained), myTeamId()));
}

void CTeam::resetStrategyCaracs(Player& player)
{
    const Value& usual = C::STRATEGY_CARACS_PER_POST()[player.post];
    for (const Value& name : C::STRATEGY_CARACS().items())
        player.set(name.text(), usual[name.text()].number(0), {});
    for (const auto* name : { "rythme", "aggressiveness" })
        player.set(name, 0.5, {});
    player.signalUpdated.dispatch();
}

Promise<Ref<Player>> CTeam::savePlayer(Ref<Player> player)
{
    log<CTeam>().info("savePlayer", player->toString());
    co_return handlePlayer(co_await server().savePlayer(*player, myTeamId()));
}

Promise<> CTeam::swapPlayers(Ref<Player> player1, Ref<Player> player2)
{
    log<CTeam>().info("swapPlayers");
    const auto club = player1 ? player1->team() : nullptr;
    if (!club || !player2 || player2->team() != club || club->teamId != myTeamId())
        refuse();
    const auto show = [club](const Players& swapped) {
        sortPlayers(club->players);
        dispatch(swapped);
    };
    const auto place = [](int position) { return Changes { { "position", [=](const Value&) { return position; } } }; };
    // Read before applyPending() moves the first player: from places 3 and 9, they get 9 and 3.
    // Read later, both would end at 9.
    const int position1 = player1->position, position2 = player2->position;
    const PendingChanges shown { applyPending(player1, place(position2)), applyPending(player2, place(position1)) };
    show({ player1, player2 });
    try {
        co_await server().swapPlayers(player1->playerId, player2->playerId, position2, myTeamId());
    } catch (const Failure&) {
        // The changes leave the list first, or data that arrives later would get the failed swap
        // again.
        removePending(shown);
        std::swap(player1->position, player2->position);
        show({ player1, player2 });
        throw;
    }
    removePending(shown);
}

Promise<Ref<Player>> CTeam::healPlayer(Ref<Player> player, int quantity)
{
    log<CTeam>().info("healPlayer", player->toString(), quantity);
    co_await hasHeals(quantity);
    const Value json = co_await server().healPlayer(player->playerId, quantity, myTeamId());
    team()->updateBalances(json);
    co_return handlePlayer(json["player"]);
}

Promise<Ref<Team>> CTeam::healPlayers(Players injured)
{
    log<CTeam>().info("healPlayer", injured.size());
    const int heals = Team::neededHeals(injured);
    co_await hasHeals(heals);
    co_return co_await mergeOrReload(server().healPlayers(idsOf(injured), heals, myTeamId()));
}

Promise<Ref<Player>> CTeam::changePlayerPost(Ref<Player> player, std::string post)
{
    log<CTeam>().info("changePlayerPost", player->toString(), post);
    if (player->post == post)
        refuse();
    const int price = toInt(C::CHANGE_POST_PRICE());
    const auto former = player->post;
    co_await hasPremium(price, "changePost",
        { { "name", player->name }, { "oldPost", C::postName(former) }, { "newPost", C::postName(post) },
            { "premium", price } });
    if (player->post == post) // meanwhile changed on another device
        co_return player;
    const PendingChanges shown { applyPending(player, { { "post", [post](const Value&) { return post; } } }) };
    player->signalUpdated.dispatch();
    Value json;
    try {
        json = co_await server().changePlayerPost(player->playerId, post, myTeamId());
    } catch (const Failure&) {
        removePending(shown);
        player->post = former;
        player->signalUpdated.dispatch();
        throw;
    }
    removePending(shown);
    cmain.team->pay({ .premium = price });
    co_return handlePlayer(json);
}

Promise<> CTeam::deletePlayer(Ref<Player> player)
{
    log<CTeam>().info("deletePlayer", player->toString());
    // Points still waiting for their countdown are sent while the player exists on the server.
    sendAllocations();
    co_await server().deletePlayer(player->playerId);
    players.erase(player->playerId);
    if (const auto club = player->team()) {
        ArrayUtils::remove(club->players, player);
        club->signalUpdated.dispatch();
        // The dismissal is done by now, so a failed reload doesn't make it fail.
        co_await loadTeam(club->teamId).silent();
    }
}

}
