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

constexpr Millis AGAIN = 5s;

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

// In this order.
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
    { Area::War, [](CMain& root, const Side&) -> Promise<> { return root.cwar->loadWar(); } },
    { Area::Chat, [](CMain& root, const Side&) -> Promise<> { return root.cchat->loadMessages(); } },
    { Area::Achievements,
        [](CMain& root, const Side&) -> Promise<> { return root.cachievements->loadAchievements(); } },
};

Promise<> CReload::reload(Areas areas, const Side& side)
{
    if (!cmain.loadCompleted)
        return resolvedWith();
    _wanted[side.isNation()] |= areas;
    if (!_isLoading && _wanted != Wanted {}) {
        _isLoading = true;
        _loading = load();
    }
    return _loading;
}

Promise<> CReload::load()
{
    _later.end();
    // Whoever made a call takes back first what he showed too early.
    co_await delay(0ms);
    while (_wanted != Wanted {}) {
        const auto wanted = std::exchange(_wanted, {});
        co_await all(load(Side::of(cmain), wanted[false]), load(Side::of(cmain, cmain.cworldcup->team), wanted[true]));
    }
    _isLoading = false;
    _wanted = std::exchange(_missing, {});
    _isStale = _isLost = _isLost && _wanted != Wanted {};
    // Pages that waited for the same are set up first.
    const bool isAllHere = _wanted == Wanted {};
    _later = Loop::current().after(life(), isAllHere ? 0ms : AGAIN,
        [this, isAllHere] { isAllHere ? signalLoaded.dispatch() : void(reload(Area::None, Side::of(cmain))); });
}

// Whoever is in no guild has none to load, and needs no word of it.
static bool mayPass(const Failure& failure)
{
    static constexpr std::string_view CODES[] { "request.", "network.", "storage.", Err::SESSION_EXPIRED,
        Err::SERVER_REBOOTING };
    return failure.kind() != Failure::Kind::Server
        || std::ranges::any_of(CODES, [&](auto code) { return failure.code().starts_with(code); });
}

Promise<> CReload::load(const Side& side, Areas areas)
{
    std::vector<Promise<>> loads;
    inBackground([&] {
        for (const auto& [area, start] : LOADS)
            if (areas & area)
                loads.push_back(settle(start(cmain, side), area, side.isNation()));
    });
    return all(loads);
}

Promise<> CReload::settle(Promise<> loading, Areas area, bool isNation)
{
    try {
        co_await loading;
    } catch (const Failure& failure) {
        log<CReload>().info("settle: failed", failure);
        if (mayPass(failure))
            _missing[isNation] |= area;
    }
}

void CReload::recover(Areas changes, const Side& side)
{
    log<CReload>().info("recover:", changes);
    _isLost = true;
    const auto loaded = reload(changes | Area::Account | Area::Team, side);
    if (!std::exchange(_isTelling, true)) // else he still reads of the one before
        tell(loaded).silent().after(life(), [this] { _isTelling = false; });
}

Promise<> CReload::tell(Promise<> loaded)
{
    co_await cmain.cui->withLoadingModal(loaded, 0ms);
    co_await cmain.cui->showAlert(cmain.lang.t(_isStale ? "error.lostAnswer.waiting" : "error.lostAnswer.loaded"));
}

}
