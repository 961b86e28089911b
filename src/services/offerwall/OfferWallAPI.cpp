/*
 * Keeps the providers in _services and their preference as names in _order, which services() joins
 * on each call. A name without a provider is skipped.
 */
#include "services/offerwall/OfferWallAPI.h"

namespace services {

void OfferWallAPI::addService(Ref<OfferWallService> service)
{
    service->setParentAPI(this);
    service->signalUpdateRequired.listen(life(), [this] { signalUpdateRequired.dispatch(); });
    // The name is read before the next line moves the pointer away.
    _order.push_back(service->name());
    _services.add(std::move(service));
}

void OfferWallAPI::setProviders(std::vector<std::string> names)
{
    log<OfferWallAPI>().info("providers:", names);
    _order = std::move(names);
}

std::vector<Ref<OfferWallService>> OfferWallAPI::services() const
{
    std::vector<Ref<OfferWallService>> found;
    for (const auto& name : _order)
        if (auto service = getService(name))
            found.push_back(std::move(service));
    return found;
}

void OfferWallAPI::open(const std::string& serverId, const std::string& memberId, Ref<OfferWallService> service)
{
    // front() needs a list that isn't empty, hence the check.
    if (!service && isAvailable())
        service = services().front();
    if (!service) {
        log<OfferWallAPI>().warn("open: no service");
        return;
    }
    // Server "3" and member "42" give the user id "3-42".
    service->open(serverId + "-" + memberId);
}

}
