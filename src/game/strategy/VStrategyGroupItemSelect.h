#pragma once

#include "game/strategy/StrategyGroup.h"
#include "game/view/VSelectItem.h"
#include "ui/ListOf.h"

namespace game {

// A game plan between the arrows of a select.
class VStrategyGroupItemSelect : public RowOf<StrategyGroup, VSelectItem> {
protected:
    void show(const Ref<StrategyGroup>& plan) override { label().setText(plan ? plan->title() : ""); }
};

}
