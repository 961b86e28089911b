#include "runtime/sound/Speakers.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <unistd.h>
#include <utility>

namespace runtime {

constexpr int VOICES = 64;
constexpr std::chrono::seconds STAYS_OPEN { 5 };
// The samples that the device asks for at a time. Fewer leave gaps on a busy computer, and more let a click come late.
constexpr int BUFFER = 2048;
// A sound that stops at once ends with a tick. The mixer changes the volume once a buffer, so a fade must last several.
constexpr std::chrono::milliseconds FADE { 200 };

// A sound that is playing. Its samples are kept, since the mixer reads them until a little after the end.
struct Speakers::Voice {
    int number = 0;
    Samples samples;
    Mix_Chunk chunk {};
    int repeats = 0;
};

static int toMixer(double volume) { return int(std::clamp(volume, 0.0, 1.0) * MIX_MAX_VOLUME + 0.5); }

Speakers& Speakers::shared()
{
    static Speakers speakers;
    return speakers;
}

Speakers::Speakers()
    : _voices(VOICES)
    , _volume(MIX_MAX_VOLUME)
    , _thread([this] { work(); })
{
}

Speakers::~Speakers()
{
    // A sound server that doesn't answer would keep the program from ending. All is saved by now.
    std::signal(SIGALRM, [](int) { _exit(EXIT_FAILURE); });
    alarm(3);
    post(nullptr);
    _thread.join();
    close();
    alarm(0);
}

int Speakers::play(const Samples& samples, std::size_t from, int repeats, double volume)
{
    const int number = ++_played;
    post([=, this] {
        open();
        const auto free = std::ranges::find_if(_voices, [&](const Voice& voice) { return !isPlaying(voice); });
        if (free == _voices.end())
            return;
        const auto length = Uint32(samples->size() - from);
        *free = { number, samples, { 0, samples->data() + from, length, Uint8(toMixer(volume)) }, repeats };
        start(*free);
    });
    return number;
}

void Speakers::stop(int number)
{
    post([=, this] {
        open();
        const auto voice = std::ranges::find(_voices, number, &Voice::number);
        if (voice != _voices.end())
            Mix_FadeOutChannel(int(voice - _voices.begin()), int(FADE.count()));
    });
}

void Speakers::setVolume(double volume)
{
    post([=, this] {
        Mix_MasterVolume(_volume = toMixer(volume));
        // Repeated sounds that went on in silence are heard again.
        if (_volume && std::ranges::any_of(_voices, [](const Voice& voice) { return voice.repeats; }))
            open();
    });
}

bool Speakers::isPlaying(const Voice& voice) const { return Mix_Playing(int(&voice - _voices.data())); }

void Speakers::start(Voice& voice)
{
    const int channel = int(&voice - _voices.data());
    Mix_HaltChannel(channel); // if a sound has ended while it faded, the channel would stay as quiet as it was then
    Mix_PlayChannel(channel, &voice.chunk, voice.repeats);
}

void Speakers::post(Order order)
{
    const std::lock_guard lock(_mutex);
    _orders.push_back(std::move(order));
    _called.notify_one();
}

void Speakers::work()
{
    const auto isCalled = [this] { return !_orders.empty(); };
    for (;;) {
        std::unique_lock lock(_mutex);
        if (!_open)
            _called.wait(lock, isCalled);
        _called.wait_for(lock, STAYS_OPEN, isCalled);
        const auto orders = std::exchange(_orders, {});
        lock.unlock();

        if (orders.empty() && (!_volume || !Mix_Playing(-1)))
            close();
        for (const Order& order : orders) {
            if (!order)
                return SDL_TLSCleanup(); // the thread isn't one of SDL's own
            order();
        }
    }
}

// Opens the device. Repeated sounds that went on in silence when it was closed begin again.
void Speakers::open()
{
    if (std::exchange(_open, true))
        return;
    const auto openDevice = [] { return Mix_OpenAudioDevice(RATE, AUDIO_S16SYS, 2, BUFFER, nullptr, 0) == 0; };
    if (!openDevice()) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        // The driver may be set in the environment, which outranks other hints.
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
        openDevice();
    }
    Mix_AllocateChannels(VOICES);
    Mix_MasterVolume(_volume);
    for (Voice& voice : _voices) {
        if (voice.repeats)
            start(voice);
    }
}

void Speakers::close()
{
    if (!std::exchange(_open, false))
        return;
    for (Voice& voice : _voices) {
        if (!isPlaying(voice))
            voice = {};
    }
    Mix_CloseAudio();
}

}
