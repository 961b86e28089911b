#pragma once

#include "runtime/Clock.h"
#include "runtime/Signal.h"

#include <memory>
#include <span>

namespace runtime {

// A sound that is playing. It plays on when the last Ref to it is gone.
class SoundChannel : public Object {
public:
    void stop();
    bool playing() const { return _end.live(); }

    // The sound has come to its end, with all repetitions. Not dispatched after stop().
    Signal<> signalCompleted;

private:
    friend class Sound;

    int _voice = 0; // its number in Speakers; 0 if nothing is heard: at volume 0, and with a manual clock, as in tests
    Handle _end;
};

// An effect or a piece of music, ready to be played.
class Sound : public Object {
public:
    // 16-bit samples for both channels in turn, at the rate of Speakers.
    using Samples = std::shared_ptr<std::vector<std::uint8_t>>;

    // Decodes an mp3 file, on any thread. Throws a DataError if it is damaged or too long.
    static Ref<Sound> decode(std::span<const std::uint8_t> file);
    // Sets the volume of all sounds, from 0 to 1.
    static void setVolumeOfAll(double volume);

    explicit Sound(Samples samples)
        : _samples(std::move(samples))
    {
    }

    Millis length() const;
    // Plays the sound from `start` to its end, and then `repeats` times again, each time from `start`. Returns null if
    // `start` isn't before the end.
    Ref<SoundChannel> play(Millis start = Millis(0), int repeats = 0, double volume = 1) const;

private:
    Samples _samples;
};

}
