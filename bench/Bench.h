#pragma once

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <string_view>
#include <vector>

// Prints the measures whose names begin with one of the program's arguments, or all measures if there is no argument.
class Bench {
public:
    Bench(int argc, char** argv)
        : _names(argv + 1, argv + argc)
    {
    }

    // Calls the function if this measure is wanted, and prints its name and what the function returns.
    template <class F> void measure(std::string_view name, F&& function) const
    {
        if (!_names.empty() && std::ranges::none_of(_names, [&](auto each) { return name.starts_with(each); }))
            return;
        std::printf("%.*s %.4g\n", int(name.size()), name.data(), double(function()));
        std::fflush(stdout);
    }

    // Returns the time of a run in milliseconds.
    template <class F> static double time(F&& run)
    {
        const auto start = std::chrono::steady_clock::now();
        run();
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    }

    // Returns the processor time of a run in milliseconds, with that of the driver's threads.
    template <class F> static double work(F&& run) { return spent(CLOCK_PROCESS_CPUTIME_ID, run); }
    // Returns the processor time that the calling thread needs for a run, in milliseconds.
    template <class F> static double ownWork(F&& run) { return spent(CLOCK_THREAD_CPUTIME_ID, run); }

    // Returns the median time of a run in milliseconds.
    template <class F> static double median(int runs, F&& run)
    {
        return medianOf(runs, [&] { return time(run); });
    }
    // Calls a function `calls` times, and returns the median of its results.
    template <class F> static double medianOf(int calls, F&& function)
    {
        std::vector<double> results;
        for (int i = 0; i < calls; ++i)
            results.push_back(function());
        std::ranges::nth_element(results, results.begin() + calls / 2);
        return results[std::size_t(calls / 2)];
    }

private:
    template <class F> static double spent(clockid_t clock, F&& run)
    {
        const auto now = [clock] {
            timespec time {};
            clock_gettime(clock, &time);
            return 1e3 * double(time.tv_sec) + 1e-6 * double(time.tv_nsec);
        };
        const double start = now();
        run();
        return now() - start;
    }

    std::vector<std::string_view> _names;
};
