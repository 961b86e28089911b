#pragma once

#include "services/Providers.h"
#include "services/ads/AdNetworksAPI.h"
#include "services/ads/AdsService.h"

namespace services {

// Full-screen ads between two screens. Without a provider nothing is shown.
class AdsAPI : public AdNetworksAPI {
public:
    // What the rules know about the manager.
    struct Player {
        std::string serverId;
        std::string memberId;
        bool isPayer = false;
        std::string country;
        Millis age { 0 }; // since the account was created
    };

    AdsAPI()
        : AdNetworksAPI("ads", "AdsAPI")
    {
    }

    bool enabled = true;
    // Ignores the minimum time between two ads.
    bool testing = false;

    // Applies the configuration's rule for this player and device.
    void init(const Value& json, const Player& player, const std::string& deviceType, double buildVersion);
    void addService(Ref<AdsService> service);
    Ref<AdsService> getService(const std::string& name) const { return _services.find(name); }
    // Sets the rate and options of the provider that the configuration entry names.
    void extendService(const Value& entry);

    bool isPreloaded();
    // Loads an ad and returns true when it can be shown; never fails.
    Promise<bool> getAd(std::string placement = {});
    // Shows the loaded ad and returns true when the manager clicked it. Rejects when ads are disabled, when none is
    // loaded, or when it is too early for another.
    Promise<bool> showAd(std::string placement = {});

protected:
    void construct() override;
    void onDispose() override;

private:
    // Minimum time between two ads for accounts of at least this age.
    struct Gap {
        double days = 0;
        double minTime = 0; // milliseconds
    };

    Value chooseRule(const Value& rules, const Player& player, const std::string& deviceType, double build) const;
    void applyRule(const Value& rule);
    void applyRates(const Value& rates);
    double getMinTime() const;
    Ref<AdsService> getCurrentService();
    void selectNextService();

    Providers<AdsService> _services;
    Ref<AdsService> _current;
    std::vector<Gap> _frequency { {} };
    bool _isPayer = false;
    double _lastShow = 0;
};

}
