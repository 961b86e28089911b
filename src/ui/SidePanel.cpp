/*
 * Slides a panel by moving its pivot between 0 and its width. toggle() flips the state and starts
 * one of two tweens, whose targets setW() keeps up to date. Dragging the handle moves the pivot
 * directly, and the release either switches the state or puts the panel back. The state changes
 * when a slide starts, not when it ends.
 */
#include "ui/SidePanel.h"

#include "runtime/Numbers.h"
#include "ui/Button.h"

namespace ui {

constexpr Millis SLIDES = 400ms;

void SidePanel::construct()
{
    // Both tweens exist from the start, because setW() sets their targets and toggle() pauses
    // both.
    for (auto* animation : { &showAnimation, &hideAnimation }) {
        *animation = Ref<Tween<Container>>(tween<Container>(life(), *this, SLIDES));
        (*animation)->pause();
    }
    _touch = own(make<TouchListener>());
    _touch->move = [this] { onMove(); };
    _touch->up = [this] { onUp(); };
    _touch->click = [this] { toggle(); };
}

void SidePanel::addButton(Ref<Button> button)
{
    _button = button;
    _touch->listen(button.get());
    Container::addChild(std::move(button));
}

void SidePanel::addChild(Ref<DisplayObject> child)
{
    Container::addChild(std::move(child));
    if (_button)
        Container::addChild(_button);
}

void SidePanel::setHAlign(HorizontalAlign align)
{
    if (align == std::exchange(_hAlign, align))
        return;
    // This must precede setW(), which only scales the present pivot. Closed at a width of 300, the
    // pivot is 300 at the left edge but 0 at the right one.
    setPivotX(pivotFor(_open));
    setW(w());
}

void SidePanel::toggle(std::optional<bool> open, bool animate)
{
    // An empty state never equals _open, so a call without one goes on to switch.
    if (open == _open)
        return;
    _open = !_open;
    updateButton();
    showAnimation->pause();
    hideAnimation->pause();
    if (animate)
        (_open ? showAnimation : hideAnimation)->renew();
    else
        setPivotX(pivotFor(_open));
    (_open ? signalOpen : signalClose).dispatch();
    signalToggle.dispatch(_open);
}

// Mirrors the icon of the handle in place.
void SidePanel::updateButton()
{
    DisplayObject* const icon = _button ? _button->icon() : nullptr;
    if (!icon)
        return;
    // Scaling by -1 around pivot 0 would throw the icon to the left of its place. With the pivot
    // at its width of 40, a point at 10 lands at (10 - 40) * -1 = 30, still inside.
    icon->setScaleX(_open ? -1 : 1);
    icon->setPivotX(_open ? icon->width() : 0);
}

void SidePanel::setW(double w)
{
    BackedContainer::setW(w);
    // A panel that is partly open stays so.
    setPivotX(_width > 0 ? pivotX() / _width * w : pivotFor(_open));
    _width = w;
    showAnimation->to(PIVOT_X, pivotFor(true));
    hideAnimation->to(PIVOT_X, pivotFor(false));
    if (_button)
        _button->setX(_hAlign == HorizontalAlign::Left ? w : 0);
}

void SidePanel::setH(double h)
{
    BackedContainer::setH(h);
    if (_button)
        _button->setY(half(h - _button->h()));
}

void SidePanel::onMove()
{
    showAnimation->pause();
    hideAnimation->pause();
    // The handle moves with the panel, so this is the distance from the handle to the finger.
    const double ahead = _touch->stopPoint().x - _touch->startPoint().x;
    // A larger pivot shifts the panel to the left, so the distance is subtracted: from pivot 300,
    // a finger 40 to the right gives 260. The inner max() keeps the upper bound from falling below
    // the lower one, which std::clamp forbids.
    setPivotX(std::clamp(pivotX() - ahead, 0.0, std::max(0.0, w())));
}

void SidePanel::onUp()
{
    // However short the drag, it switches the state if the pivot has left its resting place.
    if (_touch->isDragging() && pivotX() != pivotFor(_open))
        toggle();
    else
        setPivotX(pivotFor(_open));
}

}
