#pragma once

#include "runtime/Clock.h"
#include "runtime/Signal.h"

#include <memory>
#include <span>

namespace runtime {

// A sound that is playing. It plays on when nobody holds it.
class SoundChannel : public Object {
public:
    void stop();
    bool playing() const { return _end.live(); }

    // It came to its end; not after stop().
    Signal<> signalCompleted;

private:
    friend class Sound;

    int _voice = 0;
    Handle _end;
};

// An effect or a piece of music, ready to be played.
class Sound : public Object {
public:
    using Samples = std::shared_ptr<std::vector<std::uint8_t>>;

    // Takes mp3, on any thread. Throws a DataError when it is none or too long.
    static Ref<Sound> decode(std::span<const std::uint8_t> file);
    // Of everything that plays, from 0 to 1.
    static void setVolumeOfAll(double volume);

    explicit Sound(Samples samples)
        : _samples(std::move(samples))
    {
    }

    Millis length() const;
    // Each repetition begins at the same place. Null when that lies behind the end.
    Ref<SoundChannel> play(Millis start = Millis(0), int repeats = 0, double volume = 1) const;

private:
    Samples _samples;
};

}
