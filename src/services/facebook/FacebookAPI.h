#pragma once

#include "services/ExternalBaseAPI.h"
#include "services/facebook/FacebookFriend.h"

namespace services {

// The social network: the player's account, friends, requests and posts. By itself it knows nobody.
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
        std::string to {};
        std::string ref {};
    };
    struct Request {
        std::string id;
        std::string data; // its type
        std::string fromId;
        std::string fromName;
    };

    explicit FacebookAPI(std::string id = {}, std::string name = {}, std::string prefix = {})
        : appId(std::move(id))
        , appName(std::move(name))
        , graphPrefix(std::move(prefix))
    {
    }

    std::string appId;
    std::string appName;
    std::string graphPrefix; // the version in the network's addresses
    bool withFriends = false;

    Signal<std::string> signalUrlChanged;
    Signal<> signalRequestReceived;

    virtual bool isAvailable() const { return false; }
    virtual bool isSessionValid() const { return false; }
    virtual Promise<Login> login(bool forceFacebookReconnection);
    virtual void logout() { }
    virtual void trackInstall() { }

    // Each a list of names separated by commas.
    virtual Promise<bool> hasPermissions(const std::string& permissions);
    virtual Promise<> withPermissions(const std::string& permissions);

    // The profile.
    virtual Promise<Value> getInfo();
    virtual Promise<std::vector<Ref<FacebookFriend>>> getFriends(bool onlyAppUsers = false);
    virtual Promise<Ref<Bitmap>> loadPicture(const std::string& id, const std::string& url, unsigned size);

    // Gives the ids that it went to.
    virtual Promise<std::vector<std::string>> request(
        const std::string& message, const std::string& type, const std::vector<std::string>& ids);
    virtual Promise<std::vector<Request>> getRequests();
    virtual void consumeRequests(const std::vector<Request>&) { }

    virtual Promise<> share(const Post& post);
    virtual Promise<> openGraph(const Post& post, const std::string& action, const std::string& object);

protected:
    void onDispose() override;
};

}
