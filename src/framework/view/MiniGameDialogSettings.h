#pragma once

#include "core/Spacing.h"
#include "framework/Forward.h"
#include "ui/ScaleGridTexture.h"
#include "ui/TextSettings.h"

#include <optional>

namespace framework {

// The look of a dialog. Paddings are around the inner area; margins are how far the background extends beyond the
// edges. Each dialog has its own copy, by default of the theme's `dialogSettings`, and may change it.
struct MiniGameDialogSettings : Spacing {
    // The theme has used these four before it calls the dialog's init(), so changing them in the copy does nothing.
    ScaleGridTexture texture;
    std::optional<TextSettings> titleSettings; // without them the dialog has no title
    bool noCloseButton = false;
    std::shared_ptr<const ButtonSettings> closeSettings; // null for the theme's usual close button

    // These count only in the theme's `dialogSettings`. All dialogs share one overlay, which dims
    // the screen behind them.
    TextSettings textSettings; // for messages
    Color overlayColor = 0;
    double overlayOpacity = 1;

    // Gap between buttons, and the alignment of their row. Read once, by VMiniGameDialog::init().
    int layoutGap = 0;
    std::string layoutButtonsAlign = "center";
    // Distance to the edges of the screen for a fullscreen dialog.
    int fullscreenMargin = 0;

    int titleY = 0;
    int titleSpacing = 0; // least distance from the title to the content below
    int titlePaddingL = 0;
    int titlePaddingR = 0;

    // True when a tap beside the dialog closes it.
    bool isCloseableOutside = false;
    // Whether the dialog is disposed when it closes. MiniGameUI::showDialog() sets this.
    bool disposeOnHide = false;

    // Shifts the close button, whose middle is otherwise on the top right corner.
    int closeOffsetX = 0;
    int closeOffsetY = 0;
    // Shifts the balance, which otherwise stands above the top left corner.
    int currencyOffsetX = 0;
    int currencyOffsetY = 0;
};

}
