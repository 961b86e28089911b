#pragma once

#include "core/Spacing.h"
#include "framework/Forward.h"
#include "ui/ScaleGridTexture.h"
#include "ui/TextSettings.h"

#include <optional>

namespace framework {

// The look of a dialog. Paddings are around the inner area; margins are how far the background extends beyond the
// edges. Each dialog has its own copy.
struct MiniGameDialogSettings : Spacing {
    ScaleGridTexture texture;

    // Gap between buttons, and the alignment of their row.
    int layoutGap = 0;
    std::string layoutButtonsAlign = "center";
    // Distance to the edges of the screen for a fullscreen dialog.
    int fullscreenMargin = 0;

    int titleY = 0;
    int titleSpacing = 0; // least distance from the title to the content below
    int titlePaddingL = 0;
    int titlePaddingR = 0;
    // Without these settings the dialog has no title.
    std::optional<TextSettings> titleSettings;
    TextSettings textSettings;

    Color overlayColor = 0;
    double overlayOpacity = 1;
    // True when a tap beside the dialog closes it.
    bool isCloseableOutside = false;
    // Whether the dialog is disposed when it closes. MiniGameUI::showDialog() sets this.
    bool disposeOnHide = false;

    bool noCloseButton = false;
    // When null, the theme's usual close button is used.
    std::shared_ptr<const ButtonSettings> closeSettings;
    int closeOffsetX = 0;
    int closeOffsetY = 0;
    int currencyOffsetX = 0;
    int currencyOffsetY = 0;
};

}
