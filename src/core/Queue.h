#pragma once

#include "core/Deferred.h"
#include "runtime/Clock.h"

#include <deque>

namespace core {

// Lets so many jobs run at once and gives the others their turn in the order in which they came. A job waits for
// enter(), and calls exit() when it has ended either way.
class Queue {
public:
    // With an interval, jobs start one by one, that far apart.
    explicit Queue(unsigned limit, Millis interval = 0ms)
        : max(limit)
        , _interval(interval)
    {
    }

    // The given value, when its turn has come.
    template <class T> Promise<T> enter(T value)
    {
        const Deferred<T> deferred;
        join([deferred, value = std::move(value)] { deferred.resolve(value); });
        return deferred.promise();
    }
    Promise<> enter();
    void exit();

    unsigned max;
    unsigned busy = 0;

private:
    void join(Fn<void()> start);
    void check();

    Millis _interval;
    std::deque<Fn<void()>> _waiting;
    Scope _life;
    Handle _timer;
};

}
