#pragma once

#include "framework/view/VMiniGameDialogViewStack.h"

namespace framework {

// Everything that the game shows, from the lowest layer to the highest, in design units.
class VMiniGameDisplayRoot : public Group {
public:
    Group& layerViews = add<Group>(); // the pages
    Group& layerControls = add<Group>();
    VMiniGameDialogViewStack& layerDialogs = add<VMiniGameDialogViewStack>();
    Group& layerCallouts = add<Group>();
    Group& layerTutorial = add<Group>();
    Group& layerModal = add<Group>(); // what hides or tells of a request
};

}
