/*
 * Draws the tab of a plan, more opaque while it is pressed or selected. construct() calls
 * onStateChanged() itself, so that the opacity is right before the state first changes.
 */
#include "edition/VUSStrategySelectorTab.h"

#include "edition/USTheme.h"
#include "game/G.h"

namespace edition {

constexpr double CHOSEN_ALPHA = 0.9, OTHER_ALPHA = 0.7;

void VUSStrategySelectorTab::construct()
{
    InfiniteContainerItemButton::construct();
    applySettings(static_cast<USTheme&>(G::theme()).buttonSettingPlanTab, " ");
    onStateChanged();
}

void VUSStrategySelectorTab::show(const Ref<StrategyGroup>& plan)
{
    setTextLabel(plan->title());
    // Takes the selection from the list each time a plan is shown.
    setSelected(list()->selectedItem() == plan);
}

void VUSStrategySelectorTab::onStateChanged()
{
    InfiniteContainerItemButton::onStateChanged();
    setAlpha(state() == State::Down || state() == State::Selected ? CHOSEN_ALPHA : OTHER_ALPHA);
}

}
