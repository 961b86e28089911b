#pragma once

#include "core/Deferred.h"
#include "services/Forward.h"

namespace services {

// The notifications of a platform. Every call may throw. This base class supports none.
class NotificationsExtension : public Object {
public:
    enum class Authorisation { Undecided, Granted, Refused };

    virtual bool isSupported() const { return false; }
    virtual Authorisation authorisation() const { return Authorisation::Refused; }
    // Fulfilled when the manager has decided.
    virtual Promise<> requestAuthorisation() { return resolvedWith(); }

    // Replaces a scheduled notification with the same id.
    virtual void schedule(int /*id*/, const std::string& /*title*/, const std::string& /*message*/, Millis /*delay*/) {
    }

    virtual void cancel(int /*id*/) { }
    virtual void cancelAll() { }
    // True while a notification is waiting that would be lost if the program ended.
    virtual bool hasNotificationsLostOnExit() const { return false; }
};

}
