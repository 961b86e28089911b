#pragma once

#include "framework/Forward.h"
#include "framework/SoundEffect.h"
#include "runtime/sound/Sound.h"

#include <map>

namespace framework {

// Sounds that are switched on and off together. Only loadAndPlay() and loadAndLoop() load them.
class SoundGroup : public Object {
public:
    explicit SoundGroup(AssetsLoad& assets)
        : _assets(assets)
    {
    }

    // Switching the group on or off stops all its sounds.
    bool enabled() const { return _enabled; }
    void setEnabled(bool enabled);

    // The group's volume, by which that of each sound is multiplied when it starts.
    double soundTransform = 1;

    bool isPlaying(const std::string& name) const;
    // The time since the sound was last started, or since the program was.
    Millis getTimeSince(const std::string& name) const;
    // Plays a sound, silently while the group is off. With repeats 1 it plays twice. `start` is the position in the
    // sound. Returns null when the sound can't be played.
    Ref<SoundChannel> play(const std::string& name, double volume = 1, int repeats = 0, Millis start = 0ms);
    Ref<SoundChannel> loop(const std::string& name, double volume = 1, Millis start = 0ms);
    // Play a sound as soon as it is loaded. Nothing happens if that fails.
    void loadAndPlay(const std::string& name, double volume = 1, int repeats = 0, Millis start = 0ms);
    void loadAndLoop(const std::string& name, double volume = 1, Millis start = 0ms);
    // Plays an effect, unless it is playing and was started within its interval. The effect's delay is ignored.
    void play(const SoundEffect& effect);
    // Stops all sounds playing under this name.
    void stop(const std::string& name);
    void stopAll();

protected:
    void onDispose() override { stopAll(); }

private:
    AssetsLoad& _assets;
    bool _enabled = true;
    std::multimap<std::string, Ref<SoundChannel>> _channels;
    std::map<std::string, Millis> _started;
};

}
