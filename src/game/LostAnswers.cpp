/*
 * Brings the game up to date after a call whose answer got lost. add() notes in _loads what has to
 * be fetched again and leaves the rest to tell(), which puts a loading modal and an alert around
 * load(). load() works through _loads, and starts itself again later if a failure may pass.
 * Further lost answers join the loads that still wait there.
 */
#include "game/LostAnswers.h"

#include "core/Err.h"
#include "core/Log.h"
#include "core/Promises.h"
#include "framework/MiniGameMember.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/achievement/CAchievement.h"
#include "game/building/CBuilding.h"
#include "game/challenge/CChallenge.h"
#include "game/cup/CHCup.h"
#include "game/guild/CChat.h"
#include "game/guild/CGuild.h"
#include "game/market/CAuction.h"
#include "game/market/CGears.h"
#include "game/match/CMatch.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"
#include "game/tournament/CTournament.h"
#include "game/war/CWar.h"
#include "game/worldcup/CWorldCup.h"
#include "game/worldcup/CWorldCupAuctions.h"

#include <algorithm>

namespace game {

static const auto& log() { return Log::using_<LostAnswers>(); }

constexpr Millis AGAIN = 5s;

namespace {

    struct Area {
        std::string_view calls; // begin like this
        Promise<> (*load)(CMain& root, const Side& side); // null where nothing is shown, or it asks again by itself
    };

}

static Promise<> loadTeam(CMain&, const Side& side) { return side.loadTeam(); }

// The first one that fits. The club, with all that it can spend, is loaded in any case.
static constexpr Area AREAS[] {
    { "/players", loadTeam },
    { "/trainings", loadTeam },
    { "/teams", loadTeam },
    { "/premium", loadTeam },
    { "/strategy", [](CMain&, const Side& side) -> Promise<> { return side.plans->loadStrategies(); } },
    { "/buildings", [](CMain& root, const Side&) -> Promise<> { return root.cbuilding->loadBuildings(); } },
    { "/auctions", [](CMain& root, const Side&) -> Promise<> { return root.cauction->loadPolling(); } },
    { "/gears", [](CMain& root, const Side&) -> Promise<> { return root.cgears->loadPolling(); } },
    { "/messages", loadTeam },
    { "/chats", [](CMain& root, const Side&) -> Promise<> { return root.cchat->loadMessages(); } },
    { "/guilds/war", [](CMain& root, const Side&) -> Promise<> { return root.cwar->getMyWar(true); } },
    { "/guilds", [](CMain& root, const Side&) -> Promise<> { return root.cguild->loadGuild(); } },
    { "/matches/selectStrategy", nullptr },
    { "/matches", [](CMain& root, const Side&) -> Promise<> { return root.cmatch->getMatches(true); } },
    { "/challenges", [](CMain& root, const Side&) -> Promise<> { return root.cchallenge->loadChallenges(); } },
    { "/tournaments", [](CMain& root, const Side&) -> Promise<> { return root.ctournament->loadTournament(); } },
    { "/hcup", [](CMain& root, const Side&) -> Promise<> { return root.chcup->loadHCup(); } },
    { "/worldcup/auctions",
        [](CMain& root, const Side&) -> Promise<> { return root.cworldcup->cauctions->loadPolling(); } },
    { "/worldcup", [](CMain& root, const Side&) -> Promise<> { return root.cworldcup->loadWorldCup(); } },
    { "/achievements", [](CMain& root, const Side&) -> Promise<> { return root.cachievements->loadAchievements(); } },
};

// Since the first match counts, a longer path has to stand before its own beginning in the table,
// as "/guilds/war" does before "/guilds". An entry without a load ends the search too:
// "/matches/selectStrategy" gives null here and doesn't go on to "/matches".
static const Area* areaOf(std::string_view path)
{
    const auto found = std::ranges::find_if(AREAS, [&](const Area& area) { return path.starts_with(area.calls); });
    return found == std::end(AREAS) || !found->load ? nullptr : found;
}

bool LostAnswers::concerns(std::string_view path) { return areaOf(path); }

void LostAnswers::add(std::string_view path, const Value& params)
{
    log().info("add:", path);
    const Side side = Side::ofCall(cmain, params);
    const auto note = [&](const Area& area) {
        // A key that is already there keeps its load, so several lost answers from one area wait
        // as one entry. The prefix keeps the two sides apart: "/teams" and "nation/teams" can both
        // wait.
        _loads.try_emplace((side.isNation() ? "nation" : "") + std::string(area.calls),
            [&root = cmain, side, load = area.load] { return load(root, side); });
    };
    // His gems come with his account.
    _loads.try_emplace("", [&root = cmain]() -> Promise<> { return root.member->reload(); });
    note(*areaOf("/teams"));
    // Needs a path for which concerns() is true, as areaOf() gives null for others. For "/teams"
    // itself this adds nothing.
    note(*areaOf(path));
    tell();
}

void LostAnswers::tell()
{
    if (_isTelling) {
        load(); // he still reads of the one before
        return;
    }
    _isTelling = true;
    loadAndTell().silent().after(life(), [this] { _isTelling = false; });
}

Promise<> LostAnswers::loadAndTell()
{
    // Whoever made the call takes back first what he showed too early.
    co_await delay(0ms);
    // False means that load() has put off the rest. The alert then speaks of waiting, and the
    // later tries run without modal or alert.
    const bool isLoaded = co_await cmain.cui->withLoadingModal(load(), 0ms);
    co_await cmain.cui->showAlert(cmain.lang.t(isLoaded ? "error.lostAnswer.loaded" : "error.lostAnswer.waiting"));
}

// Whoever is in no guild has none to load, and needs no word of it.
static bool mayPass(const Failure& failure)
{
    // Beginnings of the server's codes that may be gone at the next try. Failures of another kind
    // count as passing too. After any other server code, load() gives up that entry and goes on
    // with the next.
    static constexpr std::string_view CODES[] { "request.", "network.", "storage.", Err::SESSION_EXPIRED,
        Err::SERVER_REBOOTING };
    return failure.kind() != Failure::Kind::Server
        || std::ranges::any_of(CODES, [&](auto code) { return failure.code().starts_with(code); });
}

Promise<bool> LostAnswers::load()
{
    // Otherwise a try that was already planned would run in addition to this one.
    _later.end();
    _isLoading = true;
    try {
        while (!_loads.empty()) {
            // A copy, because the map may change while the load is awaited. The empty key of the
            // account sorts first, then for example "/gears", "/teams" and "nation/teams".
            const auto next = *_loads.begin();
            try {
                auto loaded = core::resolvedWith();
                inBackground([&] { loaded = next.second(); });
                co_await loaded;
            } catch (const Failure& failure) {
                // Thrown on, the failure skips the erase below. If "/gears" fails this way, the
                // account is already done, and the next try begins with "/gears".
                if (mayPass(failure))
                    throw;
            }
            // Erased by key, since a second load() may have removed the entry in the meantime;
            // then this does nothing.
            _loads.erase(next.first);
        }
        _isStale = false;
    } catch (const Failure& failure) {
        log().info("load: once more later", failure);
        _isStale = true;
        _later = Loop::current().after(life(), AGAIN, [this] { load(); });
    }
    _isLoading = false;
    co_return !_isStale;
}

}
