#pragma once

#include "framework/MiniGameDisplay.h"
#include "game/Forward.h"

namespace game {

class CDisplay : public MiniGameDisplay {
public:
    explicit CDisplay(MiniGame& root);

protected:
    // What was in the middle of the map stays there.
    void updateScreen() override;
};

}
