#include "runtime/sound/Sound.h"

#include "runtime/DataError.h"
#include "runtime/Loop.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <mutex>

namespace runtime {

constexpr int RATE = 44100, SAMPLE = 4; // bytes for both ears
constexpr double BYTES_A_MILLISECOND = RATE * SAMPLE / 1000.0;
constexpr std::size_t LARGEST_FILE = 32 << 20;
constexpr double MOST_SECONDS = 600;

namespace {

    // The sound device of the machine, or a silent one where there is none.
    class Speakers {
    public:
        static Speakers& shared()
        {
            static Speakers speakers;
            return speakers;
        }

        // Returns a number for stop(), which is not used again.
        int play(const Sound::Samples& samples, std::size_t from, int repeats, double volume)
        {
            const auto free = std::ranges::find_if(
                _voices, [&](const Voice& voice) { return !Mix_Playing(int(&voice - _voices.data())); });
            if (free == _voices.end())
                return 0;
            const int channel = int(free - _voices.begin());
            *free
                = { ++_played, samples, { 0, samples->data() + from, Uint32(samples->size() - from), MIX_MAX_VOLUME } };
            Mix_Volume(channel, toMixer(volume));
            Mix_PlayChannel(channel, &free->chunk, repeats);
            return _played;
        }

        void stop(int number)
        {
            const auto voice = std::ranges::find(_voices, number, &Voice::number);
            if (number && voice != _voices.end())
                Mix_HaltChannel(int(voice - _voices.begin()));
        }

        static int toMixer(double volume) { return int(std::clamp(volume, 0.0, 1.0) * MIX_MAX_VOLUME + 0.5); }

    private:
        // Keeps what the mixer's thread reads, which ends a little later than the sound.
        struct Voice {
            int number = 0;
            Sound::Samples samples;
            Mix_Chunk chunk {};
        };

        Speakers()
        {
            if (!open()) {
                SDL_QuitSubSystem(SDL_INIT_AUDIO);
                SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
                open();
            }
            Mix_AllocateChannels(int(_voices.size()));
        }
        ~Speakers() { Mix_CloseAudio(); }

        static bool open() { return Mix_OpenAudioDevice(RATE, AUDIO_S16SYS, 2, 1024, nullptr, 0) == 0; }

        int _played = 0;
        std::array<Voice, 64> _voices;
    };

    // Decoding allocates all of it, so the length is asked first.
    void checkLength(std::span<const std::uint8_t> file)
    {
        // The mixer gets its decoder ready with the first file, and can't for several threads at once.
        static std::mutex loading;
        const std::lock_guard lock(loading);
        const std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> music(
            Mix_LoadMUSType_RW(SDL_RWFromConstMem(file.data(), int(file.size())), MUS_MP3, 1), Mix_FreeMusic);
        if (!music)
            throw DataError(std::string("Not a sound: ") + Mix_GetError());
        if (!(Mix_MusicDuration(music.get()) <= MOST_SECONDS))
            throw DataError("The sound is too long.");
    }

}

Ref<Sound> Sound::decode(std::span<const std::uint8_t> file)
{
    Speakers::shared();
    if (file.empty() || file.size() > LARGEST_FILE)
        throw DataError(file.empty() ? "Not a sound: it is empty." : "The sound is too large.");
    checkLength(file);
    const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> chunk(
        Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1), Mix_FreeChunk);
    if (!chunk || chunk->alen < SAMPLE)
        throw DataError(std::string("Not a sound: ") + Mix_GetError());
    return make<Sound>(std::make_shared<std::vector<std::uint8_t>>(chunk->abuf, chunk->abuf + chunk->alen));
}

void Sound::setVolumeOfAll(double volume)
{
    Speakers::shared();
    Mix_MasterVolume(Speakers::toMixer(volume));
}

Millis Sound::length() const { return Millis(double(_samples->size()) / BYTES_A_MILLISECOND); }

// The end comes from the loop's clock: the same on a silent machine, and in a test that moves the time.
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
    Speakers::shared().stop(_voice);
}

}
