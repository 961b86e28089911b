#include "core/Queue.h"

#include "runtime/Loop.h"

namespace core {

Promise<> Queue::enter()
{
    const Deferred<> deferred;
    join([deferred] { deferred.resolve(); });
    return deferred.promise();
}

void Queue::join(Fn<void()> start)
{
    _waiting.push_back(std::move(start));
    // A running timer is kept, so that later jobs do not delay the first.
    if (busy < max && !_timer.live())
        _timer = Loop::current().after(_life, _interval > 0ms ? _interval : 10ms, [this] { startNext(); });
}

void Queue::exit()
{
    busy -= busy > 0;
    startNext();
}

void Queue::startNext()
{
    _timer.end();
    while (busy < max && !_waiting.empty()) {
        const auto start = std::move(_waiting.front());
        _waiting.pop_front();
        ++busy;
        start();
        if (_interval > 0ms) {
            _timer = Loop::current().after(_life, _interval, [this] { startNext(); });
            return;
        }
    }
}

}
