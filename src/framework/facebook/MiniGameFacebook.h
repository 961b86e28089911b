#pragma once

#include "core/LocalData.h"
#include "framework/MiniGameController.h"
#include "runtime/gpu/Texture.h"
#include "services/facebook/FacebookAPI.h"

#include <map>

namespace framework {

class VMiniGameFacebookShareDialog;

// What the game does with the social network: it asks friends for gifts, gives them some, and shares what happens.
class MiniGameFacebook : public MiniGameController {
public:
    using Friends = std::vector<Ref<FacebookFriend>>;
    using Requests = std::vector<Ref<FacebookRequest>>;
    using Ids = std::vector<std::string>;

    using MiniGameController::MiniGameController;

    // Once the configuration stands.
    virtual void init();

    // Where the network finds the game's pictures.
    std::string publicUrl() const;
    std::string publicParams() const;

    // The manager logs in there, and links the account.
    Promise<> facebookReconnection();
    // Only when he has to.
    Promise<> checkIsConnected();

    // Requests are "ask_" or "send_" and one of the game's types. Each gives the ids that it went to.
    Promise<Ids> sendRequest(std::string type, std::string message, Ids ids = {});
    // To friends that the manager picks. Without a message the type has one.
    Promise<Ids> showSendRequest(std::string type, std::string message = {});

    virtual Promise<Requests> getPendingRequests();
    // Those that the game was launched with.
    void addURIRequests(Requests& requests);
    // Lets the manager accept what friends have sent.
    Promise<> showAcceptRequests(bool showIfNone = false);
    Promise<Requests> showRequests(Requests requests);
    // Answers questions, and takes gifts.
    virtual Promise<> acceptRequests(Requests requests);
    void ignoreRequests(const Requests& requests) { consumeRequests(requests); }
    void consumeRequests(const Requests& requests);

    // These fail with "cancelled" when the manager closes them.
    Promise<Friends> showSelectFriends();

    // What there is to share has a type, and that its texts and pictures.
    struct Share {
        std::string type;
        Value textParams {};
        std::string uri {}; // behind the game's address
        Ids to {};
        std::string ref {};
        std::string picture {}; // the type's own when it is empty
    };
    // True when the manager has shared it.
    Promise<bool> showShare(Share options);
    Promise<Value> share(std::string type, FacebookAPI::Post post);
    Promise<> tweet(const std::string& type, const std::string& message, const std::string& url);

    Promise<Value> openGraph(FacebookAPI::Story story);
    Promise<Value> openGraphType(
        const std::string& type, std::string action, std::string object, Value textParams = {}, std::string path = {});

    const Friends& friends() const;
    // False when they could not be read.
    Promise<bool> updateFriends();
    const Ref<FacebookFriend>& me();
    // Null for a stranger.
    Ref<FacebookFriend> getFriend(const std::string& friendId) const;

protected:
    struct RequestType {
        std::string ask;
        std::string send;
        // So often a gift of one friend is accepted; 0 sets no limit.
        Millis limit { 0 };
    };
    using RequestTypes = std::map<std::string, RequestType, std::less<>>;

    void construct() override;

    virtual const RequestTypes& requestTypes();
    std::string getRequestAskMessage(const std::string& type);
    std::string getRequestSendMessage(const std::string& type);

    Promise<> checkFriendsPermission();
    bool isAcceptableRequest(const FacebookRequest& request);
    void saveConfirmRequest(const FacebookRequest& request);
    // After each acceptance.
    virtual Promise<> handleAcceptedRequests(const Requests&) { return resolvedWith(); }
    void showIncomingRequests() { showAcceptRequests().silent(); }

    Promise<Ref<Texture>> getShareTexture(const std::string& type);
    // The one for all, cleaned up.
    Ref<VMiniGameFacebookShareDialog> getShareDialog();

private:
    const RequestType* typeOf(const FacebookRequest& request);
    Promise<Friends> selectFriends();
    const char* faultOf(const FacebookRequest& request);
    Promise<> answer(std::string type, Requests questions);
    Promise<> confirm(Requests gifts);

    Ref<LocalData> _shared;
    Ref<FacebookFriend> _self;
    // While they are open.
    std::optional<Promise<Friends>> _friendsDialog;
    std::optional<Promise<Requests>> _requestsDialog;
};

}
