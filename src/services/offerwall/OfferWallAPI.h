#pragma once

#include "services/Providers.h"
#include "services/offerwall/OfferWallService.h"

namespace services {

// Opens the offers of the preferred provider.
class OfferWallAPI : public ExternalBaseAPI {
public:
    // Some provider earned the manager something: the member must be loaded again.
    Signal<> signalUpdateRequired { life() };

    void addService(Ref<OfferWallService> service);
    Ref<OfferWallService> getService(const std::string& name) const { return _services.find(name); }

    // The names of the providers, the preferred one first; those left out are never used.
    void setProviders(std::vector<std::string> names);
    // In the order of preference.
    std::vector<Ref<OfferWallService>> services() const;
    bool isAvailable() const { return !services().empty(); }

    // The preferred one unless another is given.
    void open(const std::string& serverId, const std::string& memberId, Ref<OfferWallService> service = nullptr);

private:
    std::vector<std::string> _order;
    Providers<OfferWallService> _services;
};

}
