#pragma once

#include "runtime/Tween.h"
#include "runtime/display/DisplayObject.h"
#include "ui/Forward.h"

namespace ui {

// A property that every display object has, with a value, as in { ALPHA, 0 }.
class Setting {
public:
    template <class Read, class Write>
    Setting(const Property<Read, Write>& property, double value_)
        : value(value_)
        , _property(&property)
        , _set([](DisplayObject& object, double to) { Write()(object, to); })
        , _tween([](Tween<DisplayObject>& tween, const void* of, double to) {
            tween.to(*static_cast<const Property<Read, Write>*>(of), to);
        })
    {
    }

    // For a property that only objects of class T have, as in Setting::of<Progress>(PROGRESS, 1).
    template <class T, class Read, class Write> static Setting of(const Property<Read, Write>& property, double value)
    {
        static const Property OWN { [](const DisplayObject& of) { return Read()(static_cast<const T&>(of)); },
            [](DisplayObject& of, double to) { Write()(static_cast<T&>(of), to); }, property.mix };
        return { OWN, value };
    }

    double value;
    template <class P> bool isOf(const P& property) const { return _property == &property; }
    void set(DisplayObject& object) const { _set(object, value); }
    void addTo(Tween<DisplayObject>& tween) const { _tween(tween, _property, value); }

private:
    const void* _property;
    void (*_set)(DisplayObject& object, double value);
    void (*_tween)(Tween<DisplayObject>& tween, const void* property, double value);
};

using Properties = std::vector<Setting>;
void set(DisplayObject& object, const Properties& state);
Tween<DisplayObject>& tweenTo(DisplayObject& object, const Properties& state, Millis time);

// An animation of a view that can be played, paused and stopped. A playing animation goes on after this object is gone.
class BaseAnimation : public Object {
public:
    BaseAnimation(
        WeakRef<DisplayObject> target, Properties from_, Properties to_, Millis time_ = 1s, Ease ease_ = quadOut);

    // The state that stop() restores, and the state that play() leads to. play() itself doesn't set `from`. Changes to
    // `to`, `time` and `ease` take effect with the first play() after a stop().
    Properties from;
    Properties to;
    Millis time;
    Ease ease;

    // Starts the animation, or resumes it after a pause. To play it anew, call stop() first. Without a target, the
    // returned animation changes nothing.
    Animation& play();
    void stop();
    void pause();
    // Stays true when the animation has come to its end, until pause() or stop().
    bool playing() const { return started() && !_tween->paused(); }

protected:
    virtual Animation& start(DisplayObject& target) { return tweenTo(target, to, time).ease(ease); }
    virtual void reset(DisplayObject& target) { set(target, from); }
    // Called by play() if the animation was started before, even if it has ended since.
    virtual void resume(Animation& animation) { animation.play(); }
    // True from the start until stop(), even after the animation has ended.
    bool started() const { return _tween && _tween->live(); }
    Ref<DisplayObject> target() const { return _target.lock(); }

private:
    WeakRef<DisplayObject> _target;
    Ref<Animation> _tween;
};

}
