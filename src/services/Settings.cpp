/*
 * Reads the settings from a JSON file, guided by a table that ties each key to a member.
 */
#include "services/Settings.h"

#include "runtime/Json.h"

namespace services {

Ref<Settings> Settings::read(const File& file)
{
    // Without a file the object keeps the defaults of its members, so the caller gets an object
    // and not null.
    auto settings = make<Settings>();
    if (file.exists())
        settings->fromJSON(readJson(file.readText()), {});
    return settings;
}

const Fields& Settings::fields() const
{
    // Built once, at the first call, and shared by all settings objects; this works because the
    // entries point to members of the class, not to values of one object. A new member needs an
    // entry here to be listed among the fields.
    static const Fields fields {
        { "applicationId", &Settings::applicationId },
        { "storeUrl", &Settings::storeUrl },
        { "serverUrl", &Settings::serverUrl },
        { "makerUrl", &Settings::makerUrl },
        { "testAccountPrefix", &Settings::testAccountPrefix },
        { "billingKey", &Settings::billingKey },
        { "adsKey", &Settings::adsKey },
        { "installTag", &Settings::installTag },
        { "attributionToken", &Settings::attributionToken },
        { "attributionEvents", &Settings::attributionEvents },
        { "leaderboards", &Settings::leaderboards },
        { "achievements", &Settings::achievements },
        { "graphUrl", &Settings::graphUrl },
        { "graphPrefix", &Settings::graphPrefix },
        { "socialAppId", &Settings::socialAppId },
        { "socialAppName", &Settings::socialAppName },
        { "socialFriends", &Settings::socialFriends },
        { "tweetUrl", &Settings::tweetUrl },
        { "tweetAccount", &Settings::tweetAccount },
        { "tweetHashtags", &Settings::tweetHashtags },
    };
    return fields;
}

}
