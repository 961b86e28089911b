#pragma once

#include "core/LocalData.h"
#include "framework/MiniGameController.h"
#include "runtime/gpu/Texture.h"
#include "services/facebook/FacebookAPI.h"

#include <map>

namespace framework {

class VMiniGameFacebookShareDialog;

// The game's use of the social network: asks friends for gifts, sends gifts, and shares events.
class MiniGameFacebook : public MiniGameController {
public:
    using Friends = std::vector<Ref<FacebookFriend>>;
    using Requests = std::vector<Ref<FacebookRequest>>;
    using Ids = std::vector<std::string>;

    using MiniGameController::MiniGameController;

    // Called when the configuration is loaded.
    virtual void init();

    // The address of the game's pictures for the network, with a slash at the end.
    std::string publicUrl() const;
    // What follows the address of a picture: its version, such as "?v=3", or nothing.
    std::string publicParams() const;

    // Logs the manager in to the network and links his account.
    Promise<> facebookReconnection();
    // Logs the manager in unless he is logged in already.
    Promise<> checkIsConnected();

    // Opens the network's dialog for sending a request. Returns the ids of the recipients, as far as the network
    // reports them. The type is "ask_" or "send_" followed by one of the game's types.
    Promise<Ids> sendRequest(std::string type, std::string message, Ids ids = {});
    // Like sendRequest(), but to friends that the manager selects. An empty message stands for the type's `ask`
    // text, even if the type begins with "send_".
    Promise<Ids> showSendRequest(std::string type, std::string message = {});

    virtual Promise<Requests> getPendingRequests();
    // Adds the requests in the address that the game was launched with. Only the first call finds them.
    void addURIRequests(Requests& requests);
    // Lets the manager accept the requests of his friends. If he reads and closes the dialog, he declines them. With
    // showIfNone, he is logged in first, and is told, too, when there are no requests or when they can't be loaded.
    // Until all is accepted, further calls return the result of the first.
    Promise<> showAcceptRequests(bool showIfNone = false);
    // Shows the requests and returns those that the manager selects. While the dialog is open, further calls return its
    // result and ignore their own requests.
    Promise<Requests> showRequests(Requests requests);
    // Sends what friends have asked for, and credits their gifts.
    virtual Promise<> acceptRequests(Requests requests);
    // Both only delete the requests from the network.
    void ignoreRequests(const Requests& requests) { consumeRequests(requests); }
    void consumeRequests(const Requests& requests);

    // Lets the manager select friends. Rejects with "cancelled" when he closes the dialog, or when his friends
    // can't be loaded.
    Promise<Friends> showSelectFriends();

    // Something to share. The type determines its texts and picture.
    struct Share {
        std::string type;
        Value textParams {};
        std::string uri {}; // appended to the game's address
        Ids to {};
        std::string ref {};
        std::string picture {}; // when empty, the type's own picture
    };
    // Returns true when the manager has shared the event or opened the short message.
    Promise<bool> showShare(Share options);
    // Posts to the network without the game's own dialog. The type is only recorded in the statistics.
    Promise<Value> share(std::string type, FacebookAPI::Post post);
    // Opens the short message. The type is only recorded in the statistics.
    Promise<> tweet(const std::string& type, const std::string& message, const std::string& url);

    // Posts a story. Fails if no account of the network is linked.
    Promise<Value> openGraph(FacebookAPI::Story story);
    // Posts a story with the texts and the picture of a type.
    Promise<Value> openGraphType(
        const std::string& type, std::string action, std::string object, Value textParams = {}, std::string path = {});

    const Friends& friends() const;
    // Loads the friends, if the game uses them. Returns false only when that fails.
    Promise<bool> updateFriends();
    // Returns the manager himself, in the form of a friend. Never null, even if he isn't logged in to the network.
    // Later calls return the same object, even after a log-in.
    const Ref<FacebookFriend>& me();
    // Returns null for anybody but the friends and the manager himself, whose id may also be "me".
    Ref<FacebookFriend> getFriend(const std::string& friendId) const;

protected:
    struct RequestType {
        // The messages with which the manager asks for a gift, and sends one.
        std::string ask;
        std::string send;
        // Minimum time between two accepted gifts from the same friend; 0 for no limit.
        Millis limit { 0 };
    };
    using RequestTypes = std::map<std::string, RequestType, std::less<>>;

    void construct() override;

    virtual const RequestTypes& requestTypes();
    std::string getRequestAskMessage(const std::string& type);
    std::string getRequestSendMessage(const std::string& type);

    // Loads the friends if none are known yet, and first asks the manager for the permission.
    Promise<> checkFriendsPermission();
    // False for an unknown type, and for a gift that comes too soon after the friend's last one.
    bool isAcceptableRequest(const FacebookRequest& request);
    // Remembers when the next gift from the same friend can be accepted.
    void saveConfirmRequest(const FacebookRequest& request);
    // Called after requests have been accepted.
    virtual Promise<> handleAcceptedRequests(const Requests&) { return resolvedWith(); }
    void showIncomingRequests() { showAcceptRequests().silent(); }

    Promise<Ref<Texture>> getShareTexture(const std::string& type);
    // Returns the share dialog, reset for its next use.
    Ref<VMiniGameFacebookShareDialog> getShareDialog();

private:
    Promise<Friends> selectFriends();
    Promise<> acceptPending(bool showIfNone);
    // Returns null for a type that the game doesn't know.
    const RequestType* typeOf(const FacebookRequest& request);
    // Returns what is wrong with a request, or null for a valid one.
    const char* faultOf(const FacebookRequest& request);
    // Sends one gift of that type to all friends who have asked for it.
    Promise<> answer(std::string type, Requests questions);
    // Has the server credit the gifts to the manager.
    Promise<> confirm(Requests gifts);

    Ref<LocalData> _shared;
    Ref<FacebookFriend> _self;
    std::optional<Promise<>> _accepting;
    // Present while the dialogs are open.
    std::optional<Promise<Friends>> _friendsDialog;
    std::optional<Promise<Requests>> _requestsDialog;
};

}
