#pragma once

#include "framework/Forward.h"
#include "framework/SoundEffect.h"
#include "runtime/sound/Sound.h"

#include <map>

namespace framework {

// Sounds that are switched on and off together. The assets must have loaded them.
class SoundGroup : public Object {
public:
    explicit SoundGroup(AssetsLoad& assets)
        : _assets(assets)
    {
    }

    // A change stops everything.
    bool enabled() const { return _enabled; }
    void setEnabled(bool enabled);

    bool isPlaying(const std::string& name) const;
    // Since it last started, or since the program did.
    Millis getTimeSince(const std::string& name) const;
    // While the group is off, it plays without a sound. Null when it cannot play.
    Ref<SoundChannel> play(const std::string& name, double volume = 1, int repeats = 0, Millis start = 0ms);
    Ref<SoundChannel> loop(const std::string& name, double volume = 1, Millis start = 0ms);
    // Unless it plays already and started within its interval. The delay is up to the caller.
    void play(const SoundEffect& effect);
    // All that play under the name.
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
