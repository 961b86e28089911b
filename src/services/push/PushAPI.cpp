#include "services/push/PushAPI.h"

#include "core/Deferred.h"

namespace services {

static const auto& log() { return Log::using_<PushAPI>(); }

Promise<> PushAPI::register_()
{
    log().error("register: ABSTRACT");
    return rejectedWith("PushAPI: abstract");
}

Promise<std::string> PushAPI::registerRemote() { return resolvedWith(std::string()); }

void PushAPI::sendLocalNotification(int, const std::string&, const std::string&, Millis) { }
void PushAPI::cancelLocalNotification(int) { }

void PushAPI::handlePushData(const Value& data)
{
    log().info("handlePushData:", data);
    try {
        signalPush.dispatch(data);
    } catch (...) {
        log().error("handlePushData: failed", Failure::caught());
    }
}

}
