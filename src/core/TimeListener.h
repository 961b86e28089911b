#pragma once

#include "core/Deferred.h"
#include "runtime/Clock.h"

namespace core {

// Counts down to a date and tells when it has come.
class TimeListener : public Object {
public:
    // What is left; below 0 after the end, not a number before the first date.
    double milliseconds() const;
    double seconds() const { return milliseconds() / 1000; }
    double date() const { return _date; }

    // Each starts a new countdown. One that runs ends at once when nothing is left.
    void setMilliseconds(double milliseconds);
    void setSeconds(double seconds) { setMilliseconds(seconds * 1000); }
    void setDate(double date);
    TimeListener& stop();

    // Resolved at the first end that follows, for good.
    Promise<> promise();

    Signal<> signalChanged { life() };
    Signal<> signalCompleted { life() };
    // By which the end is told late, so that whoever looks then finds nothing left.
    Millis delay = 30ms;

private:
    void complete();

    double _date = std::numeric_limits<double>::quiet_NaN();
    Handle _end;
    std::optional<Deferred<>> _completed;
};

}
