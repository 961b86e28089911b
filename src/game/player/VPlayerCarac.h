#pragma once

#include "game/player/PlayerCarac.h"
#include "game/view/VItem.h"
#include "ui/ProgressBar.h"

namespace game {

// A row with one figure of a player. If the figure is a skill, and the player is the manager's and has training points,
// the row shows a button to raise it. The button does nothing itself: the list's `select` handles taps on the row.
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
    Ref<ProgressBar> _share; // for energy and morale
    Ref<Button> _raise;
};

}
