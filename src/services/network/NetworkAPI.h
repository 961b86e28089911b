#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// The device's connection to the network. This base class is never connected.
class NetworkAPI : public ExternalBaseAPI {
public:
    virtual bool isConnected() const { return false; }
    virtual bool isConnectedWifi() const { return false; }

    // Passes whether the device is connected, which may be the same as before.
    Signal<bool> signalChanged { life() };
};

}
