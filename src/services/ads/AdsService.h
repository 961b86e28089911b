#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// An ad network that serves full-screen advertisements.
class AdsService : public ExternalBaseService<AdsAPI> {
public:
    using ExternalBaseService::ExternalBaseService;

    // Its weight in the rotation; without one it never serves.
    double rate = 0;
    bool forPayer = false;
    std::string placementPrefix;

    virtual void setUserId(const std::string&) { }
    virtual bool isPreloaded() const { return false; }
    // True when one is ready to show.
    virtual Promise<bool> getAd(const std::string& placement) = 0;
    // True when the player clicked it.
    virtual Promise<bool> showAd(const std::string& placement) = 0;
};

}
