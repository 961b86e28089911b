/*
 * Slides a row of label, button and label behind a mask as wide as the switch. setW() lays out the
 * row, contentX() gives its position for each state, and setSelected() moves it there.
 */
#include "ui/ToggleSwitch.h"

#include "runtime/Numbers.h"
#include "runtime/Tween.h"
#include "ui/Button.h"

namespace ui {

constexpr Millis SLIDE = 100ms;

ToggleSwitch::ToggleSwitch()
    : _window(make<Quad>(1, 1))
    , _content(make<Container>())
    , _touch(own(make<TouchListener>(this)))
{
    setMask(_window);
    addChild(_content);
    setHandCursor(true);
    _touch->click = [this] { onClick(); };
}

void ToggleSwitch::onClick()
{
    if (!_enabled || disposed())
        return;
    setSelected(!_selected);
    click();
}

void ToggleSwitch::setSelected(bool selected)
{
    _selected = selected;
    _slide = tween(*_content, SLIDE).to(X, contentX());
}

void ToggleSwitch::setEnabled(bool enabled)
{
    _enabled = enabled;
    setHandCursor(enabled);
    if (_button)
        _button->setEnabled(enabled);
}

void ToggleSwitch::setW(double w)
{
    BackedContainer::setW(w);
    // With a width of 100 and a knob of 40, each label gets 60 and the second one starts at 100.
    // When selected, the row stands at 40 - 100 = -60.
    const double label = std::max(0.0, w - knob());
    _window->setWidth(w);
    _content->setW(w + label);
    if (_labelOn)
        _labelOn->setWidth(label);
    if (_button)
        _button->setX(label);
    if (_labelOff) {
        _labelOff->setX(w);
        _labelOff->setWidth(label);
    }
    // A running slide would still head for the position that fitted the old width.
    _slide.end();
    _content->setX(contentX());
}

void ToggleSwitch::setH(double h)
{
    BackedContainer::setH(h);
    _window->setHeight(h);
    _content->setH(h);
    for (auto* part : each(_labelOn, _button, _labelOff))
        if (part)
            part->setY(half(h - getHeight(*part)));
}

}
