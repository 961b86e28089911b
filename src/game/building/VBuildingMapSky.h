#pragma once

#include "game/Forward.h"
#include "runtime/display/FrameClip.h"
#include "ui/Container.h"
#include "ui/FrameListener.h"

namespace game {

// Now and then birds fly over the map.
class VBuildingMapSky : public Container {
protected:
    void construct() override;

private:
    void setupBirds();

    FrameClip* _birds = nullptr;
    Ref<FrameListener> _frames;
};

}
