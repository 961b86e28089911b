#pragma once

#include "game/building/BuildingTile.h"
#include "ui/ListOf.h"
#include "ui/Text.h"

namespace game {

class Building;
class VBuildingPreview;
class VBuildingTypeCarousel;

// What a level of the stadium allows.
struct BuildingUnlock : Object {
    int level = 0;
    bool isCurrent = false; // whether the club's stadium has this level
    Ref<Building> stadium; // a stadium of this level
    double seats = 0;
    std::vector<Ref<BuildingTile>> tiles; // the types of which this level allows one more building
    Fn<void(const Ref<BuildingType>& type)> selectFn;
};

// A level of the stadium: its picture, its seats, and the types of which it allows one more building.
class VBuildingUnlockListItem : public RowOf<BuildingUnlock> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<BuildingUnlock>& unlock) override;

private:
    void layOut();

    Ref<Text> _title;
    VBuildingPreview* _stadium = nullptr;
    IconLabel* _seats = nullptr;
    VBuildingTypeCarousel* _carousel = nullptr;
};

}
