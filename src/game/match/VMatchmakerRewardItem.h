#pragma once

#include "game/view/Boxed.h"
#include "game/view/VItem.h"

namespace game {

// What a victory, a draw and a defeat bring. A null item is the row of their titles.
class VMatchmakerRewardItem : public VItem {
public:
    static constexpr std::size_t OUTCOMES = 3;
    struct Reward {
        std::string type; // a currency
        std::array<double, OUTCOMES> rewards;
    };
    using Item = Boxed<Reward>;

    VMatchmakerRewardItem();

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    std::array<Ref<Text>, OUTCOMES> _titles;
    std::array<IconLabel*, OUTCOMES> _values {};
};

}
