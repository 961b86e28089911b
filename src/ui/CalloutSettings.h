#pragma once

#include "runtime/Clock.h"
#include "runtime/gpu/Texture.h"
#include "ui/TextSettings.h"

#include <optional>

namespace ui {

class Callout;

// The side of the target on which a callout stands: above, below, right or left. Auto chooses above, or below if there
// is no room above.
enum class Placement : std::uint8_t { Auto, N, S, E, W };

struct CalloutSettings {
    // Creates the callout; if empty, a plain Callout is created.
    Fn<Ref<Callout>()> constr;
    Placement placement = Placement::Auto;
    Ref<Texture> backgroundTexture;
    Rectangle backgroundScale9Grid;
    // The arrow of the picture points down.
    Ref<Texture> arrowTexture;
    // The gap between bubble and arrow, and the least distance of the arrow's middle from the bubble's corners.
    double arrowOffset = 0;
    double arrowPadding = 0;
    double padding = 20;
    // The least distance between the bubble and the edges of the screen. It is kept only by shifting the bubble along
    // the target's side, before offsetX and offsetY are added.
    double margin = 10;
    double minWidth = 0;
    double minHeight = 0;
    // Only counts for calls of show() and hide() with Callout::AS_SET.
    Millis animationDuration = 300ms;
    std::optional<TextSettings> textSettings; // if absent, the theme's textSettingsDefault
    // Shift the bubble and its arrow from their computed position.
    double offsetX = 0;
    double offsetY = 0;
};

}
