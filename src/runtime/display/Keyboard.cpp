/*
 * Sorts listeners into one signal per priority; the map's descending order makes dispatch() reach
 * higher priorities first.
 */
#include "runtime/display/Keyboard.h"

namespace runtime {

Handle KeySignal::listen(Scope& scope, Fn<void(KeyEvent&)> listener, int priority)
{
    return _signals[priority].listen(scope, std::move(listener));
}

void KeySignal::dispatch(KeyEvent& event)
{
    for (auto& [priority, signal] : _signals)
        signal.dispatch(event);
}

}
