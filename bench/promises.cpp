/*
 * Times a very long promise chain, in which each step adds 1, so that the final value shows
 * whether every step ran.
 */
#include "Bench.h"
#include "core/Deferred.h"

#include <cstdlib>

using namespace core;

// Builds a chain of a million steps, and then resolves it.
static void chain()
{
    Clock clock(0);
    Loop loop(clock);
    const Deferred<int> deferred;
    auto last = deferred.promise();
    for (int i = 0; i < 1'000'000; ++i)
        last = last.then([](int value) { return value + 1; });
    // Resolved only now, so all the steps are still waiting and run in one go.
    deferred.resolve(0);
    loop.runUntilIdle();
    if (!last.resolved() || last.value() != 1'000'000)
        std::abort();
}

int main(int argc, char** argv)
{
    Bench(argc, argv).measure("promises-1m", [] { return Bench::median(5, chain); });
}
