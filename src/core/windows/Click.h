#pragma once

#include "core/Forward.h"
#include "runtime/display/DisplayObject.h"

namespace core {

// Calls when the object was pressed and let go over itself.
void onClick(Scope& scope, DisplayObject& object, Fn<void()> callback);

// Whether the last touch of the event holds the object down.
bool isPressed(const TouchEvent& event, const DisplayObject& object);

}
