#pragma once

#include "services/analytics/AnalyticsService.h"

namespace services {

// Reports new installations to the social network, and nothing else.
class AnalyticsServiceFacebook : public AnalyticsService {
public:
    AnalyticsServiceFacebook()
        : AnalyticsService("Facebook")
    {
    }

    void trackInstall() override;
};

}
