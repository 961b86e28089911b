/*
 * Loads the national team that the club leads together with its cup, caches the cup and forgets
 * both when the team is given up. One server answer fills the team, the actions on its players and
 * the team id for its game plans, so these agree with each other. Teams and players are handled by
 * the root's cteam, even when they come in through the cteam of this class.
 */
#include "game/worldcup/CWorldCup.h"

#include "core/Log.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/cup/CHCup.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"
#include "game/worldcup/CWorldCupAuctions.h"

namespace game {

namespace {

    // Acts for the national team. Its data is cached together with that of all clubs.
    class CWorldCupTeam : public CTeam {
    public:
        using CTeam::CTeam;

        Promise<Ref<Team>> getTeam(int teamId) override { return cmain.cteam->getTeam(teamId); }
        Ref<Team> handleTeam(Value json, bool dispatchSignal) override
        {
            return cmain.cteam->handleTeam(std::move(json), dispatchSignal);
        }
        Ref<Player> handlePlayer(const Value& json, bool dispatchSignal) override
        {
            return cmain.cteam->handlePlayer(json, dispatchSignal);
        }
    };

}

CWorldCup::CWorldCup(CMain& root, Ref<CStrategy> plans)
    : CCache(root)
    , cauctions(make<CWorldCupAuctions>(root))
    , cteam(make<CWorldCupTeam>(root))
    , cstrategy(std::move(plans))
{
    cstrategy->init();
}

void CWorldCup::onDispose()
{
    CCache::onDispose();
    cauctions->dispose();
    cteam->dispose();
    cstrategy->dispose();
}

void CWorldCup::clear()
{
    resetCache();
    team = nullptr;
    worldcup = nullptr;
}

Promise<Ref<HCup>> CWorldCup::getWorldCup()
{
    return getData([this] { return loadWorldCup(); });
}

Promise<Ref<HCup>> CWorldCup::loadWorldCup()
{
    log<CWorldCup>().info("loadWorldCup");
    const Value json = co_await server().loadWorldCup();
    // An answer without a cup means that the club leads no national team, so what an earlier load
    // left is dropped too.
    if (!json["worldcup"]) {
        clear();
        co_return nullptr;
    }
    team = cmain.cteam->handleTeam(json["team"]);
    team->me = team->worldcup = true;
    cteam->setTeam(team);
    cstrategy->teamId = team->teamId;
    worldcup = cmain.chcup->handleHCup(json["worldcup"], worldcup);
    setCache(worldcup);
    co_return worldcup;
}

Promise<> CWorldCup::leaveWorldCup()
{
    log<CWorldCup>().info("leaveWorldCup");
    co_await server().leaveWorldCup();
    // Runs only once the server has answered, so the team and cup stay in place while the request
    // is under way.
    clear();
    reload(Area::Team); // the club has got its reward
}

}
