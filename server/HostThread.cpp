/*
 * Runs a server and its loop on a thread of their own, and hands its address, or the error that
 * stopped its start, over through a future.
 */
#include "server/HostThread.h"

namespace server {

HostThread::HostThread(Host::Settings settings)
{
    std::promise<std::string> started;
    _address = started.get_future();
    _thread = std::thread([this, started = std::move(started), settings = std::move(settings)]() mutable {
        try {
            Clock clock;
            Loop loop(clock);
            const Host host(settings);
            // Set before the address, so the destructor, which waits for that first, sees it.
            _quit = [&loop, arrive = loop.expect()] { arrive([&loop] { loop.quit(); }); };
            started.set_value(host.address());
            loop.run();
        } catch (...) {
            started.set_exception(std::current_exception());
        }
    });
}

HostThread::~HostThread()
{
    _address.wait();
    if (_quit)
        _quit();
    _thread.join();
}

}
