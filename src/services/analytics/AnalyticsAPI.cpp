/*
 * Passes each call on to all providers in turn and derives one-time events from counters stored on
 * the device. launch(), login() and revenue() raise the counters "visits", "logins" and
 * "purchases", and the new value decides whether an install, a registration, a return or a first
 * purchase is reported as well. Parameters are passed on before the events that may need them.
 * Providers have to be added before launch(), or they miss the install event.
 */
#include "services/analytics/AnalyticsAPI.h"

namespace services {

void AnalyticsAPI::construct()
{
    _shared = make<LocalData>("AnalyticsAPI");
    // Read before launch() first raises "visits", and kept in a field because the counter exists
    // from then on.
    _firstLaunch = !_shared->data().has("visits");
}

void AnalyticsAPI::addService(Ref<AnalyticsService> service)
{
    // Providers reach the other services through their parent, so it is set before any event can
    // arrive.
    service->setParentAPI(this);
    _services.add(std::move(service));
}

double AnalyticsAPI::increment(const char* counter)
{
    auto& value = _shared->data().at(counter);
    // A counter that doesn't exist yet counts as 0, so the first call stores and returns 1.
    value = value.number(0) + 1;
    _shared->save();
    return value.number();
}

void AnalyticsAPI::addParameter(const std::string& name, const Value& value)
{
    log<AnalyticsAPI>().info("addParameter:", name, value);
    each([&](auto& service) { service.addParameter(name, value); });
}

void AnalyticsAPI::launch(double build)
{
    addParameter("build", build);
    each([](auto& service) { service.trackLaunch(); });
    // Only the launch that raises the counter from 0 to 1 reports an install; later ones get 2, 3
    // and so on.
    if (increment("visits") == 1)
        each([](auto& service) { service.trackInstall(); });
}

void AnalyticsAPI::login(const std::string& serverId, const std::string& memberId, const std::string& deviceId)
{
    // Without both ids nothing is sent and the log-in isn't counted, so it can't use up the
    // registration event.
    if (serverId.empty() || memberId.empty())
        return;
    addParameter("serverId", serverId);
    addParameter("memberId", memberId);
    if (!deviceId.empty())
        addParameter("deviceId", deviceId);
    each([](auto& service) { service.trackLogin(); });

    // Counted once per call for the device, whichever member logs in. The first log-in gives 1 and
    // reports a registration, the second gives 2 and reports NAU, and the third gives 3 and
    // reports neither.
    const auto logins = increment("logins");
    if (logins == 1)
        each([](auto& service) { service.trackRegistration(); });
    if (logins == 2)
        each([](auto& service) { service.trackNAU(); });
}

void AnalyticsAPI::page(const std::string& page)
{
    each([&](auto& service) { service.trackPage(page); });
}

void AnalyticsAPI::event(const std::string& category, const std::string& name, const Value& data)
{
    log<AnalyticsAPI>().info("event:", category, name, data);
    each([&](auto& service) { service.trackEvent(category, name, data); });
}

void AnalyticsAPI::click(const std::string& type)
{
    each([&](auto& service) { service.trackClick(type); });
}

void AnalyticsAPI::revenue(const std::string& type, double cents, const Value& data, bool isPurchase)
{
    each([&](auto& service) { service.trackRevenue(type, cents, data); });
    // The order of the conditions matters: revenue that is no purchase must not raise the counter,
    // or the first real purchase would get 2 and go unreported.
    if (isPurchase && increment("purchases") == 1)
        each([](auto& service) { service.trackNAPU(); });
}

void AnalyticsAPI::time(const std::string& type, double millis)
{
    each([&](auto& service) { service.trackTime(type, millis); });
}

void AnalyticsAPI::error(const std::string& type, bool fatal)
{
    each([&](auto& service) { service.trackError(type, fatal); });
}

void AnalyticsAPI::stop()
{
    each([](auto& service) { service.stop(); });
}

void AnalyticsAPI::onDispose()
{
    // The providers must still exist to be stopped, so this comes before they are disposed.
    stop();
    _services.dispose();
    ExternalBaseAPI::onDispose();
}

}
