#pragma once

#include "core/LocalData.h"
#include "services/analytics/AnalyticsService.h"

namespace services {

// Asks the maker's web site once where the installation came from.
class AnalyticsServiceKavrol : public AnalyticsService {
public:
    AnalyticsServiceKavrol(std::string appId, std::string makerUrl);

    void trackInstall() override;
    // Returns the install source, which is stored after the first successful request.
    Promise<std::string> getKavrolSource();

private:
    const std::string _appId;
    const std::string _makerUrl;
    const Ref<LocalData> _shared;
};

}
