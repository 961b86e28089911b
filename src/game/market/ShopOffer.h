#pragma once

#include "game/Forward.h"
#include "ui/Action.h"

namespace game {

// Something for premium currency.
struct ShopOffer : Object {
    std::string type; // of what is bought, as its icon
    int quantity = 0;
    int size = 0; // of its picture
    bool isLeast = false; // of two that share one
    int price = 0; // less than 0 when there is no more
    Action clickFn;
};

}
