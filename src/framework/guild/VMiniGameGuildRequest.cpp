/*
 * Shows a player who asks to join: his name at the left, then his points and the accept and reject
 * buttons at the right. Both buttons share one click handler, which calls the matching callback
 * with the row's present member. The parts must be added before the row gets a member or a size,
 * as layOut() uses them unchecked.
 */
#include "framework/guild/VMiniGameGuildRequest.h"

#include "runtime/Numbers.h"

#include <algorithm>

namespace framework {

void VMiniGameGuildRequest::addBackground(Ref<DisplayObject> background)
{
    _background = std::move(background);
    addChild(_background);
}

void VMiniGameGuildRequest::addLabel(Ref<Text> label)
{
    _label = std::move(label);
    addChild(_label);
}

void VMiniGameGuildRequest::addPoints(Ref<IconLabel> points)
{
    _points = std::move(points);
    addChild(_points);
}

void VMiniGameGuildRequest::addAccept(Ref<Button> button)
{
    _accept = std::move(button);
    addAnswer(_accept, &VMiniGameGuildRequest::acceptFn);
}

void VMiniGameGuildRequest::addReject(Ref<Button> button)
{
    _reject = std::move(button);
    addAnswer(_reject, &VMiniGameGuildRequest::rejectFn);
}

void VMiniGameGuildRequest::addAnswer(const Ref<Button>& button, Answer VMiniGameGuildRequest::*answer)
{
    // The callback is looked up at the tap through a pointer to member, so it can be set after the
    // button is added, as VMiniGameGuildRequestList does. The button is captured as a raw pointer
    // because it holds this closure itself; a Ref would keep it alive forever.
    button->click = [this, pressed = button.get(), answer] {
        pressed->stopPropagation();
        // A callback that returns no promise counts as done at once.
        return (this->*answer)(_member).value_or(resolvedWith());
    };
    addChild(button);
}

void VMiniGameGuildRequest::setData(Ref<Object> item)
{
    _member = dynamic_cast<MiniGameGuildMember*>(item.get());
    if (!_member)
        return;
    _label->setText(_member->pseudo);
    _points->setText(toText(_member->points));
    layOut();
}

void VMiniGameGuildRequest::setW(double w)
{
    InfiniteContainerItem::setW(w);
    layOut();
}

void VMiniGameGuildRequest::setH(double h)
{
    InfiniteContainerItem::setH(h);
    layOut();
}

void VMiniGameGuildRequest::layOut()
{
    setWidth(*_background, w());
    setHeight(*_background, h());
    // Goes from right to left. With a width of 700, a right spacing of 10, gaps of 10 and buttons
    // 100 wide, reject stands at 590 and accept at 480.
    double right = w() - spacing.spacingR();
    for (DisplayObject* const part :
        std::initializer_list<DisplayObject*> { _reject.get(), _accept.get(), _points.get() }) {
        right -= getWidth(*part);
        part->setX(right);
        part->setY(half(h() - getHeight(*part)));
        right -= spacing.gapH;
    }
    _label->setX(spacing.spacingL());
    // The name gets the rest, but at least 1, so that a narrow row never yields a negative width.
    _label->setWidth(std::max(1.0, right - _label->x()));
    _label->setY(half(h() - _label->height()));
}

}
