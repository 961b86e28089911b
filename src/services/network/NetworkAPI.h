#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// Whether the device reaches the network. By itself it never does.
class NetworkAPI : public ExternalBaseAPI {
public:
    virtual bool isConnected() const { return false; }
    virtual bool isConnectedWifi() const { return false; }

    // Told the new state; it may be the old one.
    Signal<bool> signalChanged { life() };
};

}
