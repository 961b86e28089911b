/*
 * Runs a Host with its own Clock and Loop on a separate thread, and passes its address or its
 * startup exception through a promise.
 */
#include "server/host/HostThread.h"

namespace server {

HostThread::HostThread(Host::Settings settings)
{
    std::promise<std::string> started;
    _address = started.get_future();
    _thread = std::thread([this, started = std::move(started), settings = std::move(settings)]() mutable {
        Clock clock;
        Loop loop(clock);
        std::optional<Host> host;
        try {
            host.emplace(settings);
        } catch (...) {
            return started.set_exception(std::current_exception());
        }
        _quit = [&loop, arrive = loop.expect()] { arrive([&loop] { loop.quit(); }); };
        started.set_value(host->address());
        loop.run();
    });
}

HostThread::~HostThread()
{
    // _quit is assigned before the promise is set, so it can be read after this wait, and is empty
    // after a failed start.
    _address.wait();
    if (_quit)
        _quit();
    _thread.join();
}

}
