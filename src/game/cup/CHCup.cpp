/*
 * Loads cups from the server and caches that of the manager's club. loadHCup() fetches the data,
 * and handleHCup() reads it into an object, updates the derived lists and signals the change.
 */
#include "game/cup/CHCup.h"

#include "core/ArrayUtils.h"
#include "core/Log.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/team/CTeam.h"

namespace game {

constexpr auto NO_CUP = "hcup.noHCup";

CHCup::CHCup(CMain& root)
    : CCache(root)
    , hcup(make<HCup>())
{
    hcup->own = true;
}

Promise<Ref<HCup>> CHCup::getMyHCup()
{
    log<CHCup>().info("getMyHCup");
    return getData([this] { return loadHCup(); }, true);
}

Promise<Ref<HCup>> CHCup::loadHCup(Ref<Team> team)
{
    log<CHCup>().info("loadHCup", team ? team->toString() : "");
    const bool isMine = !team || team == cmain.team;
    if (isMine)
        resetUpdateTime();
    try {
        const Value json = co_await server().loadHCup(team ? CServer::Id(team->teamId) : CServer::Id());
        if (isMine)
            setCache(hcup);
        // The manager's cup is read into the same object each time, so views that hold it and
        // listen to it stay up to date.
        co_return handleHCup(json, isMine ? hcup : nullptr);
    } catch (const Failure& failure) {
        // Only the answer that there is no cup becomes null; other failures reach the caller.
        if (failure.code() != NO_CUP)
            throw;
        if (isMine && cmain.team) {
            resetCache(); // otherwise the former cup would still be shown
            cmain.team->inHCup = false;
        }
    }
    co_return nullptr;
}

Ref<HCup> CHCup::handleHCup(const Value& json, Ref<HCup> merged)
{
    if (!merged)
        merged = make<HCup>();
    JSONUtils::fromJSON(merged, json, cmain.cteam->provider());
    // Nulls must go before init(), which dereferences each league and match.
    ArrayUtils::removeNull(merged->leagues);
    ArrayUtils::removeNull(merged->cup);
    merged->init();
    merged->signalUpdated.dispatch();
    return merged;
}

}
