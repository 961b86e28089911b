#pragma once

#include "runtime/Clock.h"
#include "runtime/gpu/Texture.h"
#include "ui/TextSettings.h"

#include <optional>

namespace ui {

class Callout;

// Where a callout stands: above, below, right of or left of what it points at. Auto is above, or below without room.
enum class Placement : std::uint8_t { Auto, N, S, E, W };

struct CalloutSettings {
    // Makes it; empty for a plain one.
    Fn<Ref<Callout>()> constr;
    Placement placement = Placement::Auto;
    Ref<Texture> backgroundTexture;
    Rectangle backgroundScale9Grid;
    // Drawn pointing down.
    Ref<Texture> arrowTexture;
    // Between the edge of the bubble and the arrow, and between the arrow and the ends of that edge.
    double arrowOffset = 0;
    double arrowPadding = 0;
    double padding = 20;
    // To the edges of the screen.
    double margin = 10;
    double minWidth = 0;
    double minHeight = 0;
    Millis animationDuration = 300ms;
    std::optional<TextSettings> textSettings;
    // Shifts the bubble at the end.
    double offsetX = 0;
    double offsetY = 0;
};

}
