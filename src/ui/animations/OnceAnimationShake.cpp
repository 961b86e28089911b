/*
 * Builds timelines of ever smaller swings, for a sideways shake and for rocking about the center.
 * Each start() saves the property that will swing in `from` and passes its middle to swing().
 * Rocking also moves the pivot, which reset() puts back.
 */
#include "ui/animations/OnceAnimationShake.h"

#include "ui/DisplayUtils.h"

namespace ui {

Timeline& OnceAnimation::swing(DisplayObject& target, Setting (*at)(double value), double middle, double width)
{
    auto& swings = timeline(target.life());
    // With width 30, time 300 ms and 5 iterations, the first round goes 30 to each side in 60 ms
    // per way, the second 7.5 in 30 ms.
    for (unsigned i = 1; i <= _iterations; ++i) {
        const double side = width / (double(i) * i);
        for (const double end : { middle + side, middle - side })
            swings.append(tweenTo(target, { at(end) }, time / (double(_iterations) * i)).repeat(1).yoyo());
    }
    swings.onComplete([self = Ref(this)] { self->stop(); });
    return swings;
}

Animation& OnceAnimationShake::start(DisplayObject& target)
{
    from = { { X, target.x() } };
    return swing(target, [](double x) { return Setting(X, x); }, target.x(), _maxOffsetX);
}

// Moves only the pivot: the object stays where it is seen.
static void movePivot(DisplayObject& object, Point pivot)
{
    // The position is that of the pivot, so it shifts by the pivot's move times the scale: 50 at
    // scale 2 adds 100. It must be set first, while the old pivot can still be read.
    object.setX(object.x() + (pivot.x - object.pivotX()) * object.scaleX());
    object.setY(object.y() + (pivot.y - object.pivotY()) * object.scaleY());
    object.setPivotX(pivot.x);
    object.setPivotY(pivot.y);
}

Animation& OnceAnimationPivotShake::start(DisplayObject& target)
{
    from = { { ROTATION, target.rotation() } };
    _pivot = { target.pivotX(), target.pivotY() };
    const Point middle = DisplayUtils::getLocalCenterPosition(target);
    const auto turned = [](double angle) { return Setting(ROTATION, angle); };
    return swing(target, turned, 0, _maxAngle).onStart([object = WeakRef(&target), middle] {
        if (const auto rocked = object.lock())
            movePivot(*rocked, { std::floor(middle.x), std::floor(middle.y) });
    });
}

// The target may have been placed anew meanwhile.
void OnceAnimationPivotShake::reset(DisplayObject& target)
{
    OnceAnimation::reset(target);
    // An empty `from` means that no start has saved a pivot.
    if (!from.empty())
        movePivot(target, _pivot);
}

}
