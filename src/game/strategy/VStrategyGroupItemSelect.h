#pragma once

#include "game/strategy/StrategyGroup.h"
#include "game/view/VSelectItem.h"

namespace game {

// A game plan between the arrows of a select.
class VStrategyGroupItemSelect : public VSelectItem {
public:
    void setData(Ref<Object> item) override
    {
        const auto* const plan = dynamic_cast<const StrategyGroup*>(item.get());
        label().setText(plan ? plan->title() : "");
    }
};

}
