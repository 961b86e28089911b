#include "app/WindowSystem.h"

#include "core/Promises.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameServer.h"
#include "framework/Roots.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "runtime/display/Window.h"

namespace app {

constexpr Millis LAST_CALLS { 300 };

WindowSystem::WindowSystem(Window& window)
    : System(&window)
{
    window.signalClosed.listen(life(), [this] { close(); });
}

void WindowSystem::close()
{
    const auto game = Ref<CMain>::of(framework::Roots::current().running());
    auto* const root = game && game->display ? game->display->root() : nullptr;
    if (!root || std::exchange(_isClosing, true))
        return exit();
    root->layerDialogs.leaveAll()
        .then([game] { return game->cui->leavePage([] { return resolvedWith(); }).value(); })
        .then([this] { exit(); }, [this] { _isClosing = false; });
}

void WindowSystem::exit()
{
    signalExit.dispatch();
    const auto game = framework::Roots::current().running();
    const auto left = game ? game->server->leave() : resolvedWith();
    signalDeactivated.dispatch();
    left.wait(LAST_CALLS).then([] { Loop::current().quit(); });
}

}
