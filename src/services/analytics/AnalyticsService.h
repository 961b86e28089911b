#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// An analytics provider. By default every track function ends in trackEvent(); providers override those that they treat
// differently.
class AnalyticsService : public ExternalBaseService<AnalyticsAPI> {
public:
    using ExternalBaseService::ExternalBaseService;

    // Stores a value such as the member's id for the provider, which decides whether to send it.
    virtual void addParameter(const std::string& name, const Value& value) { _params.set(name, value); }

    virtual void trackLaunch() { trackEvent("launch", "launch"); }
    virtual void trackInstall() { trackEvent("install", "install"); }
    virtual void trackLogin() { trackEvent("login", "login"); }
    virtual void trackRegistration() { trackEvent("conversion", "Registration"); }
    virtual void trackNAU() { trackEvent("conversion", "NAU"); } // the second log-in: the manager has returned
    virtual void trackNAPU() { trackEvent("conversion", "NAPU"); } // the first purchase
    virtual void trackPage(const std::string& page) { trackEvent("page", page); }
    virtual void trackClick(const std::string& type) { trackEvent("click", type); }
    virtual void trackRevenue(const std::string& type, double cents, const Value& data = nullptr); // euro cents
    virtual void trackTime(const std::string& type, double millis);
    virtual void trackError(const std::string& type, bool fatal, const Value& data = nullptr);
    virtual void trackEvent(
        const std::string& /*category*/, const std::string& /*name*/, const Value& /*data*/ = nullptr)
    {
    }

    // Called when the program ends.
    virtual void stop() { }

protected:
    const Value& params() const { return _params; }

private:
    Value _params = Value::record();
};

}
