#pragma once

#include "core/Forward.h"
#include "runtime/display/DisplayObject.h"

namespace core {

// Calls back when a touch that began on the object ends over it.
void onClick(Scope& scope, DisplayObject& object, Fn<void()> callback);

// Returns whether a touch of the event holds the object down.
bool isPressed(const TouchEvent& event, const DisplayObject& object);

}
