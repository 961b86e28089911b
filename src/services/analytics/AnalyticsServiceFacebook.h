#pragma once

#include "services/analytics/AnalyticsService.h"

namespace services {

// Tells the social network of new managers.
class AnalyticsServiceFacebook : public AnalyticsService {
public:
    AnalyticsServiceFacebook()
        : AnalyticsService("Facebook")
    {
    }

    void trackInstall() override;
};

}
