#pragma once

#include "runtime/File.h"
#include "runtime/Forward.h"
#include "runtime/Loop.h"
#include "runtime/NativePage.h"
#include "runtime/Signal.h"
#include "runtime/display/Screen.h"

#include <string>

namespace runtime {

// What the program needs from the operating system.
class System : public Object {
public:
    // Without a window, nothing is shown and there is no input.
    explicit System(Window* window = nullptr);

    // The stage above that of the game, for what must cover it, such as a web page.
    Stage& stage() const;
    virtual Screen screen() const { return Screen::read(); }
    // Keeps the screen on while the program runs, on devices that would turn it off.
    virtual void keepAwake() { }
    // Keeps the picture in the screen's usual orientation, or turned to the right, on devices that turn it by
    // themselves.
    enum class Orientation { Usual, TurnedRight };
    virtual void lockOrientation(Orientation) { }
    // Returns whether the user is looking at the program.
    virtual bool isInFront() const;
    // Shows a notification of the desktop. Returns false if there are none.
    virtual bool notify(const std::string& /*title*/, const std::string& /*text*/) { return false; }
    virtual void exit() { Loop::current().quit(); }

    std::string name() const; // of the operating system: "Linux"
    std::string version() const; // of its kernel
    // Returns whether the program runs in a debugger.
    static bool isDebugged();

    // Returns the folder whose files show on the desktop.
    Folder desktop() const;

    // Asks the desktop to open a web page in the user's browser. Returns false if the address is not http or https, or
    // if the desktop can't be asked; true doesn't mean that the page has opened.
    virtual bool openAddress(const std::string& address);
    // Returns null if the system has no browser for embedded pages.
    virtual Ref<NativePage> createPage() { return nullptr; }
    // Opens the page of an application in the store. Returns the same as openAddress().
    bool openStore(const std::string& applicationId);

    // The program has come to the front, or left it.
    Signal<> signalActivated;
    Signal<> signalDeactivated;
    Signal<> signalOrientationChanged; // the user has turned the screen
    // Dispatched with the program's arguments when it starts, and with those of each later launch while it runs.
    Signal<std::vector<std::string>> signalInvoked;
    // The phone's back key or Escape was pressed, and nothing on the screen used it.
    Signal<> signalBack;

protected:
    void construct() override;

private:
    Window* _window;
    Ref<Stage> _stage;
};

}
