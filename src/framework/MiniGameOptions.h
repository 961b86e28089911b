#pragma once

#include "core/Lang.h"
#include "core/loading/AssetFolder.h"

namespace framework {

using namespace core;

// Options that are set before the game starts.
struct MiniGameOptions {
    // The game reboots when it returns after this time in the background.
    std::optional<Millis> rebootAfterInactivity;

    bool networkRequired = false; // the game doesn't start without a connection
    bool networkAmfEnabled = true; // ask the server for AMF instead of JSON
    bool networkShowErrors = true; // show a sign when the server can't be reached

    bool loginServiceFacebookEnabled = true;
    bool loginServiceGameCenterEnabled = true;
    bool loginServiceGameCenterAuthOnStart = true; // sign in to the store's game services during the start
    // Login code of the member to log in as, used once; empty for the stored member.
    std::string loginC;

    std::vector<std::string> languages { "en" };
    // Used when `languages` lacks the manager's language. If empty, that is English, or else the first language.
    std::string langFallback;

    Lang::Filters langFilters; // write parameters in texts, in addition to the default filters

    // Lets the manager choose in the options who may write to him.
    bool messagesEnabled = true;
    // Prefix for the name of the site that referred the manager.
    std::string trackingSourcePrefix;

    // Used when the configuration names no pages.
    std::string supportUrl;
    std::string forumUrl;

    // The first folder in the chain that assets are loaded from. The last one gets the configured address as its path,
    // if there is one. If null, all assets are loaded from that address. Set by MiniGameAir::init().
    Ref<AssetFolder> assetsCustomFolder;
    // The folder that downloads a picture again if its stored copy is damaged, or null. Set by MiniGameAir::init().
    Ref<AssetFolder> assetsOnlineFolder;

    // Codes of the countries that a guild can choose from.
    std::vector<std::string> countries = everyCountry();

    static std::vector<std::string> everyCountry();
};

}
