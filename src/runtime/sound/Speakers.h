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

// The sound device of the machine, or a silent one if there is none. The device is open only while it is needed, since
// it wakes the processor many times a second even without a sound. Opening it takes long, so a separate thread does
// that and everything else, in the order of the calls. Samples must be as Sound decodes them.
class Speakers {
public:
    static constexpr int RATE = 44100;
    using Samples = std::shared_ptr<std::vector<std::uint8_t>>;

    static Speakers& shared();

    // Plays from the byte `from` to the end, and then as many times again as `repeats` says. Does nothing while too
    // many sounds are playing. Returns a number for stop(), different for each call.
    int play(const Samples& samples, std::size_t from, int repeats, double volume);
    void stop(int number);
    // Sets the volume of all sounds, from 0 to 1.
    void setVolume(double volume);

private:
    struct Voice;
    using Order = std::function<void()>;

    Speakers();
    ~Speakers();

    void post(Order order);
    void work();
    void open();
    void close();
    bool isPlaying(const Voice& voice) const;
    void start(Voice& voice);

    std::vector<Voice> _voices;
    int _volume; // from 0 to MIX_MAX_VOLUME
    bool _open = false;

    std::atomic<int> _played = 0; // counts the calls of play()
    std::mutex _mutex; // guards _orders
    std::vector<Order> _orders; // an empty order ends the thread
    std::condition_variable _called;
    std::thread _thread;
};

}
