#pragma once

#include "runtime/Signal.h"
#include "runtime/Value.h"
#include "spare/Forward.h"

namespace spare {

// The native side of an extension.
class MobileContext : public Object {
public:
    virtual void call(const std::string& function) = 0;
    Signal<std::string, std::string> signalStatus; // a code, and a text that may be JSON
};

struct MobileEvent {
    static constexpr auto LOG = "LOG", EXCEPTION = "EXCEPTION";

    std::string type; // LOG, EXCEPTION or another code
    Value data;
};

// The support extension of phones. All instances use one context, and only the first instance hears its events.
class MobileExtension : public Object {
public:
    // createContext() gets the extension's id, and returns null where the system lacks the extension. The constructor
    // then throws.
    explicit MobileExtension(const Fn<Ref<MobileContext>(std::string)>& createContext);

    void init();
    Signal<MobileEvent> signalEvent;
};

}
