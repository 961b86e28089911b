#pragma once

#include "core/Promise.h"
#include "runtime/display/Group.h"
#include "runtime/display/Keyboard.h"
#include "runtime/text/TextFormat.h"

namespace core {

// A window above the game. It needs nothing that must be loaded and lays itself out when the stage is resized. As long
// as it is there, the back key and Escape are its own.
class UIContainer : public Group {
public:
    // A length in design units as whole pixels of this screen.
    static std::uint32_t u(double value);

    // On top of what is there, until it is disposed or its opener ends.
    void addTo(Group& container, Scope& opener);
    virtual void reposition() { }

    // Of the letters in all these windows.
    static TextFormat style(double size, Color color, bool bold, HorizontalAlign align);

protected:
    void onDispose() override;

    // What the back key and Escape do. Without a way out they do nothing.
    virtual void goBack() { }
    // What Enter does.
    virtual void enter() { }
    // Whether it lets the game go on beneath it, with its keys.
    virtual bool isModal() const { return true; }

    Point stageSize() const;
    // At which something of that size shows as large as the game beneath it, and whole.
    double scaleFor(double width, double height) const;

    // Lets it fade in while the panel comes down to its place.
    void appear(DisplayObject& panel);
    // The reverse. It is disposed when the promise is fulfilled.
    Promise<> disappear(DisplayObject& panel);

private:
    struct Stay;

    void onKey(KeyEvent& event);
    bool isCovered() const;

    Ref<Hook> _stay; // in the opener's scope
};

}
