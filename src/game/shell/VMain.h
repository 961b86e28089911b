#pragma once

#include "game/Forward.h"
#include "ui/Image.h"
#include "ui/ViewStack.h"

namespace game {

// The main view of the game: the map, or a page in its place, and the header above both.
class VMain : public Container {
public:
    VBuildings& map;
    Image& background; // background of the pages
    ViewStack& views; // the pages
    VHeader& header;

    VMain();

    // Shows the pages in the place of the map, or the map again.
    void showViews(bool show = true);
    void resize(double width, double height) override;
};

}
