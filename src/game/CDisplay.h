#pragma once

#include "framework/MiniGameDisplay.h"
#include "game/Forward.h"

namespace game {

class CDisplay : public MiniGameDisplay {
public:
    explicit CDisplay(MiniGame& root);

protected:
    // Keeps the middle of the map in place when the size of the screen changes.
    void updateScreen() override;
    // Also true while a screen is open that may have unsaved work.
    bool losesOnExit() const override;
};

}
