#pragma once

#include "services/Providers.h"
#include "services/offerwall/OfferWallService.h"

namespace services {

// Offers with which managers earn premium currency. Opens those of the preferred provider.
class OfferWallAPI : public ExternalBaseAPI {
public:
    // Dispatched when an offer has credited the manager on the server. The listener has to load the member again.
    Signal<> signalUpdateRequired { life() };

    void addService(Ref<OfferWallService> service);
    Ref<OfferWallService> getService(const std::string& name) const { return _services.find(name); }

    // Sets the order of preference, at first that of addService(). Call this after adding the providers: those that are
    // not named are then no longer in services().
    void setProviders(std::vector<std::string> names);
    // The usable providers, the preferred one first.
    std::vector<Ref<OfferWallService>> services() const;
    bool isAvailable() const { return !services().empty(); }

    // Opens the preferred provider unless another is given. Does nothing if there is none.
    void open(const std::string& serverId, const std::string& memberId, Ref<OfferWallService> service = nullptr);

private:
    std::vector<std::string> _order;
    Providers<OfferWallService> _services;
};

}
