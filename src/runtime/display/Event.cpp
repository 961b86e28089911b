/*
 * Keeps the target given at construction and returns it by reference.
 */
#include "runtime/display/Event.h"

#include "runtime/display/DisplayObject.h"

namespace runtime {

Event::Event(DisplayObject& target)
    : _target(&target)
{
}

DisplayObject& Event::target() const { return *_target; }

}
