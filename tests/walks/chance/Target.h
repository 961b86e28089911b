#pragma once

#include "Dice.h"
#include "Walk.h"

#include <string>
#include <vector>

// Something that a finger could touch now.
struct Target {
    enum Kind { Plain, Wide, Wanted, Shown }; // nothing special; behind the rest; a button or a row; by the tutorial
    Kind kind;
    std::string sign; // what it is and says: "VShop/Button@accept|Buy"
    runtime::Point place;

    // Of all that are alike, such as the rows of a list.
    std::string likes() const;
    static std::vector<Target> find(Walk& walk, Dice& dice);
};

// What a finger would touch there; null for nothing.
runtime::DisplayObject* touched(runtime::Window& window, runtime::Point place);
