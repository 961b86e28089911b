/*
 * Stores a new size before dispatching signalResized; an equal size dispatches nothing.
 */
#include "runtime/display/Stage.h"

namespace runtime {

void Stage::resize(Point size)
{
    if (_size == size)
        return;
    _size = size;
    signalResized.dispatch();
}

}
