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

    // While a Use exists, the device stays open, as decoding needs it. May be made on any thread, which waits until the
    // device is open.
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

    void post(Order order);
    void work();
    void open();
    void close();
    bool isPlaying(const Voice& voice) const;
    void start(Voice& voice);

    std::mutex _device; // guards the device and the members up to the blank line
    std::vector<Voice> _voices;
    int _volume; // from 0 to MIX_MAX_VOLUME
    int _uses = 0; // the number of Use objects
    std::atomic<bool> _open = false;

    std::atomic<int> _played = 0; // counts the calls of play()
    std::mutex _mutex; // guards _orders
    std::vector<Order> _orders; // an empty order ends the thread
    std::condition_variable _called;
    std::thread _thread;
};

}
