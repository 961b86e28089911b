#pragma once

#include "core/Lang.h"
#include "core/loading/AssetFolder.h"

namespace framework {

using namespace core;

// The options that a game sets in its constructor.
struct MiniGameOptions {
    // The game reboots when it returns after this time in the background.
    std::optional<Millis> rebootAfterInactivity;

    bool networkRequired = false;
    bool networkAmfEnabled = true;
    bool networkShowErrors = true;

    bool loginServiceFacebookEnabled = true;
    bool loginServiceGameCenterEnabled = true;
    bool loginServiceGameCenterAuthOnStart = true;
    // Login code of the member to log in as.
    std::string loginC;

    std::vector<std::string> languages { "en" };
    std::string langFallback;
    Lang::Filters langFilters;

    bool messagesEnabled = true;
    // Prefix for the name of the site that referred the manager.
    std::string trackingSourcePrefix;

    // Used when the configuration names no pages.
    std::string supportUrl;
    std::string forumUrl;

    // The first folder in the chain that assets are loaded from, and the folder that downloads them.
    Ref<AssetFolder> assetsCustomFolder;
    Ref<AssetFolder> assetsOnlineFolder;

    std::vector<std::string> countries = everyCountry();

    static std::vector<std::string> everyCountry();
};

}
