/*
 * Turns each analytics call into a delayed call of a page function, with the data of an event as
 * JSON text, or an empty value if there is none.
 */
#include "web/AnalyticsServiceWeb.h"

#include "runtime/Json.h"

namespace web {

void AnalyticsServiceWeb::trackEvent(const std::string& category, const std::string& name, const Value& data)
{
    _page->asyncCall("ex.analytics.event", { category, name, data.isNothing() ? Value() : writeJson(data) });
}

void AnalyticsServiceWeb::trackTime(const std::string& type, double millis)
{
    _page->asyncCall("ex.analytics.time", { type, millis });
}

void AnalyticsServiceWeb::trackError(const std::string& type, bool fatal, const Value&)
{
    _page->asyncCall("ex.analytics.error", { fatal, type });
}

}
