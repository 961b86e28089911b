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
    Ref<Button> createArrow(int direction); // -1 to the left, 1 to the right

    std::array<Ref<Button>, 2> _arrows; // the left one, then the right one
};

}
