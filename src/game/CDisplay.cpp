/*
 * Adapts the framework's display to the game's map and to its dialogs that ask before they close.
 */
#include "game/CDisplay.h"

#include "framework/view/VMiniGameDisplayRoot.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/building/VBuildings.h"
#include "game/shell/VMain.h"

#include <algorithm>

namespace game {

CDisplay::CDisplay(MiniGame& root)
    : MiniGameDisplay(root)
{
    sizes = { { 960, 640 }, { 1136, 640 }, { 1280, 800 }, { 1024, 768 } };
}

void CDisplay::updateScreen()
{
    const auto& ui = static_cast<CMain&>(game).cui;
    if (!ui || !ui->main)
        return MiniGameDisplay::updateScreen();
    auto& map = ui->main->map;
    // Read before the base class applies the new size, and restored after it.
    const Point center = map.getCenter();
    MiniGameDisplay::updateScreen();
    map.centerAt(center.x, center.y);
}

bool CDisplay::losesOnExit() const
{
    const auto asksBeforeLeaving = [](const auto& screen) {
        const auto* const dialog = dynamic_cast<const VMiniGameDialog*>(screen.get());
        return dialog && dialog->confirmLeaveFn;
    };
    // The page in front and the open dialogs are checked separately, and one that has a
    // confirmLeaveFn is enough.
    return MiniGameDisplay::losesOnExit() || asksBeforeLeaving(static_cast<CMain&>(game).cui->pageInFront())
        || (root() && std::ranges::any_of(root()->layerDialogs.views, asksBeforeLeaving));
}

}
