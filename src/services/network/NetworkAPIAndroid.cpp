#include "services/network/NetworkAPIAndroid.h"

#include <ifaddrs.h>
#include <net/if.h>

namespace services {

static const auto& log() { return Log::using_<NetworkAPIAndroid>(); }

constexpr Millis LOOK_AGAIN = 3s;

void NetworkAPIAndroid::construct()
{
    _isConnected = reachable();
    watch();
}

bool NetworkAPIAndroid::reachable() const
{
    if (_server == Server::OnThisMachine)
        return true;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all)) {
        log().error("update failed");
        return _isConnected;
    }
    bool found = false;
    for (const auto* each = all; each; each = each->ifa_next)
        found |= each->ifa_addr && each->ifa_addr->sa_family != AF_PACKET && each->ifa_flags & IFF_RUNNING
            && !(each->ifa_flags & IFF_LOOPBACK);
    freeifaddrs(all);
    return found;
}

void NetworkAPIAndroid::watch()
{
    Loop::current().after(life(), LOOK_AGAIN, [this] {
        const bool former = std::exchange(_isConnected, reachable());
        watch();
        if (_isConnected == former)
            return;
        log().info("isConnected:", _isConnected);
        signalChanged.dispatch(_isConnected);
    });
}

}
