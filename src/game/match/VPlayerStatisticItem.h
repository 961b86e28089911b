#pragma once

#include "game/match/StatisticPlayer.h"
#include "game/player/VPlayerItem.h"

namespace game {

// A row with the statistics of a player in a match.
class VPlayerStatisticItem : public RowOf<StatisticPlayer, VPlayerItem> {
protected:
    using Columns = Column<StatisticPlayer>[4];
    virtual const Columns& columns() const; // of other sports; American football has VUSPlayerStatisticItem
    void construct() override;
    void show(const Ref<StatisticPlayer>& shown) override;

    // Writes a number without its decimals.
    static std::string number(double value);
};

}
