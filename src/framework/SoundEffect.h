#pragma once

#include "runtime/Clock.h"
#include "runtime/Object.h"

#include <limits>
#include <string>
#include <vector>

namespace framework {

using namespace runtime;

// A sound, and how it is to be played.
struct SoundEffect {
    // Of new effects.
    static inline Millis INTERVAL { 0 };

    std::string name;
    double volume = 1;
    Millis startAt { 0 };
    int loops = 0;
    Millis delay { 0 };
    // Between two starts, while it still plays.
    Millis interval = INTERVAL;

    void setLooping() { loops = std::numeric_limits<int>::max(); }
};

// Several effects for one event: a random one of them, or each in its turn, from the second on.
class SoundEffectList : public Object {
public:
    explicit SoundEffectList(std::vector<SoundEffect> effects, bool isOrdered = false)
        : list(std::move(effects))
        , ordered(isOrdered)
    {
    }

    std::vector<SoundEffect> list;
    bool ordered;

    // Null when there is none.
    const SoundEffect* pick();

private:
    std::size_t _index = 0;
};

}
