#include "game/CPolling.h"

#include "core/Log.h"
#include "game/C.h"
#include "game/CServer.h"
#include "runtime/Loop.h"

namespace game {

static const auto& log() { return Log::using_<CPolling>(); }

CPolling::CPolling(CMain& root)
    : CController(root)
    , milliseconds(C::POLLING_DELAY())
{
}

void CPolling::startPolling(bool firstLoadDelayed)
{
    log().info("startPolling");
    scheduleLoop(firstLoadDelayed ? milliseconds : 0ms);
}

void CPolling::scheduleLoop(Millis delay)
{
    _next = Loop::current().after(life(), delay, [this] {
        scheduleLoop(milliseconds);
        loadPolling().silent();
    });
}

void CPolling::stopPolling()
{
    log().info("stopPolling");
    _next.end();
}

Promise<> CPolling::loadPolling() { return server().polling(); }

}
