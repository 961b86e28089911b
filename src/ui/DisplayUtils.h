#pragma once

#include "runtime/gpu/Bitmap.h"
#include "ui/Container.h"

namespace ui::DisplayUtils {

bool hasVisibleArea(const DisplayObject& object);
// Also all that it is in, up to the stage.
bool hasVisibility(const DisplayObject& object);

// Null when it is in none of this class.
template <class T> T* getFirstParentLike(const DisplayObject* object)
{
    for (Group* at = object ? object->parent() : nullptr; at; at = at->parent()) {
        if (auto* found = dynamic_cast<T*>(at))
            return found;
    }
    return nullptr;
}
template <class T> T* getLastParentLike(const DisplayObject* object)
{
    T* last = nullptr;
    while (T* found = getFirstParentLike<T>(object))
        object = last = found;
    return last;
}

inline bool isChildOf(const DisplayObject& object, const DisplayObject& parent, bool includeSelf = true)
{
    return object.isIn(parent) && (includeSelf || &object != &parent);
}
template <class T> bool isChildOf(const DisplayObject& object, bool includeSelf = true)
{
    return (includeSelf && dynamic_cast<const T*>(&object)) || getFirstParentLike<T>(&object);
}

// Where a point of the object, its origin unless given, lies in the other one.
Point getRelativePosition(const DisplayObject& object, const DisplayObject& relativeTo, Point point = {});
// Its middle, in its own coordinates.
Point getLocalCenterPosition(const DisplayObject& object);

// The object as its window shows it; null without a window.
Ref<Bitmap> drawToBitmapData(DisplayObject& object, Color color = 0, double alpha = 0);

}
