#pragma once

#include "game/view/VItem.h"
#include "game/view/VRanking.h"
#include "runtime/Value.h"

namespace game {

// All that a rank of a cup wins.
class VHCupRewardItem : public VItem {
public:
    struct Data {
        int rank = 0; // from 0
        Value reward;
    };

    // Of a table by rank, the best first.
    static InfiniteContainer::Items rowsOf(const Value& rewards);

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;

private:
    void layOut();

    VRanking* _rank = nullptr;
    Text* _name = nullptr;
    Container* _parts = nullptr;
    VPlayerStrategyItem* _player = nullptr;
    std::array<IconLabel*, 5> _amounts {};
};

}
