#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// The system's report about a crash in an earlier run.
class ErrorAPI : public ExternalBaseAPI {
public:
    // Override this to return the text of the report the first time, and an empty text afterwards or without a report.
    // This base class has no reports.
    virtual std::string getPendingException() { return {}; }
};

}
