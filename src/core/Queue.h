#pragma once

#include "core/Deferred.h"
#include "runtime/Clock.h"

#include <deque>

namespace core {

// Limits how many jobs run at once. A job waits for enter() before it starts, and calls exit() when it has succeeded or
// failed. Jobs start in the order in which they called enter().
class Queue {
public:
    // With an interval, jobs start one at a time, that far apart. But when a job ends, the next starts at once.
    explicit Queue(unsigned limit, Millis interval = 0ms)
        : max(limit)
        , _interval(interval)
    {
    }

    // Resolves with the given value when the job may start.
    template <class T> Promise<T> enter(T value)
    {
        const Deferred<T> deferred;
        join([deferred, value = std::move(value)] { deferred.resolve(value); });
        return deferred.promise();
    }
    Promise<> enter();
    void exit();

    // The number of jobs that may run at once, and of those that run now.
    unsigned max;
    unsigned busy = 0;

private:
    void join(Fn<void()> start);
    void startNext();

    Millis _interval;
    std::deque<Fn<void()>> _waiting;
    Scope _life;
    Handle _timer;
};

}
