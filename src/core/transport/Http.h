#pragma once

#include "core/Promise.h"
#include "runtime/Transfers.h"

namespace core {

// Requests to web servers.
class Http {
public:
    // Whether requests are logged when they are sent. Replies are never logged, so DEBUG_LOG_RESPONSES has no effect.
    static bool DEBUG_LOG_REQUESTS;
    static bool DEBUG_LOG_RESPONSES;

    // Sends a record as a form, and a text as it is. Resolves with the text of the reply or, with amf, with the AMF 3
    // value in it. Rejects with "timeout", "data_null", "bad_amf", "error", "ioError" or "securityError". A timeout of
    // 0 is none. Without verbose, only failures are logged.
    static Promise<Value> request(std::string method, std::string url, const Value& data = nullptr, bool amf = false,
        Millis timeout = 0ms, bool verbose = true);

    // Parses a reply as JSON. Throws "request.invalidData" for any other, such as the login page of a public network.
    static Value jsonIn(const Value& reply);

    // Returns the transfer for a request. The form of a GET is part of the address. With amf, the form asks the server
    // to reply in AMF 3.
    static Transfer transferOf(std::string method, std::string url, const Value& data, bool amf = false);
};

}
