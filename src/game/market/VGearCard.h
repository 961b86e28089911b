#pragma once

#include "game/market/Gear.h"
#include "ui/Action.h"
#include "ui/ListOf.h"

namespace game {

class VGear;

struct GearPlace : Object {
    Ref<Gear> gear; // the club's gear of one type; of level -1 if it has none
    Ref<Gear> offer; // what the shop sells in its place, or null
};

// Shows a type of gear and what it improves. A button leads to the shop if that sells it.
class VGearCard : public RowOf<GearPlace> {
public:
    static constexpr double HEIGHT = 184;

    explicit VGearCard(Action openShopFn)
        : _openShopFn(std::move(openShopFn))
    {
    }

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<GearPlace>& place) override;

private:
    const Action _openShopFn;
    Image* _background = nullptr;
    Image* _place = nullptr; // behind the picture of the gear
    VGear* _gear = nullptr;
    Text* _type = nullptr;
    Text* _bonus = nullptr;
    Image* _check = nullptr;
    Ref<Button> _buy;
};

}
