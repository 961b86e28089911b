#pragma once

#include "game/view/VItem.h"

namespace game {

// What a victory, a draw and a defeat bring, in this order.
struct MatchReward {
    std::string type; // a currency, or "fans"
    std::array<double, 3> rewards;
};

// A row with a MatchReward. A null item shows the titles of the columns.
class VMatchmakerRewardItem : public RowOf<Boxed<MatchReward>, VItem> {
public:
    using Reward = MatchReward;
    static constexpr std::size_t OUTCOMES = 3;

    VMatchmakerRewardItem();

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Boxed<Reward>>& item) override;

private:
    std::array<Ref<Text>, OUTCOMES> _titles; // visible for a null item only
    std::array<IconLabel*, OUTCOMES> _values {};
};

}
