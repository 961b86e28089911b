#pragma once

#include "core/LocalData.h"
#include "services/Providers.h"
#include "services/analytics/AnalyticsService.h"

namespace services {

// Passes every event to all providers. Counts the launches, log-ins and purchases on this device, to report a new
// manager, a returning one and a first purchase.
class AnalyticsAPI : public ExternalBaseAPI {
public:
    // True during the whole first run on this device.
    bool isFirstLaunch() const { return _firstLaunch; }

    // Adds a provider, which isn't told of earlier events and parameters.
    void addService(Ref<AnalyticsService> service);
    // Sets a value that providers may send with every later event.
    void addParameter(const std::string& name, const Value& value);

    void launch(double build);
    void login(const std::string& serverId, const std::string& memberId, const std::string& deviceId = {});
    void page(const std::string& page);
    void event(const std::string& category, const std::string& name, const Value& data = nullptr) override;
    void click(const std::string& type);
    // Reports revenue in euro cents. With `isPurchase`, it counts as a purchase of the manager.
    void revenue(const std::string& type, double cents, const Value& data = nullptr, bool isPurchase = true);
    void time(const std::string& type, double millis);
    void error(const std::string& type, bool fatal);
    void stop(); // ends the providers' work; called when this object is disposed

protected:
    void construct() override;
    void onDispose() override;

private:
    template <class F> void each(F&& tell)
    {
        for (const auto& service : _services)
            tell(*service);
    }
    double increment(const char* counter); // returns the new value

    Ref<LocalData> _shared;
    Providers<AnalyticsService> _services;
    bool _firstLaunch = false;
};

}
