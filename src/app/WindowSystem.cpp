#include "app/WindowSystem.h"

#include "core/Promises.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameServer.h"
#include "framework/Roots.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "framework/view/VMiniGameLoading.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "runtime/display/Window.h"

#include <algorithm>

namespace app {

// For calls that the game makes because it is left, and doesn't wait for.
constexpr Millis LAST_CALLS { 300 };
// Longer than a call and its repetition take when the server doesn't answer.
constexpr Millis PATIENCE = 15s;

WindowSystem::WindowSystem(Window& window)
    : System(&window)
    , _window(window)
{
    window.signalClosed.listen(life(), [this] { close(); });
}

// Returns true while a question waits for the manager's answer, also behind another dialog. He can't answer behind a
// loading screen.
static bool isAsking()
{
    const auto& game = framework::Roots::current().running();
    const auto* const root = game && game->display ? game->display->root() : nullptr;
    const auto asks = [](const auto& dialog) { return static_cast<const VMiniGameDialog&>(*dialog).isModal; };
    const auto isLoading
        = [](const auto& cover) { return cover->visible() && dynamic_cast<VMiniGameLoading*>(cover.get()); };
    return root && std::ranges::any_of(root->layerDialogs.views, asks)
        && std::ranges::none_of(root->layerModal.children(), isLoading);
}

void WindowSystem::close()
{
    const auto game = Ref<CMain>::of(framework::Roots::current().running());
    auto* const root = game && game->display ? game->display->root() : nullptr;
    if (!root)
        return exit();
    if (std::exchange(_isClosing, true)) {
        if (!isAsking() && !_hanging.live())
            _hanging = Loop::current().after(life(), PATIENCE, [this] {
                if (!isAsking())
                    exit();
            });
        return;
    }
    root->layerDialogs.leaveAll()
        .then([game] { return game->cui->leavePage([] { return resolvedWith(); }).value(); })
        .then(
            life(), [this] { exit(); },
            [this] {
                _isClosing = false;
                _hanging.end();
            });
}

void WindowSystem::exit()
{
    signalExit.dispatch();
    const auto game = framework::Roots::current().running();
    const auto left = game ? game->server->finish() : resolvedWith();
    _window.hide();
    left.wait(LAST_CALLS).then([] { Loop::current().quit(); });
}

}
