#pragma once

#include "services/network/NetworkAPI.h"
#include "web/Forward.h"

namespace web {

// A page that has come is connected.
class NetworkAPIWeb : public NetworkAPI {
public:
    bool isConnected() const override { return true; }
    bool isConnectedWifi() const override { return true; }
};

}
