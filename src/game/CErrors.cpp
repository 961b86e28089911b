#include "game/CErrors.h"

#include "core/Log.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/building/CBuilding.h"
#include "game/guild/CGuild.h"
#include "game/match/CMatch.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"

namespace game {

static const auto& log() { return Log::using_<CErrors>(); }

constexpr auto LACK_TEAMS = "guild.war.lackTeams";
constexpr auto NO_GUILD = "guild.noGuild";
// Until the next war, where the server doesn't tell.
constexpr double WAR_DELAY = 48 * C::HOUR;

CMain& CErrors::cmain() const { return static_cast<CMain&>(game); }

void CErrors::handleError(const Failure& error, const std::string& text, bool rebootOnError)
{
    Failure shown = error;
    if (cmain().loadCompleted) {
        try {
            const auto& code = error.code();
            if (const auto point = code.find('.'); point != std::string::npos)
                reload(code.substr(0, point));
            if (code == LACK_TEAMS && !isSet(error.params()["time"].number())) {
                auto params = error.params().isRecord() ? error.params() : Value::record();
                params.set("time", WAR_DELAY);
                shown = Failure(error.kind(), code, std::move(params));
            }
            if (const auto& team = cmain().team; team && code == NO_GUILD) {
                CGuild::leave(*team);
                team->signalUpdated.dispatch();
            }
            takeBalances(error.params());
        } catch (...) {
            log().error("handleError: failed", Failure::caught());
        }
    }
    MiniGameErrors::handleError(shown, text, rebootOnError);
}

// What fails while it is loaded anew comes here again, and must not start all over.
void CErrors::reload(const std::string& area)
{
    if (!_reloading.insert(area).second)
        return;
    cmain().cserver->inBackground([&] { load(area).silent().after(life(), [this, area] { _reloading.erase(area); }); });
}

Promise<> CErrors::load(std::string_view area)
{
    if (area == "strategy")
        return cmain().cstrategy->loadStrategies();
    if (area == "building")
        return cmain().cbuilding->loadBuildings();
    if (area == "match")
        return cmain().cmatch->getMatches(true);
    if (area == "player" || area == "team" || area == "training")
        return cmain().cteam->loadTeam();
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

// The server sends what the player really has with its refusal.
void CErrors::takeBalances(const Value& params)
{
    static constexpr std::pair<const char*, void (*)(Team&, double)> BALANCES[] {
        { "money", [](Team& team, double money) { team.setMoney(money); } },
        { "premium", [](Team& team, double premium) { team.setPremium(toInt(premium)); } },
        { "heals", [](Team& team, double heals) { team.setHeals(toInt(heals)); } },
        { "recruiterPoints", [](Team& team, double points) { team.setRecruiterPoints(toInt(points)); } },
    };
    const auto& team = cmain().team;
    if (!team)
        return;
    for (const auto& [name, set] : BALANCES)
        if (params[name].isNumber())
            set(*team, params[name].number());
}

}
