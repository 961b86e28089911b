#pragma once

#include "runtime/Clock.h"
#include "runtime/Fn.h"
#include "runtime/Hook.h"

#include <algorithm>
#include <array>
#include <vector>

namespace runtime {

class AnyTween;
class Timeline;

// Something that runs over time: a Tween, a Timeline or a delayed call. An animation starts with the next frame, unless
// it was put into a timeline before. After it was paused or has completed, it can run again. end() stops it for good,
// where it stands and without completing it.
class Animation : public Hook {
public:
    enum class Event { Start, Update, Repeat, Complete };
    using Callback = Fn<void(Animation&)>;

    // The time of one pass, without the delay.
    Millis duration() const { return _duration; }
    // The time of all passes and of the pauses between them, infinite if they never end.
    Millis totalDuration() const;
    // The position in all passes together, from 0 to totalDuration(); 0 during the delay.
    Millis time() const { return std::max(_time, Millis(0)); }
    // The position in the present pass, from 0 to 1, before any ease. Falls from 1 to 0 in a pass that goes backwards.
    double progress() const;
    double timeScale() const { return _timeScale; }
    bool paused() const { return _paused; }
    // Returns whether the animation has started and is neither paused nor complete.
    bool active() const { return live() && !_paused && _phase == Phase::Running; }

    void pause() { _paused = true; }
    // Continues the animation. A complete one completes again with the next frame.
    void play();
    // Starts again from the beginning, delay included, with the same start values.
    void restart();
    // Runs again like a new animation: the delay comes first, and then the start values are read anew.
    void renew();
    void setTimeScale(double scale) { _timeScale = scale; }

    // Whether to make the calls on the way that were added with Timeline::call(). The callbacks of events, such as
    // onComplete(), are called in any case.
    enum class Calls { Skip, Make };
    // Moves to this time(), without waiting for the delay. Whole passes in between are left out.
    void seek(Millis time, Calls calls = Calls::Skip);
    // Moves to this part of the first pass. At 1, the whole animation completes.
    void setProgress(double progress);
    // Like seek() to the end, with the calls. An endless animation ends with its present pass, and is no longer
    // endless.
    void complete() { finish(Calls::Make); }

    // Adds to the list each tween of the target: this animation, or those in this timeline.
    virtual void collect(const Object&, std::vector<Ref<AnyTween>>&) { }

    // The callback of an event, to be read or replaced.
    Callback& on(Event event) { return _callbacks[std::size_t(event)]; }

protected:
    void construct() override;
    void drop() override;

    // Applies the state at this time of one pass. A negative time is the state before the start.
    virtual void show(Millis time, Calls calls) = 0;
    // Makes the next run read its start values again.
    virtual void forget() { }
    // Sums of time spans that should be equal differ by less than this.
    static constexpr Millis ROUNDING { 1e-6 };
    // Goes back to the start of the delay, unless the animation has started.
    void wait();
    void addCallback(Event event, Callback callback);

    Millis _duration { 0 };
    Millis _delay { 0 };
    Millis _repeatDelay { 0 };
    int _repeat = 0;
    bool _yoyo = false;

private:
    friend class Ticker;
    friend class Timeline;
    enum class Phase : char { Before, Running, After };

    // The time that the animation takes in its timeline, without the delay.
    Millis length() const { return totalDuration() / _timeScale; }
    void advance(Millis now);
    void moveTo(Millis time, Calls calls);
    void finish(Calls calls);
    Millis inPass(int pass, Millis time) const;
    void call(Event event);
    void join();
    bool runs() const { return live() && !_paused && !_parent && _phase != Phase::After; }

    Phase _phase = Phase::Before;
    bool _paused = false;
    bool _joined = false; // whether the ticker has the animation
    int _pass = 0;
    Millis _time { 0 }; // negative during the delay
    Millis _seen { 0 }; // the time of the clock when the animation last moved
    double _timeScale = 1;
    Timeline* _parent = nullptr;
    Millis _start { 0 }; // in its timeline, after the delay
    std::array<Callback, 4> _callbacks;
};

// Sets up an animation in one expression. Do this before it is put into a timeline, which reads its delay and its
// length only then.
template <class Self, class Base> class Chained : public Base {
public:
    Self& delay(Millis delay)
    {
        this->_delay = delay > Millis(0) ? delay : Millis(0);
        this->wait();
        return self();
    }
    // Adds passes after the first one; -1 repeats for ever.
    Self& repeat(int times, Millis pause = Millis(0))
    {
        this->_repeat = times;
        this->_repeatDelay = pause;
        return self();
    }
    // Every second pass goes backwards.
    Self& yoyo()
    {
        this->_yoyo = true;
        return self();
    }

    // Add a callback for an event, which is called before those that were added earlier.
    Self& onStart(Animation::Callback callback) { return add(Animation::Event::Start, std::move(callback)); }
    Self& onUpdate(Animation::Callback callback) { return add(Animation::Event::Update, std::move(callback)); }
    Self& onRepeat(Animation::Callback callback) { return add(Animation::Event::Repeat, std::move(callback)); }
    Self& onComplete(Animation::Callback callback) { return add(Animation::Event::Complete, std::move(callback)); }

private:
    Self& self() { return static_cast<Self&>(*this); }
    Self& add(Animation::Event event, Animation::Callback callback)
    {
        this->addCallback(event, std::move(callback));
        return self();
    }
};

}
