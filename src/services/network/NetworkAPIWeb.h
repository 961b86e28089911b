#pragma once

#include "services/network/NetworkAPI.h"

namespace services {

// A page that has come is connected.
class NetworkAPIWeb : public NetworkAPI {
public:
    bool isConnected() const override { return true; }
    bool isConnectedWifi() const override { return true; }
};

}
