#pragma once

#include "services/ExternalAPI.h"
#include "services/Settings.h"
#include "web/JSBridge.h"

namespace web {

// The services of a game in a web page. A page that embeds the game also talks to it, shows its windows and receives
// its log.
class ExternalAPIWeb : public ExternalAPI {
public:
    struct Start {
        Ref<Settings> settings;
        Value config = Value::record(); // in options(), takes precedence over the page's parameters
        // Path of the folders "config/" and "assets/", with a slash at its end. Used when the page names no other
        // place.
        std::string localPath {};
        Value localVersions {}; // has the names of the files to load from "config/" as keys; if empty, only config.json
    };
    ExternalAPIWeb(Ref<System> system, Ref<PageExtension> page, Start start);

    // The page's parameters, completed by this class and the configuration.
    const Value& options() const { return _options; }
    bool embedded() const { return _embedded; }
    // Shows the social network's "like" button in the page.
    void showLike();

protected:
    void construct() override;

private:
    void embed();
    void allowOnlyMainPage(); // to call into the game
    void createConfig();
    void readOptions();

    const Ref<System> _system;
    const Ref<PageExtension> _page;
    const Ref<JSBridge> _bridge;
    const Ref<Settings> _settings;
    const Value _config;
    std::string _localPath;
    const Value _localVersions;
    const Value _parameters;
    const Value _query; // parameters of the page's address
    const bool _embedded;
    Value _options;
};

}
