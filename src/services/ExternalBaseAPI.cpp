/*
 * Keeps failures of side work away from the callers: both functions catch whatever is thrown and
 * write it to the log.
 */
#include "services/ExternalBaseAPI.h"

#include "services/ExternalAPI.h"
#include "services/analytics/AnalyticsAPI.h"

namespace services {

void attempt(const Log& log, const char* what, const Fn<void()>& call)
{
    try {
        call();
    } catch (...) {
        log.error(what, "failed", Failure::caught());
    }
}

void ExternalBaseAPI::event(const std::string& category, const std::string& name, const Value& data)
{
    try {
        // A missing hub or missing analytics takes the same way as a failing call, so the event
        // ends up in the log.
        if (!_external || !_external->analytics)
            throw Failure(Failure::Kind::Exception, "no analytics");
        _external->analytics->event(category, name, data);
    } catch (...) {
        log<ExternalBaseAPI>().error("event:", category, name, data, "failed", Failure::caught());
    }
}

}
