#include "game/view/VVerticalTab.h"

#include "game/G.h"
#include "game/Theme.h"

namespace game {

// Room for two lines, so that a long text need not get too small.
constexpr double LABEL_HEIGHT = 32;

void VVerticalTab::construct()
{
    InfiniteContainerItemButton::construct();
    _tip = &add<Image>(G::theme().texture("tabset_button_selected_tip"));
    _tip->setVisible(false);
    // The blank text makes the button create its label.
    applySettings(G::theme().buttonSettingVTab, " ");
    label()->setHeight(LABEL_HEIGHT);
}

void VVerticalTab::setData(Ref<Object> item)
{
    InfiniteContainerItemButton::setData(item);
    setSelected(list() && list()->selectedIndex() >= 0 && list()->indexOfRow(*this) == list()->selectedIndex());
}

void VVerticalTab::setW(double w)
{
    InfiniteContainerItemButton::setW(w);
    _tip->setX(w);
}

void VVerticalTab::onStateChanged()
{
    InfiniteContainerItemButton::onStateChanged();
    _tip->setVisible(state() == State::Selected);
}

}
