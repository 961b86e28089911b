#pragma once

#include "game/Forward.h"
#include "runtime/display/FrameClip.h"
#include "ui/Container.h"

namespace game {

// Now and then birds fly over the map.
class VBuildingMapSky : public Container {
public:
    // Moves them on.
    void enterFrame(double seconds);

protected:
    void construct() override;

private:
    void rest();
    void setupBirds();
    void place();

    FrameClip* _birds = nullptr; // hidden until they fly
    Point _start;
    Point _end;
    double _way = 0; // the part of it that they have flown
};

}
