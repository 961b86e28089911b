#pragma once

#include "game/building/MapData.h"
#include "ui/Container.h"

namespace game {

class VBuildingMapBackground;
class VBuildingMapSky;
class VBuildingMapTraffic;

// What is panned and zoomed: the ground, the cars, the buildings and the sky.
class VBuildingMap : public Container {
public:
    void setup(const MapData& data);
    // Moves the cars and the birds on. Resting, they stand still, and only new cars take their place.
    void enterFrame(double seconds, bool rests);
    // On top of the others.
    void addBuilding(VBuilding& building);

    // The ground alone counts, whatever sticks out of it.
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
