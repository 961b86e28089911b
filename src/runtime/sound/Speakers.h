#pragma once

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace runtime {

// The sound device of the machine, or a silent one where there is none. It is open only while it is needed, since it
// wakes the processor many times a second, also without a sound. Opening it takes long, so a thread of its own does
// that, and all else in the order of asking. Takes samples as Sound decodes them.
class Speakers {
public:
    static constexpr int RATE = 44100;
    using Samples = std::shared_ptr<std::vector<std::uint8_t>>;

    static Speakers& shared();

    // Returns a number for stop(), which is not used again.
    int play(const Samples& samples, std::size_t from, int repeats, double volume);
    void stop(int number);
    // Of everything that plays, from 0 to 1.
    void setVolume(double volume);

    // Keeps the device open, on any thread: decoding needs it, too.
    class Use {
    public:
        Use();
        ~Use();
        Use(const Use&) = delete;
        Use& operator=(const Use&) = delete;
    };

private:
    struct Voice;
    using Order = std::function<void()>;

    Speakers();
    ~Speakers();

    void give(Order order);
    void work();
    void open();
    void close();
    bool isPlaying(const Voice& voice) const;
    void start(Voice& voice);

    std::mutex _device; // for all up to the blank line
    std::vector<Voice> _voices;
    int _volume;
    int _uses = 0;
    std::atomic<bool> _open = false;

    std::atomic<int> _played = 0;
    std::mutex _mutex;
    std::vector<Order> _orders; // an empty one ends the thread
    std::condition_variable _called;
    std::thread _thread;
};

}
