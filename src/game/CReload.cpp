/*
 * Gathers the areas that callers want in _wanted, separately for club and national team, and lets
 * one load() at a time fetch them until none is left. An area whose failure may pass goes through
 * _missing back into _wanted, and a timer tries again after a pause; once nothing is missing,
 * signalLoaded is sent instead. recover() builds on this for lost answers: it marks the loss,
 * reloads, and shows a single message for losses that come close together.
 */
#include "game/CReload.h"

#include "core/Err.h"
#include "core/Log.h"
#include "core/Promises.h"
#include "framework/MiniGameMember.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/achievement/CAchievement.h"
#include "game/building/CBuilding.h"
#include "game/challenge/CChallenge.h"
#include "game/cup/CHCup.h"
#include "game/guild/CChat.h"
#include "game/guild/CGuild.h"
#include "game/league/CLeague.h"
#include "game/market/CAuction.h"
#include "game/market/CGears.h"
#include "game/match/CMatch.h"
#include "game/strategy/CStrategy.h"
#include "game/team/Side.h"
#include "game/tournament/CTournament.h"
#include "game/war/CWar.h"
#include "game/worldcup/CWorldCup.h"
#include "game/worldcup/CWorldCupAuctions.h"

#include <algorithm>

namespace game {

constexpr Millis PAUSE_AFTER_FAILURE = 5s;

static Promise<> loadLeague(CMain& root)
{
    if (C::HCUP_MODE)
        return root.chcup->loadHCup();
    return root.cleague->loadLeague();
}

static Promise<> loadGuild(CMain& root)
{
    if (!root.team->guild)
        return resolvedWith();
    return root.cguild->loadGuild();
}

static Promise<> loadWar(CMain& root)
{
    if (!root.team->guild)
        return resolvedWith();
    return root.cwar->loadWar();
}

// How to load each area, in the order in which they are loaded.
static constexpr std::pair<Areas, Promise<> (*)(CMain& root, const Side& side)> LOADS[] {
    { Area::Account, [](CMain& root, const Side&) -> Promise<> { return root.member->reload(); } },
    { Area::Team, [](CMain&, const Side& side) { return side.loadTeam(); } },
    { Area::Buildings, [](CMain& root, const Side&) -> Promise<> { return root.cbuilding->loadBuildings(); } },
    { Area::Plans, [](CMain&, const Side& side) -> Promise<> { return side.plans->loadStrategies(); } },
    { Area::Matches, [](CMain& root, const Side&) -> Promise<> { return root.cmatch->getMatches(true); } },
    { Area::Challenges, [](CMain& root, const Side&) -> Promise<> { return root.cchallenge->loadChallenges(); } },
    { Area::League, [](CMain& root, const Side&) { return loadLeague(root); } },
    { Area::Cup, [](CMain& root, const Side&) -> Promise<> { return root.chcup->loadHCup(); } },
    { Area::Tournament, [](CMain& root, const Side&) -> Promise<> { return root.ctournament->loadTournament(); } },
    { Area::WorldCup, [](CMain& root, const Side&) -> Promise<> { return root.cworldcup->loadWorldCup(); } },
    { Area::Nations, [](CMain& root, const Side&) { return root.cworldcup->cauctions->loadPolling(); } },
    { Area::Players, [](CMain& root, const Side&) { return root.cauction->loadPolling(); } },
    { Area::Gears, [](CMain& root, const Side&) { return root.cgears->loadPolling(); } },
    { Area::Guild, [](CMain& root, const Side&) { return loadGuild(root); } },
    { Area::War, [](CMain& root, const Side&) { return loadWar(root); } },
    { Area::Chat, [](CMain& root, const Side&) -> Promise<> { return root.cchat->loadMessages(); } },
    { Area::Achievements,
        [](CMain& root, const Side&) -> Promise<> { return root.cachievements->loadAchievements(); } },
};

Promise<> CReload::reload(Areas areas, const Side& side)
{
    if (!cmain.loadCompleted)
        return resolvedWith();
    _wanted[side.isNation()] |= areas;
    // While a load runs, its loop also takes the areas just added, so the caller can share its
    // promise. Area::None adds nothing, but starts a load if areas are left from a failure; that
    // is how the timer tries again.
    if (!_isLoading && _wanted != Wanted {}) {
        _isLoading = true;
        _loading = load();
    }
    return _loading;
}

Promise<> CReload::load()
{
    // Drops a pending retry, whose areas are in _wanted and get loaded now, or a pending
    // signalLoaded, which would come too early.
    _next.end();
    // The caller of a failed change first undoes what he has already shown.
    co_await delay(0ms);
    while (_wanted != Wanted {}) {
        // Emptied before the requests start, so that an area wanted again meanwhile is loaded once
        // more: the running request may still show the state before a change.
        const auto wanted = std::exchange(_wanted, {});
        // The temporary sides last until this co_await ends, so the loads may refer to them that
        // long.
        co_await all(load(Side::of(cmain), wanted[false]), load(Side::of(cmain, cmain.cworldcup->team), wanted[true]));
    }
    _isLoading = false;
    _wanted = std::exchange(_missing, {});
    // If Team fails to load after a lost answer, both flags are true from here on, until an
    // attempt leaves nothing missing. Without a lost answer, missing areas make neither flag true.
    _isStale = _isLost = _isLost && _wanted != Wanted {};
    // Pages that waited for the same data are set up first.
    const bool isAllHere = _wanted == Wanted {};
    _next = Loop::current().after(life(), isAllHere ? 0ms : PAUSE_AFTER_FAILURE,
        [this, isAllHere] { isAllHere ? signalLoaded.dispatch() : void(reload(Area::None, Side::of(cmain))); });
}

// Returns whether another attempt may succeed. A refusal is final: a club without a guild has none to load.
static bool isWorthRetrying(const Failure& failure)
{
    static constexpr std::string_view CODES[] { "request.", "network.", "storage.", Err::SESSION_EXPIRED,
        Err::SERVER_REBOOTING };
    // Only the start of the code is compared, so an entry that ends in a dot covers a whole family
    // of codes. Failures of a kind other than Server are tried again whatever their code.
    return failure.kind() != Failure::Kind::Server
        || std::ranges::any_of(CODES, [&](auto code) { return failure.code().starts_with(code); });
}

Promise<> CReload::load(const Side& side, Areas areas)
{
    std::vector<Promise<>> loads;
    // The loads are started inside this call so that they count as background calls; all() waits
    // for them afterwards.
    inBackground([&] {
        for (const auto& [area, start] : LOADS)
            if (areas & area)
                loads.push_back(loadArea(start(cmain, side), area, side.isNation()));
    });
    return all(loads);
}

Promise<> CReload::loadArea(Promise<> loading, Areas area, bool isNation)
{
    // A Failure ends here, so that one area doesn't spoil the wait for the others, and reload()
    // resolves even if the attempt failed.
    try {
        co_await loading;
    } catch (const Failure& failure) {
        log<CReload>().info("load: failed", failure);
        if (failure.kind() == Failure::Kind::Exception)
            reportUnhandled(failure); // then the game starts anew
        if (isWorthRetrying(failure))
            _missing[isNation] |= area;
    }
}

void CReload::recover(Areas changes, const Side& side)
{
    log<CReload>().info("recover:", changes);
    _isLost = true;
    const auto loaded = reload(changes | Area::Account | Area::Team, side);
    if (!std::exchange(_isNotifying, true)) // else the manager still reads the previous message
        notifyManager(loaded).silent().after(life(), [this] { _isNotifying = false; });
}

Promise<> CReload::notifyManager(Promise<> loaded)
{
    // Shows the loading screen again whenever the end of another call has hidden it.
    for (; !loaded.completed(); co_await delay(10ms))
        cmain.cui->showLoadingModal();
    cmain.cui->hideLoadingModal();
    // load() sets _isStale before its promise resolves, so the text can tell whether areas are
    // still missing.
    co_await cmain.cui->showAlert(cmain.lang.t(_isStale ? "error.lostAnswer.waiting" : "error.lostAnswer.loaded"));
}

}
