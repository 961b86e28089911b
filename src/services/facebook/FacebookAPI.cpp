#include "services/facebook/FacebookAPI.h"

#include "core/ArrayUtils.h"
#include "core/Await.h"
#include "core/Err.h"
#include "core/Promises.h"
#include "core/TimeUtils.h"
#include "core/loading/LoaderFolder.h"
#include "core/transport/Http.h"
#include "runtime/Form.h"
#include "runtime/Json.h"
#include "runtime/gpu/Bitmap.h"

#include <set>

namespace services {

constexpr Millis SESSION_MARGIN = 5min, INFO_LIMIT = 15s, PICTURE_LIMIT = 7s;
constexpr std::size_t REQUEST_IDS_MAX = 50;
constexpr int FRIENDS_MAX = 1000;

static Rejection abstract(const std::string& operation)
{
    log<FacebookAPI>().error(operation + ": ABSTRACT");
    return rejectedWith(Err::ABSTRACT);
}

static Failure unexpected(const Value& reply) { return { Failure::Kind::Server, Err::INVALID_DATA, reply }; }

Promise<std::string> FacebookAPI::getFacebookAdId() { return resolvedWith(std::string()); }
Promise<FacebookAPI::Login> FacebookAPI::login(bool) { return abstract("login"); }
Promise<> FacebookAPI::withPermissions(std::vector<std::string>) { return abstract("withPermissions"); }
Promise<Value> FacebookAPI::share(Post) { return abstract("share"); }

Promise<std::vector<std::string>> FacebookAPI::request(std::string, std::string, std::vector<std::string> ids)
{
    log<FacebookAPI>().error("request: ABSTRACT");
    return resolvedWith(std::move(ids));
}

void FacebookAPI::openSession(const Login& session, double expiryTime)
{
    if (session.id != std::exchange(_userId, session.id))
        _info = {};
    _permissions.reset();
    _accessToken = session.token;
    _expiryTime = expiryTime;
}

void FacebookAPI::logout()
{
    _accessToken.clear();
    _expiryTime = 0;
    _info = {};
    _permissions.reset();
}

bool FacebookAPI::isSessionValid() const
{
    const double left = _expiryTime - TimeUtils::now();
    log<FacebookAPI>().debug("isSessionValid:", _expiryTime, left);
    return !_accessToken.empty() && left > SESSION_MARGIN.count();
}

// Every request is sent as GET; another method is given as a parameter.
Promise<Value> FacebookAPI::graph(std::string uri, Value params, std::string method, Millis timeout)
{
    if (!isSessionValid())
        throw Failure(Err::SESSION_EXPIRED);
    params.set("access_token", _accessToken);
    if (method != "get")
        params.set("method", method);
    const auto reply = co_await Http::request("GET", graphUrl + graphPrefix + uri, params, false, timeout);
    co_return Http::jsonIn(reply);
}

Promise<std::vector<std::string>> FacebookAPI::getPermissions()
{
    std::vector<std::string> granted;
    if (_permissions)
        co_return *_permissions;
    try {
        const auto reply = co_await graph("/me/permissions");
        log<FacebookAPI>().info("getPermissions: success");
        for (const auto& entry : reply["data"].items())
            if (entry["status"].text() == "granted")
                granted.emplace_back(entry["permission"].text());
        _permissions = granted;
    } catch (const Failure& failure) {
        log<FacebookAPI>().error("getPermissions: failed", failure);
    }
    co_return granted;
}

Promise<bool> FacebookAPI::hasPermissions(std::vector<std::string> permissions)
{
    co_return ArrayUtils::diff(permissions, co_await getPermissions()).empty();
}

Promise<Value> FacebookAPI::getInfo()
{
    if (_info)
        co_return _info;
    const auto info = co_await graph("/me", { { "fields", "id,name,verified,currency,locale" } }, "get", INFO_LIMIT);
    if (!info.size())
        throw Failure(Err::INVALID_DATA);
    co_return _info = info;
}

Promise<std::vector<Ref<FacebookFriend>>> FacebookAPI::getFriends(bool onlyAppUsers, bool checkPermissions)
{
    std::vector<Ref<FacebookFriend>> friends;
    if (!withFriends)
        co_return friends;
    if (checkPermissions)
        co_await withPermissions({ "user_friends" });
    if (graphPrefix.empty())
        co_return co_await queryFriends(onlyAppUsers);

    const auto add = [&](const Value& entry, const Value& picture, bool isAppUser) {
        friends.push_back(make<FacebookFriend>(Value {
            { "uid", entry["id"] }, { "name", entry["name"] }, { "picture", picture }, { "is_app_user", isAppUser } }));
    };
    try {
        const auto players
            = graph("/me/friends", { { "fields", "id,name,picture,is_verified" }, { "limit", FRIENDS_MAX } });
        const auto others
            = onlyAppUsers ? resolvedWith(Value()) : graph("/me/invitable_friends", { { "limit", FRIENDS_MAX } });
        const auto [playing, invitable] = co_await all(players, others);
        if (!playing["data"].isList())
            throw unexpected(playing);
        for (const auto& entry : playing["data"].items())
            add(entry, nullptr, true);
        for (const auto& entry : invitable["data"].items())
            add(entry, entry["picture"]["data"]["url"], false);
    } catch (const Failure& failure) {
        log<FacebookAPI>().error("getFriends: failed", failure);
        throw;
    }
    co_return friends;
}

// Fetches the friends through the query language, which the first version of the graph needs.
Promise<std::vector<Ref<FacebookFriend>>> FacebookAPI::queryFriends(bool onlyAppUsers)
{
    std::string query
        = "SELECT uid,name,is_app_user FROM user WHERE uid IN (SELECT uid2 FROM friend WHERE uid1 = me())";
    if (onlyAppUsers)
        query += " AND is_app_user = 1";
    Value reply;
    try {
        reply = co_await graph("/fql", { { "q", query } });
    } catch (const Failure& failure) {
        log<FacebookAPI>().error("getFriends: failed fql request", failure);
        throw;
    }
    if (!reply["data"].isList()) {
        log<FacebookAPI>().error("getFriends: failed fql no data");
        throw unexpected(reply);
    }
    std::vector<Ref<FacebookFriend>> friends;
    for (const auto& entry : reply["data"].items())
        friends.push_back(make<FacebookFriend>(entry));
    co_return friends;
}

Ref<AssetFolder> FacebookAPI::createPictureFolder() const { return make<LoaderFolder>()->setTimeLimit(PICTURE_LIMIT); }

Promise<Ref<Bitmap>> FacebookAPI::loadPicture(std::string id, std::string url)
{
    if (!_pictures)
        _pictures = createPictureFolder();
    if (url.empty())
        url = graphUrl + "/" + encodeUri(id) + "/picture?width=50&height=50";
    log<FacebookAPI>().debug("loadPicture: loading", id);
    Ref<Object> picture;
    try {
        picture = co_await _pictures->load(url, "jpg");
    } catch (const Failure& failure) {
        log<FacebookAPI>().error("loadPicture: failed " + id + ":", failure);
        throw Failure(Err::FACEBOOK_PICTURE_FAILED);
    }
    if (!picture) {
        log<FacebookAPI>().error("loadPicture: bitmap is null");
        throw Failure(Err::INVALID_DATA);
    }
    co_return Ref<Bitmap>(&dynamic_cast<Bitmap&>(*picture));
}

std::vector<std::string> FacebookAPI::getLimitedRequestIds(std::vector<std::string> ids)
{
    if (ids.size() < REQUEST_IDS_MAX)
        return ids;
    ArrayUtils::shuffle(ids).resize(REQUEST_IDS_MAX);
    return ids;
}

Promise<std::vector<Ref<FacebookRequest>>> FacebookAPI::getRequests()
{
    const auto reply = co_await graph("/me/apprequests");
    if (!reply["data"].isList())
        throw unexpected(reply);
    std::vector<Ref<FacebookRequest>> requests, repeated;
    std::set<std::pair<std::string, std::string>> seen;
    for (const auto& entry : reply["data"].items()) {
        const auto request = make<FacebookRequest>();
        request->id = entry["id"].text();
        request->data = entry["data"].text();
        request->fromId = entry["from"]["id"].text();
        request->fromName = entry["from"]["name"].text();
        const bool isComplete = !request->data.empty() && !request->fromId.empty();
        const bool isNew = !isComplete || seen.emplace(request->fromId, request->data).second;
        (isNew ? requests : repeated).push_back(request);
    }
    consumeRequests(repeated);
    co_return requests;
}

void FacebookAPI::consumeRequests(const std::vector<Ref<FacebookRequest>>& requests)
{
    for (const auto& request : requests)
        if (!request->id.empty())
            graph("/" + request->id, {}, "delete").silent();
}

Promise<Value> FacebookAPI::openGraph(Story story)
{
    if (appId.empty() || appName.empty())
        throw Failure(Err::FACEBOOK_INVALID_APPID);
    if (!openGraphEnabled())
        throw Failure(Err::FACEBOOK_OPENGRAPH_DISABLED);

    const Value object { { "app_id", appId }, { "title", story.title }, { "image", story.image },
        { "description", story.description } };
    const auto path = story.path.empty() ? appName + ":" : story.path;
    Value created;
    try {
        created = co_await graph("/me/objects/" + path + story.object, { { "object", writeJson(object) } }, "post");
    } catch (const Failure& failure) {
        log<FacebookAPI>().error("openGraph: failed", failure);
        if (failure.code() != Err::TIMEOUT && failure.code() != Err::SESSION_EXPIRED) {
            log<FacebookAPI>().error("openGraph: failed and forbidden");
            _openGraphRequestFailed = true;
        }
        throw;
    }
    if (!created["id"])
        throw unexpected(created);
    co_return co_await graph("/me/" + appName + ":" + story.action, { { story.object, created["id"] } }, "post");
}

}
