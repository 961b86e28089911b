/*
 * Keeps one shared object per club and per player, and merges the server's data into it. A loaded
 * club goes from loadTeam to handleTeam, whose provider sends clubs and players nested in the data
 * back through handleTeam and handlePlayer, so they end up in the same caches. Data of the
 * manager's own club is also passed on to the controllers for buildings, messages, leagues and
 * others. For that, handleMyTeam must have set cmain.team before the data is merged.
 */
#include "game/team/CTeam.h"

#include "core/ArrayUtils.h"
#include "core/Log.h"
#include "framework/MiniGameMember.h"
#include "game/CMain.h"
#include "game/CPush.h"
#include "game/CServer.h"
#include "game/G.h"
#include "game/ZKMember.h"
#include "game/building/CBuilding.h"
#include "game/inbox/CMessage.h"
#include "game/league/CLeague.h"
#include "game/market/CPayments.h"
#include "game/market/Gear.h"
#include "game/market/PremiumPack.h"
#include "game/player/FootPlayer.h"
#include "game/tournament/CTournament.h"
#include "runtime/Sort.h"
#include "runtime/Text.h"
#include "runtime/text/Order.h"

namespace game {

void CTeam::construct()
{
    // Nested clubs and players are merged without dispatching signals of their own; the outer call
    // decides whether to dispatch.
    mergeBy<Team>([this](const Value& json) { return handleTeam(json, false); });
    mergeBy<Player>([this](const Value& json) { return handlePlayer(json, false); });
    server().signalLeaving.listen(life(), [this] { sendAllocations(); });
}

void CTeam::init()
{
    log<CTeam>().info("init");
    cmain.cbuilding->signalBuildingsUpdated.listen(life(), [this] { onBuildingUpdate(); });
    keepDroppingUnneeded();
}

void CTeam::onDispose()
{
    CCacheMultiple::onDispose();
    players.clear();
    friends.clear();
    _team = nullptr;
    _pendingChanges.clear();
    _allocations.clear();
}

Ref<Player> CTeam::createPlayer() { return make<FootPlayer>(); }

// _team is only set once data of the manager's own club has been merged, and is cleared on
// dispose. Until then and afterwards, cmain.team is used.
Ref<Team> CTeam::team() const { return _team ? _team : cmain.team; }

std::optional<int> CTeam::myTeamId() const { return _team ? std::optional(_team->teamId) : std::nullopt; }

Ref<Team> CTeam::handleTeam(Value json, bool dispatchSignal)
{
    const int teamId = idIn(json, "teamId");
    // The club must be in the cache before its data is read, since the data may contain the same club again.
    if (!hasCacheItem(teamId))
        setCacheItem(teamId, make<Team>(), false);
    const Ref<Team> team = getCacheItem(teamId);
    if (json.has("gears"))
        json.set("gears", Gear::parseGears(json["gears"]));
    team->fromJSON(json, provider());
    ArrayUtils::removeNull(team->players);

    // The highest values are computed anew only if the data contains players; a partial answer
    // leaves them as they were.
    if (json["players"]) {
        team->premiumPackTime = json["premiumPackTime"].toNumber();
        team->highestMaxSalary = team->highestQuality = 0;
        for (const auto& player : team->players) {
            // Players of club 0, which stands for no club, get no team.
            if (teamId)
                player->setTeam(team);
            team->highestMaxSalary = std::max(team->highestMaxSalary, double(player->maxSalary));
            team->highestQuality = std::max(team->highestQuality, player->quality());
        }
        sortPlayers(team->players);
        setCacheItem(teamId, team);
        if (dispatchSignal)
            dispatch(team->players);
    }
    // Compares objects, not ids, which works because loadTeam makes the cached object the
    // manager's club.
    if (team == cmain.team)
        informOtherControllers(team, json);
    // The friend is looked up once per club, and the flag is only set when there is an id to look
    // up. Later changes come from resetFacebookFriends.
    if (!team->facebookId.empty() && !std::exchange(team->facebookFriendChecked, true))
        team->facebookFriend = cmain.member->getFacebookFriend(team->facebookId);
    if (dispatchSignal)
        team->signalUpdated.dispatch();
    return team;
}

// The JSON tells which values have just arrived, as an answer may hold only a part of them; most
// of the values themselves are read from the merged club.
void CTeam::informOtherControllers(const Ref<Team>& team, const Value& json)
{
    if (json["trainingTime"])
        cmain.cpush->training(*team);
    if (json["builders"])
        showActivity(*team);
    if (json.has("nbUnreadMessages"))
        cmain.cmessage->handleNbUnreadMessages(team->nbUnreadMessages);
    if (json["salaries"])
        signalSalaries.dispatch(
            json["salaries"].number(), toInt(json["salariesCount"].number()), json["sponsor"].number());
    cmain.cleague->league->level = cmain.ctournament->tournament->level = unsigned(team->level);
    if (!_team)
        _team = team;
}

void CTeam::handleMyTeam(const Ref<Team>& team)
{
    // The former club loses its flag before the new one gets it, so the flag also ends up set if
    // both are the same object.
    if (cmain.team)
        cmain.team->me = false;
    cmain.team = team;
    team->me = true;
    _onPack
        = team->premiumPack->signalUpdated.listen(life(), [this] { cmain.cpayments->getPremiumPackItem().silent(); });
    _onMember = G::member().signalChanged.listen(life(), [this, club = team.get()] {
        club->signalMoneyChanged.dispatch();
        resetFacebookFriends();
    });
}

Ref<Player> CTeam::handlePlayer(const Value& json, bool dispatchSignal)
{
    auto& player = players[idIn(json, "playerId")];
    if (!player)
        player = createPlayer();
    // Holds the player by a reference of its own, so he outlives a removal from the map while the
    // signals run.
    const Ref<Player> merged = player;
    const double former = merged->quality();
    merged->fromJSON(json, {});
    const auto club = merged->team();
    // Only whole steps count: from 71.8 to 72.1 is an increase, from 71.2 to 71.9 isn't. A player
    // whose former quality isn't set, such as one without earlier data, doesn't count as improved.
    if (club && club->me && isSet(former) && std::floor(merged->quality()) > std::floor(former))
        signalQualityIncreased.dispatch(merged);
    reapplyPending(merged, json);
    if (dispatchSignal)
        dispatch({ merged });
    return merged;
}

// A known player with a club is returned unchanged, and the rest of the JSON is ignored. Others
// are created or merged from it.
Ref<Player> CTeam::playerOnField(const Value& json)
{
    const auto known = players.find(idIn(json, "playerId"));
    return known != players.end() && known->second->team() ? known->second : handlePlayer(json, false);
}

Ref<Model> CTeam::teamProvider(const ModelType& type, const Value& value, Ref<Model> instance)
{
    // Missing data clears a field, but a club always keeps its PremiumPack.
    if (value.isNothing())
        return type.is<PremiumPack>() ? instance : nullptr;
    // Types registered with mergeBy go through the caches; other types fill the existing instance,
    // or a new one if there is none.
    if (const auto kept = _merges.find(&type); kept != _merges.end())
        return kept->second(value, instance);
    return JSONUtils::fromJSON(instance ? instance : type.create(), value, provider());
}

ModelProvider CTeam::provider()
{
    return [this](const ModelType& type, const Value& value, Ref<Model> instance) {
        return teamProvider(type, value, std::move(instance));
    };
}

Promise<Ref<Team>> CTeam::getTeam(int teamId)
{
    log<CTeam>().info("getTeam", teamId);
    // Passing the id on keeps this club from becoming the manager's own, since loadTeam only does
    // that when called without one.
    return getItem(teamId, [this](int id) { return loadTeam(id); }, true);
}

Promise<Ref<Team>> CTeam::getMyTeam()
{
    if (!cmain.team)
        return loadTeam();
    // Returns the known club at once and reloads it in the background.
    auto known = resolvedWith(team());
    inBackground([&] { known = getTeam(team()->teamId); });
    return known;
}

Promise<Ref<Team>> CTeam::loadTeam(std::optional<int> teamId)
{
    log<CTeam>().info("loadTeam", teamId ? std::to_string(*teamId) : "");
    if (const auto id = teamId ? teamId : myTeamId())
        resetUpdateTimeItem(*id);
    const Value json = co_await server().loadTeam(teamId);
    const int id = idIn(json, "teamId");
    // An answer to a request without an id is the manager's own club. If club 12 is known and 15
    // arrives, 15 takes its place; if 12 arrives again, its data is just merged. The object must
    // be cached and set here first, or handleTeam wouldn't recognize it as the manager's club.
    if (!teamId && (!cmain.team || cmain.team->teamId != id)) {
        log<CTeam>().info("set my team", id);
        if (!hasCacheItem(id))
            setCacheItem(id, make<Team>(), false);
        handleMyTeam(getCacheItem(id));
    }
    co_return handleTeam(json);
}

Promise<CTeam::Teams> CTeam::getFriends()
{
    // The request starts even if friends are known. They are returned at once, and the new list
    // replaces them when it arrives.
    const auto loading = loadFriends();
    if (friends.empty())
        return loading;
    log<CTeam>().debug("getFriends: data from cache");
    loading.silent();
    return resolvedWith(friends);
}

Promise<CTeam::Teams> CTeam::loadFriends()
{
    log<CTeam>().info("loadFriends");
    const Value json = co_await server().loadFriendTeams();
    // Cleared only after the answer, so a failed request leaves the former list in place.
    friends.clear();
    for (const Value& item : json["list"].items())
        friends.push_back(handleTeam(item));
    sortStable(friends, [](const auto& one, const auto& other) { return one->ranking < other->ranking; });
    co_return friends;
}

void CTeam::resetUpdateTimeTeam(const Ref<Team>& team)
{
    if (team)
        resetUpdateTimeItem(team->teamId);
}

void CTeam::resetFacebookFriends()
{
    for (const auto& team : getCacheItems()) {
        const auto former = std::exchange(team->facebookFriend, cmain.member->getFacebookFriend(team->facebookId));
        // Compares only whether there is a friend, so the club is updated when one appears or
        // disappears, not when one friend object replaces another.
        if (!former != !team->facebookFriend)
            team->signalUpdated.dispatch();
    }
}

int CTeam::compareTeamNames(const Ref<Team>& one, const Ref<Team>& other)
{
    return compareTexts(toLower(one->name()), toLower(other->name()));
}

CTeam::Players& CTeam::sortPlayers(Players& list)
{
    // Stable, so players with equal positions keep their order.
    sortStable(list, [](const auto& one, const auto& other) { return one->position < other->position; });
    return list;
}

void CTeam::onBuildingUpdate()
{
    updateMoneyMax().silent();
    updateBuildingActivation().silent();
}

// Unlike getMyTeam, this doesn't reload a club that is already known.
Promise<Ref<Team>> CTeam::getKnownTeam() { return cmain.team ? resolvedWith(team()) : getMyTeam(); }

Promise<> CTeam::updateMoneyMax()
{
    // The limits come from the buildings, so this has to run again after each change to them;
    // onBuildingUpdate does so.
    const auto team = co_await getKnownTeam();
    const auto& buildings = *cmain.cbuilding;
    team->setMoneyMax(buildings.getBankCapacity());
    team->setBusyBuilders(int(buildings.getWIPBuildings().size()));
    team->setSpectatorsMax(toInt(buildings.getStadiumCapacity()));
    team->infirmaryBonus = buildings.getInfirmaryBonus();
}

Promise<> CTeam::updateBuildingActivation() { showActivity(*co_await getKnownTeam()); }

void CTeam::showActivity(const Team& team)
{
    const std::pair<const char*, double> works[] { { "training", team.trainingRemainingTime() },
        { "infirmary", team.injuryRemainingTime() } };
    for (const auto& [building, left] : works) {
        // Switched off first, so that a building doesn't stay active when its work is over and no
        // remaining time is set.
        cmain.cbuilding->desactivateBuidings(building);
        if (isSet(left))
            cmain.cbuilding->activateBuildings(building, left);
    }
}

}
