#pragma once

#include "core/Await.h"
#include "framework/Forward.h"

namespace framework {

// Owns the running game, ends it and starts the next one. Lives as long as the program.
class Roots : public Object {
public:
    static Roots& current();

    // Creates a game and starts it. Must be set before start().
    Fn<Ref<MiniGame>()> boot;
    void start() { _running = boot(); }
    // Returns null while no game runs, such as during a reboot.
    const Ref<MiniGame>& running() const { return _running; }

    // Ends the running game, but not the program.
    Promise<> shutdown();
    // Ends the running game and starts the next one. Games call MiniGameBoot::reboot(), which does this only once.
    Promise<> reboot();

    // True while the last reboot was demanded by the server and no game has become ready since.
    bool rebootedOnDemand = false;

protected:
    void construct() override;

private:
    Ref<MiniGame> _running;
};

}
