#pragma once

#include "core/transport/Server.h"

namespace core {

// Sends each call as a form, posted to the REST address and the path of the call. The call's own verb is a field of the
// form.
class HttpServer : public Server {
public:
    // `params` are sent with every call.
    explicit HttpServer(std::string address, Value params = nullptr);

    // The REST address.
    std::string url;
    // Whether replies come in AMF 3.
    bool amf = false;

    // See Server::request() for the arguments.
    Promise<Value> request(std::string method, std::string uri, Value params = nullptr, Millis timeout = 0ms,
        bool root = false, bool verbose = true) override;
};

}
