/*
 * Turns a refused call into a reload of the data it concerns, then hands the error to the
 * framework to be shown. The first part of the code selects the areas, and the side selects club
 * or national team. Both handlers go through reloadOutdated(), which may also complete the error's
 * parameters.
 */
#include "game/CErrors.h"

#include "core/Log.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CReload.h"
#include "game/guild/CGuild.h"
#include "game/team/Side.h"
#include "game/team/Team.h"

namespace game {

constexpr auto LACK_TEAMS = "guild.war.lackTeams";
// Assumed time until the next war when the error doesn't tell.
constexpr double WAR_DELAY = 48 * C::HOUR;

// The areas to load anew, by the first part of an error's code.
static constexpr std::pair<std::string_view, Areas> AREAS[] { { "strategy.", Area::Plans },
    { "building.", Area::Buildings }, { "match.", Area::Matches }, { "player.", Area::Team }, { "team.", Area::Team },
    { "training.", Area::Team }, { "guild.", Area::Team | Area::Guild }, { "worldcup.", Area::WorldCup } };

CMain& CErrors::cmain() const { return static_cast<CMain&>(game); }

void CErrors::handleError(const Failure& error, const std::string& text, bool rebootOnError)
{
    MiniGameErrors::handleError(reloadOutdated(Side::of(cmain()), error), text, rebootOnError);
}

void CErrors::handleErrorOf(const Side& side, const Failure& error)
{
    MiniGameErrors::handleError(reloadOutdated(side, error));
}

Failure CErrors::reloadOutdated(const Side& side, const Failure& error)
{
    // Until CMain::ready() sets this flag, errors pass through unchanged.
    if (!cmain().loadCompleted)
        return error;
    Failure shown = error;
    try {
        const auto& code = error.code();
        for (const auto& [prefix, areas] : AREAS)
            if (code.starts_with(prefix))
                cmain().creload->reload(areas, side);
        // "guild.war.lackTeams" has already reloaded team and guild through "guild.". Without a
        // time it now gets 48 hours, and its other parameters are kept.
        if (code == LACK_TEAMS && !isSet(error.params()["time"].number())) {
            auto params = error.params().isRecord() ? error.params() : Value::record();
            params.set("time", WAR_DELAY);
            shown = Failure(error.kind(), code, std::move(params));
        }
        if (cmain().team && code == CGuild::NO_GUILD)
            cmain().cguild->clearMyGuild();
        if (const auto team = side.team())
            team->updateBalances(error.params()); // the error tells the real balances
    } catch (...) {
        // A failure in here is only logged, so that the manager still sees the original error.
        log<CErrors>().error("handleError: failed", Failure::caught());
    }
    return shown;
}

}
