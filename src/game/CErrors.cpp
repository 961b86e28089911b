#include "game/CErrors.h"

#include "core/Log.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/building/CBuilding.h"
#include "game/guild/CChat.h"
#include "game/guild/CGuild.h"
#include "game/match/CMatch.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"

namespace game {

static const auto& log() { return Log::using_<CErrors>(); }

constexpr auto LACK_TEAMS = "guild.war.lackTeams";
constexpr auto NO_GUILD = "guild.noGuild";
// Until the next war, where the server doesn't tell.
constexpr double WAR_DELAY = 48 * C::HOUR;

CMain& CErrors::cmain() const { return static_cast<CMain&>(game); }

void CErrors::handleError(const Failure& error, const std::string& text, bool rebootOnError)
{
    MiniGameErrors::handleError(follow(Side::of(cmain()), error), text, rebootOnError);
}

void CErrors::handleErrorOf(const Side& side, const Failure& error)
{
    MiniGameErrors::handleError(follow(side, error));
}

Failure CErrors::follow(const Side& side, const Failure& error)
{
    if (!cmain().loadCompleted)
        return error;
    Failure shown = error;
    try {
        const auto& code = error.code();
        if (const auto point = code.find('.'); point != std::string::npos)
            reload(side, code.substr(0, point));
        if (code == LACK_TEAMS && !isSet(error.params()["time"].number())) {
            auto params = error.params().isRecord() ? error.params() : Value::record();
            params.set("time", WAR_DELAY);
            shown = Failure(error.kind(), code, std::move(params));
        }
        if (const auto& club = cmain().team; club && code == NO_GUILD) {
            CGuild::leave(*club);
            cmain().cchat->clear();
            club->signalUpdated.dispatch();
        }
        if (const auto team = side.team())
            team->takeBalances(error.params()); // what the manager really has
    } catch (...) {
        log().error("handleError: failed", Failure::caught());
    }
    return shown;
}

// What fails while it is loaded anew comes here again, and must not start all over.
void CErrors::reload(const Side& side, const std::string& area)
{
    const auto key = (side.isNation() ? "nation" : "") + area;
    if (!_reloading.insert(key).second)
        return;
    cmain().cserver->inBackground(
        [&] { load(side, area).silent().after(life(), [this, key] { _reloading.erase(key); }); });
}

Promise<> CErrors::load(const Side& side, std::string_view area)
{
    if (area == "strategy")
        return side.plans->loadStrategies();
    if (area == "building")
        return cmain().cbuilding->loadBuildings();
    if (area == "match")
        return cmain().cmatch->getMatches(true);
    if (area == "player" || area == "team" || area == "training")
        return side.loadTeam();
    if (area == "guild")
        return loadGuild();
    return resolvedWith();
}

Promise<> CErrors::loadGuild()
{
    co_await cmain().cteam->loadTeam();
    if (cmain().team->guild)
        co_await cmain().cguild->loadGuild();
}

}
