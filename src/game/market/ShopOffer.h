#pragma once

#include "game/Forward.h"
#include "ui/Action.h"

namespace game {

// An offer of the shop for premium currency.
struct ShopOffer : Object {
    std::string type; // what is bought, which also names the icon
    int quantity = 0;
    int size = 0; // number of its picture, from 1
    bool isLeast = false; // drawn smaller than the next offer, which has the same picture
    int price = 0; // in premium currency; 0 if it is free, below 0 if the club can't have more
    Action clickFn;
};

}
