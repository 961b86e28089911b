/*
 * Runs the login and the dialogs of the social network through the page's script and turns its
 * callbacks into promises. Each request puts a new Deferred in the place for its kind and then
 * calls the page. A callback added in construct() later settles the Deferred that is in that
 * place. Answers aren't matched to requests by an id, which is why only one request of a kind can
 * wait at a time.
 */
#include "web/FacebookAPIWeb.h"

#include "core/Await.h"
#include "core/Err.h"
#include "core/StringUtils.h"
#include "core/TimeUtils.h"

namespace web {

constexpr double DIALOG_CLOSED = 4201;

// Closing a dialog counts as a cancellation, not as a failure of the server. Other failures keep
// the whole record for the log, and get a general message if the page sent none.
static Failure failureOf(const Value& json)
{
    if (json["error_code"].toNumber() == DIALOG_CLOSED)
        return Err::CANCELLED;
    const auto message = json["error_message"].text();
    return { Failure::Kind::Server, message.empty() ? Err::UNKNOWN_ERROR : message, json };
}

// Cancels the former request and returns the promise of a new one.
template <class T> static Promise<T> startWaiting(Deferred<T>& place)
{
    // The new Deferred is in place before the former is rejected, so code that the rejection runs
    // already finds the new one. At the first use nobody waits for the rejected one.
    std::exchange(place, {}).reject(Err::CANCELLED);
    return place.promise();
}

void FacebookAPIWeb::construct()
{
    // The handlers use `this`, so they are bound to life() and are no longer called when this
    // object is gone.
    const auto on = [this](const char* name, auto handler) { _page->addCallback(life(), name, handler); };
    on("facebookUrlCallback", [this](const Value& data) { urlHandler(data); });
    on("facebookLoginSuccessCallback", [this](const Value& json) { successLoginHandler(json); });
    on("facebookLoginErrorCallback", [this](const Value& json) { _login.reject(failureOf(json)); });
    on("facebookRequestSuccessCallback", [this](const Value& json) { _request.resolve(json); });
    on("facebookRequestErrorCallback", [this](const Value& json) { _request.reject(failureOf(json)); });
    on("facebookShareSuccessCallback", [this](const Value& json) { _share.resolve(json); });
    on("facebookShareErrorCallback", [this](const Value& json) { _share.reject(failureOf(json)); });
    log<FacebookAPIWeb>().debug("callbacks added");
}

void FacebookAPIWeb::urlHandler(const Value& data)
{
    // Also covers the listeners of both signals, so that their failures are logged here and don't
    // reach the page.
    try {
        const std::string path(data["path"].text());
        if (path.find("request_ids") != std::string::npos)
            signalRequestReceived.dispatch();
        signalUrlChanged.dispatch(path);
    } catch (...) {
        log<FacebookAPIWeb>().error("urlHandler: failed", Failure::caught());
    }
}

void FacebookAPIWeb::successLoginHandler(const Value& json)
{
    const Login session { json["userID"].toText(), json["accessToken"].toText() };
    // `expiresIn` is in seconds and the clock in milliseconds, so 3600 ends the session 3600000 ms
    // from now. The session opens before the promise is resolved, so that whoever waits for the
    // login finds it open.
    openSession(session, TimeUtils::now() + json["expiresIn"].toNumber() * 1000);
    _login.resolve(session);
}

Promise<FacebookAPI::Login> FacebookAPIWeb::login(bool forceFacebookReconnection)
{
    const auto answer = startWaiting(_login);
    _page->secureCall("ex.facebook.login", { forceFacebookReconnection });
    return answer;
}

Promise<> FacebookAPIWeb::withPermissions(std::vector<std::string> permissions)
{
    log<FacebookAPIWeb>().info("withPermissions:", permissions);
    if (co_await hasPermissions(permissions))
        co_return;
    log<FacebookAPIWeb>().info("withPermissions: requesting", permissions);
    // The page answers through the same callbacks as for login(), so this cancels a login that is
    // still waiting. If the answer is a failure, co_await throws it to the caller.
    const auto answer = startWaiting(_login);
    _page->secureCall("ex.facebook.permissions", { StringUtils::join(permissions, ",") });
    co_await answer;
}

Promise<std::vector<std::string>> FacebookAPIWeb::request(
    std::string message, std::string data, std::vector<std::string> ids)
{
    if (!isSessionValid())
        throw Failure(Err::SESSION_EXPIRED);
    const auto answer = startWaiting(_request);
    _page->asyncCall(
        "ex.facebook.request", { message, data, StringUtils::join(getLimitedRequestIds(std::move(ids)), ",") });
    const auto sent = co_await answer;
    std::vector<std::string> to;
    for (const auto& id : sent["to"].items())
        to.push_back(id.toText());
    co_return to;
}

Promise<Value> FacebookAPIWeb::share(Post post)
{
    // This is no coroutine, so the failure is returned as a rejected promise, where request() can
    // throw. The check comes first so that an expired session doesn't cancel a share that is still
    // waiting.
    if (!isSessionValid())
        return rejectedWith(Err::SESSION_EXPIRED);
    const auto answer = startWaiting(_share);
    _page->asyncCall("ex.facebook.share",
        { post.title, post.message, post.url, post.picture, StringUtils::join(post.to, ","), post.ref });
    return answer;
}

Promise<Value> FacebookAPIWeb::openGraph(Story story)
{
    // openGraphEnabled() can't wait for an answer, so the permission is stored for it before the
    // base method runs. `story` is taken by value to last through the wait.
    _publishActionsEnabled = co_await hasPermissions({ "publish_actions" });
    co_return co_await FacebookAPI::openGraph(std::move(story));
}

}
