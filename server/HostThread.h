#pragma once

#include "server/Host.h"

namespace server {

// The server on a thread of its own, beside a game that is played.
class HostThread {
public:
    explicit HostThread(Host::Settings settings);
    ~HostThread();

    const std::string& address() const { return _address; }

private:
    std::string _address;
    std::function<void()> _quit;
    std::thread _thread;
};

}
