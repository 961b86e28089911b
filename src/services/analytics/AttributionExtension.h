#pragma once

#include "runtime/Fn.h"
#include "runtime/Ref.h"
#include "services/Forward.h"

#include <string>
#include <vector>

namespace services {

// A service that finds out which advertisement brought a manager, as the system offers it. Every call may throw. By
// itself there is none.
class AttributionExtension : public Object {
public:
    struct Setup {
        std::string appToken;
        std::string environment = "production";
        bool verbose = true; // in the device's log
        std::vector<double> secret {}; // signs what is sent
    };
    virtual void start(const Setup&) { }
    // Answers with nothing or "limited" when the manager doesn't want to be known.
    virtual void getAdvertisingId(const Fn<void(std::string id)>& answer) { answer(""); }
    // Goes with all that is sent from now on.
    virtual void addParameter(const std::string& /*name*/, const std::string& /*value*/) { }
    virtual void sendEvent(const std::string& /*token*/) { }
    virtual void sendRevenue(const std::string& /*token*/, double /*amount*/, const std::string& /*currency*/) { }
};

}
