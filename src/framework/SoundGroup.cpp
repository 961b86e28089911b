#include "framework/SoundGroup.h"

#include "core/Log.h"
#include "framework/AssetsLoad.h"

namespace framework {

static const auto& log() { return Log::using_<SoundGroup>(); }

constexpr int ENDLESS = 99999;

// What started without a sound would stay so.
void SoundGroup::setEnabled(bool enabled)
{
    if (std::exchange(_enabled, enabled) != enabled)
        stopAll();
}

bool SoundGroup::isPlaying(const std::string& name) const
{
    const auto channel = _channels.find(name);
    return channel != _channels.end() && channel->second->playing();
}

Ref<SoundChannel> SoundGroup::play(const std::string& name, double volume, int repeats)
{
    const auto sound = _assets.getSound(name);
    if (!sound) {
        log().warn("play: missing", name);
        return nullptr;
    }
    const auto channel = sound->play(Millis(0), repeats, _enabled ? volume : 0);
    if (channel)
        _channels[name] = channel;
    else
        log().warn("play: channel is null", name);
    return channel;
}

Ref<SoundChannel> SoundGroup::loop(const std::string& name, double volume) { return play(name, volume, ENDLESS); }

void SoundGroup::stop(const std::string& name)
{
    if (const auto channel = _channels.extract(name))
        channel.mapped()->stop();
}

void SoundGroup::stopAll()
{
    for (const auto& [name, channel] : std::exchange(_channels, {}))
        channel->stop();
}

}
