#pragma once

#include "game/view/VItem.h"

namespace game {

struct BuildingCarac : Object {
    std::string name; // key of the text, without "building.carac."
    // 0 and NaN leave the column empty.
    double current = 0;
    double next = 0;

    std::string prefix;
    std::string suffix;
    std::string icon; // name of the texture, without "icon_"
};

// A figure of a building, now and at the next level.
class VBuildingCaracItem : public RowOf<BuildingCarac, VItem> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<BuildingCarac>& carac) override;

private:
    Ref<Text> _title;
    std::array<Ref<IconLabel>, 2> _values;
};

}
