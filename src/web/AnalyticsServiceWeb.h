#pragma once

#include "services/analytics/AnalyticsService.h"
#include "web/JSBridge.h"

namespace web {

// Passes all events to the script of the page around the game, but leaves out the data of errors.
class AnalyticsServiceWeb : public AnalyticsService {
public:
    explicit AnalyticsServiceWeb(Ref<JSBridge> page)
        : AnalyticsService("Web")
        , _page(std::move(page))
    {
    }

    void trackEvent(const std::string& category, const std::string& name, const Value& data = nullptr) override;
    void trackTime(const std::string& type, double millis) override;
    void trackError(const std::string& type, bool fatal, const Value& data = nullptr) override;

private:
    const Ref<JSBridge> _page;
};

}
