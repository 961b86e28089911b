#pragma once

#include "Art.h"
#include "ui/Button.h"

namespace gallery {

// A background of the textures that there are of this name, with _up, _down, _disabled and _selected behind it.
Ref<IButtonBackground> states(const std::string& name, const Rectangle& grid = {});

// One of the game's buttons: btn_white or btn_green.
ButtonSettings buttons(const std::string& name = "btn_white");
// A white one, of one width for all.
Ref<Button> button(const std::string& text, Action click = {});

}
