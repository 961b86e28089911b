#include "services/ads/AdNetworksAPI.h"

#include "runtime/Tween.h"

namespace services {

// By then the analytics are there.
constexpr Millis CRASH_DELAY = 3s;

AdNetworksAPI::AdNetworksAPI(std::string category, std::string store)
    : _category(std::move(category))
    , _shared(make<LocalData>(std::move(store)))
{
}

void AdNetworksAPI::construct()
{
    const Value busy = _shared->data()["busy"];
    _crashed = bool(busy);
    if (!_crashed)
        return;
    log<AdNetworksAPI>().warn("crashed in", _category, busy);
    securityClear();
    delayedCall(life(), CRASH_DELAY,
        [this, busy] { tell(busy["type"].toText() + "_crash", std::string(busy["placement"].text())); });
}

void AdNetworksAPI::securitySave(const char* type, const std::string& placement, const std::string& name)
{
    _shared->data().set("busy", { { "type", type }, { "placement", placement }, { "name", name } });
    _shared->saveNow();
}

void AdNetworksAPI::securityClear()
{
    _shared->data().set("busy", nullptr);
    _shared->saveNow();
}

void AdNetworksAPI::tell(const std::string& name, const std::string& placement)
{
    event(_category, placement.empty() ? name : name + "_" + placement);
}

}
