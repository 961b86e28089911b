/*
 * Reduces revenue, times and errors to trackEvent(), with the kind as category and the type as
 * name. A provider that overrides trackEvent() alone therefore receives these too.
 */
#include "services/analytics/AnalyticsService.h"

#include "core/ObjectUtils.h"

namespace services {

void AnalyticsService::trackRevenue(const std::string& type, double cents, const Value& data)
{
    trackEvent("revenue", type, ObjectUtils::extendDeep(Value::record({ { "cents", cents } }), data));
}

void AnalyticsService::trackTime(const std::string& type, double millis)
{
    // For example, trackTime("loading", 1200) becomes the event "time", "loading" with { time:
    // 1200 }.
    trackEvent("time", type, Value::record({ { "time", millis } }));
}

void AnalyticsService::trackError(const std::string& type, bool fatal, const Value& data)
{
    trackEvent(fatal ? "error_fatal" : "error", type, data);
}

}
