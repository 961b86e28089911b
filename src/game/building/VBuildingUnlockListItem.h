#pragma once

#include "game/building/BuildingTile.h"
#include "ui/ListOf.h"
#include "ui/Text.h"

namespace game {

class VBuildingTypeCarousel;

struct BuildingUnlock : Object {
    int level = 0;
    double seats = 0;
    std::vector<Ref<BuildingTile>> tiles;
    Fn<void(const Ref<BuildingType>& type)> selectFn;
};

// A level of the stadium: its seats, and the types of buildings of which it allows one more.
class VBuildingUnlockListItem : public RowOf<BuildingUnlock> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<BuildingUnlock>& unlock) override;

private:
    Ref<Text> _title;
    Image* _shelf = nullptr;
    IconLabel* _seats = nullptr;
    VBuildingTypeCarousel* _carousel = nullptr;
};

}
