/*
 * Keeps the list of opponents in the cache and changes it through the server. A load matches the
 * answer with the known challenges by team number and writes into the same objects, so whoever
 * holds one sees the new data and hears its signal. Starting a match has the whole list reloaded,
 * while a replacement alters a single object within the list.
 */
#include "game/challenge/CChallenge.h"

#include "core/Log.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/match/CMatch.h"
#include "game/team/CTeam.h"

#include <algorithm>

namespace game {

Promise<CChallenge::Challenges> CChallenge::getChallenges()
{
    log<CChallenge>().info("getChallenges");
    return getData([this] { return loadChallenges(); }, false, true);
}

Promise<CChallenge::Challenges> CChallenge::loadChallenges()
{
    log<CChallenge>().info("loadChallenges");
    resetUpdateTime();
    const Value json = co_await server().loadChallenges();
    // The map is built after the wait for the server, since the cache may have changed in the
    // meantime.
    std::map<int, Ref<Challenge>> known;
    for (const auto& challenge : getCache())
        known[challenge->teamId()] = challenge;
    Challenges list;
    // Items whose team number is 0 are left out. For a new team, known[teamId] is null and
    // handleChallenge() creates the object.
    for (const Value& item : json["list"].items())
        if (const int teamId = toInt(item["team"]["teamId"].toNumber()))
            list.push_back(handleChallenge(item, known[teamId]));
    setCache(list);
    // Listeners read challenges(), so the cache has to be set before this signal.
    signalUpdated.dispatch();
    co_return list;
}

Ref<Challenge> CChallenge::handleChallenge(const Value& json, Ref<Challenge> challenge)
{
    if (!challenge)
        challenge = make<Challenge>();
    JSONUtils::fromJSON(challenge, json, cmain.cteam->provider());
    challenge->signalUpdated.dispatch();
    return challenge;
}

Promise<Ref<Match>> CChallenge::startChallenge(Ref<Team> team)
{
    log<CChallenge>().info("startChallenge", team->toString());
    const Value json = co_await server().startChallenge(team->teamId);
    reload(Area::Challenges); // the server has replaced the opponent
    co_return cmain.cmatch->handleNewMatch(json);
}

Promise<Ref<Challenge>> CChallenge::replaceChallenge(Ref<Challenge> challenge)
{
    log<CChallenge>().info("replaceChallenge", challenge->teamId());
    co_return handleChallenge(co_await server().replaceChallenge(challenge->teamId()), challenge);
}

Ref<Challenge> CChallenge::getChallenge(const Ref<Team>& team) const
{
    const auto found = std::ranges::find(getCache(), team, [](const auto& challenge) { return challenge->team; });
    return found == getCache().end() ? nullptr : *found;
}

}
