#pragma once

#include "core/Deferred.h"
#include "services/Forward.h"

namespace services {

// Notifications as the system offers them. Every call may throw. By itself it has none.
class NotificationsExtension : public Object {
public:
    enum class Authorisation { Undecided, Granted, Refused };

    virtual bool isSupported() const { return false; }
    virtual Authorisation authorisation() const { return Authorisation::Refused; }
    // Fulfilled when the manager has decided.
    virtual Promise<> requestAuthorisation() { return resolvedWith(); }

    virtual void schedule(int /*id*/, const std::string& /*title*/, const std::string& /*message*/, Millis /*delay*/) {
    }
    virtual void cancel(int /*id*/) { }
    virtual void cancelAll() { }
    // One is still to come, and shows only if the program runs.
    virtual bool needsProgram() const { return false; }
};

}
