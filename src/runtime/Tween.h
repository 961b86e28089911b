#pragma once

#include "runtime/Animation.h"
#include "runtime/Curve.h"
#include "runtime/Ease.h"
#include "runtime/Property.h"

#include <optional>
#include <vector>

namespace runtime {

// Changes numbers of objects over time, through the setters of properties or directly in a member.
class AnyTween : public Animation {
public:
    // Returns the final value of a property, or nothing if it isn't tweened. If only from() was called for it, this is
    // 0 until the tween starts.
    template <class Read, class Write> std::optional<double> endOf(const Property<Read, Write>& property) const
    {
        return endOf(&property);
    }
    // Stops changing one property of the target, or all of them if `property` is null. Ends the tween if nothing is
    // left to change.
    void release(const Object& target, const void* property = nullptr);
    void collect(const Object& target, std::vector<Ref<AnyTween>>& found) override;

protected:
    struct Change {
        Ref<Object> target;
        const void* property; // identifies the property, whatever the type of the target
        void* place; // given to read() and write()
        double (*read)(void* place);
        void (*write)(void* place, double value);
        Mix mix = Mix::Number;
        bool fromGiven = false;
        bool toGiven = false;
        double from = 0;
        double to = 0;
        Ref<Object> aid = nullptr; // what `place` points to, if it must be kept alive
    };

    // Adds a change, or returns the present one of the same property.
    Change& change(Change added);
    void show(Millis time, Calls calls) override;
    void forget() override { _begun = false; }
    void drop() override;

    Ease _ease = quadOut;
    std::vector<Ref<Object>> _targets;

private:
    std::optional<double> endOf(const void* property) const;
    void begin();

    std::vector<Change> _changes;
    bool _begun = false;
};

template <class T> class Tween : public Chained<Tween<T>, AnyTween> {
public:
    Tween(Millis duration, std::vector<Ref<Object>> targets)
    {
        this->_duration = duration > Millis(0) ? duration : Millis(0);
        this->_targets = std::move(targets);
    }

    // Call these before the tween starts. Without from(), a property starts at the value that it has then, after any
    // delay. Without to(), it ends at that value.
    template <class P> Tween& to(const P& property, double value)
    {
        for (const auto& target : this->_targets) {
            auto& change = this->change(access(target, property));
            change.to = value;
            change.toGiven = true;
        }
        return *this;
    }
    template <class P> Tween& from(const P& property, double value)
    {
        for (const auto& target : this->_targets) {
            auto& change = this->change(access(target, property));
            change.from = value;
            change.fromGiven = true;
        }
        return *this;
    }
    // Moves the target along a smooth curve from its position through each of the points. endTweensOf() for X or Y
    // doesn't stop this.
    Tween& along(std::vector<Point> points);

    Tween& ease(Ease ease)
    {
        this->_ease = ease;
        return *this;
    }

private:
    using Change = AnyTween::Change;

    template <class Read, class Write>
    static Change access(const Ref<Object>& target, const Property<Read, Write>& property)
    {
        return { target, &property, static_cast<T*>(target.get()),
            [](void* of) { return double(Read()(*static_cast<T*>(of))); },
            [](void* of, double value) { Write()(*static_cast<T*>(of), value); }, property.mix };
    }
    // Tweens a plain member.
    template <class C> static Change access(const Ref<Object>& target, double C::* member)
    {
        double* const place = &(static_cast<T*>(target.get())->*member);
        return { target, place, place, [](void* at) { return *static_cast<double*>(at); },
            [](void* at, double value) { *static_cast<double*>(at) = value; } };
    }
};

template <class T> Tween<T>& Tween<T>::along(std::vector<Point> points)
{
    struct Way : Object {
        Ref<T> target;
        std::vector<Point> points;
        Curve curve;
    };
    for (const auto& target : this->_targets) {
        const auto way = make<Way>();
        way->target = static_cast<T*>(target.get());
        way->points = points;
        const auto begin = [](void* at) {
            auto& begun = *static_cast<Way*>(at);
            begun.curve = Curve({ begun.target->x(), begun.target->y() }, begun.points);
            return 0.0;
        };
        const auto place = [](void* at, double part) {
            auto& gone = *static_cast<Way*>(at);
            const Point point = gone.curve.at(part);
            gone.target->setX(point.x);
            gone.target->setY(point.y);
        };
        auto& change = this->change({ target, way.get(), way.get(), begin, place });
        change.aid = way;
        change.to = 1;
        change.toGiven = true;
    }
    return *this;
}

// Make a tween, which runs by itself and ends with the given scope. Without a scope, it ends with the life of its
// target.
template <class T> Tween<T>& tween(Scope& scope, const std::vector<Ref<T>>& targets, Millis duration)
{
    const auto made = make<Tween<T>>(duration, std::vector<Ref<Object>>(targets.begin(), targets.end()));
    scope.add(*made);
    return *made;
}
template <std::derived_from<Object> T> Tween<T>& tween(Scope& scope, T& target, Millis duration)
{
    return tween(scope, std::vector { Ref<T>(target) }, duration);
}
template <std::derived_from<Object> T> Tween<T>& tween(T& target, Millis duration)
{
    return tween(target.life(), target, duration);
}
// Makes a tween that changes nothing, for its callbacks and its duration.
Tween<Object>& tween(Scope& scope, Millis duration);

// Calls back once, in a later frame, never inside this call. The returned animation is live until then.
Animation& delayedCall(Scope& scope, Millis delay, Fn<void()> callback);

// Returns the tweens of the target that run or wait for their start, in timelines, too. Paused ones may be missing.
std::vector<Ref<AnyTween>> tweensOf(const Object& target);
// Stop the changes of the target, or those of one property, in the tweens that tweensOf() returns. A tween of several
// targets goes on with the others.
void endTweensOf(const Object& target);
template <class Read, class Write> void endTweensOf(const Object& target, const Property<Read, Write>& property)
{
    for (const auto& found : tweensOf(target))
        found->release(target, &property);
}

}
