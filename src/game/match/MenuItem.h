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
    Millis time { 0 }; // countdown that is shown until it ends
};

}
