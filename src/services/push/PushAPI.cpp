/*
 * Fallbacks for a platform without notifications: registration rejects, the remote token is empty
 * and scheduling does nothing. Data of received notifications still reaches the listeners of
 * signalPush.
 */
#include "services/push/PushAPI.h"

#include "core/Deferred.h"

namespace services {

Promise<> PushAPI::register_()
{
    log<PushAPI>().error("register: ABSTRACT");
    return rejectedWith("PushAPI: abstract");
}

Promise<std::string> PushAPI::registerRemote() { return resolvedWith(std::string()); }

void PushAPI::sendLocalNotification(int, const std::string&, const std::string&, Millis) { }
void PushAPI::cancelLocalNotification(int) { }

void PushAPI::handlePushData(const Value& data)
{
    log<PushAPI>().info("handlePushData:", data);
    // An exception from a listener ends here in the log, so the code that delivers the data
    // doesn't get it.
    try {
        signalPush.dispatch(data);
    } catch (...) {
        log<PushAPI>().error("handlePushData: failed", Failure::caught());
    }
}

}
