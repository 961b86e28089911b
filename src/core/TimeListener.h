#pragma once

#include "core/Deferred.h"
#include "runtime/Clock.h"

namespace core {

// Counts down to a date and notifies its listeners when that has come.
class TimeListener : public Object {
public:
    // Returns the time left: negative after the end, NaN before a date is set.
    double milliseconds() const;
    double seconds() const { return milliseconds() / 1000; }
    double date() const { return _date; }

    // These start a new countdown. If no time is left, a running countdown completes at once.
    void setMilliseconds(double milliseconds);
    void setSeconds(double seconds) { setMilliseconds(seconds * 1000); }
    void setDate(double date);
    TimeListener& stop();

    // Returns a promise that resolves when the next countdown completes, and then stays resolved.
    Promise<> promise();

    Signal<> signalChanged { life() };
    Signal<> signalCompleted { life() };
    // Listeners are notified this much after the end, so that they find no time left.
    Millis delay = 30ms;

private:
    void complete();

    double _date = std::numeric_limits<double>::quiet_NaN();
    Handle _end;
    std::optional<Deferred<>> _completed;
};

}
