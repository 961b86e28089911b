/*
 * Moves properties of objects from one value to another over time and finds or ends the tweens of
 * an object. The first show() calls begin() to fill in the ends that weren't given, and each
 * show() then writes all changes for its time. Releasing an object removes its changes, which can
 * end the tween.
 */
#include "runtime/Tween.h"

#include "runtime/Loop.h"

#include <cmath>

namespace runtime {

static double between(Mix mix, double from, double to, double part)
{
    if (mix == Mix::Number)
        return from + (to - from) * part;
    if (mix == Mix::Flag)
        return from;
    // Mixes three channels of eight bits each: halfway from 0x000000 to 0xFF8000 is 0x804000. The
    // clamp is needed because easing may go below 0 or above 1, and a channel would then spill
    // into the next.
    const auto first = std::uint32_t(from), last = std::uint32_t(to);
    std::uint32_t mixed = 0;
    for (int shift = 0; shift < 24; shift += 8) {
        const double start = first >> shift & 255, end = last >> shift & 255;
        mixed |= std::uint32_t(std::clamp(std::round(start + (end - start) * part), 0.0, 255.0)) << shift;
    }
    return mixed;
}

// Returns the present change if the target already has one for this property, and ignores the
// added one, so a property is never written twice in a frame.
AnyTween::Change& AnyTween::change(Change added)
{
    for (auto& present : _changes)
        if (present.target == added.target && present.property == added.property)
            return present;
    return _changes.emplace_back(std::move(added));
}

void AnyTween::drop()
{
    _changes.clear();
    _targets.clear();
    Animation::drop();
}

// Reads the present values only when the tween is first shown, so it continues from what earlier
// animations have left.
void AnyTween::begin()
{
    _begun = true;
    for (auto& change : _changes) {
        const double present = change.read(change.place);
        if (!change.fromGiven)
            change.from = present;
        if (!change.toGiven)
            change.to = present;
    }
}

void AnyTween::show(Millis time, Calls)
{
    if (!_begun)
        begin();
    // Without a duration, the tween is complete at time 0.
    const double passed = time < Millis(0) ? 0 : _duration > Millis(0) ? time / _duration : 1;
    const double part = _ease(passed);
    // A setter may end this tween or release the target.
    for (std::size_t i = 0; i < _changes.size(); ++i) {
        const auto& change = _changes[i];
        const Ref<Object> target = change.target, aid = change.aid;
        // At both ends the exact values are written, whatever the easing returns there.
        const double value = passed <= 0 ? change.from
            : passed >= 1                ? change.to
                                         : between(change.mix, change.from, change.to, part);
        change.write(change.place, value);
    }
}

std::optional<double> AnyTween::endOf(const void* property) const
{
    const auto found = std::ranges::find(_changes, property, &Change::property);
    return found == _changes.end() ? std::nullopt : std::optional(found->to);
}

// Without a property, removes all changes of the target.
void AnyTween::release(const Object& target, const void* property)
{
    const auto released = std::erase_if(_changes, [&](const Change& change) {
        return change.target.get() == &target && (!property || change.property == property);
    });
    // A tween without any change only waits, and ends when its target is released as a whole.
    if (_changes.empty() && (released || !property))
        end();
}

void AnyTween::collect(const Object& target, std::vector<Ref<AnyTween>>& found)
{
    if (std::ranges::find(_targets, &target, &Ref<Object>::get) != _targets.end())
        found.emplace_back(this);
}

Tween<Object>& tween(Scope& scope, Millis duration) { return tween(scope, std::vector<Ref<Object>>(), duration); }

// The delay is the duration of a tween that has no targets and changes nothing.
Animation& delayedCall(Scope& scope, Millis delay, Fn<void()> callback)
{
    return tween(scope, delay).onComplete([callback = std::move(callback)](Animation& call) {
        call.end();
        callback();
    });
}

std::vector<Ref<AnyTween>> tweensOf(const Object& target)
{
    std::vector<Ref<AnyTween>> found;
    for (const auto& animation : Loop::current().ticker().animations())
        if (animation->live())
            animation->collect(target, found);
    return found;
}

// Works on a collected list, since releasing may end tweens.
void endTweensOf(const Object& target)
{
    for (const auto& found : tweensOf(target))
        found->release(target);
}

}
