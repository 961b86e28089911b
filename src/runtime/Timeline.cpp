#include "runtime/Timeline.h"

#include "runtime/Loop.h"

namespace runtime {

namespace {

    struct Call : Animation {
        void show(Millis time, Calls calls) override
        {
            if (time >= Millis(0) && calls == Calls::Make)
                Loop::current().guard(callback);
        }
        void drop() override
        {
            callback = nullptr;
            Animation::drop();
        }
        Fn<void()> callback;
    };

}

Timeline& Timeline::insert(Millis at, Animation& animation)
{
    const auto start = at + animation._delay;
    const auto place = std::ranges::upper_bound(_parts, start, {}, &Part::start);
    _parts.insert(place, { start, Ref(&animation) });
    animation._parent = this;
    animation._start = start;
    stretch(start + animation.length());
    return *this;
}

// Makes this timeline longer, and those that contain it.
void Timeline::stretch(Millis end)
{
    if (end <= _duration)
        return;
    _duration = end;
    if (_parent)
        _parent->stretch(_start + length());
}

Timeline& Timeline::call(Millis at, Fn<void()> callback)
{
    const auto added = make<Call>();
    added->callback = std::move(callback);
    return insert(at, *added);
}

// Removes all parts without ending them, since others may still use them.
std::vector<Timeline::Part> Timeline::release()
{
    for (const auto& part : _parts)
        part.animation->_parent = nullptr;
    return std::exchange(_parts, {});
}

void Timeline::clear()
{
    for (const auto& part : release())
        part.animation->end();
    _duration = Millis(0);
    _shown = Millis(-1);
    renew();
}

void Timeline::drop()
{
    for (const auto& part : release())
        part.animation->end();
    Animation::drop();
}

void Timeline::forget()
{
    _shown = Millis(-1);
    for (const auto& part : _parts) {
        part.animation->forget();
        part.animation->_phase = Phase::Before;
    }
}

// Parts run in the order of their starts, or in the opposite order when the time goes back, so that each finds the
// values that the one before it has left.
void Timeline::show(Millis time, Calls calls)
{
    const bool back = time < std::exchange(_shown, time);
    if (back) {
        for (std::size_t i = _parts.size(); i--;)
            showPart(i, calls);
    } else {
        for (std::size_t i = 0; i < _parts.size() && _parts[i].start <= time + ROUNDING; ++i)
            showPart(i, calls);
    }
}

void Timeline::showPart(std::size_t index, Calls calls)
{
    // A callback may have cleared the timeline.
    if (index >= _parts.size())
        return;
    const auto [start, animation] = _parts[index];
    if (animation->live())
        animation->moveTo(_shown < Millis(0) ? _shown : (_shown - start) * animation->_timeScale, calls);
}

void Timeline::collect(const Object& target, std::vector<Ref<AnyTween>>& found)
{
    for (const auto& part : _parts)
        if (part.animation->live())
            part.animation->collect(target, found);
}

Timeline& timeline(Scope& scope)
{
    const auto made = make<Timeline>();
    scope.add(*made);
    return *made;
}

}
