/*
 * Turns clock time into a phase, a pass and a position within that pass, which it hands to the
 * virtual show(). All movement goes through moveTo(): advance() feeds it the elapsed time scaled
 * by _timeScale, while seek(), finish() and restart() feed it fixed targets. _time runs from
 * -_delay up to totalDuration(), and _phase and _pass remember the last move, so that the next one
 * can tell which events are due.
 */
#include "runtime/Animation.h"

#include "runtime/Loop.h"
#include "runtime/Numbers.h"

#include <cmath>
#include <limits>

namespace runtime {

constexpr Millis BEFORE { -1 };

void Animation::construct() { join(); }

void Animation::drop()
{
    for (auto& callback : _callbacks)
        callback = nullptr;
}

void Animation::join()
{
    // Time that went by before joining must not count as progress in the next advance().
    _seen = Loop::current().clock().elapsed();
    if (!std::exchange(_joined, true))
        Loop::current().ticker().add(*this);
}

void Animation::wait()
{
    if (_phase == Phase::Before)
        _time = -_delay;
}

Millis Animation::totalDuration() const
{
    if (!_repeat)
        return _duration;
    // No pause follows the last pass: a duration of 100, a pause of 20 and 2 repeats give 100 + 2
    // * 120 = 340.
    const auto cycle = _duration + _repeatDelay;
    if (_repeat < 0)
        return Millis(cycle > Millis(0) ? std::numeric_limits<double>::infinity() : 0);
    return _duration + _repeat * cycle;
}

Millis Animation::inPass(int pass, Millis time) const
{
    // An infinite duration must not be multiplied by 0.
    const auto start = pass ? pass * (_duration + _repeatDelay) : Millis(0);
    // The clamp holds the end state during a pause. With a duration of 100 and a pause of 20, time
    // 230 in pass 1 is 110 after its start, so 100 is used, or 0 with yoyo.
    const auto passed = std::clamp(time - start, Millis(0), _duration);
    return _yoyo && pass % 2 ? _duration - passed : passed;
}

double Animation::progress() const
{
    return _duration > Millis(0) ? inPass(_pass, time()) / _duration : _phase != Phase::Before;
}

void Animation::addCallback(Event event, Callback callback)
{
    auto& present = on(event);
    if (!present) {
        present = std::move(callback);
        return;
    }
    present = [first = std::move(callback), then = present](Animation& animation) {
        first(animation);
        then(animation);
    };
}

void Animation::call(Event event)
{
    if (on(event))
        Loop::current().guard([&] { on(event)(*this); });
}

void Animation::play()
{
    _paused = false;
    // In phase After, moveTo() would return at once at the end, and Complete would not be called
    // again.
    if (_phase == Phase::After)
        _phase = Phase::Running;
    join();
}

void Animation::restart()
{
    const Ref<Animation> self(this);
    // Brings the phase back to Before, without which wait() would not reset the time to the delay.
    moveTo(BEFORE, Calls::Skip);
    wait();
    play();
}

void Animation::renew()
{
    forget();
    // Sets the phase directly instead of through moveTo(), so the old start state is not shown
    // again.
    _phase = Phase::Before;
    _pass = 0;
    wait();
    play();
}

void Animation::setProgress(double progress)
{
    if (progress < 1)
        seek(progress * _duration);
    else
        finish(Calls::Skip);
}

void Animation::seek(Millis time, Calls calls)
{
    const Ref<Animation> self(this);
    moveTo(time > Millis(0) ? time : Millis(0), calls);
    if (runs())
        join();
}

void Animation::finish(Calls calls)
{
    // Makes the total finite, so that there is an end to move to.
    if (_repeat < 0)
        _repeat = _pass;
    moveTo(totalDuration(), calls);
}

void Animation::advance(Millis now)
{
    const auto passed = now - std::exchange(_seen, now);
    moveTo(_time + passed * _timeScale, Calls::Make);
}

void Animation::moveTo(Millis time, Calls calls)
{
    // A callback may release this animation.
    const Ref<Animation> self(this);
    const auto total = totalDuration();
    if (time > -ROUNDING && time < Millis(0))
        time = Millis(0);
    if (time > total - ROUNDING)
        time = total;

    // Going back to exactly 0 also counts as before the start, so the next move calls Start again.
    if (time < Millis(0) || (time == Millis(0) && _time > time)) {
        _time = time;
        if (_phase == Phase::Before)
            return;
        _phase = Phase::Before;
        _pass = 0;
        show(BEFORE, calls);
        call(Event::Update);
        return;
    }
    if (_phase == Phase::After && time == total)
        return;

    _time = time;
    if (_phase == Phase::Before) {
        _phase = Phase::Running;
        call(Event::Start);
        // The callback may have moved or ended the animation.
        if (_time != time || !live())
            return;
    }
    const bool ends = time == total;
    _phase = ends ? Phase::After : Phase::Running;

    const auto cycle = _duration + _repeatDelay;
    // With a cycle of 100 and 2 repeats, time 300 gives pass 3, which is capped to 2 and shown at
    // its end.
    const int pass = _repeat && cycle > Millis(0) ? toInt((time + ROUNDING) / cycle) : 0;
    const int last = std::exchange(_pass, _repeat < 0 ? pass : std::min(pass, _repeat));
    if (_pass > last) {
        // Completes the old pass before the new one begins. Without yoyo, the state then jumps
        // back to the start.
        show(inPass(last, time), calls);
        if (!_yoyo)
            show(BEFORE, calls);
    }
    show(inPass(_pass, time), calls);
    if (_pass > last)
        call(Event::Repeat);
    call(Event::Update);
    // An earlier callback may have restarted the animation, which is then no longer complete.
    if (ends && _phase == Phase::After)
        call(Event::Complete);
}

}
