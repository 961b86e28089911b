#include "framework/Roots.h"

#include "core/Program.h"
#include "core/Promises.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameServer.h"
#include "runtime/System.h"

namespace framework {

// Lets the code that has asked for the reboot finish, which takes longer in a debugger.
constexpr Millis REBOOT_DELAY = 10ms, REBOOT_DELAY_IN_DEBUGGER = 1s;

Roots& Roots::current()
{
    struct Kept {
        Ref<Roots> roots = make<Roots>();
    };
    return *Program::current().shared<Kept>().roots;
}

void Roots::construct()
{
    Program::current().signalEnding.listen(life(), [this] { shutdown(); });
}

Promise<> Roots::shutdown()
{
    log<Roots>().info("shutdown");
    Loop::current().ticker().endAll();
    const auto ended = std::exchange(_running, nullptr);
    if (!ended)
        co_return;
    ended->dispose();
    co_await ended->display->stop();
    ended->assets->dispose();
}

Promise<> Roots::reboot()
{
    const Millis pause = System::isDebugged() ? REBOOT_DELAY_IN_DEBUGGER : REBOOT_DELAY;
    co_await delay(pause);
    // If a call has caused the reboot, all later ones would wait for that call.
    if (const auto leaving = _running; leaving && !rebootedOnDemand)
        co_await leaving->server->leave();
    // The next game starts even if the shutdown fails.
    co_await shutdown().otherwise([](const Failure& failure) { log<Roots>().error("shutdown: failed", failure); });
    co_await delay(pause);
    log<Roots>().info("MiniGame.boot");
    start();
}

}
