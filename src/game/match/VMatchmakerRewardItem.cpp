#include "game/match/VMatchmakerRewardItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/IconLabel.h"

namespace game {

constexpr std::array OUTCOME_NAMES { "victory", "draw", "defeat" };

VMatchmakerRewardItem::VMatchmakerRewardItem()
{
    columnWidth = 100;
    columnNumber = OUTCOMES;
    spacing = 50;
}

void VMatchmakerRewardItem::construct()
{
    VItem::construct();
    for (std::size_t n = 0; n < OUTCOMES; ++n) {
        _titles[n] = put(G::theme().createTextWhiteSmall());
        _titles[n]->setText(G::lang().t(std::string("match.matchmaker.rewards.") + OUTCOME_NAMES[n]));
        _titles[n]->setWidth(columnWidth);
        _titles[n]->setY(h() - padding - _titles[n]->boxHeight());
        _values[n] = addIconLabel("icon_money");
        _values[n]->setW(columnWidth);
    }
}

void VMatchmakerRewardItem::show(const Ref<Boxed<Reward>>& item)
{
    VItem::setData(item);
    const auto* const reward = item ? &item->value : nullptr;
    for (std::size_t n = 0; n < OUTCOMES; ++n) {
        _titles[n]->setVisible(!reward);
        _values[n]->setVisible(bool(reward));
        if (!reward)
            continue;
        _values[n]->iconImage()->setTexture(G::theme().texture("icon_" + reward->type));
        _values[n]->setText("+" + G::lang().number(reward->rewards[n]));
    }
}

void VMatchmakerRewardItem::setW(double w)
{
    VItem::setW(w);
    for (std::size_t n = 0; n < OUTCOMES; ++n) {
        _titles[n]->setX(columnX(unsigned(n)));
        _values[n]->setX(columnX(unsigned(n)));
    }
}

}
