#pragma once

#include "runtime/Timeline.h"
#include "ui/animations/BaseAnimation.h"

#include <numbers>

namespace ui {

// An animation that plays once and returns the target to where it was. `time` sets its speed, but isn't its duration:
// the first swing to one side takes time / iterations.
class OnceAnimation : public BaseAnimation {
protected:
    OnceAnimation(WeakRef<DisplayObject> target, Millis time, unsigned iterations)
        : BaseAnimation(std::move(target), {}, {}, time)
        , _iterations(iterations)
    {
    }

    // Swings by `width` to both sides of `middle`, faster and less far each time. `at` names the property that swings.
    Timeline& swing(DisplayObject& target, Setting (*at)(double value), double middle, double width);
    void resume(Animation&) override { } // once started, play() has no effect until the end or stop()

private:
    unsigned _iterations; // swings, each to both sides and back
};

// Shakes the target sideways, for instance an input with an invalid text.
class OnceAnimationShake : public OnceAnimation {
public:
    explicit OnceAnimationShake(
        WeakRef<DisplayObject> target, Millis time = 300ms, double maxOffsetX = 30, unsigned iterations = 5)
        : OnceAnimation(std::move(target), time, iterations)
        , _maxOffsetX(maxOffsetX)
    {
    }

protected:
    Animation& start(DisplayObject& target) override;

private:
    double _maxOffsetX;
};

// Rocks the target around its center.
class OnceAnimationPivotShake : public OnceAnimation {
public:
    explicit OnceAnimationPivotShake(WeakRef<DisplayObject> target, Millis time = 300ms,
        double maxAngle = std::numbers::pi / 36, unsigned iterations = 3)
        : OnceAnimation(std::move(target), time, iterations)
        , _maxAngle(maxAngle)
    {
    }

protected:
    Animation& start(DisplayObject& target) override;
    void reset(DisplayObject& target) override;

private:
    double _maxAngle;
    Point _pivot; // the target's own, to which it returns
};

}
