#include "runtime/sound/Sound.h"

#include "runtime/DataError.h"
#include "runtime/Loop.h"
#include "runtime/sound/Speakers.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <mutex>
#include <string>

namespace runtime {

constexpr int RATE = Speakers::RATE, SAMPLE = 4; // bytes for both channels
constexpr double BYTES_A_MILLISECOND = RATE * SAMPLE / 1000.0;
constexpr std::size_t LARGEST_FILE = 32 << 20;
constexpr double MOST_SECONDS = 600;

// Throws if a sound is too long, before decoding it allocates memory for all of it.
static void checkLength(std::span<const std::uint8_t> file)
{
    // The mixer prepares its decoder with the first file, and must not do so on several threads at once.
    static std::mutex loading;
    const std::lock_guard lock(loading);
    const std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> music(
        Mix_LoadMUSType_RW(SDL_RWFromConstMem(file.data(), int(file.size())), MUS_MP3, 1), Mix_FreeMusic);
    if (!music)
        throw DataError(std::string("Not a sound: ") + Mix_GetError());
    if (!(Mix_MusicDuration(music.get()) <= MOST_SECONDS))
        throw DataError("The sound is too long.");
}

Ref<Sound> Sound::decode(std::span<const std::uint8_t> file)
{
    if (file.empty() || file.size() > LARGEST_FILE)
        throw DataError(file.empty() ? "Not a sound: it is empty." : "The sound is too large.");
    const Speakers::Use use;
    checkLength(file);
    const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> chunk(
        Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1), Mix_FreeChunk);
    if (!chunk || chunk->alen < SAMPLE)
        throw DataError(std::string("Not a sound: ") + Mix_GetError());
    return make<Sound>(std::make_shared<std::vector<std::uint8_t>>(chunk->abuf, chunk->abuf + chunk->alen));
}

void Sound::setVolumeOfAll(double volume) { Speakers::shared().setVolume(volume); }

Millis Sound::length() const { return Millis(double(_samples->size()) / BYTES_A_MILLISECOND); }

// The end of a sound comes from the clock of the loop: also on a silent machine, and in a test that moves the time.
Ref<SoundChannel> Sound::play(Millis start, int repeats, double volume) const
{
    if (!(start < length()))
        return nullptr;
    start = std::max(start, Millis(0));
    repeats = std::max(repeats, 0);
    Loop& loop = Loop::current();
    const auto channel = make<SoundChannel>();
    if (!loop.clock().manual()) {
        const std::size_t from = std::size_t(start.count() * RATE / 1000) * SAMPLE;
        channel->_voice = Speakers::shared().play(_samples, std::min(from, _samples->size() - SAMPLE), repeats, volume);
    }
    channel->_end
        = loop.after((length() - start) * (repeats + 1.0), [channel] { channel->signalCompleted.dispatch(); });
    return channel;
}

void SoundChannel::stop()
{
    if (!playing())
        return;
    _end.end();
    if (_voice)
        Speakers::shared().stop(_voice);
}

}
