/*
 * Sends a request and delivers the reply through a promise, as text or as a decoded AMF value.
 * transferOf() builds the address and the body, and the shared Transfers object carries them out.
 * Its two callbacks and the timer compete for one promise, and the first to complete it wins. A
 * timeout does not stop the transfer, so both callbacks first check whether the promise is still
 * open.
 */
#include "core/transport/Http.h"

#include "core/Deferred.h"
#include "core/Err.h"
#include "core/Program.h"
#include "runtime/Amf.h"
#include "runtime/DataError.h"
#include "runtime/Form.h"
#include "runtime/Json.h"
#include "runtime/Text.h"

namespace core {

bool Http::DEBUG_LOG_REQUESTS = true;
bool Http::DEBUG_LOG_RESPONSES = true;

static std::string formOf(const Value& data, bool amf)
{
    auto fields = data;
    for (const auto& [name, value] : data.entries()) {
        // A form is flat, so a nested record becomes one field with JSON in it: { user: { id: 5 }
        // } gives the field "user" with the text {"id":5}.
        if (value.isRecord())
            fields.set(name, writeJson(value));
    }
    if (amf)
        fields.set("amf", 1);
    return writeForm(fields);
}

Transfer Http::transferOf(std::string method, std::string url, const Value& data, bool amf)
{
    Transfer transfer { .address = std::move(url), .verb = std::move(method) };
    // Only a form can carry the "amf" field. It is not added to a request without data, or to one
    // whose data is a text or bytes.
    if (data.isNothing())
        return transfer;
    if (data.isText() || data.isBytes()) {
        transfer.body = data.toText();
        return transfer;
    }
    auto body = formOf(data, amf);
    // A query that is already in the address is continued: /list?page=2 with { size: 5 } becomes
    // /list?page=2&size=5.
    if (transfer.verb == "GET")
        transfer.address += (transfer.address.find('?') == std::string::npos ? '?' : '&') + body;
    else
        transfer.body = std::move(body);
    return transfer;
}

static Failure error(const Failure& failure)
{
    // Gives whatever is thrown while a transfer is built or started the one code "error", and
    // keeps the code of the cause as its message.
    return { Failure::Kind::Code, "error", Value::record({ { "message", failure.code() } }) };
}

static Value decode(const Bytes& body)
{
    Value value;
    try {
        value = readAmf(body);
    } catch (const std::exception& failure) {
        log<Http>().warn("request: bad amf", failure.what());
        throw Failure("bad_amf");
    }
    if (!value) {
        log<Http>().warn("request: amf data null");
        throw Failure("data_null");
    }
    return value;
}

Value Http::jsonIn(const Value& reply)
{
    try {
        // Only a DataError is translated. Other exceptions reach the caller unchanged.
        return readJson(reply.text());
    } catch (const DataError& error) {
        log<Http>().warn("jsonIn:", error.what());
        throw Failure(Err::REQUEST_INVALID_DATA);
    }
}

Promise<Value> Http::request(
    std::string method, std::string url, const Value& data, bool amf, Millis timeout, bool verbose)
{
    if (DEBUG_LOG_REQUESTS && verbose)
        log<Http>().debug("request:", method, url, timeout.count());
    const Deferred<Value> reply;
    const auto promise = reply.promise();
    try {
        auto transfer = transferOf(method, url, data, amf);
        Program::current().shared<Transfers>().start(
            std::move(transfer),
            [=](const TransferReply& received) {
                if (promise.completed()) {
                    if (verbose)
                        log<Http>().debug("request: complete after timeout", method, url);
                    return;
                }
                // decode() throws inside a callback, long after request() has returned, so its
                // failure can reach the caller only through the promise.
                try {
                    reply.resolve(amf ? decode(received.body) : Value(asText(received.body)));
                } catch (const Failure& failure) {
                    reply.reject(failure);
                }
            },
            [=](const TransferFailure& failure) {
                if (promise.completed())
                    return;
                const bool refused = failure.type == "securityError";
                log<Http>().error(
                    refused ? "request: SecurityErrorEvent" : "request: IOErrorEvent", method, url, failure.message);
                reply.reject({ Failure::Kind::Code, failure.type, Value::record({ { "message", failure.message } }) });
            });
    } catch (...) {
        return rejectedWith(error(Failure::caught()));
    }
    if (timeout > 0ms) {
        auto limit = Loop::current().after(timeout, [=] {
            log<Http>().warn("request: timeout", method, url);
            reply.reject("timeout");
        });
        // Ends the timer however the promise completes, or it would report a timeout for a request
        // that was answered. The step owns the handle, since the timer must outlast this function.
        promise.after([limit = std::move(limit)]() mutable { limit.end(); });
    }
    return promise;
}

}
