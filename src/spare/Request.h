#pragma once

#include "core/Promise.h"
#include "spare/Forward.h"

namespace spare {

// One free request, put together step by step: Request(url).logging(true).timeout(5).post()
class Request {
public:
    explicit Request(std::string url);

    Request& logging(bool logs);
    Request& method(std::string verb);
    Request& contentType(std::string type);
    // A text, bytes, or a record for a form.
    Request& data(const Value& body);
    // "text" or "binary"
    Request& dataFormat(std::string format);
    // In seconds; 0 is none.
    Request& timeout(double seconds);

    Promise<Value> get() { return method("GET").send(); }
    Promise<Value> post() { return method("POST").send(); }
    Promise<Value> put() { return method("PUT").send(); }
    Promise<Value> del() { return method("DELETE").send(); }
    // Rejects with "timeout", or with the type of the failure.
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
