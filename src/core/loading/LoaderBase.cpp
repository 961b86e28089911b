/*
 * Carries a load from the queue to its settled promise. queue() waits for a place and calls
 * load(); a subclass fetches the bytes and gives them to convert(), which ends in success() or
 * abort(). Callbacks made with untilCleared() remember the attempt number, and clear() raises it,
 * so that those of a stopped transfer do nothing.
 */
#include "core/loading/LoaderBase.h"

#include "core/Err.h"
#include "core/Program.h"
#include "runtime/Worker.h"

#include <algorithm>

namespace core {

namespace {

    struct MainQueue : Queue {
        MainQueue()
            : Queue(64)
        {
        }
    };

    struct Converter : Worker {
        // hardware_concurrency() may return 0 if the number is unknown, hence the lower bound. 16
        // gives 4.
        Converter()
            : Worker(int(std::clamp(std::thread::hardware_concurrency(), 1u, 4u)))
        {
        }
    };

}

LoaderBase::LoaderBase(std::string address, const ContentKind& kind)
    : url(std::move(address))
    , _kind(kind)
{
}

Queue& LoaderBase::loadQueue() { return Program::current().shared<MainQueue>(); }

Promise<Ref<Object>> LoaderBase::queue()
{
    auto& queue = loadQueue();
    // The callback holds a reference, so the loader lives on while it waits even if the caller
    // drops it.
    queue.enter().then([self = Ref<LoaderBase>(this), &queue] {
        // A loader that was cancelled in the queue does not load, but still has to leave the queue.
        if (!self->promise().completed())
            self->load();
        self->promise().always([&queue] { queue.exit(); });
    });
    return promise();
}

void LoaderBase::cancel() { abort(Err(Err::CANCELLED, url)); }

void LoaderBase::timeoutStart()
{
    if (timelimit <= 0ms)
        return;
    _timeout = Loop::current().after(life(), timelimit, [this] {
        // The transfer may hold the last reference to this loader.
        const Ref<LoaderBase> self(this);
        abort(Err(Err::LOAD_FILE_TIMEOUT, url));
    });
}

// Overrides have to call this, or late callbacks would still get through.
void LoaderBase::clear() { ++_attempt; }

void LoaderBase::convert(Bytes bytes)
{
    // The worker gets only the function and the bytes, and never touches the loader.
    Program::current().shared<Converter>().run<Ref<Object>>(
        [read = _kind.read, bytes = std::move(bytes)]() mutable { return read(std::move(bytes)); },
        untilCleared([this](Ref<Object> content) {
            // Ends the transfer before the promise resolves.
            clear();
            success(std::move(content));
        }),
        untilCleared([this](const std::exception_ptr& error) {
            const auto failed = Failure::of(error);
            log<LoaderBase>().error("invalid content:", failed);
            // The conversion does not know the address, so it is added here.
            abort(failed.kind() == Failure::Kind::Error ? Err(failed.code(), url) : failed);
        }));
}

void LoaderBase::success(Ref<Object> content)
{
    _timeout.end();
    _deferred.resolve(std::move(content));
}

void LoaderBase::failure(const Failure& failure)
{
    // Lets cancel() and late errors come after the end without effect.
    if (promise().completed())
        return;
    log<LoaderBase>().error("failure:", url, failure);
    _timeout.end();
    // Reasons that aren't an Err are logged above and reach the caller as LOAD_FILE_FAILED with
    // the address.
    _deferred.reject(failure.kind() == Failure::Kind::Error ? failure : Err(Err::LOAD_FILE_FAILED, url));
}

void LoaderBase::abort(const Failure& reason)
{
    clear();
    failure(reason);
}

}
