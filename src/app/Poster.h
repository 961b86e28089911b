#pragma once

#include "core/Deferred.h"
#include "core/windows/UIContainer.h"
#include "edition/Forward.h"
#include "runtime/display/Picture.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"

namespace app {

using namespace edition;

// An advertisement for the game itself, which fills the window.
class Poster : public UIContainer {
public:
    Poster();

    // Returns true after a tap on the poster, false if it was closed.
    Promise<bool> show();
    void reposition() override;

protected:
    void onDispose() override;
    void goBack() override { close(false); }

    // Closes the advertisement, and resolves `_outcome`.
    void close(bool outcome);

    // Adds white text on a dark disc.
    static TextBox& addSign(Group& corner, const std::string& text, double fontSize);
    void placeSign(Group& corner, HorizontalAlign side) const;

    Quad* _ground;
    Group* _scene; // its origin is the center of the window
    Picture* _view;
    Group* _close;
    Deferred<bool> _outcome;
};

}
