/*
 * Describes a player row by one table of columns: construct() makes the cells from it and show()
 * fills them, so both have to use the same table.
 */
#pragma once

#include "game/player/VPlayerSelectItem.h"

namespace game {

// A row with a player's energy or injury, and how fast he recovers.
class VPlayerInfirmaryItem : public VPlayerSelectItem {
public:
    // An energy of 99 is enough to be treatable; an injured player is so even at 100.
    static bool isTreatable(const Player& player) { return player.injured() || player.currentEnergy() < 100; }

    VPlayerInfirmaryItem()
        : VPlayerSelectItem(isTreatable)
    {
    }

protected:
    void construct() override
    {
        VPlayerSelectItem::construct();
        addColumns(COLUMNS);
    }
    void show(const Ref<Player>& shown) override
    {
        VPlayerSelectItem::show(shown);
        showColumns(COLUMNS, shown);
    }

private:
    static std::string recovery(const Player& player) { return perHour(player.energyPerHour()); }
    static constexpr Column<Player> COLUMNS[] { AGE, ENERGY, { "", 150, recovery, "icon_energy" } };
};

}
