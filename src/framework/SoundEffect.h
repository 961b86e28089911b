#pragma once

#include "runtime/Clock.h"
#include "runtime/Object.h"

#include <limits>
#include <string>
#include <vector>

namespace framework {

using namespace runtime;

// A sound and the way to play it.
struct SoundEffect {
    // Default interval of new effects.
    static inline Millis INTERVAL { 0 };

    std::string name;
    double volume = 1;
    Millis startAt { 0 };
    int loops = 0; // how often the sound is repeated after the first time
    Millis delay { 0 }; // before the sound; only MiniGameSound::playFx() heeds it
    // While the sound is still playing, it is not started again before this time has passed since the last start.
    Millis interval = INTERVAL;

    void setLooping() { loops = std::numeric_limits<int>::max(); }
};

// Several effects for one event. They are picked at random, or in order, starting with the second.
class SoundEffectList : public Object {
public:
    explicit SoundEffectList(std::vector<SoundEffect> effects, bool isOrdered = false)
        : list(std::move(effects))
        , ordered(isOrdered)
    {
    }

    std::vector<SoundEffect> list;
    bool ordered;

    // Returns null when the list is empty.
    const SoundEffect* pick();

private:
    std::size_t _index = 0;
};

}
