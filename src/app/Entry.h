#pragma once

#include "edition/Forward.h"
#include "runtime/System.h"
#include "services/Settings.h"
#include "services/ads/AdMediationExtension.h"

#include <string>

namespace app {

using namespace edition;

// Creates the external services of this build, and starts the game with them.
class Entry : public Object {
public:
    struct Host {
        std::string address; // without a slash at the end
        // Whether the program itself runs this server.
        bool isOwn = false;
    };
    Entry(Ref<System> system, Host host, Ref<Settings> settings = installed());

    // The settings that are installed with the program.
    static Ref<Settings> installed();

protected:
    void construct() override;

private:
    // Creates the root of the game, at the start and at each reboot.
    Ref<MiniGame> boot();
    Ref<ExternalAPI> createHub() const;
    Ref<ConfigAPI> createConfig() const;

    const Ref<System> _system;
    std::vector<std::string> _launch; // arguments with an address that the game hasn't opened yet
    const Host _host;
    const Ref<Settings> _settings;
    const Ref<AdMediationExtension> _ads; // shared by all roots
};

}
