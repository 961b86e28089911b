#pragma once

#include "game/view/Boxed.h"
#include "game/view/VItem.h"
#include "game/view/VRanking.h"
#include "runtime/Value.h"

namespace game {

struct HCupReward {
    int rank = 0; // from 0
    Value reward;
};

// All that a rank of a cup wins.
class VHCupRewardItem : public RowOf<Boxed<HCupReward>, VItem> {
public:
    // Of a table by rank, the best first.
    static std::vector<Ref<Item>> rowsOf(const Value& rewards);

    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;
    void show(const Ref<Item>& item) override;

private:
    void layOut();

    VRanking* _rank = nullptr;
    Text* _name = nullptr;
    Container* _parts = nullptr;
    VPlayerStrategyItem* _player = nullptr;
    std::array<IconLabel*, 5> _amounts {};
};

}
