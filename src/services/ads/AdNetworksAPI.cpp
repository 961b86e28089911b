/*
 * Keeps a record of the ad step under way in a local store. A record that is still there at the
 * next start shows that the program ended during that step, and it is then reported as a crash.
 */
#include "services/ads/AdNetworksAPI.h"

#include "runtime/Tween.h"

namespace services {

// Gives the analytics time to start before the crash is reported.
constexpr Millis CRASH_DELAY = 3s;

std::string withPrefix(const std::string& prefix, const std::string& placement)
{
    return prefix.empty() ? placement : prefix + "." + placement;
}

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
    // Cleared before the delayed report, so that one crash isn't found again at the following
    // start. The report uses the record read above: type "show" with placement "menu" becomes the
    // event "show_crash_menu".
    securityClear();
    delayedCall(life(), CRASH_DELAY,
        [this, busy] { trackStep(busy["type"].toText() + "_crash", std::string(busy["placement"].text())); });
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

void AdNetworksAPI::trackStep(const std::string& name, const std::string& placement)
{
    event(_category, placement.empty() ? name : name + "_" + placement);
}

}
