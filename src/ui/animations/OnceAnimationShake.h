#pragma once

#include "runtime/Timeline.h"
#include "ui/animations/BaseAnimation.h"

#include <numbers>

namespace ui {

// Plays once, from where its target stands, and leaves it there.
class OnceAnimation : public BaseAnimation {
protected:
    OnceAnimation(WeakRef<DisplayObject> target, Millis time, unsigned iterations)
        : BaseAnimation(std::move(target), {}, {}, time)
        , _iterations(iterations)
    {
    }

    // Less far and faster each time, to one side and then to the other.
    Timeline& swing(DisplayObject& target, Setting (*at)(double value), double middle, double width);
    void resume(Animation&) override { }

private:
    unsigned _iterations;
};

// Shakes its head, as an input does that refuses a text.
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

// Rocks about its middle.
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

private:
    double _maxAngle;
};

}
