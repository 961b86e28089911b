#pragma once

#include "core/Promise.h"
#include "spare/Forward.h"

namespace spare {

// An HTTP request, built step by step: Request(url).logging(true).timeout(5).post()
class Request {
public:
    explicit Request(std::string url);

    Request& logging(bool logs);
    Request& method(std::string verb);
    Request& contentType(std::string type);
    // The body: a text, bytes, or a record that is sent as a form. The form of a GET is part of the address.
    Request& data(const Value& body);
    // The format of the reply: "text" or "binary".
    Request& dataFormat(std::string format);
    // 0 for no limit.
    Request& timeout(double seconds);

    Promise<Value> get() { return method("GET").send(); }
    Promise<Value> post() { return method("POST").send(); }
    Promise<Value> put() { return method("PUT").send(); }
    Promise<Value> del() { return method("DELETE").send(); }
    // Rejects with "timeout", or with TransferFailure::type.
    Promise<Value> send();

private:
    std::string _url;
    std::string _method = "GET";
    std::string _contentType;
    Value _data;
    std::string _format = "text";
    bool _logs = false;
    double _timeout = 0;
};

}
