#pragma once

#include "edition/Forward.h"
#include "runtime/System.h"
#include "services/ads/AdMediationExtension.h"

#include <string>

namespace app {

using namespace edition;

// Chooses the services of this build, and starts the game with them.
class Entry : public Object {
public:
    // Where the game's files and its server are; on this machine they are there without any network.
    struct Host {
        std::string address;
        bool isOnThisMachine = false;
    };
    Entry(Ref<System> system, Host host);

protected:
    void construct() override;

private:
    // Again at each reboot.
    Ref<MiniGame> boot();
    Ref<ExternalAPI> createHub() const;

    const Ref<System> _system;
    const Host _host;
    const Ref<AdMediationExtension> _ads; // started once for all roots
};

}
