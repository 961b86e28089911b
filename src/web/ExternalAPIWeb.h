#pragma once

#include "services/ExternalAPI.h"
#include "services/Settings.h"
#include "web/JSBridge.h"

namespace web {

// The services of a game that runs in a web page. The page may only deliver it, or embed it: then it talks to it, shows
// its windows and gets its log.
class ExternalAPIWeb : public ExternalAPI {
public:
    struct Start {
        Ref<Settings> settings;
        Value config = Value::record(); // wins over what the page says
        std::string localPath {}; // with the folders "config/" and "assets/", for a page that names no other place
        Value localVersions {};
    };
    ExternalAPIWeb(Ref<System> system, Ref<PageExtension> page, Start start);

    // What the page has started the program with, and what was made of it.
    const Value& options() const { return _options; }
    bool embedded() const { return _embedded; }
    // The network's own button to like the game, in the page.
    void showLike();

protected:
    void construct() override;

private:
    void embed();
    void allowMainPage();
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
    const Value _query; // of the page's address
    const bool _embedded;
    Value _options;
};

}
