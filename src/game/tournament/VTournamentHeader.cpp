/*
 * Fills a heading with the name and date of a round and, if there is one, its reward. Width and
 * height are worked out from the texts, so show() sets both again after changing them.
 */
#include "game/tournament/VTournamentHeader.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/IconLabel.h"

#include <bit>

namespace game {

constexpr Color DATE_COLOR = 0xa0a0a0;
constexpr double DATE_WIDTH = 80;

void VTournamentHeaderItem::construct()
{
    VItem::construct();
    auto& theme = G::theme();
    _name = addText(HorizontalAlign::Left);
    _name->setX(padding);
    _date = put(theme.createText(theme.textSettingsWhiteSmall.aligned(HorizontalAlign::Right))).get();
    _date->setColor(DATE_COLOR);
    _reward = put(theme.createIconLabelWhiteSmall(theme.texture("icon_small_money")));
    _reward->setX(padding);
}

void VTournamentHeaderItem::show(const Ref<Item>& item)
{
    VItem::setData(item);
    const auto& round = item->value;
    auto& theme = G::theme();
    // Shades alternate from the final backwards: 1 match gives 0 and light, 2 give 1 and dark, 4
    // give 2 and light.
    const bool isDark = std::countr_zero(unsigned(round.step)) % 2;
    background()->setTexture(theme.texture(isDark ? "item_background_black_dark" : "item_background_black_light"));
    _name->setText(round.name());
    _date->setText(round.date);
    const int reward = round.reward();
    _reward->setVisible(reward > 0);
    _reward->setText(G::lang().number(reward));
    if (reward > 0)
        _reward->iconImage()->setTexture(theme.texture("icon_small_" + round.rewardType()));
    setW(w());
    setH(h());
}

void VTournamentHeaderItem::setW(double w)
{
    VItem::setW(w);
    _date->setX(w - padding - DATE_WIDTH);
    _date->setWidth(DATE_WIDTH);
    // The name gets what the measured date text leaves, less three paddings, so the date must be
    // set before.
    _name->setWidth(w - 3 * padding - _date->textBounds().width);
}

void VTournamentHeaderItem::setH(double h)
{
    VItem::setH(h);
    // A height may be set before construct() has made the reward, the last of the parts.
    if (!_reward)
        return;
    // With a reward the name moves to the upper half: at a height of 60 and a name of 20, to 7
    // instead of 20.
    _name->setY(_reward->visible() ? half(h / 2 - _name->height()) + 2 : half(h - _name->height()));
    _reward->setY(h / 2 + half(h / 2 - _reward->h()));
    _date->setHeight(h);
}

}
