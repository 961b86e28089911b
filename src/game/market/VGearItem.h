#pragma once

#include "game/view/VItem.h"

namespace game {

class VGear;

// A row with a piece of gear: its type, its level and what it improves.
class VGearItem : public RowOf<Gear, VItem> {
public:
    VGearItem()
    {
        columnWidth = 150;
        columnNumber = 3;
    }

    void setW(double w) override;

    // Called when the manager presses "buy". Only some subclasses show that button.
    Fn<std::optional<Promise<>>(const Ref<Gear>& gear)> buyFn;

    static std::string typeName(const std::string& type);
    static std::string bonusOf(const Gear& gear);

protected:
    static constexpr double LEVEL_WIDTH = 80;

    void construct() override;
    // Null shows the titles of the columns.
    void show(const Ref<Gear>& item) override;

    Ref<Gear> gear;
    VGear* _gear = nullptr;
    Text* _type = nullptr;
    Text* _level = nullptr;
    Text* _bonus = nullptr;
    Ref<Button> _buy; // hidden unless a subclass shows it
};

}
