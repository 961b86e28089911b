/*
 * Measures how many requests per second one client gets through when it sends them one after
 * another to a host on another thread.
 */
#include "Bench.h"
#include "Scratch.h"
#include "core/Program.h"
#include "core/transport/HttpServer.h"
#include "server/host/HostThread.h"

using namespace core;

// Makes each call when the call before has come back.
static Promise<Value> callTimes(const Ref<HttpServer>& rest, int times)
{
    const auto call = rest->request("POST", "/connect", Value::record({ { "version", "1.0" } }));
    // With `times` at 3, this makes a call and goes on with 2, then 1. It must be at least 1,
    // since 0 would count down past the end.
    return times == 1 ? call : call.then([=] { return callTimes(rest, times - 1); });
}

int main(int argc, char** argv)
{
    const Bench bench(argc, argv);
    const Scratch scratch;
    const server::HostThread host({ scratch });
    Program program(scratch, scratch);

    bench.measure("requests", [&] {
        constexpr int CALLS = 1000;
        const auto rest = make<HttpServer>(host.address() + "/rest");
        rest->amf = true;
        // Turns milliseconds into calls per second: a median of 500 ms gives 2000.
        return 1000 * CALLS / Bench::median(5, [&] {
            const auto last = callTimes(rest, CALLS);
            while (!last.completed())
                program.loop.runUntilIdle();
            if (last.rejected())
                throw last.failure();
        });
    });
}
