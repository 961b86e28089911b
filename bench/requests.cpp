#include "Bench.h"
#include "core/Program.h"
#include "core/loading/LoaderFolder.h"
#include "core/transport/HttpServer.h"
#include "server/Host.h"

#include <future>
#include <thread>

using namespace core;

// The game server runs on a thread of its own, as beside the game.
class Neighbour {
public:
    explicit Neighbour(const Folder& files)
    {
        std::promise<std::string> started;
        auto address_ = started.get_future();
        _thread = std::thread([this, &started, files] {
            Clock clock;
            Loop loop(clock);
            server::Host host({ files });
            _stop = [&loop, arrive = loop.expect()] { arrive([&loop] { loop.quit(); }); };
            started.set_value(host.address());
            loop.run();
        });
        address = address_.get();
    }
    ~Neighbour()
    {
        _stop();
        _thread.join();
    }

    std::string address;

private:
    std::function<void()> _stop;
    std::thread _thread;
};

// Each call is made when the one before has come back.
static Promise<Value> callTimes(const Ref<HttpServer>& rest, int times)
{
    const auto call = rest->request("POST", "/connect", Value::record({ { "version", "1.0" } }));
    return times == 1 ? call : call.then([=] { return callTimes(rest, times - 1); });
}

int main(int argc, char** argv)
{
    const Bench bench(argc, argv);
    const Folder scratch(std::filesystem::temp_directory_path() / "bench-requests");
    const Neighbour neighbour(scratch);
    Program program(scratch, scratch);

    bench.measure("requests", [&] {
        constexpr int CALLS = 1000;
        const auto rest = make<HttpServer>(neighbour.address + "/rest");
        rest->amf = true;
        return 1000 * CALLS / Bench::median(5, [&] {
            const auto last = callTimes(rest, CALLS);
            while (!last.completed())
                program.loop.settle();
            if (last.rejected())
                throw last.failure();
        });
    });
    scratch.remove();
}
