/*
 * Passes each new server message to the signals of the filters that match it, and confirms arrival
 * by sending back the highest id. Messages enter through handleHttpResponse(), and receive()
 * raises `_pid` and either holds them or delivers them at once. release() ends the holding and
 * must be called once the game's listeners are in place. After that, confirmations come from the
 * polling loop if it runs, or else from a delayed get().
 */
#include "framework/MiniGamePolling.h"

#include "core/Await.h"
#include "core/Promises.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameServer.h"

#include <algorithm>

namespace framework {

constexpr Millis ACKNOWLEDGE_DELAY = 500ms;
// No retries are needed, since a later request sends the highest id again and so confirms the same
// messages.
constexpr RequestOptions ACKNOWLEDGE { .silent = true, .retries = 0, .timeout = 1s, .showNetworkError = false };

// Every game registers these, so the log leaves them out.
constexpr std::string_view IGNORE_REGISTRATION_LOGS[] { "payment", "iaps", "packs", "message" };

static void logRegistration(const char* what, std::string_view name)
{
    if (std::ranges::find(IGNORE_REGISTRATION_LOGS, name) == std::end(IGNORE_REGISTRATION_LOGS))
        log<MiniGamePolling>().info(what, name);
}

// Held by Ref, so that the signal which register_() returns by reference stays in place when
// `_filters` grows. It is valid until unregister().
struct MiniGamePolling::MessageFilter : Object {
    std::string name;
    Fn<bool(const Value& message)> matches;
    bool isQueued = true;
    Received signal;
};

MiniGamePolling::Received& MiniGamePolling::register_(
    const std::string& name, Fn<bool(const Value& message)> matches, bool isQueued)
{
    logRegistration("register:", name);
    const auto known = std::ranges::find(_filters, name, [](const auto& filter) { return filter->name; });
    if (known != _filters.end())
        return (*known)->signal;
    const auto filter = make<MessageFilter>();
    filter->name = name;
    filter->matches = std::move(matches);
    filter->isQueued = isQueued;
    _filters.push_back(filter);
    return filter->signal;
}

MiniGamePolling::Received& MiniGamePolling::registerByType(const std::string& type, bool isQueued)
{
    return register_(type, [type](const Value& message) { return message["type"] == Value(type); }, isQueued);
}

void MiniGamePolling::unregister(std::string_view name)
{
    logRegistration("unregister:", name);
    std::erase_if(_filters, [&](const auto& filter) { return filter->name == name; });
}

void MiniGamePolling::handleHttpResponse(const Value& list, bool isConnectRequest)
{
    if (!list.size())
        return;
    // A reconnection repeats messages whose arrival the server doesn't know of.
    const auto isNew = [known = _pid](const Value& message) { return !(message["id"].toNumber() <= known); };
    // Ids are compared with the `_pid` from before the loop, so their order doesn't matter: with 5
    // known, 7 and 6 both pass and 5 is dropped. Messages without an id pass, too.
    for (const auto& message : list.items())
        if (!message["id"] || isNew(message))
            receive(message, isConnectRequest);
    if (!_queuing)
        acknowledge();
}

void MiniGamePolling::receive(Value message, bool isConnectRequest)
{
    if (isConnectRequest)
        message.set("isOffline", true);
    const auto id = message["id"].toNumber();
    // `_pid` only rises, so 6 after 7 leaves 7. The upper limit keeps the cast defined, and an id
    // that is not a number fails both comparisons.
    if (id > _pid && id <= std::numeric_limits<std::uint32_t>::max())
        _pid = std::uint32_t(id);
    // One queued filter that matches is enough to hold the message back for all its listeners.
    const auto waits = [&](const auto& filter) { return filter->isQueued && filter->matches(message); };
    if (_queuing && std::ranges::any_of(_filters, waits))
        _queue.push_back(std::move(message));
    else
        handleMessage(message);
}

// Calls all listeners, even when one of them fails, since the server never sends the message again.
void MiniGamePolling::handleMessage(const Value& message)
{
    log<MiniGamePolling>().debug("handleMessage:", message);
    bool handled = false;
    // A copy, since a listener may register or unregister filters while the loop runs.
    for (const auto& filter : std::vector(_filters)) {
        if (!filter->matches(message))
            continue;
        handled = true;
        try {
            filter->signal.dispatch(message);
        } catch (...) {
            log<MiniGamePolling>().error("handleMessage: failed", filter->name, Failure::caught());
        }
    }
    if (!handled)
        log<MiniGamePolling>().warn("handleMessage: unhandled message", message);
}

void MiniGamePolling::release()
{
    log<MiniGamePolling>().debug("release");
    // Cleared before the delivery, so that messages arriving meanwhile are handled directly
    // instead of landing in a queue that nobody empties.
    _queuing = false;
    const auto held = std::exchange(_queue, {});
    for (const auto& message : held)
        handleMessage(message);
    if (!held.empty())
        acknowledge();
}

// The next call of the loop acknowledges the messages, too.
void MiniGamePolling::acknowledge()
{
    if (!_polling)
        Loop::current().after(life(), ACKNOWLEDGE_DELAY, [this] { get().silent(); });
}

Promise<Value> MiniGamePolling::get()
{
    // `_pid` is read when the call is made, so a delayed confirmation of 7 sends 8 if that has
    // arrived in the meantime.
    return game.server->get("/polling", Value::record({ { "id", _pid } }), ACKNOWLEDGE);
}

void MiniGamePolling::start(Millis interval)
{
    _interval = interval;
    if (!std::exchange(_polling, true))
        poll();
}

void MiniGamePolling::stop()
{
    if (!std::exchange(_polling, false))
        return;
    log<MiniGamePolling>().debug("stop");
    _loop.end();
}

Promise<> MiniGamePolling::poll()
{
    // Ties the coroutine to `_loop`, which is how stop() ends a loop without an exit.
    co_await _loop;
    for (;;) {
        int intervals = 1;
        try {
            co_await get();
        } catch (const Failure& failure) {
            log<MiniGamePolling>().debug("pollError:", failure);
            intervals = 3;
        }
        co_await delay(intervals * _interval);
    }
}

}
