#pragma once

#include "Dice.h"
#include "Walk.h"

#include <string>
#include <vector>

// Something that a finger could touch now.
struct Target {
    enum Kind {
        Plain, // nothing special
        Wide, // covers much of the window
        Wanted, // a button or a row
        Shown // the tutorial shows that it must be touched
    };
    Kind kind;
    std::string sign; // what it is and says: "VShop/Button@accept|Buy"
    runtime::Point place; // on the stage, where a touch hits the thing

    // Returns the sign with # in place of each digit, which is often the same for all rows of a list.
    std::string signWithoutDigits() const;
    // Returns everything that can be touched now.
    static std::vector<Target> find(Walk& walk, Dice& dice);
};

// Returns what a touch at that place of the stage hits, or null.
runtime::DisplayObject* touched(runtime::Window& window, runtime::Point place);
