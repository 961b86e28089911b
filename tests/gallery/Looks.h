#pragma once

#include "Art.h"
#include "ui/Button.h"

namespace gallery {

// Returns the background of a button, made of the pictures NAME_up, NAME_down, NAME_disabled and NAME_selected, of
// which all but the first may be missing. The grid is the part that stretches.
Ref<IButtonBackground> states(const std::string& name, const Rectangle& grid = {});

// Returns the settings of one of the game's buttons: btn_white or btn_green.
ButtonSettings buttons(const std::string& name = "btn_white");
// Returns a white button of the width that most buttons of the gallery have.
Ref<Button> button(const std::string& text, Action click = {});

}
