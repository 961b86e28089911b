/*
 * Puts a named look in front of the running game. A name is tried as a dialog, then as a screen,
 * then as a page of samples, so an earlier group hides a later one that uses the same name.
 * Dialogs and screens open themselves, while a page replaces what the control layer holds.
 */
#include "Looks.h"

#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameUI.h"
#include "game/CMain.h"
#include "runtime/display/Quad.h"
#include "ui/Image.h"

// Gallery pages write their captions in the game's fonts.
runtime::Ref<ui::Text> gallery::label(const std::string& text, const std::string& font)
{
    auto settings = game::G::theme().textSettingsWhite;
    settings.font = font;
    settings.height = 0;
    settings.setAutoSizeH(true);
    const auto label = game::G::theme().createText(settings);
    label->setText(text);
    return label;
}

namespace looks {

constexpr double MARGIN = 20;

void show(const std::string& name)
{
    G::game().ui->hideAllDialogs();
    for (const auto* dialogs : { &DIALOGS, &SOCIAL })
        if (const auto dialog = dialogs->find(name); dialog != dialogs->end())
            return dialog->second();
    if (showScreen(name))
        return;
    auto& display = *G::game().display;
    auto& layer = display.root()->layerControls;
    layer.removeChildren(0, -1, true);
    auto& behind = layer.add<Image>(G::theme().texture("dialog_background", "background"));
    behind.scaleOutBounds(display.width(), display.height());
    const auto shown = Page::all().at(name)();
    shown->setX(MARGIN);
    shown->setY(MARGIN);
    layer.addChild(shown);
    // The margin counts on both sides: a display 800 wide leaves 760 for the page.
    shown->resize(display.width() - 2 * MARGIN, display.height() - 2 * MARGIN);
}

}
