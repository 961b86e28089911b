#pragma once

#include "core/Promise.h"
#include "runtime/display/Group.h"
#include "runtime/display/Keyboard.h"
#include "runtime/text/TextFormat.h"

namespace core {

// A window above the game, which needs no loaded assets. Lays itself out again when the stage is resized, and gets the
// back key and Escape while it is open.
class UIContainer : public Group {
public:
    // Returns a length in design units as whole pixels of this screen.
    static std::uint32_t u(double value);

    // Puts the window on top of the container, until it is disposed or its opener ends.
    void addTo(Group& container, Scope& opener);
    virtual void reposition() { }

    // Returns the text format of all these windows.
    static TextFormat style(double size, Color color, bool bold, HorizontalAlign align);

protected:
    void onDispose() override;

    // Called for the back key and Escape.
    virtual void goBack() { }
    // Called for Enter.
    virtual void enter() { }
    // Returns whether the window keeps all keys from the game beneath it.
    virtual bool isModal() const { return true; }

    Point stageSize() const;
    // Returns the scale at which something of this size looks as large as the game beneath it, but still fits on the
    // stage.
    double scaleFor(double width, double height) const;

    // Fades the window in while the panel moves down to its place.
    void appear(DisplayObject& panel);
    // Fades the window out while the panel moves up, and disposes the window before the promise resolves.
    Promise<> disappear(DisplayObject& panel);

private:
    struct OpenerHook;

    void onKey(KeyEvent& event);
    bool isCovered() const;

    Ref<Hook> _openerHook; // in the opener's scope, and disposes the window at its end
};

}
