#pragma once

#include "services/analytics/AnalyticsService.h"
#include "services/analytics/AttributionExtension.h"

namespace services {

// Sends the attribution service the events that have a token there.
class AnalyticsServiceAdjustIO : public AnalyticsService {
public:
    // `token` is the application's. `eventTokens` maps "category_name" to the token of that event. `secret` signs what
    // is sent.
    AnalyticsServiceAdjustIO(Ref<AttributionExtension> attribution, const std::string& token, Value eventTokens = {},
        std::vector<double> secret = {});

    void addParameter(const std::string& name, const Value& value) override;
    void trackEvent(const std::string& category, const std::string& name, const Value& data = nullptr) override;
    // `cents` are those of a euro. The event's token is the one for "revenue_" and the type.
    void trackRevenue(const std::string& type, double cents, const Value& data = nullptr) override;

private:
    const Ref<AttributionExtension> _attribution;
    const Value _eventTokens;
};

}
