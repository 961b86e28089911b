#pragma once

#include "runtime/display/Event.h"

#include <functional>
#include <map>
#include <string>

namespace runtime {

// Letters and digits have the codes of their capital characters.
struct Key {
    enum : int {
        BACKSPACE = 8,
        TAB = 9,
        ENTER = 13,
        ESCAPE = 27,
        PAGE_UP = 33,
        PAGE_DOWN = 34,
        END = 35,
        HOME = 36,
        LEFT = 37,
        UP = 38,
        RIGHT = 39,
        DOWN = 40,
        INSERT = 45,
        DELETE = 46,
        F1 = 112,
        // The back key of a phone.
        BACK = 16777238,
    };
};

struct KeyState {
    int code = 0;
    bool shift = false;
    bool control = false;
    bool alt = false;
    bool repeat = false; // true for all events but the first while the key is held down
};

class KeyEvent : public Event, public KeyState {
public:
    KeyEvent(DisplayObject& stage, const KeyState& state)
        : Event(stage)
        , KeyState(state)
    {
    }
};

// Text from the system's input method.
class TypeEvent : public Event {
public:
    TypeEvent(DisplayObject& stage, std::string typed, bool final, int caretAt)
        : Event(stage)
        , text(std::move(typed))
        , finished(final)
        , caret(caretAt)
    {
    }

    std::string text;
    // While this is false, the text is shown at the caret and replaced by that of the next event.
    bool finished;
    int caret; // position in an unfinished text, in characters
};

// Calls the listeners of a higher priority first, and those of the same priority in the order in which they were added.
class KeySignal {
public:
    using Type = KeyEvent;

    Handle listen(Scope& scope, Fn<void(KeyEvent&)> listener, int priority = 0);
    void dispatch(KeyEvent& event);

private:
    std::map<int, EventSignal<KeyEvent>, std::greater<>> _signals;
};

}
