#include "framework/BackHandlerStack.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "runtime/display/Stage.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

#include <algorithm>

namespace framework {

// The upper stage hears of a key first, and so before the device, which leaves the game.
void BackHandlerStack::construct()
{
    game.external().device->system().stage().signalKeyDown.listen(life(), [this](KeyEvent& event) { onKey(event); });
}

void BackHandlerStack::onKey(KeyEvent& event)
{
    if (event.stopped() || _stack.empty() || (event.code != Key::BACK && event.code != Key::ESCAPE))
        return;
    // On the bare map he may still leave the game.
    if (!enabled && game.display->root()->layerDialogs.views.empty())
        return;
    event.stopAtOnce();
    if (const auto newest = _stack.back(); enabled)
        newest();
}

void BackHandlerStack::remove(const Handler& handler)
{
    const auto last = std::find(_stack.rbegin(), _stack.rend(), handler);
    if (last != _stack.rend())
        _stack.erase(std::next(last).base());
}

}
