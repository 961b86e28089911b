#pragma once

#include "framework/MiniGameDisplay.h"
#include "game/Forward.h"

namespace game {

class CDisplay : public MiniGameDisplay {
public:
    explicit CDisplay(MiniGame& root)
        : MiniGameDisplay(root)
    {
        sizes = { { 960, 640 }, { 1136, 640 }, { 1280, 800 }, { 1024, 768 } };
    }
};

}
