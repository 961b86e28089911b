#pragma once

#include "runtime/Clock.h"
#include "runtime/Ref.h"

#include <vector>

namespace runtime {

class Animation;

// Moves all animations on, once in each frame.
class Ticker {
public:
    // Called by the animations themselves. Those that no longer run are removed in the next frame.
    void add(Animation& animation);
    void tick(Millis now);
    // Ends all animations and delayed calls without completing them.
    void endAll();

    const std::vector<Ref<Animation>>& animations() const { return _animations; }

private:
    std::vector<Ref<Animation>> _animations;
};

}
