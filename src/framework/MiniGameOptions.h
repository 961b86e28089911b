#pragma once

#include "core/Lang.h"
#include "core/loading/AssetFolder.h"

namespace framework {

using namespace core;

// The switches that a game sets in its constructor.
struct MiniGameOptions {
    // A game that comes back after so long starts anew.
    std::optional<Millis> rebootAfterInactivity;

    bool networkRequired = false;
    bool networkAmfEnabled = true;
    bool networkShowErrors = true;

    bool loginServiceFacebookEnabled = true;
    bool loginServiceGameCenterEnabled = true;
    bool loginServiceGameCenterAuthOnStart = true;
    // The code of the member to log in as.
    std::string loginC;

    std::vector<std::string> languages { "en" };
    std::string langFallback;
    Lang::Filters langFilters;

    bool messagesEnabled = true;
    // Stands before the name of what referred the manager to the game.
    std::string trackingSourcePrefix;

    // The maker's pages, where the configuration names none.
    std::string supportUrl;
    std::string forumUrl;

    // The head of the chain that files come from, and the folder that downloads them.
    Ref<AssetFolder> assetsCustomFolder;
    Ref<AssetFolder> assetsOnlineFolder;

    std::vector<std::string> countries = everyCountry();

    static std::vector<std::string> everyCountry();
};

}
