/*
 * Advances the running animations in each frame and drops those that have stopped, while callbacks
 * may add more to the same list.
 */
#include "runtime/Ticker.h"

#include "runtime/Animation.h"
#include "runtime/Loop.h"

namespace runtime {

void Ticker::add(Animation& animation) { _animations.emplace_back(&animation); }

void Ticker::tick(Millis now)
{
    // Animations that are added meanwhile wait for the next frame.
    const auto count = _animations.size();
    std::size_t kept = 0;
    for (std::size_t i = 0; i < count; ++i) {
        Animation& animation = *_animations[i];
        if (animation.runs())
            Loop::current().guard([&] { animation.advance(now); });
        if (!animation.runs())
            animation._joined = false;
        else if (kept++ != i)
            std::swap(_animations[kept - 1], _animations[i]);
    }
    _animations.erase(_animations.begin() + long(kept), _animations.begin() + long(count));
}

void Ticker::endAll()
{
    for (std::size_t i = 0; i < _animations.size(); ++i)
        Ref(_animations[i])->end();
}

}
