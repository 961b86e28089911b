/*
 * Queues the game's requests and sends them one at a time, repeats those that fail for a passing
 * reason, and opens the session they need. A request goes from httpRequest() through share() or
 * enqueue() into _queue, then through attempt() and retry() to send(), and its reply passes
 * handleReply() before the caller gets it. _changes counts the queued calls other than GET;
 * share() and leave() compare it to see what was queued meanwhile. Connecting and error reports
 * bypass the queue. initHttpServer() has to run before the first call, because checkOnline()
 * treats a missing http like a missing network.
 */
#include "framework/MiniGameServer.h"

#include "core/Err.h"
#include "core/ObjectUtils.h"
#include "core/Program.h"
#include "core/Promises.h"
#include "framework/Member.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAuthentificatorGameCenter.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGamePolling.h"
#include "framework/MiniGameUI.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/gamecenter/GameCenterAPI.h"
#include "services/network/NetworkAPI.h"

#include <algorithm>

namespace framework {

constexpr Millis CONNECT_TIMEOUT = 15s;
// The time that leave() and finish() wait at most.
constexpr Millis LAST_CALLS = 1s, LAST_ANSWERS = 3s;

// Numbers the calls of this run of the program. The server answers a repeated number with its former reply.
struct CallCounter {
    // Incremented before use, so the first call gets 1. It belongs to the program and not to this
    // object, so a reboot of the game continues the numbers instead of repeating them.
    std::uint32_t qid = 0;
};

void MiniGameServer::construct()
{
    authentificator = createAuthentificator();
    // After a deactivation the device may end the program at any moment.
    game.external().device->signalDeactivated.listen(life(), [this] { signalLeaving.dispatch(); });
}

void MiniGameServer::onDispose() { authentificator->dispose(); }

Ref<MiniGameAuthentificator> MiniGameServer::createAuthentificator()
{
    const auto& options = game.options;
    if (options.loginServiceGameCenterEnabled && options.loginServiceGameCenterAuthOnStart
        && game.external().gamecenter->isAvailable())
        return make<MiniGameAuthentificatorGameCenter>(game);
    return make<MiniGameAuthentificator>(game);
}

void MiniGameServer::initHttpServer(const std::string& restUrl)
{
    http = make<HttpServer>(restUrl);
    http->amf = game.options.networkAmfEnabled;
}

Promise<Value> MiniGameServer::get(std::string path, Value params, RequestOptions options)
{
    return httpRequest("GET", std::move(path), std::move(params), options);
}
Promise<Value> MiniGameServer::put(std::string path, Value params, RequestOptions options)
{
    return httpRequest("PUT", std::move(path), std::move(params), options);
}
Promise<Value> MiniGameServer::post(std::string path, Value params, RequestOptions options)
{
    return httpRequest("POST", std::move(path), std::move(params), options);
}
Promise<Value> MiniGameServer::del(std::string path, Value params, RequestOptions options)
{
    return httpRequest("DELETE", std::move(path), std::move(params), options);
}

// The game also ends or starts anew if a listener fails, but what later listeners would have sent is lost then.
void MiniGameServer::announceLeaving()
{
    Loop::current().guard([this] { signalLeaving.dispatch(); });
}

Promise<> MiniGameServer::leave()
{
    // Listeners that make only GET calls leave _changes as it was, so leave() doesn't wait for
    // them. With 7 before and 8 after, it waits up to LAST_CALLS for the end of the queue.
    const auto former = _changes;
    announceLeaving();
    // Without new calls there is nothing to wait for. The queue may also contain the call that has caused the reboot,
    // which would wait for itself.
    if (_changes == former)
        return resolvedWith();
    return timeout(_queue, LAST_CALLS).otherwise([] { log<MiniGameServer>().info("leave: not all was sent"); });
}

Promise<> MiniGameServer::finish()
{
    announceLeaving();
    return timeout(allAnswered(), LAST_ANSWERS).otherwise([] {
        log<MiniGameServer>().info("finish: not all was answered");
    });
}

Promise<> MiniGameServer::allAnswered()
{
    // One pass is not enough: a caller that resumes may queue another call, which replaces _queue
    // by a promise that isn't completed. silent() keeps a failed call from ending the wait.
    do {
        co_await _queue.silent();
        co_await delay(0ms); // whoever has waited for this answer makes his next call now
    } while (!_queue.completed());
}

Promise<> MiniGameServer::reportError(Value data)
{
    if (!http)
        return rejectedWith(Err::NETWORK_NOT_CONNECTED);
    // Sent directly, so the report has no qid and isn't retried here, and a slow queue doesn't
    // hold it up.
    return http->request("POST", "/log/error", std::move(data));
}

Promise<Value> MiniGameServer::httpRequest(std::string method, std::string path, Value params, RequestOptions options)
{
    Call call { std::move(method), std::move(path), std::move(params), options };
    return options.kind == CallKind::Counts ? enqueue(std::move(call)) : share(call);
}

// Returns the reply of an equal call under way, if no change was queued after that call. Otherwise makes a new call.
Promise<Value> MiniGameServer::share(const Call& call)
{
    // Example: a PUT raises _changes to 5 and is stored with 5. An equal PUT made next finds 5 and
    // shares the reply. If a POST comes between, _changes is 6 and a new call is made, because the
    // POST may have altered what the first reply says.
    const auto isEqual = [&](const Ref<Pending>& pending) {
        const auto& other = pending->call;
        return pending->changes == _changes && other.method == call.method && other.path == call.path
            && ObjectUtils::diff(call.params, other.params).isNull();
    };
    const auto found = std::ranges::find_if(_pending, isEqual);
    if (found != _pending.end()) {
        if (!call.options.silent)
            log<MiniGameServer>().info("request already pending:", call.path, call.params);
        // The options of the first call stay in force; the retries and timeout of the later one
        // have no effect.
        return *(*found)->reply;
    }
    const auto pending = make<Pending>();
    pending->call = call;
    const auto reply = enqueue(call);
    // Read after enqueue(), which counts the call itself if it isn't a GET. Read earlier, the
    // number would be one too low and an equal call would find no match.
    pending->changes = _changes;
    _pending.push_back(pending);
    // Runs on success and on failure; an entry left behind could hand its old reply to later equal
    // calls. The raw pointer is only compared, so the callback doesn't keep the entry alive.
    pending->reply = reply.always(life(), [this, key = pending.get()] {
        std::erase_if(_pending, [&](const auto& settled) { return settled.get() == key; });
    });
    return *pending->reply;
}

// Numbers the call when it is made, so that the numbers reach the server in order.
Promise<Value> MiniGameServer::enqueue(Call call)
{
    if (call.method != "GET")
        ++_changes;
    if (!call.params.isRecord())
        call.params = Value::record();
    // Set once per call and not per attempt: when retry() repeats a call whose answer was lost,
    // the server recognises the number and doesn't execute the call twice.
    call.params.set("qid", ++Program::current().shared<CallCounter>().qid);
    const auto reply = _queue.after(life(), [this, call = std::move(call)] { return attempt(call); });
    // The next call waits for this reply, including its retries and their delays.
    _queue = reply;
    return reply;
}

Promise<Value> MiniGameServer::attempt(Call call)
{
    const auto& options = call.options;
    return retry<Value>(
        [this, call] { return send(call); }, options.retries, options.retryDelay, options.showNetworkError);
}

void MiniGameServer::showNetworkErrorIf(bool wanted)
{
    if (wanted && game.options.networkShowErrors)
        game.ui->showNetworkError();
}

void MiniGameServer::checkOnline(bool showsError)
{
    // The failure thrown here isn't among those that retry() repeats, so an offline call fails at
    // once.
    if (game.external().network->isConnected() && http)
        return;
    log<MiniGameServer>().warn("online: not connected");
    showNetworkErrorIf(showsError);
    throw Failure(Failure::Kind::Server, Err::NETWORK_NOT_CONNECTED);
}

Promise<Value> MiniGameServer::send(Call call)
{
    checkOnline(call.options.showNetworkError);
    // Read at each attempt and not when the call is queued, so it is the pid at the moment of
    // sending.
    if (call.options.polling)
        call.params.set("pid", game.polling->pid());
    const bool logs = !call.options.silent;
    if (logs)
        log<MiniGameServer>().info("http:", call.method, call.path, call.params);
    const auto& clock = Loop::current().clock();
    const auto sent = clock.elapsed();
    try {
        const auto data
            = co_await http->request(call.method, call.path, call.params, call.options.timeout, false, logs);
        // Time spent in the queue isn't included, and a failed request leaves the former value.
        replyTime = clock.elapsed() - sent;
        if (logs)
            log<MiniGameServer>().info(
                "http: response", call.method, call.path, formatHttpResponseLog(call.method, call.path, data));
        co_return handleReply(data);
    } catch (const Failure& failure) {
        if (logs)
            log<MiniGameServer>().info("http: error", failure);
        throw;
    }
}

Value MiniGameServer::handleReply(Value data)
{
    if (data.isRecord() && data.has("polling")) {
        const auto messages = data["polling"];
        game.polling->handleHttpResponse(messages, bool(data["connect"]));
        data.remove("polling");
    }
    return data;
}

template <class T, class F> Promise<T> MiniGameServer::retry(F attempt, int retries, Millis retryDelay, bool showsError)
{
    // The server may have executed a call without answering. That failure is reported even if a later attempt fails for
    // another reason.
    std::optional<Failure> unanswered;
    // The first attempt isn't counted: with retries at 2, the loop makes up to three attempts and
    // stops when a failure finds the counter at 0.
    for (;; --retries) {
        std::optional<Failure> failure;
        try {
            co_return co_await attempt();
        } catch (const Failure& caught) {
            // Copied, because C++ allows no co_await in a catch block and the steps below have to
            // wait.
            failure = caught;
        }
        const auto& code = failure->code();
        if (code == Err::FORCE_REBOOT)
            co_await game.booter->rebootOnDemand(*failure);
        if (code != Err::REQUEST_FAILED && code != Err::SESSION_EXPIRED && code != Err::SERVER_REBOOTING) {
            log<MiniGameServer>().debug("retry: not a retry eligible error");
            // Example: the first attempt ends with REQUEST_FAILED, then the device goes offline.
            // The caller gets REQUEST_FAILED, since the call may have been executed;
            // NETWORK_NOT_CONNECTED would suggest that it wasn't.
            throw code == Err::NETWORK_NOT_CONNECTED ? unanswered.value_or(*failure) : *failure;
        }
        if (retries <= 0) {
            log<MiniGameServer>().debug("retry: no attempts left");
            showNetworkErrorIf(showsError);
            throw unanswered.value_or(*failure);
        }
        if (code == Err::REQUEST_FAILED)
            unanswered = failure;
        co_await delay(retryDelay);
        // The call gets its new session here while it still holds the queue. A failed reconnection
        // doesn't end the loop; the next attempt goes ahead anyway.
        if (code == Err::SESSION_EXPIRED) {
            log<MiniGameServer>().info("retry: reconnect");
            co_await reconnection().silent();
        }
    }
}

Promise<> MiniGameServer::connection()
{
    log<MiniGameServer>().info("connection");
    return retry<void>([this] { return attemptConnection(true); }, 1, 0ms, false);
}

Promise<> MiniGameServer::reconnection()
{
    log<MiniGameServer>().info("reconnection");
    return attemptConnection(false).then(life(), [this] { signalReconnected.dispatch(); });
}

Promise<> MiniGameServer::attemptConnection(bool isFirstConnection)
{
    std::optional<Failure> failure;
    try {
        checkOnline(false);
        co_await connect(isFirstConnection);
        log<MiniGameServer>().info("attemptConnection: success");
        co_return;
    } catch (const Failure& caught) {
        failure = caught;
    }
    log<MiniGameServer>().error("attemptConnection: failed", *failure);
    co_await resolveRefusal(*failure);
}

Promise<> MiniGameServer::resolveRefusal(Failure refusal)
{
    const auto& code = refusal.code();
    const auto& other = refusal.params();
    const auto& me = *game.member->me;
    // One difference is enough. If the refusal names the account already in use, there is nothing
    // to change, and it is passed on as a failure instead of rebooting the game.
    const bool isOther = other["memberId"].toText() != me.memberId || other["c"].toText() != me.c;
    if (code == Err::CONNECT_CHANGE_ACCOUNT && other["memberId"] && other["c"] && isOther)
        return game.member->changeAccount(other["memberId"].toText(), other["c"].toText());
    if (code == Err::CONNECT_BAD_LOGIN)
        game.member->reset();
    else if (code == Err::CONNECT_CLEAN_SHARED)
        game.member->cleanShared();
    else
        return rejectedWith(refusal);
    return game.booter->rebootOnDemand(refusal);
}

Promise<> MiniGameServer::connect(bool isFirstConnection)
{
    co_await authentificator->login();
    auto& device = *game.external().device;
    const auto deviceId = co_await device.getDeviceId();
    log<MiniGameServer>().info("connect: query", game.config["query"]);

    auto params = authentificator->getConnectParameters(isFirstConnection);
    if (!deviceId.empty())
        params.set("deviceId", deviceId);
    if (const auto driver = game.display->driver(); !driver.empty())
        params.set("starlingInfo", driver + " " + device.deviceInfo());
    log<MiniGameServer>().info("connect: params", params);

    // Sent past the queue: during a reconnection the queue is occupied by the call whose session
    // expired, so a queued request would wait for that call, which waits for this one.
    auto data = co_await http->request("POST", "/connect", params, CONNECT_TIMEOUT);
    if (!data.isRecord())
        throw Failure(Failure::Kind::Server, Err::REQUEST_INVALID_DATA);
    if (data["cleanShared"] == Value(true))
        throw Err(Err::CONNECT_CLEAN_SHARED);
    // Rejects an incomplete reply, which would otherwise overwrite the stored account.
    const auto isBlank = [&](const char* key) { return data.has(key) && !data[key]; };
    // The sid is required, while memberId and c may be absent but not blank: a reply with only a
    // sid passes, one with a sid and an empty memberId is rejected.
    if (!data["sid"] || isBlank("memberId") || isBlank("c"))
        throw Failure(Failure::Kind::Server, Err::REQUEST_INVALID_DATA);

    const auto former = game.member->me->memberId;
    game.member->fromJSON(data);
    const auto& me = *game.member->me;
    // Set before handleReply() and postLogin(), so that requests they cause through http belong to
    // the new session.
    http->defaultParams.set("sid", me.sid);
    handleReply(data);
    co_await authentificator->postLogin();
    // An empty former id means that there was no account yet, so taking one needs no reboot. Going
    // from one id to another does.
    if (!former.empty() && former != me.memberId) {
        log<MiniGameServer>().info("connect: changing account, rebooting");
        co_await game.member->changeAccount(me.memberId, me.c);
    }
}

}
