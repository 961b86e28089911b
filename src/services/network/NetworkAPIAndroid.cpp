/*
 * Decides from the device's running interfaces whether it is connected, and looks again every 3
 * seconds. construct() reads the state before the first timer, so that the first signal reports a
 * real change.
 */
#include "services/network/NetworkAPIAndroid.h"

#include <ifaddrs.h>
#include <net/if.h>

namespace services {

constexpr Millis LOOK_AGAIN = 3s;

void NetworkAPIAndroid::construct()
{
    _wasConnected = isConnected();
    watch();
}

bool NetworkAPIAndroid::isConnected() const
{
    if (_server == Server::OnThisMachine)
        return true;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all)) {
        log<NetworkAPIAndroid>().error("update failed");
        return _wasConnected;
    }
    bool found = false;
    // Linux lists a packet entry even for an interface without a network address, and loopback
    // runs without a network, so neither counts.
    for (const auto* each = all; each; each = each->ifa_next)
        found |= each->ifa_addr && each->ifa_addr->sa_family != AF_PACKET && each->ifa_flags & IFF_RUNNING
            && !(each->ifa_flags & IFF_LOOPBACK);
    freeifaddrs(all);
    return found;
}

void NetworkAPIAndroid::watch()
{
    Loop::current().after(life(), LOOK_AGAIN, [this] {
        const bool former = std::exchange(_wasConnected, isConnected());
        watch();
        if (_wasConnected == former)
            return;
        log<NetworkAPIAndroid>().info("isConnected:", _wasConnected);
        signalChanged.dispatch(_wasConnected);
    });
}

}
