#pragma once

#include "core/loading/AssetFolder.h"
#include "services/ExternalBaseAPI.h"
#include "services/facebook/FacebookFriend.h"
#include "services/facebook/FacebookRequest.h"

namespace services {

// The social network: the manager's account, friends, requests and posts. Data comes from the network's graph over
// HTTP, with the token of a login. Logging in and the network's dialogs need a derived class for the platform.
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
        std::vector<std::string> to {}; // ids of friends
        std::string ref {}; // label for the network's statistics
    };
    // A story reads "The manager did (action) (object)."
    struct Story {
        std::string title;
        std::string image;
        std::string description;
        std::string action;
        std::string object;
        std::string path {}; // put before `object`, such as "books."; empty for an object of the application's own
    };

    // The version is put before the paths that are passed to graph(), and so begins with a slash: "/v2.11".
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
    bool withFriends = false; // true to ask for the manager's friends
    bool requestPublishActionsOnShare = false; // true to post stories; else openGraph() fails

    Signal<std::string> signalUrlChanged { life() }; // passes the new path of the web page that holds the game
    Signal<> signalRequestReceived { life() }; // a friend's request has arrived, or has opened the game

    virtual bool isAvailable() const { return false; }
    // Returns the device's id for the network's advertisements, or an empty text without one.
    virtual Promise<std::string> getFacebookAdId();
    // With `forceFacebookReconnection`, the manager logs in again even if he is still logged in.
    virtual Promise<Login> login(bool forceFacebookReconnection);
    virtual void logout();
    // A token that expires within five minutes counts as invalid.
    bool isSessionValid() const;
    virtual void trackInstall() { }

    virtual Promise<bool> hasPermissions(std::vector<std::string> permissions);
    // Asks the manager for the permissions that are missing.
    virtual Promise<> withPermissions(std::vector<std::string> permissions);

    // Returns the profile: id, name, verified, currency, locale.
    Promise<Value> getInfo();
    // Returns nobody unless `withFriends` is set. Without `onlyAppUsers`, includes friends who could be invited.
    // `checkPermissions` asks the manager for a missing permission first.
    Promise<std::vector<Ref<FacebookFriend>>> getFriends(bool onlyAppUsers = false, bool checkPermissions = true);
    // Loads a picture from the address, or for the id when the address is empty.
    Promise<Ref<Bitmap>> loadPicture(std::string id, std::string url);

    // Shows the network's dialog for sending a request. Returns the ids of the recipients, as far as the network
    // reports them.
    virtual Promise<std::vector<std::string>> request(
        std::string message, std::string data, std::vector<std::string> ids);
    // Returns the requests that friends have sent. Deletes duplicates from the network.
    Promise<std::vector<Ref<FacebookRequest>>> getRequests();
    // Deletes the requests from the network.
    void consumeRequests(const std::vector<Ref<FacebookRequest>>& requests);

    // Returns the network's answer to the post.
    virtual Promise<Value> share(Post post);
    // Posts a story. After one was refused, all further ones fail at once.
    virtual Promise<Value> openGraph(Story story);

    // Calls a path of the network's graph, such as "/me", for the manager. Fails if the session isn't valid.
    Promise<Value> graph(std::string uri, Value params = {}, std::string method = "get", Millis timeout = 5s);

protected:
    // Uses this token until the expiry time, in milliseconds since 1970. Drops the stored permissions, since the user
    // may have granted more, and the stored profile if the user has changed.
    void openSession(const Login& session, double expiryTime);
    Promise<std::vector<std::string>> getPermissions(); // the granted ones; none if they can't be loaded
    virtual bool openGraphEnabled() const { return requestPublishActionsOnShare && !_openGraphRequestFailed; }
    virtual Ref<AssetFolder> createPictureFolder() const;
    // Returns a random selection when there are more ids than one request may have.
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
