#pragma once

#include "Dice.h"
#include "Walk.h"

#include <string>
#include <vector>

// Something that a finger could touch now.
struct Target {
    enum Kind {
        Plain,
        Wide,
        Wanted,
        Shown
    }; // nothing special; covers much of the window; a button or a row; shown by the tutorial
    Kind kind;
    std::string sign; // what it is and says: "VShop/Button@accept|Buy"
    runtime::Point place;

    // Returns what is the same for all things of a kind, such as the rows of a list.
    std::string likes() const;
    static std::vector<Target> find(Walk& walk, Dice& dice);
};

// Returns what a finger would touch at that place, or null.
runtime::DisplayObject* touched(runtime::Window& window, runtime::Point place);
