#pragma once

#include "core/Deferred.h"
#include "core/windows/Plate.h"
#include "core/windows/UIContainer.h"
#include "edition/Forward.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"

namespace app {

using namespace edition;

// A short film of the game itself, over the whole window.
class Trailer : public UIContainer {
public:
    Trailer();

    // True when it was watched to its end.
    Promise<bool> play();
    void reposition() override;

protected:
    void onDispose() override;
    void goBack() override { close(false); }

private:
    void close(bool isWatched);

    Quad* _ground;
    Group* _film; // around its middle
    Picture* _view;
    Picture* _logo;
    Group* _time;
    Group* _close;
    TextBox* _left; // seconds
    Deferred<bool> _watched;
};

}
