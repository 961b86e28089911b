/*
 * Shows one figure as a title in the middle, with a club's value at either end. construct() makes
 * the parts, show() fills them from a TeamFigure and setW() places them. Index 0 is the left side
 * and 1 the right one, in the views as in the values.
 */
#include "game/team/VTeamComparisonItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/IconLabel.h"

namespace game {

void VTeamComparisonItem::construct()
{
    VItem::construct();
    for (const bool right : { false, true }) {
        // The texture is only a start: show() sets that of the figure, or turns the icon off if it
        // has none.
        auto& value = _values[right] = addIconLabel("icon_quality");
        value->setHorizontalAlign(right ? HorizontalAlign::Right : HorizontalAlign::Left);
        value->setIconAlign(right ? HorizontalAlign::Right : HorizontalAlign::Left);
    }
    _title = addText(HorizontalAlign::Center);
}

void VTeamComparisonItem::show(const Ref<TeamFigure>& figure)
{
    VItem::setData(figure);
    _title->setText(G::lang().t(figure->name));
    _title->setColor(TITLE_COLOR);
    for (const std::size_t side : { 0, 1 }) {
        auto& value = *_values[side];
        value.setText(figure->values[side] == "NaN" ? "?" : figure->values[side]);
        if (!figure->icon.empty())
            value.iconImage()->setTexture(G::theme().texture(figure->icon));
        toggleIcon(value, !figure->icon.empty());
    }
}

void VTeamComparisonItem::setW(double w)
{
    constexpr double TITLE_WIDTH = 140;
    VItem::setW(w);
    // With a w of 400, 260 remain beside the title, so each value gets 130 less padding and
    // spacing.
    const double side = half(w - TITLE_WIDTH) - padding - spacing;
    for (auto* const value : _values)
        value->setW(side);
    _values[0]->setX(padding);
    _values[1]->setX(w - padding - side);
    _title->setX(half(w - TITLE_WIDTH));
    _title->setWidth(TITLE_WIDTH);
}

}
