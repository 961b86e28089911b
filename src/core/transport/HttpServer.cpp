/*
 * Posts each call as a form and hands the outcome to Server::receive(). A failed request and an
 * unreadable reply are turned into records with an "error", just like an answer of the server, so
 * receive() alone decides whether the promise resolves, and callers with `root` get these records
 * too.
 */
#include "core/transport/HttpServer.h"

#include "core/Err.h"
#include "core/ObjectUtils.h"
#include "core/transport/Http.h"
#include "runtime/Json.h"
#include "runtime/Text.h"

namespace core {

HttpServer::HttpServer(std::string address, Value params)
    : Server(std::move(params))
    , url(std::move(address))
{
}

// Makes one slash of two in a row, except after the scheme.
static std::string joined(std::string_view address)
{
    std::string result;
    while (!address.empty()) {
        result += address.front();
        const bool doubled = address.front() != ':' && address.substr(1).starts_with("//");
        if (doubled)
            result += '/';
        address.remove_prefix(doubled ? 3 : 1);
    }
    return result;
}

static Value failed(const char* code) { return Value::record({ { "error", Value::record({ { "message", code } }) } }); }

static Value replyIn(const Value& received)
{
    // Anything but a text was decoded by Http already.
    if (!received.isText())
        return received;
    try {
        return readJson(received.text());
    } catch (const std::exception&) {
        return failed(Err::REQUEST_INVALID_DATA);
    }
}

Promise<Value> HttpServer::request(
    std::string method, std::string uri, Value params, Millis timeout, bool root, bool verbose)
{
    auto sent = Value::record();
    for (const auto& [name, value] : params.entries()) {
        // An entry without a value is left out, so that it does not cover a default parameter of
        // the same name.
        if (!value.isNothing())
            sent.set(name, value);
    }
    const auto form = ObjectUtils::extendDeep(Value::record({ { "method", toUpper(method) } }), defaultParams, sent);
    const Deferred<Value> deferred;
    Http::request("POST", joined(url + uri), form, amf, timeout, verbose)
        .then([=](const Value& received) { receive(deferred, replyIn(received), root); },
            [=] { receive(deferred, failed(Err::REQUEST_FAILED), root); });
    return deferred.promise();
}

}
