/*
 * Completes the promise of a call from the server's reply, which counts as a success as soon as it
 * has "data".
 */
#include "core/transport/Server.h"

#include "core/Err.h"

namespace core {

Server::Server(Value params)
    : defaultParams(params.isRecord() ? std::move(params) : Value::record())
{
}

void Server::receive(const Deferred<Value>& deferred, const Value& reply, bool root)
{
    // Only undefined data is absent: { data: null } resolves with null, even if there is an
    // "error" beside it.
    if (root || !reply["data"].isUndefined()) {
        deferred.resolve(root ? reply : reply["data"]);
        return;
    }
    // May be a record with a message and params, or a plain value whose text becomes the code of
    // the failure.
    const auto& error = reply["error"];
    if (error.isNothing())
        deferred.reject({ Failure::Kind::Server, Err::REQUEST_NODATA_NOERROR });
    else
        deferred.reject({ Failure::Kind::Server,
            error.isRecord() ? std::string(error["message"].text(Err::UNKNOWN_ERROR)) : error.toText(),
            error["params"] });
}

}
