#pragma once

#include "game/Forward.h"
#include "ui/Action.h"

namespace game {

// A tile of a menu, drawn by VMenuItem.
struct MenuItem {
    std::string text;
    std::string icon; // texture in the atlas "misc"
    Action clickFn {}; // without a function the tile is disabled
    int notification = 0; // number on a badge; 0 for no badge
    double endTime = 0; // when the tile's countdown ends; 0 for none
};

}
