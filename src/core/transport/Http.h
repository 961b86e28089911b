#pragma once

#include "core/Promise.h"
#include "runtime/Transfers.h"

namespace core {

// One request to a web server.
class Http {
public:
    // One line for each request that is not silent.
    static bool DEBUG_LOG_REQUESTS;
    static bool DEBUG_LOG_RESPONSES;

    // The data is a record, sent as a form, or a text, sent as it is. Resolves with the text of the reply, or with the
    // value in it when the reply is to come in AMF 3. Rejects with "timeout", "data_null", "bad_amf", "error",
    // "ioError" or "securityError". A timeout of 0 is none.
    static Promise<Value> request(std::string method, std::string url, const Value& data = nullptr, bool amf = false,
        Millis timeout = 0ms, bool verbose = true);

    // What a reply says in JSON. One that is none was most often written on the way, by the log-in page of a network.
    static Value jsonIn(const Value& reply);

    // What goes out for it. The form of a GET stands in the address.
    static Transfer transferOf(std::string method, std::string url, const Value& data, bool amf = false);
};

}
