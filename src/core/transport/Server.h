#pragma once

#include "core/Deferred.h"

namespace core {

// Calls the game server and unpacks its replies.
class Server : public Object {
public:
    explicit Server(Value params = nullptr);

    // Parameters that are sent with every call.
    Value defaultParams;

    // Resolves with the data in the reply. Rejects with the server's error, or with "request.failed",
    // "request.invalidData" or "request.nodata.noerror". With root, never rejects: resolves with the whole reply, or
    // with a record that has such an "error". `method` is the verb, such as "GET". A timeout of 0 is none. Without
    // verbose, only failures are logged.
    virtual Promise<Value> request(std::string method, std::string uri, Value params = nullptr, Millis timeout = 0ms,
        bool root = false, bool verbose = true)
        = 0;

protected:
    static void receive(const Deferred<Value>& deferred, const Value& reply, bool root);
};

}
