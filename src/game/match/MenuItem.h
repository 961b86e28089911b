#pragma once

#include "game/Forward.h"
#include "ui/Action.h"

namespace game {

// A tile of a menu.
struct MenuItem {
    std::string text;
    std::string icon; // of the atlas "misc"
    Action clickFn {}; // without it the tile can't be pressed
    int notification = 0;
    Millis time { 0 }; // runs down in the place of the title
};

}
