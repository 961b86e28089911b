#pragma once

#include "server/host/Host.h"

#include <future>

namespace server {

// A server on its own thread, next to a running game.
class HostThread {
public:
    // Returns at once, so that the game can open its window meanwhile.
    explicit HostThread(Host::Settings settings);
    ~HostThread();

    // Waits until the server is ready, and returns its address. Throws when the server can't start.
    const std::string& address() const { return _address.get(); }

private:
    std::function<void()> _quit;
    std::shared_future<std::string> _address;
    std::thread _thread;
};

}
