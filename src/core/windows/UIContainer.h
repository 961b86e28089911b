#pragma once

#include "core/Promise.h"
#include "runtime/display/Group.h"
#include "runtime/display/Keyboard.h"
#include "runtime/text/TextFormat.h"

namespace core {

// A window above the game, which needs no loaded assets.
class UIContainer : public Group {
public:
    // Converts a length to whole pixels of this screen. Its unit is 1/96 of an inch, or less on a small screen.
    static std::uint32_t u(double value);
    // Whether the program runs in a web page, where that unit is a pixel.
    static inline bool inPage = false;

    // Puts the window on top of the container. When the scope of its opener ends, the window is disposed.
    void addTo(Group& container, Scope& opener);
    // Lays the window out. Called when it is added to a container and when the stage is resized.
    virtual void reposition() { }

    // Returns a text format in the program's own font, like that of the game's dialogs. The size is in the units of
    // u().
    static TextFormat style(double size, Color color, bool bold, HorizontalAlign align);

protected:
    void onDispose() override;

    // Called for the back key and Escape, if the window is the uppermost modal one.
    virtual void goBack() { }
    // Called for Enter, if the window is the uppermost modal one.
    virtual void enter() { }
    // Returns whether the window takes the back key, Escape and Enter from everything beneath it.
    virtual bool isModal() const { return true; }

    Point stageSize() const;
    // Returns the scale at which a panel of this size, in pixels, grows with the game on a large stage, but still fits
    // on it.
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
    Millis _uncovered { 0 }; // when the window appeared, or another one beside it was closed last
};

}
