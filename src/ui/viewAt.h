#pragma once

#include "runtime/display/DisplayObject.h"

namespace ui {

// Returns the topmost object at a point of the root if it is of class View, or else null.
template <class View> View* viewAt(runtime::DisplayObject& root, runtime::Point point)
{
    return dynamic_cast<View*>(root.hitTest(point));
}

}
