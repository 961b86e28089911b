#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// The device's connection to the network. This base class is never connected.
class NetworkAPI : public ExternalBaseAPI {
public:
    virtual bool isConnected() const { return false; }
    virtual bool isConnectedWifi() const { return false; }

    // The connection was lost (false) or has come back (true).
    Signal<bool> signalChanged { life() };
};

}
