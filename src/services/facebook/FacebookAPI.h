#pragma once

#include "core/loading/AssetFolder.h"
#include "services/ExternalBaseAPI.h"
#include "services/facebook/FacebookFriend.h"
#include "services/facebook/FacebookRequest.h"

namespace services {

// The social network: the manager's account, friends, requests and posts. What the network's graph knows is asked over
// HTTP, with the token of a login. Logging in and the network's own dialogs need a platform: by itself it has none.
class FacebookAPI : public ExternalBaseAPI {
public:
    struct Login {
        std::string id;
        std::string token;
    };
    struct Post {
        std::string title;
        std::string message;
        std::string url;
        std::string picture;
        std::vector<std::string> to {};
        std::string ref {};
    };
    // "The manager did (action) (object)."
    struct Story {
        std::string title;
        std::string image;
        std::string description;
        std::string action;
        std::string object;
        std::string path {}; // of the object; the application's own when empty
    };

    // The version stands in front of every path in the graph.
    explicit FacebookAPI(std::string id = {}, std::string name = {}, std::string version = {}, std::string url = {})
        : appId(std::move(id))
        , appName(std::move(name))
        , graphPrefix(std::move(version))
        , graphUrl(std::move(url))
    {
    }

    std::string appId;
    std::string appName;
    std::string graphPrefix;
    std::string graphUrl;
    bool withFriends = false; // asks for the manager's friends
    bool requestPublishActionsOnShare = false; // tells stories

    Signal<std::string> signalUrlChanged { life() }; // the path
    Signal<> signalRequestReceived { life() };

    virtual bool isAvailable() const { return false; }
    virtual Promise<Login> login(bool forceFacebookReconnection);
    virtual void logout();
    // A token that ends within five minutes is none.
    bool isSessionValid() const;
    virtual void trackInstall() { }

    virtual Promise<bool> hasPermissions(std::vector<std::string> permissions);
    // Asks the manager for those that are missing.
    virtual Promise<> withPermissions(std::vector<std::string> permissions);

    // The profile: id, name, verified, currency, locale.
    Promise<Value> getInfo();
    // Nobody without `withFriends`.
    Promise<std::vector<Ref<FacebookFriend>>> getFriends(bool onlyAppUsers = false, bool checkPermissions = true);
    // By the address, or by the id when that is empty.
    Promise<Ref<Bitmap>> loadPicture(std::string id, std::string url);

    // Shows the network's dialog for a request of this kind. Gives the ids that it went to, as far as they are told.
    virtual Promise<std::vector<std::string>> request(
        std::string message, std::string data, std::vector<std::string> ids);
    // Those that friends sent, each once.
    Promise<std::vector<Ref<FacebookRequest>>> getRequests();
    void consumeRequests(const std::vector<Ref<FacebookRequest>>& requests);

    // Gives what the network tells of the post.
    virtual Promise<Value> share(Post post);
    virtual Promise<Value> openGraph(Story story);

    Promise<Value> graph(std::string uri, Value params = {}, std::string method = "get", Millis timeout = 5s);

protected:
    // Goes on with this token; what is known of another manager is forgotten.
    void openSession(const Login& session, double expiryTime);
    Promise<std::vector<std::string>> getPermissions();
    virtual bool openGraphEnabled() const { return requestPublishActionsOnShare && !_openGraphRequestFailed; }
    virtual Ref<AssetFolder> createPictureFolder() const;
    // As many as one request may go to, picked by chance.
    static std::vector<std::string> getLimitedRequestIds(std::vector<std::string> ids);

private:
    Promise<std::vector<Ref<FacebookFriend>>> queryFriends(bool onlyAppUsers);

    std::string _userId;
    std::string _accessToken;
    double _expiryTime = 0;
    Value _info;
    std::optional<std::vector<std::string>> _permissions;
    bool _openGraphRequestFailed = false;
    Ref<AssetFolder> _pictures;
};

}
