#pragma once

#include "game/view/VItem.h"

namespace game {

class VGear;

// A piece of gear: its kind, its level and what it improves. One that the club lacks leads to the shop.
class VGearItem : public RowOf<Gear, VItem> {
public:
    VGearItem()
    {
        columnWidth = 150;
        columnNumber = 3;
    }

    void setW(double w) override;

    // What the manager presses "buy" for.
    Fn<std::optional<Promise<>>(const Ref<Gear>& gear)> buyFn;

    static std::string typeName(const std::string& type);

protected:
    static constexpr double LEVEL_WIDTH = 80;

    void construct() override;
    void show(const Ref<Gear>& item) override;

    Ref<Gear> gear;
    Image* _place = nullptr; // of gear that the club lacks
    VGear* _gear = nullptr;
    Text* _type = nullptr;
    Text* _level = nullptr;
    Text* _bonus = nullptr;
    Ref<Button> _buy;
};

}
