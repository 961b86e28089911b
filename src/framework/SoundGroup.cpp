/*
 * Plays sounds and remembers their channels by name, so that they can be queried and stopped. All
 * ways to start a sound lead to the play() that takes a name, which records the channel and the
 * start time. Several channels may share a name.
 */
#include "framework/SoundGroup.h"

#include "core/Log.h"
#include "framework/AssetsLoad.h"
#include "runtime/Loop.h"

#include <algorithm>

namespace framework {

// Repeats come after the first playing, so a loop plays 100,000 times.
constexpr int ENDLESS = 99999;

// Sounds that were started silently would stay silent, so all are stopped.
void SoundGroup::setEnabled(bool enabled)
{
    if (std::exchange(_enabled, enabled) != enabled)
        stopAll();
}

bool SoundGroup::isPlaying(const std::string& name) const
{
    const auto [first, last] = _channels.equal_range(name);
    return std::any_of(first, last, [](const auto& started) { return started.second->playing(); });
}

Millis SoundGroup::getTimeSince(const std::string& name) const
{
    const auto started = _started.find(name);
    return Loop::current().clock().elapsed() - (started == _started.end() ? 0ms : started->second);
}

Ref<SoundChannel> SoundGroup::play(const std::string& name, double volume, int repeats, Millis start)
{
    const auto sound = _assets.getSound(name);
    if (!sound) {
        log<SoundGroup>().warn("play: missing", name);
        return nullptr;
    }
    // While the group is off, the sound runs at volume 0 and still counts as playing.
    const auto channel = sound->play(start, repeats, _enabled ? volume * soundTransform : 0);
    if (!channel) {
        log<SoundGroup>().warn("play: channel is null", name);
        return nullptr;
    }
    // Finished channels are removed only here, so until the next start the map may hold some.
    std::erase_if(_channels, [](const auto& started) { return !started.second->playing(); });
    _channels.emplace(name, channel);
    _started[name] = Loop::current().clock().elapsed();
    return channel;
}

Ref<SoundChannel> SoundGroup::loop(const std::string& name, double volume, Millis start)
{
    return play(name, volume, ENDLESS, start);
}

void SoundGroup::loadAndPlay(const std::string& name, double volume, int repeats, Millis start)
{
    // Tied to the group's life, so nothing starts if it is disposed during loading.
    _assets.loadSound(name).then(life(), [=, this] { play(name, volume, repeats, start); }).silent();
}

void SoundGroup::loadAndLoop(const std::string& name, double volume, Millis start)
{
    loadAndPlay(name, volume, ENDLESS, start);
}

void SoundGroup::play(const SoundEffect& effect)
{
    // With an interval of 100 ms, a sound started 60 ms ago and still playing is skipped; after
    // 100 ms a second channel joins it.
    if (!isPlaying(effect.name) || getTimeSince(effect.name) >= effect.interval)
        play(effect.name, effect.volume, effect.loops, effect.startAt);
}

void SoundGroup::stop(const std::string& name)
{
    const auto [first, last] = _channels.equal_range(name);
    for (auto started = first; started != last; ++started)
        started->second->stop();
    _channels.erase(first, last);
}

void SoundGroup::stopAll()
{
    // The map is emptied first, so the loop runs over its own copy.
    for (const auto& [name, channel] : std::exchange(_channels, {}))
        channel->stop();
}

}
