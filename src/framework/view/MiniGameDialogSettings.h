#pragma once

#include "core/Spacing.h"
#include "framework/Forward.h"
#include "ui/ScaleGridTexture.h"
#include "ui/TextSettings.h"

namespace framework {

// The look of a dialog: the paddings lie around its inner area, and the background reaches over the edges by the
// margins. Each dialog has a copy of its own.
struct MiniGameDialogSettings : Spacing {
    ScaleGridTexture texture;

    // Of the row of buttons.
    int layoutGap = 0;
    std::string layoutButtonsAlign = "center";
    // To the edges of the screen, when it is as large as that.
    int fullscreenMargin = 0;

    int titleY = 0;
    int titleSpacing = 0;
    int titlePaddingL = 0;
    int titlePaddingR = 0;
    // Without them there is no title.
    std::optional<TextSettings> titleSettings;
    TextSettings textSettings;

    Color overlayColor = 0;
    double overlayOpacity = 1;
    // By a tap beside it.
    bool isCloseableOutside = false;
    // Set anew by each showing.
    bool disposeOnHide = false;

    bool noCloseButton = false;
    // The theme's own without them.
    std::shared_ptr<const ButtonSettings> closeSettings;
    int closeOffsetX = 0;
    int closeOffsetY = 0;
    int currencyOffsetX = 0;
    int currencyOffsetY = 0;
};

}
