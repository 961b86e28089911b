#pragma once

#include "runtime/Fn.h"
#include "runtime/Ref.h"
#include "services/Forward.h"

#include <string>
#include <vector>

namespace services {

// The system's attribution service, which finds out which ad brought a manager. Every call may throw. This base class
// does nothing.
class AttributionExtension : public Object {
public:
    struct Setup {
        std::string appToken;
        std::string environment = "production";
        bool verbose = true; // writes more into the device's log
        std::vector<double> secret {}; // signs the events that are sent
    };
    virtual void start(const Setup&) { }
    // Calls back with the advertising id, which is empty or "limited" when the manager has refused tracking.
    virtual void getAdvertisingId(const Fn<void(std::string id)>& answer) { answer(""); }
    // Adds a parameter to everything sent from now on.
    virtual void addParameter(const std::string& /*name*/, const std::string& /*value*/) { }
    virtual void sendEvent(const std::string& /*token*/) { }
    // The amount is in whole units of the currency, such as 4.99.
    virtual void sendRevenue(const std::string& /*token*/, double /*amount*/, const std::string& /*currency*/) { }
};

}
