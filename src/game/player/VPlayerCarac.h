#pragma once

#include "game/player/PlayerCarac.h"
#include "game/view/VItem.h"
#include "ui/ProgressBar.h"

namespace game {

// A row with one figure of a player, and a button to raise the skill if the player is the manager's and has training
// points.
class VPlayerCarac : public RowOf<PlayerCarac, VItem> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<PlayerCarac>& carac) override;

private:
    void layOut();

    Text* _name = nullptr;
    IconLabel* _value = nullptr;
    Ref<ProgressBar> _share; // for figures from 0 to 100, such as energy
    Ref<Button> _raise;
};

}
