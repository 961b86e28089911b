#include "framework/MiniGameTheme.h"

#include "runtime/display/Quad.h"

namespace framework {

Ref<DisplayObject> MiniGameTheme::createDialogOverlay()
{
    const auto overlay = make<Quad>(100, 100, dialogSettings.overlayColor);
    overlay->setAlpha(dialogSettings.overlayOpacity);
    return overlay;
}

void MiniGameTheme::assembleDialog(VMiniGameDialog& dialog, const MiniGameDialogSettings& settings)
{
    dialog.game = &game;
    dialog.settings = settings;
    dialog.settings.disposeOnHide = false;
    if (settings.texture)
        dialog.addBackground(settings.texture);
    if (settings.titleSettings)
        dialog.addTitle(createText(*settings.titleSettings));
    if (!settings.noCloseButton)
        dialog.addClose(settings.closeSettings ? make<Button>(*settings.closeSettings) : createDialogButtonClose());
    dialog.init();
}

}
