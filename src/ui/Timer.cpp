/*
 * Lets a time run toward a final value and shows it in a text. setTime() sets the start and the
 * direction, and step(), run by the frame listener, adds the clock time since the last step, so
 * the frame rate doesn't matter.
 */
#include "ui/Timer.h"

#include "core/TimeUtils.h"
#include "runtime/Loop.h"
#include "ui/FrameListener.h"
#include "ui/Text.h"

namespace ui {

Timer::Timer(Ref<Text> text, std::optional<std::string> finalText_, std::string_view format)
    : finalText(std::move(finalText_))
    , formatter(TimeUtils::createTimeFormatter(format))
    , _text(std::move(text))
    , _frames(own(make<FrameListener>(_text.get(), [this] { step(); })))
{
}

void Timer::setTime(Millis time, Millis finalTime)
{
    _time = _startTime = time;
    _finalTime = finalTime;
    _sign = time > finalTime ? -1 : 1;
    _timestamp = Loop::current().clock().elapsed();
    _text->setText(getTimeString(_time));
}

double Timer::progress() const
{
    // In the last signalUpdate, the time is already beyond the final one.
    return _time == _finalTime ? 1 : std::min((_time - _startTime) / (_finalTime - _startTime), 1.0);
}

std::string Timer::getTimeString(Millis time) const
{
    return finalText && time == _finalTime ? *finalText : formatter(time);
}

void Timer::step()
{
    if (_paused || _time == _finalTime)
        return;
    const Ref<Timer> self(this);
    const Millis now = Loop::current().clock().elapsed();
    // A pause leaves _timestamp alone, so the first step after it adds the whole pause at once.
    _time += _sign * (now - std::exchange(_timestamp, now));
    signalUpdate.dispatch();
    // The sign lets one test serve both directions: counting down to 0, a time of -10 gives 10 >=
    // 0.
    if (_sign * _time >= _sign * _finalTime) {
        _time = _finalTime;
        signalComplete.dispatch();
    }
    _text->setText(getTimeString(_time));
}

}
