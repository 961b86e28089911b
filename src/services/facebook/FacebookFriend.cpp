/*
 * Translates a friend from the network's list entries, with keys such as "uid" and "is_app_user",
 * into the model, whose own keys are those in fields().
 */
#include "services/facebook/FacebookFriend.h"

namespace services {

// A missing "uid" gives an empty id.
FacebookFriend::FacebookFriend(const Value& entry)
    : id(entry["uid"].isNothing() ? "" : entry["uid"].toText())
    , name(entry["name"].text())
    , picture(entry["picture"].text())
    , isAppUser(bool(entry["is_app_user"]))
{
}

std::string FacebookFriend::toString() const
{
    return "[FacebookFriend id=" + id + ", name=" + name + ", isAppUser=" + (isAppUser ? "true" : "false") + "]";
}

const Fields& FacebookFriend::fields() const
{
    // `selected` isn't listed, so it is not part of the stored friend.
    static const Fields fields {
        { "id", &FacebookFriend::id, WRITTEN },
        { "name", &FacebookFriend::name, WRITTEN },
        { "picture", &FacebookFriend::picture, WRITTEN },
        { "isAppUser", &FacebookFriend::isAppUser, WRITTEN },
        { "data", &FacebookFriend::data, WRITTEN },
    };
    return fields;
}

}
