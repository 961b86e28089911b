#pragma once

#include "edition/Forward.h"
#include "runtime/System.h"
#include "services/Settings.h"
#include "services/ads/AdMediationExtension.h"

#include <string>

namespace app {

using namespace edition;

// Chooses the services of this build, and starts the game with them.
class Entry : public Object {
public:
    struct Host {
        std::string address;
        // Started by the program itself, to serve the files that came with it.
        bool isOwn = false;
    };
    Entry(Ref<System> system, Host host, Ref<Settings> settings = installed());

    // Those that came with the program.
    static Ref<Settings> installed();

protected:
    void construct() override;

private:
    // Again at each reboot.
    Ref<MiniGame> boot();
    Ref<ExternalAPI> createHub() const;
    Ref<ConfigAPI> createConfig() const;

    const Ref<System> _system;
    std::vector<std::string> _launch; // with an address that no game has shown yet
    const Host _host;
    const Ref<Settings> _settings;
    const Ref<AdMediationExtension> _ads; // started once for all roots
};

}
