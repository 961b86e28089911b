#pragma once

#include "services/network/NetworkAPI.h"
#include "web/Forward.h"

namespace web {

// Always connected, since the page itself was loaded from the network.
class NetworkAPIWeb : public NetworkAPI {
public:
    bool isConnected() const override { return true; }
    bool isConnectedWifi() const override { return true; }
};

}
