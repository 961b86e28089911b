#pragma once

#include "core/Fields.h"
#include "runtime/File.h"
#include "services/Forward.h"

namespace services {

// Keys, tokens and addresses of the services outside, as a build needs them. Without an entry the program does without
// that service, or replaces it with something on the manager's own computer.
class Settings : public Model {
public:
    // Returns empty settings when the file doesn't exist.
    static Ref<Settings> read(const File& file);

    std::string applicationId; // the game's id in the store
    std::string storeUrl; // the game's page in the store; when empty, store.php of makerUrl or else of the server
    std::string serverUrl; // game server, unless the command line names one; without either, the program starts its own
    // The maker's web site, without a slash at the end: terms, privacy policy, support, install source and payments.
    // When it is empty, the game server is used for all but payments.
    std::string makerUrl;

    std::string testAccountPrefix; // how the login codes of the maker's test accounts begin
    std::string billingKey; // the store's public key
    std::string adsKey; // key for the ad mediation
    std::string installTag; // this build's name in requests for the install source
    std::string attributionToken; // the application's token at the attribution service
    Value attributionEvents; // event name to its token; only these events are sent
    Value leaderboards; // the game's leaderboard names to the store's ids
    Value achievements; // the game's achievement names to the store's ids

    std::string graphUrl; // address of the social network's graph
    // Once the game has loaded its configuration, fbGraphPrefix, fbAppId and fbAppName there replace these three, even
    // if they are missing.
    std::string graphPrefix; // version of the graph with a leading "/", put before each path
    std::string socialAppId;
    std::string socialAppName; // the game's short name in paths of the graph

    bool socialFriends = false; // true to ask for the manager's friends in the social network
    std::string tweetUrl; // page of the short-message service for a new message
    std::string tweetAccount; // account that the messages mention, without "@"
    std::vector<std::string> tweetHashtags; // without "#"; for messages that bring none of their own

    const Fields& fields() const override;
};

}
