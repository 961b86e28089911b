#pragma once

#include "runtime/Clock.h"
#include "runtime/Ref.h"

#include <limits>
#include <string>
#include <variant>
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

    // Change all effects, and return the list.
    Ref<SoundEffectList> setVolume(double volume) { return setAll(&SoundEffect::volume, volume); }
    Ref<SoundEffectList> setDelay(Millis delay) { return setAll(&SoundEffect::delay, delay); }
    Ref<SoundEffectList> setInveral(Millis interval) { return setAll(&SoundEffect::interval, interval); }

    // Returns null when the list is empty.
    const SoundEffect* pick();

private:
    template <class T> Ref<SoundEffectList> setAll(T SoundEffect::* field, T value)
    {
        for (auto& effect : list)
            effect.*field = value;
        return this;
    }

    std::size_t _index = 0;
};

// The name of a sound, an effect, or a list of effects.
using AnySound = std::variant<std::string, SoundEffect, Ref<SoundEffectList>>;
// Returns the names of all these sounds, with each effect of a list.
std::vector<std::string> getFiles(const std::vector<AnySound>& sounds);

}
