#pragma once

#include "game/view/VItem.h"

namespace game {

// A figure of a building, now and at the next level.
class VBuildingCaracItem : public VItem {
public:
    struct Carac : Object {
        std::string name;
        // 0 and NaN leave theirs empty.
        double current = 0;
        double next = 0;
        std::string prefix;
        std::string suffix;
        std::string icon;
    };

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    Ref<Text> _title;
    std::array<Ref<IconLabel>, 2> _values;
};

}
