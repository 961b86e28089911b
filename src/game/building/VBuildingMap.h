#pragma once

#include "game/building/MapData.h"
#include "ui/Container.h"

namespace game {

class VBuildingMapBackground;
class VBuildingMapSky;
class VBuildingMapTraffic;

// The part of the map that is panned and zoomed: the ground, the cars, the buildings and the sky.
class VBuildingMap : public Container {
public:
    // Sets up only the cars. The buildings are added by addBuilding().
    void setup(const MapData& data);
    // Moves the cars and the birds. While paused, cars and birds stand still.
    void enterFrame(double seconds, bool paused);
    // Adds the building on top of the others, or brings it there.
    void addBuilding(VBuilding& building);

    // Includes only the ground.
    Rectangle boundsThrough(const Matrix& matrix) const override;

protected:
    void construct() override;

private:
    VBuildingMapBackground* _background = nullptr;
    VBuildingMapTraffic* _traffic = nullptr;
    Container* _buildings = nullptr;
    VBuildingMapSky* _sky = nullptr;
};

}
