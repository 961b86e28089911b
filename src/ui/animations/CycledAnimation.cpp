/*
 * Builds animations that run back and forth without end, for properties, colours and the length of
 * a text. For colours and texts the tween changes a value of the animation object itself, and the
 * setter of that value passes it on to what is shown. These tweens are still bound to the life of
 * the target.
 */
#include "ui/animations/CycledAnimation.h"

#include "runtime/Numbers.h"
#include "runtime/Text.h"
#include "runtime/display/Mesh.h"
#include "runtime/display/Quad.h"
#include "ui/Image.h"
#include "ui/Scale3Image.h"
#include "ui/Text.h"

namespace ui {

Animation& CycledAnimation::start(DisplayObject& target)
{
    return tweenTo(target, to, time).ease(ease).repeat(-1).yoyo();
}

CycledAnimationColor::CycledAnimationColor(
    DisplayObject& target, Color fromColor, Color toColor, Millis time_, Ease ease_)
    : CycledAnimationColor(std::vector { Ref(target) }, fromColor, toColor, time_, ease_)
{
}

// The first target stands for the whole list in the base class: once it is gone, stop() no longer
// restores the colour of the others. The list may be empty, but its entries must not be null.
CycledAnimationColor::CycledAnimationColor(
    const std::vector<Ref<DisplayObject>>& targets, Color fromColor, Color toColor, Millis time_, Ease ease_)
    : CycledAnimation(targets.empty() ? nullptr : targets[0].get(), {}, {}, time_, ease_)
    , _fromColor(fromColor)
    , _toColor(toColor)
{
    for (const auto& object : targets)
        collect(*object);
}

void CycledAnimationColor::collect(DisplayObject& object)
{
    const auto add = [&](auto* coloured) {
        if (coloured)
            _coloured.push_back([held = WeakRef(coloured)](Color color) {
                if (const auto shown = held.lock())
                    shown->setColor(color);
            });
        return bool(coloured);
    };
    // Stops at the first type that fits, so one call adds an object at most once. A group that
    // takes a colour itself isn't searched for children.
    const bool has = add(dynamic_cast<Picture*>(&object)) || add(dynamic_cast<Quad*>(&object))
        || add(dynamic_cast<Mesh*>(&object)) || add(dynamic_cast<TextBox*>(&object))
        || add(dynamic_cast<Scale3Image*>(&object));
    if (const auto* group = has ? nullptr : dynamic_cast<Group*>(&object)) {
        for (const auto& child : group->children())
            collect(*child);
    }
}

void CycledAnimationColor::setColor(Color color)
{
    _color = color;
    for (const auto& paint : _coloured)
        paint(color);
}

Animation& CycledAnimationColor::start(DisplayObject& target)
{
    return tween(target.life(), *this, time).to(COLOR, _toColor).ease(ease).repeat(-1).yoyo();
}

CycleAnimationText::CycleAnimationText(Text& text, const std::string& start, std::string end, Millis time_, Ease ease_)
    : CycledAnimation(&text, {}, {}, time_, ease_)
    , _text(&text)
    , _end(std::move(end))
    , _startLength(double(length16(start)))
{
}

void CycleAnimationText::setLen(double length)
{
    // The clamp keeps a negative length from wrapping round to a huge unsigned number. At the far
    // end slice16() is asked for more than there is: 6 units for a text of 5.
    _len = unsigned(std::max(toInt(length), 0));
    if (const auto text = _text.lock())
        text->setText(std::string(slice16(_end, 0, _len)));
}

Animation& CycleAnimationText::start(DisplayObject& target)
{
    static constexpr Property LENGTH { [](const auto& of) { return of.len(); },
        [](auto& of, double length) { of.setLen(length); } };
    // Goes one beyond the length, so that the whole text stays visible as long as each part of it.
    const auto end = double(length16(_end)) + 1;
    return tween(target.life(), *this, time).to(LENGTH, end).ease(ease).repeat(-1).yoyo();
}

}
