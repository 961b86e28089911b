#pragma once

#include "framework/view/VMiniGameDialogViewStack.h"

namespace framework {

// The container of everything that the game shows, with its layers from the lowest to the highest, in design units.
class VMiniGameDisplayRoot : public Group {
public:
    Group& layerViews = add<Group>(); // the pages
    Group& layerControls = add<Group>();
    VMiniGameDialogViewStack& layerDialogs = add<VMiniGameDialogViewStack>();
    Group& layerCallouts = add<Group>();
    Group& layerTutorial = add<Group>();
    Group& layerModal = add<Group>(); // loading screen, network errors and notifications
};

}
