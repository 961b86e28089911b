#pragma once

#include "runtime/Signal.h"
#include "services/Forward.h"

namespace services {

// What the system knows about the device's connection. Every call may throw.
class NetworkExtension : public Object {
public:
    virtual bool isSupported() const = 0;
    virtual bool isReachable() const = 0;
    virtual bool isMobileData() const = 0;
    Signal<> signalChanged; // the answers may have changed
};

}
