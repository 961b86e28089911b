/*
 * Builds login, permission checks, requests and sharing on the extension, which holds the token
 * and shows the windows. login() tries a stored token through loginSuccess(), then falls back to
 * loginRead(), which may open a window, and to loginSuccess() once more. loginSuccess() opens the
 * session before it loads the profile, and logs out if loading fails. Questions about permissions
 * are answered from the token alone. Failures of the windows pass through orCancelled(), so a
 * caller can't tell a closed window from a broken one.
 */
#include "services/facebook/FacebookAPIAndroid.h"

#include "core/ArrayUtils.h"
#include "core/Await.h"
#include "core/TimeUtils.h"
#include "core/loading/FileLoaderFolder.h"

namespace services {

constexpr Millis SESSION_USUAL = 24h;

// Turns every failure of one of the network's windows into "cancelled".
template <class T> static Promise<T> orCancelled(const Promise<T>& shown, std::string what)
{
    return shown.otherwise([what = std::move(what)](const Failure& failure) {
        // The caller never learns the reason, so a real error is logged here before it is
        // replaced.
        if (!failure.isCancelled())
            log<FacebookAPIAndroid>().error(what, failure);
        return rejectedWith(Err::CANCELLED);
    });
}

void FacebookAPIAndroid::construct()
{
    _extension->signalRequested.listen(life(), [this] { signalRequestReceived.dispatch(); });
}

Promise<FacebookAPI::Login> FacebookAPIAndroid::login(bool forceFacebookReconnection)
{
    log<FacebookAPIAndroid>().info("login", _extension->isLoggedIn());
    if (_extension->isLoggedIn() && !forceFacebookReconnection) {
        // A failed loginSuccess() has already logged out, so that loginRead() below can open the
        // window. The second attempt stands after the handler because co_await isn't allowed
        // inside one.
        try {
            co_return co_await loginSuccess();
        } catch (const Failure&) {
            // The stored login was no longer valid, so the manager logs in again.
        }
    }
    try {
        co_await loginRead();
        co_return co_await loginSuccess();
    } catch (const Failure& failure) {
        log<FacebookAPIAndroid>().error("login: failed", failure);
        throw;
    }
}

Promise<FacebookAPI::Login> FacebookAPIAndroid::loginSuccess()
{
    const auto token = _extension->token();
    log<FacebookAPIAndroid>().info("loginSuccess:", token.expiry);
    // An expiry of 0 is unknown, and the session then counts as lasting 24 hours from now, which
    // is 86,400,000 milliseconds. Otherwise the token's own time is used.
    openSession(
        { token.userId, token.text }, token.expiry > 0 ? token.expiry : TimeUtils::now() + SESSION_USUAL.count());
    try {
        const auto info = co_await getInfo();
        co_return Login { info["id"].toText(), token.text };
    } catch (const Failure& failure) {
        log<FacebookAPIAndroid>().warn("loginSuccess: failed", failure);
        logout();
        throw;
    }
}

Promise<> FacebookAPIAndroid::loginRead()
{
    log<FacebookAPIAndroid>().debug("loginRead");
    if (_extension->isLoggedIn())
        co_return;
    std::vector<std::string> permissions { "email" };
    if (withFriends)
        permissions.push_back("user_friends");
    co_await askLogin(permissions);
    const auto token = _extension->token();
    log<FacebookAPIAndroid>().info(
        "session opened facebookId:", token.userId, "expiry:", token.expiry, "permissions:", token.permissions);
}

Promise<> FacebookAPIAndroid::askLogin(std::vector<std::string> permissions)
{
    return orCancelled(_extension->login(std::move(permissions)), "Session open error:");
}

void FacebookAPIAndroid::logout()
{
    _extension->logout();
    FacebookAPI::logout();
}

bool FacebookAPIAndroid::isGranted(const std::vector<std::string>& permissions) const
{
    // The difference holds what is asked for but not granted. For "email" and "user_friends"
    // against a token with only "email" it is "user_friends", so the answer is false. An empty
    // list counts as granted.
    return ArrayUtils::diff(permissions, _extension->token().permissions).empty();
}

Promise<bool> FacebookAPIAndroid::hasPermissions(std::vector<std::string> permissions)
{
    return resolvedWith(isGranted(permissions));
}

Promise<> FacebookAPIAndroid::withPermissions(std::vector<std::string> permissions)
{
    log<FacebookAPIAndroid>().info("withPermissions:", permissions);
    if (isGranted(permissions))
        return resolvedWith();
    log<FacebookAPIAndroid>().info("withPermissions: requesting", permissions);
    // Asks for the whole list, not just the missing part. Success means that the login went
    // through; hasPermissions() tells what the token then contains.
    return askLogin(std::move(permissions));
}

Promise<std::vector<std::string>> FacebookAPIAndroid::request(
    std::string message, std::string data, std::vector<std::string> ids)
{
    if (!isSessionValid())
        throw Failure(Err::FACEBOOK_SESSION_EXPIRED);
    ids = getLimitedRequestIds(std::move(ids));
    log<FacebookAPIAndroid>().info("request:", message, ids, data);
    co_await orCancelled(_extension->showRequest(ids, message, data), "requests: error");
    co_return std::vector<std::string>();
}

Promise<Value> FacebookAPIAndroid::share(Post post)
{
    // A device that can't share looks to the caller like a manager who closed the window.
    if (!_extension->canShare()) {
        log<FacebookAPIAndroid>().warn("share not possible");
        throw Failure(Err::CANCELLED);
    }
    co_return co_await orCancelled(_extension->share(post.url, post.ref, post.to), "requests: error");
}

bool FacebookAPIAndroid::openGraphEnabled() const
{
    return FacebookAPI::openGraphEnabled() && isGranted({ "publish_actions" });
}

// A picture that a game has stored on the device shows without a connection.
Ref<AssetFolder> FacebookAPIAndroid::createPictureFolder() const
{
    return make<StorageFolder>("facebook/", make<LoaderFolder>());
}

}
