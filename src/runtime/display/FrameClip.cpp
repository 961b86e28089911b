/*
 * Turns elapsed time into a frame position and shows the matching texture. The list of frames is
 * never empty, so indexing it is valid.
 */
#include "runtime/display/FrameClip.h"

#include <cmath>

namespace runtime {

FrameClip::FrameClip(std::vector<Ref<Texture>> frames, double framesPerSecond)
    : Picture(frames.empty() ? nullptr : frames[0])
    , _frames(std::move(frames))
    , _frameRate(framesPerSecond)
{
    if (_frames.empty())
        _frames.push_back(nullptr);
}

void FrameClip::setCurrentFrame(double frame)
{
    // The largest number below the count: with 3 frames, the index stays at 2.
    const double last = std::nextafter(double(_frames.size()), 0);
    _frame = frame > 0 ? std::min(frame, last) : 0;
    setTexture(_frames[std::size_t(_frame)]);
}

void FrameClip::stop()
{
    pause();
    setCurrentFrame(0);
}

void FrameClip::advanceTime(double seconds)
{
    if (!_playing || !(seconds > 0))
        return;
    const double count = double(_frames.size()), frame = _frame + seconds * _frameRate;
    const bool ended = frame >= count;
    // With 3 frames, 4.5 becomes 1.5; several rounds at once still signal once.
    setCurrentFrame(ended ? std::fmod(frame, count) : frame);
    if (ended)
        signalCompleted.dispatch();
}

}
