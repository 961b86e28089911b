#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// The system's report about a crash in an earlier run.
class ErrorAPI : public ExternalBaseAPI {
public:
    // Returns the text of the report the first time, and an empty text afterwards or when there is no report.
    virtual std::string getPendingException() { return {}; }
};

}
