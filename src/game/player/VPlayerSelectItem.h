#pragma once

#include "game/player/Player.h"
#include "game/player/VPlayerItem.h"

namespace game {

// A row with a player and a box to mark him. The box is disabled for players who can't be marked. VPlayerSelectPage
// handles the taps.
class VPlayerSelectItem : public RowOf<Player, VPlayerItem> {
public:
    using Condition = bool (*)(const Player& player);
    explicit VPlayerSelectItem(Condition canSelect)
        : _canSelect(canSelect)
    {
    }

protected:
    void construct() override;
    void show(const Ref<Player>& shown) override;

private:
    Condition _canSelect;
    Image* _box = nullptr;
};

}
