#include "core/TimeListener.h"

#include "core/TimeUtils.h"
#include "runtime/Tween.h"

namespace core {

double TimeListener::milliseconds() const { return _date - TimeUtils::now(); }

void TimeListener::setMilliseconds(double milliseconds)
{
    const Ref<Object> self(this);
    _end.end();
    if (this->milliseconds() > 0 && milliseconds <= 0)
        complete();
    _date = TimeUtils::now() + milliseconds;
    if (milliseconds > 0)
        _end = delayedCall(life(), Millis(milliseconds) + delay, [this] { complete(); });
    signalChanged.dispatch();
}

void TimeListener::setDate(double date) { setMilliseconds(date - TimeUtils::now()); }

TimeListener& TimeListener::stop()
{
    _end.end();
    return *this;
}

Promise<> TimeListener::promise()
{
    if (!_completed)
        _completed.emplace();
    return _completed->promise();
}

void TimeListener::complete()
{
    // A listener may release this object.
    const Ref<Object> self(this);
    signalCompleted.dispatch();
    if (_completed)
        _completed->resolve();
}

}
