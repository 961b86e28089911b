/*
 * Collects the parts of an HTTP request through setters that return the request itself, then hands
 * them to the program's shared Transfers. send() ties the reply, the failure and the optional time
 * limit to one Deferred, whose promise the caller gets.
 */
#include "spare/Request.h"

#include "core/Deferred.h"
#include "core/Err.h"
#include "core/Program.h"
#include "core/transport/Http.h"
#include "runtime/Text.h"

namespace spare {

Request::Request(std::string url)
    : _url(std::move(url))
{
}

Request& Request::logging(bool logs)
{
    _logs = logs;
    return *this;
}

Request& Request::method(std::string verb)
{
    _method = std::move(verb);
    return *this;
}

Request& Request::contentType(std::string type)
{
    _contentType = std::move(type);
    return *this;
}

Request& Request::data(const Value& body)
{
    _data = body;
    return *this;
}

Request& Request::dataFormat(std::string format)
{
    _format = std::move(format);
    return *this;
}

Request& Request::timeout(double seconds)
{
    _timeout = seconds;
    return *this;
}

Promise<Value> Request::send()
{
    // The address is cut at the question mark, so the values of its query stay out of the log.
    if (_logs)
        log<Request>().info("send:", _url.substr(0, _url.find('?')), _method, _contentType);
    auto transfer = Http::transferOf(_method, _url, _data);
    transfer.contentType = _contentType;
    const Deferred<Value> reply;
    const auto promise = reply.promise();
    // The callbacks hold copies of the fields they need, because a Request built in a single
    // expression is gone before the reply arrives.
    Program::current().shared<Transfers>().start(
        std::move(transfer),
        [=, logs = _logs, binary = _format == "binary"](const TransferReply& received) {
            if (logs) {
                log<Request>().debug("status:", received.status);
                log<Request>().info("onSuccess:");
            }
            // A format other than "binary" is read as text.
            const auto& body = received.body;
            reply.resolve(binary ? Value(body) : Value(asText(body)));
        },
        [=, logs = _logs](const TransferFailure& failure) {
            if (logs)
                log<Request>().warn("onError:", failure.message);
            reply.reject(failure.type);
        });
    if (_timeout > 0) {
        // A timeout of 1.5 seconds becomes 1500 ms. The limit settles the promise, but doesn't
        // stop the transfer.
        auto limit = Loop::current().after(Millis(_timeout * 1000), [=, logs = _logs] {
            if (logs)
                log<Request>().warn("onTimeout");
            reply.reject(Err::TIMEOUT);
        });
        // The handler owns the timer and ends it once the promise is settled, so that no timeout
        // is logged after a reply.
        promise.after([limit = std::move(limit)]() mutable { limit.end(); });
    }
    return promise;
}

}
