#pragma once

#include "core/Await.h"
#include "framework/Forward.h"

namespace framework {

// Keeps the root of the game that runs, ends it and makes the next. It outlives all of them.
class Roots : public Object {
public:
    static Roots& current();

    // Makes a root and starts it. Set before the first.
    Fn<Ref<MiniGame>()> boot;
    void start() { _running = boot(); }
    const Ref<MiniGame>& running() const { return _running; }

    Promise<> shutdown();
    Promise<> reboot();

    // The server made the last run end before its game was ready.
    bool rebootedOnDemand = false;

protected:
    void construct() override;

private:
    Ref<MiniGame> _running;
};

}
