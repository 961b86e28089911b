/*
 * Scrolls by moving the text behind a mask as large as the visible area. Dragging, the wheel and
 * resizing all end in scrollTo(), which keeps the text within its limits. Area and mask start at a
 * size of 1, so resize() must be called before anything useful shows.
 */
#include "core/windows/ScrolledText.h"

#include "runtime/display/Mouse.h"
#include "runtime/display/Touch.h"

#include <algorithm>

namespace core {

ScrolledText::ScrolledText(TextFormat format)
    : _line(format.size)
    , _ground(&add<Quad>(1, 1))
    , _text(&add<TextBox>(0, 0, "", std::move(format)))
{
    _ground->setAlpha(0);
    // Lets touches pass through to the ground, which covers the whole area.
    _text->setTouchable(false);
    _text->setAutoSize(AutoSize::Vertical);
    setMask(make<Quad>(1, 1));
}

void ScrolledText::construct()
{
    signalTouch.listen(life(), [this](const TouchEvent& event) {
        for (const Touch* touch : event.touchesOn(*this)) {
            if (touch->phase == Touch::Phase::Began)
                signalTouched.dispatch();
            if (touch->phase == Touch::Phase::Moved)
                scrollTo(_text->y() + touch->movement(*this).y);
        }
    });
    signalWheel.listen(life(), [this](const WheelEvent& event) {
        signalTouched.dispatch();
        scrollTo(_text->y() + event.delta * _line);
    });
}

void ScrolledText::resize(double width, double height)
{
    for (DisplayObject* area : { static_cast<DisplayObject*>(_ground), mask() })
        area->setSize(width, height);
    _text->setWidth(width);
    scrollTo(_text->y());
}

void ScrolledText::scrollTo(double y)
{
    const double hidden = std::max(_text->boxHeight() - _ground->height(), 0.0);
    // A text 500 high in an area of 200 can move from -300 to 0. One that fits has nothing hidden
    // and stays at 0.
    _text->setY(std::clamp(y, -hidden, 0.0));
}

}
