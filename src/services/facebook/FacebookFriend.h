#pragma once

#include "core/Fields.h"
#include "services/Forward.h"

namespace services {

// A friend of the manager in the social network.
class FacebookFriend : public Model {
public:
    FacebookFriend() = default;
    // Reads an entry of the network's friend lists.
    explicit FacebookFriend(const Value& entry);

    std::string id; // "me" is the manager
    std::string name;
    std::string picture; // address of the picture; when empty, the picture is loaded by the id
    bool isAppUser = true; // whether the friend plays the game
    Value data; // stored with the friend, but not used
    bool selected = false; // in the dialog for choosing friends

    std::string firstName() const { return name.substr(0, name.find(' ')); }
    std::string toString() const;

    const Fields& fields() const override;
};

}
