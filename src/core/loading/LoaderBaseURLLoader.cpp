/*
 * Fetches a file over the network and passes its bytes to convert(). MP3 files wait in no queue
 * and have no time limit.
 */
#include "core/loading/LoaderBaseURLLoader.h"

#include "core/Program.h"
#include "runtime/Transfers.h"

namespace core {

// Kinds are compared by address, which works because ContentKind::of() returns the constants
// themselves.
Promise<Ref<Object>> LoaderBaseURLLoader::queue() { return &_kind == &ContentKind::MP3 ? load() : LoaderBase::queue(); }

Promise<Ref<Object>> LoaderBaseURLLoader::load()
{
    if (&_kind != &ContentKind::MP3)
        timeoutStart();
    _transfer = Program::current().shared<Transfers>().start({ .address = url },
        untilCleared([this](TransferReply reply) { convert(std::move(reply.body)); }),
        untilCleared([this](const TransferFailure& failure) {
            log<LoaderBaseURLLoader>().error(
                failure.type == "securityError" ? "security error:" : "read error:", failure.message);
            abort(failure.type);
        }));
    return promise();
}

void LoaderBaseURLLoader::clear()
{
    // Comes first, so that a callback sent while the transfer ends is already ignored.
    LoaderBase::clear();
    _transfer.end();
}

Promise<Ref<Object>> LoaderSWF::load()
{
    abort("Code is never loaded.");
    return promise();
}

}
