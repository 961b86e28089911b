#include "services/facebook/FacebookAPI.h"

#include "core/Deferred.h"
#include "core/Err.h"
#include "runtime/gpu/Bitmap.h"

namespace services {

static Rejection abstract(const char* operation)
{
    Log::using_<FacebookAPI>().error(std::string(operation) + ": ABSTRACT");
    return rejectedWith(Err::ABSTRACT);
}

Promise<FacebookAPI::Login> FacebookAPI::login(bool) { return abstract("login"); }
Promise<bool> FacebookAPI::hasPermissions(const std::string&) { return resolvedWith(false); }
Promise<> FacebookAPI::withPermissions(const std::string&) { return abstract("withPermissions"); }
Promise<> FacebookAPI::share(const Post&) { return abstract("share"); }

// Without a session nothing is asked of the network.
Promise<Value> FacebookAPI::getInfo() { return rejectedWith(Err::SESSION_EXPIRED); }
Promise<std::vector<FacebookAPI::Request>> FacebookAPI::getRequests() { return rejectedWith(Err::SESSION_EXPIRED); }

Promise<std::vector<Ref<FacebookFriend>>> FacebookAPI::getFriends(bool)
{
    return resolvedWith(std::vector<Ref<FacebookFriend>>());
}

Promise<Ref<Bitmap>> FacebookAPI::loadPicture(const std::string&, const std::string&, unsigned)
{
    return rejectedWith(Err::FACEBOOK_PICTURE_FAILED);
}

Promise<std::vector<std::string>> FacebookAPI::request(
    const std::string&, const std::string&, const std::vector<std::string>& ids)
{
    Log::using_<FacebookAPI>().error("request: ABSTRACT");
    return resolvedWith(ids);
}

Promise<> FacebookAPI::openGraph(const Post&, const std::string&, const std::string&)
{
    return rejectedWith(
        appId.empty() || appName.empty() ? Err::FACEBOOK_INVALID_APPID : Err::FACEBOOK_OPENGRAPH_DISABLED);
}

void FacebookAPI::onDispose()
{
    signalUrlChanged.removeAll();
    signalRequestReceived.removeAll();
    ExternalBaseAPI::onDispose();
}

}
