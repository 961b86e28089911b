#pragma once

#include "game/player/PlayerCarac.h"
#include "game/view/VItem.h"
#include "ui/Slider.h"

namespace game {

// A row with a slider for one setting of how a player plays. Each press and movement of the slider changes the player
// on this device, selects the row and dispatches the list's signalClick.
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
    Image* _warning = nullptr; // shown if the value is far from the standard one of his post
    Ref<Slider> _slider;
    Ref<Text> _value;
};

}
