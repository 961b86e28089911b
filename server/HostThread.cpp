#include "server/HostThread.h"

#include <future>

namespace server {

HostThread::HostThread(Host::Settings settings)
{
    std::promise<std::string> started;
    auto address = started.get_future();
    _thread = std::thread([this, &started, settings = std::move(settings)] {
        try {
            Clock clock;
            Loop loop(clock);
            const Host host(settings);
            _quit = [&loop, arrive = loop.expect()] { arrive([&loop] { loop.quit(); }); };
            started.set_value(host.address());
            loop.run();
        } catch (...) {
            started.set_exception(std::current_exception());
        }
    });
    try {
        _address = address.get();
    } catch (...) {
        _thread.join();
        throw;
    }
}

HostThread::~HostThread()
{
    _quit();
    _thread.join();
}

}
