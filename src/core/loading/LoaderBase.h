#pragma once

#include "core/Queue.h"
#include "core/loading/ContentKind.h"

namespace core {

// Fetches one file and turns it into content of one kind. It serves one load.
class LoaderBase : public Object {
public:
    const std::string url;
    // From the start of the transfer on; 0 is none.
    Millis timelimit { 0 };

    // Like load(), once there is a free place.
    virtual Promise<Ref<Object>> queue();
    virtual Promise<Ref<Object>> load() = 0;
    Promise<Ref<Object>> promise() const { return _deferred.promise(); }
    void cancel();

protected:
    LoaderBase(std::string address, const ContentKind& kind);

    // Where it waits for its turn.
    virtual Queue& places();
    // Stops the transfer; what still comes of it is not heard.
    virtual void clear();
    virtual void abort(const Failure& failure);

    // Turns the bytes into the content beside the loop, and succeeds with it.
    void convert(Bytes bytes);
    void success(Ref<Object> content = nullptr);
    void failure(const Failure& failure);
    void timeoutStart();

    // A callback for this attempt only. It keeps the loader.
    template <class F> auto heard(F callback)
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
    int _attempt = 0;
};

}
