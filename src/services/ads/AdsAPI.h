#pragma once

#include "services/ads/AdsService.h"

namespace services {

// Full-screen advertisements between two screens. Without a provider there are none.
class AdsAPI : public ExternalBaseAPI {
public:
    // What decides who sees them, and how often.
    struct Player {
        std::string serverId;
        std::string memberId;
        bool isPayer = false;
        std::string country;
        Millis age { 0 }; // of the account
    };

    // Ignores the least time between two.
    bool testing = false;

    // Applies the configuration's rules for this player, device and build.
    virtual void init(const Value&, const Player&, const std::string& /*deviceType*/, double /*buildVersion*/) { }
    virtual void addService(Ref<AdsService>) { }
    virtual bool isPreloaded() { return false; }
    // True when one is ready to show; never fails.
    virtual Promise<bool> getAd(const std::string& placement = {});
    // True when the player clicked it.
    virtual Promise<bool> showAd(const std::string& placement = {});
};

}
