#include "ui/animations/OnceAnimationShake.h"

#include "ui/DisplayUtils.h"

namespace ui {

Timeline& OnceAnimation::swing(DisplayObject& target, Setting (*at)(double value), double middle, double width)
{
    auto& swings = timeline(target.life());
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

Animation& OnceAnimationPivotShake::start(DisplayObject& target)
{
    from = { { X, target.x() }, { Y, target.y() }, { PIVOT_X, target.pivotX() }, { PIVOT_Y, target.pivotY() },
        { ROTATION, target.rotation() } };
    const Point middle = DisplayUtils::getLocalCenterPosition(target);
    const double pivotX = std::floor(middle.x), pivotY = std::floor(middle.y);
    const Properties centred { { X, target.x() + (pivotX - target.pivotX()) * target.scaleX() },
        { Y, target.y() + (pivotY - target.pivotY()) * target.scaleY() }, { PIVOT_X, pivotX }, { PIVOT_Y, pivotY } };
    const auto turned = [](double angle) { return Setting(ROTATION, angle); };
    return swing(target, turned, 0, _maxAngle).onStart([object = WeakRef(&target), centred] {
        if (const auto rocked = object.lock())
            set(*rocked, centred);
    });
}

}
