#pragma once

#include "services/Providers.h"
#include "services/ads/AdNetworksAPI.h"
#include "services/ads/AdsService.h"

namespace services {

// Full-screen advertisements between two screens. Without a provider there are none.
class AdsAPI : public AdNetworksAPI {
public:
    // What decides who sees them, and how often.
    struct Player {
        std::string serverId;
        std::string memberId;
        bool isPayer = false;
        std::string country;
        Millis age { 0 }; // of the account
    };

    AdsAPI()
        : AdNetworksAPI("ads", "AdsAPI")
    {
    }

    bool enabled = true;
    // Ignores the least time between two.
    bool testing = false;

    // Applies the configuration's rules.
    void init(const Value& json, const Player& player, const std::string& deviceType, double buildVersion);
    void addService(Ref<AdsService> service);
    Ref<AdsService> getService(const std::string& name) const { return _services.find(name); }
    // With an entry of the configuration, which names it.
    void extendService(const Value& entry);

    bool isPreloaded();
    // True when one is ready to show; never fails.
    Promise<bool> getAd(std::string placement = {});
    // True when the manager clicked it.
    Promise<bool> showAd(std::string placement = {});

protected:
    void construct() override;
    void onDispose() override;

private:
    // From that age of the account on, the time between two.
    struct Gap {
        double days = 0;
        double minTime = 0;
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
