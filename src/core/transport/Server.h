#pragma once

#include "core/Deferred.h"

namespace core {

// The game server's calls and the envelope of its replies.
class Server : public Object {
public:
    explicit Server(Value params = nullptr);

    // Sent with every call.
    Value defaultParams;

    // Resolves with the reply's data, or with the whole reply for the root. Rejects with the server's error, or with
    // "request.failed", "request.invalidData" or "request.nodata.noerror". A timeout of 0 is none.
    virtual Promise<Value> request(std::string method, std::string uri, Value params = nullptr, Millis timeout = 0ms,
        bool root = false, bool verbose = true)
        = 0;

protected:
    static void receive(const Deferred<Value>& deferred, const Value& reply, bool root);
};

}
