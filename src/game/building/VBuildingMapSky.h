#pragma once

#include "game/Forward.h"
#include "runtime/display/FrameClip.h"
#include "ui/Container.h"

namespace game {

// Birds that fly over the map now and then. The view must have the size of the map.
class VBuildingMapSky : public Container {
public:
    void enterFrame(double seconds); // since the last frame

protected:
    void construct() override;

private:
    void setupBirds();
    void startFlight();
    void place();

    FrameClip* _birds = nullptr; // hidden between two flights
    Point _start;
    Point _end;
    double _progress = 0; // the part of the flight that is done, from 0 to 1
};

}
