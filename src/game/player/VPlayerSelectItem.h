#pragma once

#include "game/player/Player.h"
#include "game/player/VPlayerItem.h"

namespace game {

// The row of a player with a box to mark him, for those who can be marked. The page hears the touches.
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
