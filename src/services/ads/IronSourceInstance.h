#pragma once

#include "core/Log.h"
#include "runtime/System.h"
#include "services/ads/AdMediationExtension.h"

namespace services {

// Starts the ad mediation on first use, once for as long as the program runs.
class IronSourceInstance : public Object {
public:
    IronSourceInstance(Ref<AdMediationExtension> network, Ref<System> system, std::string appKey,
        std::string placementPrefix = {}, std::vector<std::string> adKinds = { "interstitial", "rewardedvideo" });

    const std::string& placementPrefix() const { return _placementPrefix; }

    // Starts the ad mediation for this user. Has no effect if it was started before.
    void setUserId(const std::string& userId);
    // Throws when the ad mediation could not be started.
    AdMediationExtension& instance();

    // Logs a failure that the network has described in JSON.
    static void logError(const Log& log, const char* what, const std::string& json);

private:
    void initialize();

    const Ref<AdMediationExtension> _network;
    const Ref<System> _system;
    const std::string _appKey;
    const std::string _placementPrefix;
    const std::vector<std::string> _adKinds;
    std::string _userId;
};

}
