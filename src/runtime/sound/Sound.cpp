/*
 * Turns mp3 files into samples that Speakers can play, and starts and stops them. decode() feeds
 * the file to mpg123, and an SDL stream converts each piece to stereo at the common rate. play()
 * shares the samples with Speakers and sets a timer in the Loop for the end; stop() ends both.
 */
#include "runtime/sound/Sound.h"

#include "runtime/DataError.h"
#include "runtime/Loop.h"
#include "runtime/sound/Speakers.h"

#include <SDL.h>
#include <mpg123.h>

#include <algorithm>
#include <array>
#include <string>

namespace runtime {

constexpr int RATE = Speakers::RATE, SAMPLE = 4; // bytes for both channels
constexpr double BYTES_A_MILLISECOND = RATE * SAMPLE / 1000.0;
constexpr std::size_t LARGEST_FILE = 32 << 20;
constexpr int MOST_SECONDS = 600;

// Decodes piece by piece: a file may be far longer than it says.
Ref<Sound> Sound::decode(std::span<const std::uint8_t> file)
{
    if (file.empty() || file.size() > LARGEST_FILE)
        throw DataError(file.empty() ? "Not a sound: it is empty." : "The sound is too large.");
    const std::unique_ptr<mpg123_handle, decltype(&mpg123_delete)> decoder(mpg123_new(nullptr, nullptr), mpg123_delete);
    mpg123_param(decoder.get(), MPG123_ADD_FLAGS, MPG123_QUIET, 0);
    mpg123_format_none(decoder.get());
    // The stream below is told to expect 16-bit samples, so no other encoding may come out. Rate
    // and channels may be those of the file.
    mpg123_format2(decoder.get(), 0, MPG123_MONO | MPG123_STEREO, MPG123_ENC_SIGNED_16);
    long rate = 0;
    int channels = 0, encoding = 0;
    if (mpg123_open_feed(decoder.get()) || mpg123_feed(decoder.get(), file.data(), file.size())
        || mpg123_getformat(decoder.get(), &rate, &channels, &encoding))
        throw DataError(std::string("Not a sound: ") + mpg123_strerror(decoder.get()));

    const std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> converted(
        SDL_NewAudioStream(AUDIO_S16SYS, Uint8(channels), int(rate), AUDIO_S16SYS, 2, RATE), SDL_FreeAudioStream);
    std::array<std::uint8_t, 1 << 14> piece;
    for (int result = MPG123_OK; result == MPG123_OK;) {
        std::size_t size = 0;
        result = mpg123_read(decoder.get(), piece.data(), piece.size(), &size);
        // The read that ends the loop may still have brought bytes, so they are added whatever the
        // result.
        SDL_AudioStreamPut(converted.get(), piece.data(), int(size));
        if (SDL_AudioStreamAvailable(converted.get()) > MOST_SECONDS * RATE * SAMPLE)
            throw DataError("The sound is too long.");
    }
    // The stream may hold back samples while it waits for more, and the end of the sound would be
    // missing.
    SDL_AudioStreamFlush(converted.get());
    const int size = SDL_AudioStreamAvailable(converted.get());
    if (size < SAMPLE)
        throw DataError("Not a sound: it has no samples.");
    const auto samples = std::make_shared<std::vector<std::uint8_t>>(size);
    SDL_AudioStreamGet(converted.get(), samples->data(), size);
    return make<Sound>(samples);
}

void Sound::setVolumeOfAll(double volume) { Speakers::shared().setVolume(volume); }

Millis Sound::length() const { return Millis(double(_samples->size()) / BYTES_A_MILLISECOND); }

// The end of a sound comes from the clock of the loop: also on a silent machine, and in a test that moves the time.
Ref<SoundChannel> Sound::play(Millis start, int repeats, double volume) const
{
    if (!(start < length()))
        return nullptr;
    // A negative start passes the check above and means the beginning.
    start = std::max(start, Millis(0));
    repeats = std::max(repeats, 0);
    Loop& loop = Loop::current();
    const auto channel = make<SoundChannel>();
    if (!loop.clock().manual() && volume > 0) {
        // Drops the fraction before multiplying, so that playing starts at a whole sample of both
        // channels and not between their bytes.
        const std::size_t from = std::size_t(start.count() * RATE / 1000) * SAMPLE;
        channel->_voice = Speakers::shared().play(_samples, std::min(from, _samples->size() - SAMPLE), repeats, volume);
    }
    // The function holds a Ref, which keeps the channel alive until the end. A sound of 1000 ms
    // played from 400 with 2 repeats ends after 600 * 3 = 1800 ms.
    channel->_end
        = loop.after((length() - start) * (repeats + 1.0), [channel] { channel->signalCompleted.dispatch(); });
    return channel;
}

void SoundChannel::stop()
{
    if (!playing())
        return;
    // Without this, the timer would still dispatch signalCompleted.
    _end.end();
    if (_voice)
        Speakers::shared().stop(_voice);
}

}
