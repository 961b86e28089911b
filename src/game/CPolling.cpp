/*
 * Asks the server for news on a timer that renews itself, and hands each kind of news in the reply
 * to its controller. One handle, _next, holds either the timer or the wait for the window to
 * become active, so stopPolling() ends both. It does not end a request that is already under way.
 */
#include "game/CPolling.h"

#include "core/Log.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/achievement/CAchievement.h"
#include "game/guild/CChat.h"
#include "game/inbox/CMessage.h"
#include "game/league/CLeague.h"
#include "game/team/CTeam.h"
#include "runtime/Loop.h"
#include "runtime/display/Stage.h"
#include "runtime/display/Window.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

#include <cmath>

namespace game {

CPolling::CPolling(CMain& root)
    : CController(root)
    , milliseconds(C::POLLING_DELAY())
{
}

void CPolling::startPolling(bool firstLoadDelayed)
{
    log<CPolling>().info("startPolling");
    scheduleLoop(firstLoadDelayed ? milliseconds : 0ms);
}

void CPolling::scheduleLoop(Millis delay)
{
    _next = Loop::current().after(life(), delay, [this] {
        auto& device = *cmain.external().device;
        const auto* const window = device.system().stage().window();
        // The timer is not renewed here; the loop goes on, with a call at once, when the window
        // becomes active.
        if (onlyForPages && window && !window->active()) {
            _next = device.signalActivated.listenOnce(life(), [this] { startPolling(false); });
            return;
        }
        // The next round is set before the request starts, so a slow or failed reply can't stop
        // the loop.
        scheduleLoop(milliseconds);
        loadPolling().silent();
    });
}

void CPolling::stopPolling()
{
    log<CPolling>().info("stopPolling");
    _next.end();
}

Promise<> CPolling::loadPolling()
{
    reloadIfClockWasSet();
    handlePolling(co_await server().polling());
}

// What the game has loaded contains dates by the clock of the device. They become wrong when that clock is set.
void CPolling::reloadIfClockWasSet()
{
    const auto& clock = Loop::current().clock();
    const double start = clock.now() - clock.elapsed().count();
    // If the clock is set by an hour, the start moves by an hour too, as elapsed() just runs on.
    // At the first poll _start is NAN, so the comparison is false and nothing is reloaded.
    if (std::abs(start - std::exchange(_start, start)) > C::SECOND)
        reload(Area::Team | Area::Buildings | Area::Matches | Area::League | Area::Players | Area::Gears);
}

// The reply tells how much is new of each kind; 0 needs no action. It also tells balances of the club that may have
// grown.
void CPolling::handlePolling(const Value& json)
{
    if (json["chats"])
        cmain.cchat->handleNewMessages(toInt(json["chats"].toNumber()));
    if (json["messages"])
        cmain.cmessage->handleNbUnreadMessages(toInt(json["messages"].toNumber()));
    if (json["matches"]) {
        // With less than a minute left, the season counts as over, and the league is loaded along
        // with the matches.
        const bool isSeasonOver = cmain.cleague->league->remainingTime() < C::MINUTE;
        reload(isSeasonOver ? Area::Matches | Area::League : Area::Matches);
    }
    if (json["achievements"])
        cmain.cachievements->handleNewAchievements(toInt(json["achievements"].toNumber()));
    if (cmain.team)
        cmain.team->updateBalances(json);
    if (json["clearTeam"])
        cmain.cteam->resetUpdateTimeTeam(cmain.team);
}

}
