#pragma once

#include "core/Fields.h"
#include "runtime/File.h"
#include "services/Forward.h"

namespace services {

// What a build carries for the services outside: keys, tokens and addresses. Where an entry is empty, the program does
// without the service, or something on the manager's own computer stands in for it.
class Settings : public Model {
public:
    // Empty when there is no such file.
    static Ref<Settings> read(const File& file);

    std::string applicationId; // in the store
    std::string storeUrl; // its page there; without one the game has a page of its own
    std::string serverUrl; // without one the program starts a server of its own
    std::string makerUrl; // the maker's web site: terms, policy, install source, payments

    std::string billingKey; // the store's public key
    std::string adsKey; // of the ad mediation
    std::string installTag; // this build's name where the install source is asked for
    std::string attributionToken;
    Value attributionEvents; // the token of each event that is sent
    Value leaderboards; // the store's id of each of the game's
    Value achievements;

    std::string graphUrl; // of the social network
    std::string graphPrefix; // its version
    std::string socialAppId;
    std::string socialAppName;
    bool socialFriends = false; // the game asks for the manager's friends there
    std::string tweetUrl; // of the short-message service
    std::string tweetAccount;
    std::vector<std::string> tweetHashtags;

    const Fields& fields() const override;
};

}
