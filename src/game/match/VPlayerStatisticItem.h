#pragma once

#include "game/match/StatisticPlayer.h"
#include "game/player/VPlayerItem.h"

namespace game {

// What a player did in a match, in columns.
class VPlayerStatisticItem : public RowOf<StatisticPlayer, VPlayerItem> {
protected:
    using Columns = Column<StatisticPlayer>[4];
    virtual const Columns& columns() const;
    void construct() override;
    void show(const Ref<StatisticPlayer>& shown) override;

    static std::string number(double value);
};

}
