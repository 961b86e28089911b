#include "game/team/VTeamComparisonItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/VTeamName.h"
#include "ui/IconLabel.h"

namespace game {

void VTeamComparisonItem::construct()
{
    VItem::construct();
    for (const bool right : { false, true }) {
        auto& value = _values[right] = addIconLabel("icon_quality");
        value->setHorizontalAlign(right ? HorizontalAlign::Right : HorizontalAlign::Left);
        value->setIconAlign(right ? HorizontalAlign::Right : HorizontalAlign::Left);
        auto& name = _names[right] = &add<VTeamName>();
        name->alignRight = right;
        name->setY(half(h() - name->h()));
    }
    _names[1]->label().setSettings(_names[1]->label().settings().aligned(HorizontalAlign::Right));
    _title = addText(HorizontalAlign::Center);
}

void VTeamComparisonItem::show(const Ref<TeamFigure>& figure)
{
    VItem::setData(figure);
    _title->setText(G::lang().t(figure->name));
    _title->setColor(TITLE_COLOR);
    for (const std::size_t side : { 0, 1 }) {
        const auto& team = figure->teams[side];
        _names[side]->setVisible(bool(team));
        _names[side]->setTeam(team);
        auto& value = *_values[side];
        value.setVisible(!team);
        value.setText(figure->values[side] == "NaN" ? "?" : figure->values[side]);
        if (!figure->icon.empty())
            value.iconImage()->setTexture(G::theme().texture(figure->icon));
        toggleIcon(value, !figure->icon.empty());
    }
}

// The names leave the middle to the title.
void VTeamComparisonItem::setW(double w)
{
    constexpr double TITLE_WIDTH = 140;
    VItem::setW(w);
    const double side = half(w - TITLE_WIDTH) - padding - spacing;
    for (auto* part : each<Container>(_values[0], _values[1], _names[0], _names[1]))
        part->setW(side);
    for (auto* part : each(_values[0], _names[0]))
        part->setX(padding);
    for (auto* part : each(_values[1], _names[1]))
        part->setX(w - padding - side);
    _title->setX(half(w - TITLE_WIDTH));
    _title->setWidth(TITLE_WIDTH);
}

}
