/*
 * Looks up each event's token and sends only events that have one. Events from the base class's
 * track functions arrive in trackEvent(), while revenue takes its own path to keep the amount.
 * Calls to the extension go through attempt(), as each of them may throw.
 */
#include "services/analytics/AnalyticsServiceAdjustIO.h"

namespace services {

AnalyticsServiceAdjustIO::AnalyticsServiceAdjustIO(
    Ref<AttributionExtension> attribution, const std::string& token, Value eventTokens, std::vector<double> secret)
    : AnalyticsService("AdjustIO")
    , _attribution(std::move(attribution))
    , _eventTokens(std::move(eventTokens))
{
    attempt(log<AnalyticsServiceAdjustIO>(), "initialize",
        [&] { _attribution->start({ .appToken = token, .secret = std::move(secret) }); });
}

void AnalyticsServiceAdjustIO::addParameter(const std::string& name, const Value& value)
{
    AnalyticsService::addParameter(name, value);
    attempt(log<AnalyticsServiceAdjustIO>(), "addParameter", [&] { _attribution->addParameter(name, value.toText()); });
}

void AnalyticsServiceAdjustIO::trackEvent(const std::string& category, const std::string& name, const Value&)
{
    // A launch has the key "launch_launch"; an event with an empty name is looked up by its
    // category alone.
    const auto token = _eventTokens[name.empty() ? category : category + "_" + name].text();
    if (!token.empty())
        attempt(log<AnalyticsServiceAdjustIO>(), "trackEvent", [&] { _attribution->sendEvent(std::string(token)); });
}

// The base version would end in trackEvent(), which drops the data here and with it the amount.
void AnalyticsServiceAdjustIO::trackRevenue(const std::string& type, double cents, const Value&)
{
    const auto token = _eventTokens["revenue_" + type].text();
    if (!token.empty())
        attempt(log<AnalyticsServiceAdjustIO>(), "trackRevenue",
            [&] { _attribution->sendRevenue(std::string(token), cents / 100, "EUR"); });
}

}
