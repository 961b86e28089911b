#pragma once

#include "Art.h"
#include "ui/Button.h"

namespace gallery {

// Returns a background made of those textures that exist: `name`, and `name` with _up, _down, _disabled and _selected.
Ref<IButtonBackground> states(const std::string& name, const Rectangle& grid = {});

// Returns the settings of one of the game's buttons: btn_white or btn_green.
ButtonSettings buttons(const std::string& name = "btn_white");
// Returns a white button. All have the same width.
Ref<Button> button(const std::string& text, Action click = {});

}
