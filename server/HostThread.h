#pragma once

#include "server/Host.h"

#include <future>

namespace server {

// The server on a thread of its own, beside a game that is played.
class HostThread {
public:
    // Returns at once: the game opens its window meanwhile.
    explicit HostThread(Host::Settings settings);
    ~HostThread();

    // Waits until the server stands, and throws when it can't.
    const std::string& address() const { return _address.get(); }

private:
    std::function<void()> _quit;
    std::shared_future<std::string> _address;
    std::thread _thread;
};

}
