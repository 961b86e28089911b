#include "framework/Roots.h"

#include "core/Program.h"
#include "core/Promises.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameServer.h"

namespace framework {

// Lets the code that has asked for the reboot finish.
constexpr Millis REBOOT_DELAY = 10ms;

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
    co_await delay(REBOOT_DELAY);
    if (const auto leaving = _running)
        co_await leaving->server->leave();
    // The next game starts even if the shutdown fails.
    co_await shutdown().otherwise([](const Failure& failure) { log<Roots>().error("shutdown: failed", failure); });
    co_await delay(REBOOT_DELAY);
    log<Roots>().info("MiniGame.boot");
    start();
}

}
