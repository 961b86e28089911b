/*
 * Applies lists of settings to a display object, at once or through a tween, and keeps one tween
 * per animation. play() creates that tween and later acts on the same one, until stop() drops it
 * and puts the starting state back.
 */
#include "ui/animations/BaseAnimation.h"

namespace ui {

void set(DisplayObject& object, const Properties& state)
{
    for (const Setting& setting : state)
        setting.set(object);
}

Tween<DisplayObject>& tweenTo(DisplayObject& object, const Properties& state, Millis time)
{
    auto& made = tween(object, time);
    for (const Setting& setting : state)
        setting.addTo(made);
    return made;
}

BaseAnimation::BaseAnimation(WeakRef<DisplayObject> target, Properties from_, Properties to_, Millis time_, Ease ease_)
    : from(std::move(from_))
    , to(std::move(to_))
    , time(time_)
    , ease(ease_)
    , _target(std::move(target))
{
}

Animation& BaseAnimation::play()
{
    const auto object = target();
    if (started())
        resume(*_tween);
    else
        _tween = object ? &start(*object) : &tween(life(), Millis(0));
    return *_tween;
}

void BaseAnimation::pause()
{
    if (_tween)
        _tween->pause();
}

void BaseAnimation::stop()
{
    // Ends the tween before reset(), since a tween still running would overwrite the restored
    // values.
    if (const auto tween = std::exchange(_tween, nullptr))
        tween->end();
    if (const auto object = target())
        reset(*object);
}

}
