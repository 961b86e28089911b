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

// Something that runs over time: a Tween, a Timeline or a delayed call. It starts by itself with the next frame, unless
// it was put into a timeline before. A pause or its end keeps it for another run; end() stops it for good, where it
// stands and without a completion.
class Animation : public Hook {
public:
    enum class Event { Start, Update, Repeat, Complete };
    using Callback = Fn<void(Animation&)>;

    // Of one pass, without the delay.
    Millis duration() const { return _duration; }
    // Of all passes; infinite when they never end.
    Millis totalDuration() const;
    // Since the start, without the delay.
    Millis time() const { return std::max(_time, Millis(0)); }
    // The part of the duration that has passed, before any ease.
    double progress() const;
    double timeScale() const { return _timeScale; }
    bool paused() const { return _paused; }
    // Under way: started, neither paused nor complete.
    bool active() const { return live() && !_paused && _phase == Phase::Under; }

    void pause() { _paused = true; }
    // Goes on. A complete one completes again with the next frame.
    void play();
    // Once more from the beginning, delay included, with the same start values.
    void restart();
    // Once more from the beginning, delay included, from where things stand by then.
    void renew();
    void setTimeScale(double scale) { _timeScale = scale; }

    // Whether the calls of a timeline that lie between here and there are made. All else on the way happens, in order.
    enum class Calls { Skip, Make };
    void seek(Millis time, Calls calls = Calls::Skip);
    // At 1 it completes.
    void setProgress(double progress);
    // Jumps to the end, with everything that was still to come.
    void complete() { finish(Calls::Make); }

    // Adds the tweens of the target, this one or those in it.
    virtual void collect(const Object&, std::vector<Ref<AnyTween>>&) { }

    // What an event calls, to be read or replaced.
    Callback& on(Event event) { return _callbacks[std::size_t(event)]; }

protected:
    void construct() override;
    void drop() override;

    // Shows it at this time of one pass; a negative time is the state before its start.
    virtual void show(Millis time, Calls calls) = 0;
    // Forgets the start values.
    virtual void forget() { }
    // Sums of spans that should be equal differ by less.
    static constexpr Millis ROUNDING { 1e-6 };
    // Stands before its start, as long as the delay says.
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
    enum class Phase : char { Before, Under, After };

    // In its parent.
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
    bool _joined = false;
    int _pass = 0;
    Millis _time { 0 }; // negative while the delay lasts
    Millis _seen { 0 };
    double _timeScale = 1;
    Timeline* _parent = nullptr;
    Millis _start { 0 }; // in its parent
    std::array<Callback, 4> _callbacks;
};

// Sets up an animation in one expression.
template <class Self, class Base> class Chained : public Base {
public:
    Self& delay(Millis delay)
    {
        this->_delay = delay > Millis(0) ? delay : Millis(0);
        this->wait();
        return self();
    }
    // So many passes more, -1 for ever.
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

    // Called before what the event calls already.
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
