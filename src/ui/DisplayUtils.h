#pragma once

#include "runtime/gpu/Bitmap.h"
#include "ui/Container.h"

namespace ui::DisplayUtils {

// Returns whether the object itself is neither hidden, fully transparent nor scaled to 0. Ignores its parents.
bool hasVisibleArea(const DisplayObject& object);
// Returns whether the object is on the stage, and hasVisibleArea() is true of it and all its parents.
bool hasVisibility(const DisplayObject& object);

// Returns `out` with all parents of the object appended, the closest first.
std::vector<Group*> getParents(const DisplayObject& object, std::vector<Group*> out = {});
// Returns the closest parent of class T, or null if there is none.
template <class T> T* getFirstParentLike(const DisplayObject* object)
{
    for (Group* at = object ? object->parent() : nullptr; at; at = at->parent()) {
        if (auto* found = dynamic_cast<T*>(at))
            return found;
    }
    return nullptr;
}
// Returns the farthest parent of class T, or null if there is none.
template <class T> T* getLastParentLike(const DisplayObject* object)
{
    T* last = nullptr;
    while (T* found = getFirstParentLike<T>(object))
        object = last = found;
    return last;
}

// Returns whether the object is in the parent, at any depth. With includeSelf, an object is its own child.
inline bool isChildOf(const DisplayObject& object, const DisplayObject& parent, bool includeSelf = true)
{
    return object.isIn(parent) && (includeSelf || &object != &parent);
}
// Returns whether any parent of the object, or with includeSelf the object itself, is of class T.
template <class T> bool isChildOf(const DisplayObject& object, bool includeSelf = true)
{
    return (includeSelf && dynamic_cast<const T*>(&object)) || getFirstParentLike<T>(&object);
}

// Converts a point, by default the origin, from the coordinates of one object to those of another.
Point getRelativePosition(const DisplayObject& object, const DisplayObject& relativeTo, Point point = {});
// Returns the center of an object that begins at its own origin, in the object's coordinates.
Point getLocalCenterPosition(const DisplayObject& object);

// Draws the object into a new picture, as its window shows it, on a ground of this colour. Returns null if the object
// isn't in a window.
Ref<Bitmap> drawToBitmapData(DisplayObject& object, Color color = 0, double alpha = 0);

}
