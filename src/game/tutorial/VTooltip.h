#pragma once

#include "game/tutorial/VAdvice.h"

namespace game {

// A bubble that is hidden by a tap.
class VTooltip : public VAdvice {
public:
    // Called after each tap.
    Fn<void()> closeFn;

protected:
    void onTap() override;
};

}
