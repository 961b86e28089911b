#pragma once

#include "core/Deferred.h"
#include "core/windows/UIContainer.h"
#include "edition/Forward.h"
#include "runtime/display/Picture.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"

namespace app {

using namespace edition;

// A picture of the game itself, over the whole window.
class Poster : public UIContainer {
public:
    Poster();

    // True when it was tapped, false when it was closed.
    Promise<bool> show();
    void reposition() override;

protected:
    void onDispose() override;
    void goBack() override { close(false); }

    void close(bool outcome);

    // White letters on a dark disc.
    static TextBox& addSign(Group& corner, const std::string& text, double size);
    void placeSign(Group& corner, HorizontalAlign side) const;

    Quad* _ground;
    Group* _scene; // around its middle
    Picture* _view;
    Picture* _logo;
    Group* _close;
    Deferred<bool> _outcome;
};

}
