#pragma once

#include "core/Promise.h"
#include "runtime/display/Group.h"
#include "runtime/text/TextFormat.h"

namespace core {

// A window above the game. It needs nothing that must be loaded and lays itself out when the stage is resized.
class UIContainer : public Group {
public:
    // A length in design units as whole pixels of this screen.
    static std::uint32_t u(double value);

    // On top of what is there.
    void addTo(Group& container);
    virtual void reposition() { }

    // Of the letters in all these windows.
    static TextFormat style(double size, Color color, bool bold, HorizontalAlign align);

protected:
    Point stageSize() const;

    // Lets it fade in while the panel comes down to its place.
    void appear(DisplayObject& panel);
    // The reverse. It is disposed when the promise is fulfilled.
    Promise<> disappear(DisplayObject& panel);
};

}
