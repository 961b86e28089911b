#pragma once

#include "core/transport/Server.h"

namespace core {

// Each call is a form, posted to the REST address and the call's path, with the real verb in a field.
class HttpServer : public Server {
public:
    explicit HttpServer(std::string address, Value params = nullptr);

    std::string url;
    // Asks for replies in AMF 3.
    bool amf = false;

    Promise<Value> request(std::string method, std::string uri, Value params = nullptr, Millis timeout = 0ms,
        bool root = false, bool verbose = true) override;
};

}
