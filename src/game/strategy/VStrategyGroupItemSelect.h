/*
 * Shows each game plan in a select by its title, read when the row is filled.
 */
#pragma once

#include "game/strategy/StrategyGroup.h"
#include "game/view/VSelectItem.h"
#include "ui/SelectOf.h"

namespace game {

// A game plan in a select.
class VStrategyGroupItemSelect : public ChoiceOf<Ref<StrategyGroup>, VSelectItem> {
protected:
    void show(const Ref<StrategyGroup>& plan) override { label().setText(plan->title()); }
};

}
