#pragma once

#include "game/player/PlayerCarac.h"
#include "game/view/VItem.h"
#include "ui/ProgressBar.h"

namespace game {

// One figure of a player. His own club can raise a skill when he has points for it.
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
    Ref<ProgressBar> _share; // of what is full at 100
    Ref<Button> _raise;
};

}
