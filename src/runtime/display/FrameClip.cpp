#include "runtime/display/FrameClip.h"

#include <cmath>
#include <stdexcept>

namespace runtime {

static const Ref<Texture>& first(const std::vector<Ref<Texture>>& frames)
{
    if (frames.empty())
        throw std::invalid_argument("A clip needs a frame.");
    return frames[0];
}

FrameClip::FrameClip(std::vector<Ref<Texture>> frames, double framesPerSecond)
    : Picture(first(frames))
    , _frames(std::move(frames))
    , _frameRate(framesPerSecond)
{
}

void FrameClip::setCurrentFrame(double frame)
{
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
    setCurrentFrame(ended ? std::fmod(frame, count) : frame);
    if (ended)
        signalCompleted.dispatch();
}

}
