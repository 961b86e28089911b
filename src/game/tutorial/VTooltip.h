#pragma once

#include "game/tutorial/VAdvice.h"

namespace game {

// A bubble that a tap shuts.
class VTooltip : public VAdvice {
public:
    // After each tap.
    Fn<void()> closeFn;

protected:
    void onTap() override;
};

}
