/*
 * Declares a list row that shows the title of a plan and adapts its opacity to the button's state.
 */
#pragma once

#include "edition/Forward.h"
#include "game/strategy/StrategyGroup.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace edition {

// The tab of a game plan.
class VUSStrategySelectorTab : public RowOf<StrategyGroup, InfiniteContainerItemButton> {
protected:
    void construct() override;
    void show(const Ref<StrategyGroup>& plan) override;
    void onStateChanged() override;
};

}
