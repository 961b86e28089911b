#pragma once

#include "game/player/Player.h"
#include "game/player/VPlayerItem.h"

namespace game {

// The row of a player with a box to mark him, for those who can be marked. The page hears the touches.
class VPlayerSelectItem : public VPlayerItem {
public:
    using Condition = bool (*)(const Player& player);
    explicit VPlayerSelectItem(Condition canSelect)
        : _canSelect(canSelect)
    {
    }

    void setData(Ref<Object> item) override;

protected:
    void construct() override;

private:
    Condition _canSelect;
    Image* _box = nullptr;
};

}
