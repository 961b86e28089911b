/*
 * Stores a progress and passes each change on to the virtual update(), in which subclasses draw
 * it. Sizes go through updateWidth() and updateHeight() first, so that update() finds the
 * foreground and label already fitted.
 */
#include "ui/Progress.h"

#include "runtime/Numbers.h"

namespace ui {

void Progress::addForeground(Ref<DisplayObject> foreground)
{
    addChild(foreground);
    setForeground(std::move(foreground));
}

void Progress::setForeground(Ref<DisplayObject> foreground)
{
    _foreground = std::move(foreground);
    update();
}

void Progress::setProgress(double progress)
{
    if (progress != _progress) {
        const double set = snapped(progress);
        // Clamped after rounding, which can overshoot: with steps of 6 from 0 to 10, progress 1
        // becomes 1.2 and then 1. Without steps, NaN, as from 0 / 0 in setValue(), fails the
        // comparison and becomes 0.
        _progress = set > 0 ? std::min(set, 1.0) : 0;
    }
    update();
}

double Progress::snapped(double progress) const
{
    if (!(step > 0 && step <= max))
        return progress;
    // One step as a share of the range. From 0 to 10 in steps of 3 it is 0.3, so progress 0.5
    // becomes 0.6, the value 6.
    const double unit = step / (max - min);
    return nearest(progress / unit) * unit;
}

Tween<Progress>& Progress::tweenTo(double progress, Millis time, Ease ease, std::optional<std::string> text)
{
    auto& change = tween(*this, time).to(PROGRESS, progress).ease(ease);
    if (text) {
        change.onComplete([this, text = std::move(*text)] {
            // Checked when the animation ends, so a label added meanwhile gets the text too.
            if (_label)
                _label->setText(text);
        });
    }
    return change;
}

void Progress::setW(double w)
{
    BackedContainer::setW(w);
    updateWidth();
    update();
}

void Progress::setH(double h)
{
    BackedContainer::setH(h);
    updateHeight();
    update();
}

void Progress::updateWidth()
{
    const double width = std::max(0.0, w());
    if (_foreground)
        _foreground->setWidth(width);
    if (_label) {
        _label->setX(spacing.paddingL);
        _label->setWidth(std::max(0.0, width - spacing.paddingH()));
    }
}

void Progress::updateHeight()
{
    const double height = std::max(0.0, h());
    if (_foreground)
        _foreground->setHeight(height);
    if (_label)
        _label->setY(half(height - _label->height()));
}

}
