#pragma once

#include "runtime/display/DisplayObject.h"

namespace ui {

// What lies there uppermost if it is a view of this kind, or null. The point is the root's.
template <class View> View* viewAt(runtime::DisplayObject& root, runtime::Point point)
{
    return dynamic_cast<View*>(root.hitTest(point));
}

}
