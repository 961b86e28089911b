/*
 * Asks the extension for its state at the start and after each change that it reports, and then
 * tells the listeners.
 */
#include "spare/NetworkAPIMobile.h"

namespace spare {

void NetworkAPIMobile::construct()
{
    log<NetworkAPIMobile>().info("supported:", _extension->isSupported());
    if (!_extension->isSupported())
        return;
    update();
    _extension->signalChanged.listen(life(), [this] {
        log<NetworkAPIMobile>().info("onNetworkChanged:");
        // Must come before the dispatch, so that listeners who call isConnectedWifi() get the new
        // answer.
        update();
        signalChanged.dispatch(_isConnected);
    });
}

void NetworkAPIMobile::update()
{
    attempt(log<NetworkAPIMobile>(), "update", [this] {
        // Both questions are asked before a field is set, so a failure can't leave the two fields
        // contradicting each other.
        const bool isReachable = _extension->isReachable();
        _isConnectedWifi = isReachable && !_extension->isMobileData();
        _isConnected = isReachable;
        log<NetworkAPIMobile>().info("isConnected:", _isConnected, _isConnectedWifi);
    });
}

}
