#pragma once

#include "core/Deferred.h"
#include "runtime/Clock.h"

namespace core {

// Counts down to a date, and notifies its listeners when the date has come.
class TimeListener : public Object {
public:
    // Returns the time left until the date: negative after it, NaN if none was set.
    double milliseconds() const;
    double seconds() const { return milliseconds() / 1000; }
    double date() const { return _date; }

    // These start a new countdown. If it has no time left, it completes at once, but only if the former date was still
    // to come; signalCompleted is then sent before the date changes. NaN sets no date.
    void setMilliseconds(double milliseconds);
    void setSeconds(double seconds) { setMilliseconds(seconds * 1000); }
    void setDate(double date);
    // Ends the countdown without completing it. The date stays.
    TimeListener& stop();

    // The first call returns a promise that resolves when a countdown completes. Later calls return the same one, even
    // if it is resolved and a new countdown runs.
    Promise<> promise();

    // The date was set.
    Signal<> signalChanged { life() };
    // The countdown has come to its end.
    Signal<> signalCompleted { life() };
    // Listeners are notified this much after the end of a countdown, so that they find no time left. Applies to the
    // countdowns that start from now on.
    Millis delay = 30ms;

private:
    void complete();

    double _date = std::numeric_limits<double>::quiet_NaN();
    Handle _end;
    std::optional<Deferred<>> _completed;
};

}
