#pragma once

#include "runtime/File.h"
#include "runtime/Forward.h"
#include "runtime/Loop.h"
#include "runtime/NativePage.h"
#include "runtime/Signal.h"
#include "runtime/display/Screen.h"

#include <string>

namespace runtime {

// What the program asks of the system around it.
class System : public Object {
public:
    // Without a window there is nothing to see, press or leave.
    explicit System(Window* window = nullptr);

    // Above the game.
    Stage& stage() const;
    virtual Screen screen() const { return Screen::read(); }
    virtual void keepAwake() { }
    // Whether the user looks at the program.
    virtual bool isInFront() const;
    // Tells him also when he doesn't, in the desktop's own place. False where there is none.
    virtual bool notify(const std::string& /*title*/, const std::string& /*text*/) { return false; }
    virtual void exit() { Loop::current().quit(); }

    std::string name() const;
    std::string version() const;

    // Where the user sees what lies there.
    Folder desktop() const;

    // Shows a web page in the user's browser. False for what is no http or https address, and when nothing opens it.
    virtual bool openAddress(const std::string& address);
    // Null where the system has no browser for that.
    virtual Ref<NativePage> createPage() { return nullptr; }
    // The page of an application in the store.
    bool openStore(const std::string& applicationId);

    // The program comes to the front, and leaves it.
    Signal<> signalActivated;
    Signal<> signalDeactivated;
    // Its arguments when it is started, and again when it runs already.
    Signal<std::vector<std::string>> signalInvoked;
    // The phone's back key or Escape, when nothing on the screen wanted it.
    Signal<> signalBack;

protected:
    void construct() override;

private:
    Window* _window;
    Ref<Stage> _stage;
};

}
