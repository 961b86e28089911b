#pragma once

#include "runtime/Geometry.h"
#include "runtime/Loop.h"
#include "runtime/Signal.h"

#include <string>

namespace runtime {

// What the program asks of the system around it. This one knows no screen; the program's window has one that does.
class System : public Object {
public:
    struct Screen {
        Point size {}; // pixels
        double dpi = 0;
    };

    virtual Screen screen() const { return {}; }
    virtual Point windowSize() const { return {}; }
    virtual void keepAwake() { }
    virtual void exit() { Loop::current().quit(); }

    std::string name() const;
    std::string version() const;

    // Shows a web page in the user's browser. False for what is no http or https address, and when nothing opens it.
    bool openAddress(const std::string& address);
    // The page of an application in the store.
    bool openStore(const std::string& applicationId);

    // The program comes to the front, and leaves it.
    Signal<> signalActivated;
    Signal<> signalDeactivated;
    // Its arguments when it is started, and again when it runs already.
    Signal<std::vector<std::string>> signalInvoked;
    // The phone's back key, when nothing on the screen wanted it.
    Signal<> signalBack;
};

}
