#include "edition/VUSStrategySelectorTab.h"

#include "edition/USTheme.h"
#include "game/G.h"
#include "game/strategy/StrategyGroup.h"

namespace edition {

constexpr double CHOSEN_ALPHA = 0.9, OTHER_ALPHA = 0.7;

void VUSStrategySelectorTab::construct()
{
    InfiniteContainerItemButton::construct();
    applySettings(static_cast<USTheme&>(G::theme()).buttonSettingPlanTab, " ");
    onStateChanged();
}

void VUSStrategySelectorTab::setData(Ref<Object> item)
{
    setTextLabel(static_cast<const StrategyGroup&>(*item).name);
    setSelected(list()->selectedItem() == item);
}

void VUSStrategySelectorTab::onStateChanged()
{
    InfiniteContainerItemButton::onStateChanged();
    setAlpha(state() == State::Down || state() == State::Selected ? CHOSEN_ALPHA : OTHER_ALPHA);
}

}
