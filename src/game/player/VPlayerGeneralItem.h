#pragma once

#include "game/player/Player.h"
#include "game/player/VPlayerItem.h"

namespace game {

// A row with a player and his age.
class VPlayerGeneralItem : public RowOf<Player, VPlayerItem> {
    static constexpr Column<Player> COLUMNS[] { AGE };

protected:
    void construct() override
    {
        VPlayerItem::construct();
        addColumns(COLUMNS);
    }
    // Shows the titles of the columns if the player is null.
    void show(const Ref<Player>& shown) override
    {
        setPlayer(shown);
        showColumns(COLUMNS, shown);
    }
};

}
