#pragma once

#include "runtime/Clock.h"
#include "runtime/Signal.h"
#include "ui/Forward.h"

#include <optional>
#include <string>

namespace ui {

// Counts time up or down in a text. While paused or off the stage, the text doesn't change, but the time goes on.
class Timer : public Object {
public:
    // The final text, if any, is shown instead of the final time.
    explicit Timer(Ref<Text> text, std::optional<std::string> finalText = {}, std::string_view format = "{H}:{m}:{s}");

    std::optional<std::string> finalText;
    Fn<std::string(Millis)> formatter;

    Signal<> signalUpdate { life() }; // sent in each frame while the time runs
    // Sent before the text is updated, so a listener can set a new time.
    Signal<> signalComplete { life() };

    // Counts down or up to finalTime. If both times are equal, no signal is sent.
    void setTime(Millis time, Millis finalTime = 0ms);
    Millis time() const { return _time; } // as the text shows it
    // The part of the time that has passed, from 0 to 1.
    double progress() const;
    void pause() { _paused = true; }
    void unpause() { _paused = false; }

protected:
    virtual std::string getTimeString(Millis time) const;

private:
    void step();

    Ref<Text> _text;
    Ref<FrameListener> _frames;
    bool _paused = false;
    Millis _time { 0 };
    Millis _startTime { 0 };
    Millis _finalTime { 0 };
    Millis _timestamp { 0 };
    int _sign = 1;
};

}
