#pragma once

#include "game/market/Gear.h"
#include "ui/Action.h"
#include "ui/ListOf.h"

namespace game {

class VGear;

// For one kind of gear: what the club wears, or what it could.
struct GearPlace : Object {
    Ref<Gear> gear;
    bool isWorn = false;
    bool isOffered = false; // in the shop, at the gear's price
};

// Tells what the gear is good for. What the club lacks leads to the shop.
class VGearCard : public RowOf<GearPlace> {
public:
    static constexpr double HEIGHT = 184;

    explicit VGearCard(Action buyFn)
        : _buyFn(std::move(buyFn))
    {
    }

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<GearPlace>& place) override;

private:
    const Action _buyFn;
    Image* _background = nullptr;
    Image* _place = nullptr;
    VGear* _gear = nullptr;
    Text* _type = nullptr;
    Text* _bonus = nullptr;
    Image* _check = nullptr;
    Ref<Button> _buy;
};

}
