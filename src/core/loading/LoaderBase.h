#pragma once

#include "core/Queue.h"
#include "core/loading/ContentKind.h"

namespace core {

// Loads one file and converts its content. Each loader is used once.
class LoaderBase : public Object {
public:
    const std::string url;
    // Limit for the transfer and the conversion, but not for the wait in queue(). 0 is no limit.
    Millis timelimit { 0 };

    // Like load(), but waits while too many other loads are running.
    virtual Promise<Ref<Object>> queue();
    virtual Promise<Ref<Object>> load() = 0;
    Promise<Ref<Object>> promise() const { return _deferred.promise(); }
    // Stops loading and rejects the promise with "cancelled".
    void cancel();

protected:
    LoaderBase(std::string address, const ContentKind& kind);

    // The queue in which queue() waits.
    virtual Queue& loadQueue();
    // Stops the transfer and ignores its later callbacks.
    virtual void clear();
    // Stops the transfer and rejects the promise.
    virtual void abort(const Failure& failure);

    // Converts the bytes on another thread, then resolves with the content.
    void convert(Bytes bytes);
    // These settle the promise. success() has no content after a write.
    void success(Ref<Object> content = nullptr);
    void failure(const Failure& failure);
    // Starts the time limit, if there is one.
    void timeoutStart();

    // Wraps a callback of a transfer, which clear() then silences. The callback keeps the loader alive.
    template <class F> auto untilCleared(F callback)
    {
        return [self = Ref<LoaderBase>(this), attempt = _attempt, callback](auto&&... given) {
            if (attempt == self->_attempt)
                callback(std::forward<decltype(given)>(given)...);
        };
    }

    const ContentKind& _kind;

private:
    Deferred<Ref<Object>> _deferred;
    Handle _timeout;
    int _attempt = 0; // counts the calls of clear()
};

}
