#pragma once

#include "services/Providers.h"
#include "services/ads/AdNetworksAPI.h"
#include "services/ads/AdsService.h"

namespace services {

// Full-screen ads between two screens. Without a provider nothing is shown.
class AdsAPI : public AdNetworksAPI {
public:
    // The manager who sees the ads.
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

    bool enabled = true; // init() sets it as the configuration says
    // Ignores the minimum time between two ads.
    bool testing = false;

    // Applies the configuration's first rule for the player's country, or else the last rule without countries. Rules
    // for other devices or builds don't count.
    void init(const Value& json, const Player& player, const std::string& deviceType, double buildVersion);
    // Call this before init(), which sets the rates of all services and tells them who the manager is.
    void addService(Ref<AdsService> service);
    Ref<AdsService> getService(const std::string& name) const { return _services.find(name); }
    // Sets the rate and options of the service whose name is the entry's `className`.
    void extendService(const Value& entry);

    bool isPreloaded();
    // Loads an ad, unless one is loaded already. Returns false if there is none, or if ads are disabled; never fails.
    // After true, it may still be too early for showAd().
    Promise<bool> getAd(std::string placement = {});
    // Shows the loaded ad. Returns true when the manager clicked it, false when he closed it or showing it failed.
    // Rejects when ads are disabled, when none is loaded, or when it is too early for another.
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
    double getMinTime() const; // in milliseconds; infinite while the account is too young for ads
    Ref<AdsService> getCurrentService();
    void selectNextService();

    Providers<AdsService> _services;
    Ref<AdsService> _current;
    std::vector<Gap> _frequency { {} };
    bool _isPayer = false; // if true, providers with `forPayer` off show no ads
    double _lastShow = 0; // start of the last ad, in milliseconds since 1970; in the future after an ad has crashed
};

}
