#pragma once

#include "framework/view/VMiniGamePaymentDialog.h"
#include "game/Forward.h"

namespace game {

// The store as a row of tiles, with arrows if not all tiles fit.
class VPaymentDialog : public VMiniGamePaymentDialog {
public:
    void init() override;

protected:
    void layOut(Room inner) override;

private:
    // The arrow scrolls by one tile: to the left for -1, to the right for 1.
    Ref<Button> createArrow(int direction);

    std::array<Ref<Button>, 2> _arrows; // the left one, then the right one
};

}
