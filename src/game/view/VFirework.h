#pragma once

#include "game/Forward.h"
#include "runtime/Tween.h"
#include "runtime/display/FrameClip.h"

namespace game {

class VFirework : public FrameClip {
public:
    VFirework();

    // Plays the firework once from its first picture. It needs no calls of advanceTime().
    void play();
};

}
