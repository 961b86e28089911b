#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// Somebody who is told what managers do. Everything arrives as an event, unless a provider tells it apart.
class AnalyticsService : public ExternalBaseService<AnalyticsAPI> {
public:
    using ExternalBaseService::ExternalBaseService;

    virtual void addParameter(const std::string& name, const Value& value) { _params.set(name, value); }

    virtual void trackLaunch() { trackEvent("launch", "launch"); }
    virtual void trackInstall() { trackEvent("install", "install"); }
    virtual void trackLogin() { trackEvent("login", "login"); }
    virtual void trackRegistration() { trackEvent("conversion", "Registration"); }
    // A manager who came back, and one who paid.
    virtual void trackNAU() { trackEvent("conversion", "NAU"); }
    virtual void trackNAPU() { trackEvent("conversion", "NAPU"); }
    virtual void trackPage(const std::string& page) { trackEvent("page", page); }
    virtual void trackClick(const std::string& type) { trackEvent("click", type); }
    virtual void trackRevenue(const std::string& type, double cents, const Value& data = nullptr);
    virtual void trackTime(const std::string& type, double millis);
    virtual void trackError(const std::string& type, bool fatal, const Value& data = nullptr);
    virtual void trackEvent(
        const std::string& /*category*/, const std::string& /*name*/, const Value& /*data*/ = nullptr)
    {
    }

    virtual void stop() { }

protected:
    const Value& params() const { return _params; }

private:
    Value _params = Value::record();
};

}
