/*
 * Turns presses and drags on a progress bar into progress. Both end in moveTo(), which converts
 * the place of the finger, shows the callout and starts the wait for signalChanged. update() does
 * the reverse and places the cursor according to the progress.
 */
#include "ui/Slider.h"

#include "core/StringUtils.h"
#include "runtime/Loop.h"
#include "runtime/Numbers.h"
#include "ui/Callout.h"

namespace ui {

constexpr Millis LEFT_ALONE = 1s;

Slider::Slider()
    : _touch(own(make<TouchListener>(this)))
{
    // The slider follows from the smallest movement on.
    _touch->dragDistance = 0;
    _touch->down = [this] {
        if (enabled)
            moveTo(_touch->startPoint().x);
    };
    _touch->move = [this] {
        if (!enabled || !_touch->isDragging())
            return;
        // Prevents a scroller behind the slider from moving, too.
        _touch->event()->stopAtOnce();
        moveTo(_touch->stopPoint().x);
    };
}

void Slider::addCursor(Ref<DisplayObject> cursor, double offsetX)
{
    _cursor = put(std::move(cursor));
    cursorOffsetX = offsetX;
    centerCursor(background() ? background()->height() : h());
    update();
}

void Slider::addCallout(Ref<Callout> callout, bool showValue)
{
    _callout = std::move(callout);
    calloutShowValue = showValue;
    // The bubble must not take touches meant for the slider.
    _callout->setTouchable(false);
    _callout->setTarget(_cursor);
    _callout->setFollow(true);
    if (!_callout->parent())
        addChild(_callout);
}

Callout* Slider::callout() const { return _callout.get(); }

void Slider::setH(double h)
{
    ProgressBar::setH(h);
    centerCursor(h);
}

void Slider::centerCursor(double height)
{
    if (_cursor)
        _cursor->setY(half(height - _cursor->height()));
}

void Slider::update()
{
    ProgressBar::update();
    // With a width of 200, a cursor of 40 and an offset of 5, cursorWidth() is 30. The cursor then
    // runs from -5 to 165, so it sticks out by 5 at both ends.
    if (_cursor)
        _cursor->setX((w() - cursorWidth()) * progress() - cursorOffsetX);
    if (_callout && calloutShowValue)
        _callout->setText(StringUtils::roundNumber(value()));
}

void Slider::moveTo(double x)
{
    const double way = w() - cursorWidth();
    // Puts the middle of the cursor under the finger: with the same numbers, x = 100 gives (100 -
    // 15) / 170 = 0.5. A bar no wider than its cursor has no way to go and gets 0.
    setProgress(way > 0 ? (x - cursorWidth() / 2) / way : 0);
    if (_callout)
        _callout->show(0ms);
    // Holding the finger still for a second ends the wait, too. The progress is read only then, so
    // it includes changes made meanwhile by other code.
    _idle = Loop::current().after(life(), LEFT_ALONE, [this] {
        if (_callout)
            _callout->hide();
        signalChanged.dispatch(progress());
    });
    signalChange.dispatch(progress());
}

}
