#pragma once

#include "runtime/display/Picture.h"

namespace runtime {

// Shows one texture after the other, again and again. Its owner moves the time on with advanceTime().
class FrameClip : public Picture {
public:
    // Without frames, it shows an empty one.
    explicit FrameClip(std::vector<Ref<Texture>> frames, double framesPerSecond = 12);

    // Returns the seconds that all frames take together.
    double duration() const { return double(_frames.size()) / _frameRate; }

    const std::vector<Ref<Texture>>& frames() const { return _frames; }

    // Frames count from 0. The fraction is the part of the frame's time that has passed.
    double currentFrame() const { return _frame; }
    void setCurrentFrame(double frame); // below 0 the first frame shows, behind the end the last

    bool isPlaying() const { return _playing; }
    void play() { _playing = true; }
    void pause() { _playing = false; }
    // Pauses and goes back to the first frame.
    void stop();

    void advanceTime(double seconds);

    // Dispatched when the clip begins again after its last frame.
    Signal<> signalCompleted;

private:
    std::vector<Ref<Texture>> _frames;
    double _frameRate;
    double _frame = 0;
    bool _playing = true;
};

}
