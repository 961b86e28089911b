#pragma once

#include "game/player/PlayerCarac.h"
#include "game/view/VItem.h"
#include "ui/Slider.h"

namespace game {

// A slider for one side of a player's way of playing. A move of it counts as a tap on the row.
class VPlayerStrategyCarac : public RowOf<PlayerCarac, VItem> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<PlayerCarac>& carac) override;

private:
    void showValue();

    Ref<PlayerCarac> _carac;
    Text* _name = nullptr;
    Image* _warning = nullptr; // far from what suits his post
    Ref<Slider> _slider;
    Ref<Text> _value;
};

}
