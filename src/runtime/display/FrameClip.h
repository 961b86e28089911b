#pragma once

#include "runtime/display/Picture.h"

namespace runtime {

// Shows one texture after the other, as its owner moves its time on.
class FrameClip : public Picture {
public:
    // Throws when there is none.
    explicit FrameClip(std::vector<Ref<Texture>> frames, double framesPerSecond = 12);

    // All frames take the same time.
    double duration() const { return double(_frames.size()) / _frameRate; }

    const std::vector<Ref<Texture>>& frames() const { return _frames; }
    // The last one stays.
    void removeFrame(int index);

    // From 0; a fraction belongs to the frame before it.
    double currentFrame() const { return _frame; }
    void setCurrentFrame(double frame);

    bool isPlaying() const { return _playing; }
    void play() { _playing = true; }
    void pause() { _playing = false; }
    // Also goes back to the first frame.
    void stop();
    bool loop() const { return _loop; }
    void setLoop(bool loop) { _loop = loop; }

    void advanceTime(double seconds);

    // The last frame has had its time.
    Signal<> signalCompleted;

private:
    std::vector<Ref<Texture>> _frames;
    double _frameRate;
    double _frame = 0;
    bool _playing = true;
    bool _loop = true;
};

}
