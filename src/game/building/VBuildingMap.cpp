/*
 * Stacks ground, cars, buildings and sky in the order in which construct() adds them, so that
 * later layers cover earlier ones, and passes the frames on to the moving layers.
 */
#include "game/building/VBuildingMap.h"

#include "game/building/VBuilding.h"
#include "game/building/VBuildingMapBackground.h"
#include "game/building/VBuildingMapSky.h"
#include "game/building/VBuildingMapTraffic.h"

namespace game {

void VBuildingMap::construct()
{
    Container::construct();
    _background = &add<VBuildingMapBackground>();
    _traffic = &add<VBuildingMapTraffic>();
    _buildings = &add<Container>();
    _sky = &add<VBuildingMapSky>();
    _sky->resize(_background->width(), _background->height());
}

void VBuildingMap::setup(const MapData& data) { _traffic->setup(data); }

void VBuildingMap::enterFrame(double seconds, bool paused)
{
    // The cars get a step of 0 seconds while paused, so their pictures are still updated.
    _traffic->enterFrame(paused ? 0 : seconds);
    if (!paused)
        _sky->enterFrame(seconds);
}

void VBuildingMap::addBuilding(VBuilding& building) { _buildings->addChild(building); }

Rectangle VBuildingMap::boundsThrough(const Matrix& matrix) const
{
    return _background->boundsThrough(matrix * _background->matrix());
}

}
