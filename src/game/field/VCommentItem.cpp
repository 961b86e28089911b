#include "game/field/VCommentItem.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/match/Match.h"
#include "ui/IconLabel.h"

#include <algorithm>

namespace game {

// The clock stands on the plate of the arrow, whose point is towards the side.
constexpr double ARROW_MIDDLE = 23, CLOCK_WIDTH = 44, CLOCK_ROOM = 38;

void VCommentItem::construct()
{
    VItem::construct();
    const auto addLabel = [this](HorizontalAlign align) {
        auto* const label = addIconLabel("icon_goal");
        label->setHorizontalAlign(align);
        label->setIconAlign(HorizontalAlign::Right);
        return label;
    };
    _home = addLabel(HorizontalAlign::Right);
    _away = addLabel(HorizontalAlign::Left);
    _arrow = &add<Image>(G::theme().texture("match_comments_arrow"));
    _arrow->setPivotX(ARROW_MIDDLE);
    _arrow->setY(half(h() - _arrow->height()));
    _clock = put(G::theme().createTextBlackSmall());
    _clock->setWidth(CLOCK_WIDTH);
    _clock->setY(half(h() - _clock->height()));
}

static std::string iconOf(const MatchComment& comment)
{
    constexpr std::string_view SHOWN[] { "card_red", "card_yellow", "change", "injury", "goal" };
    return std::ranges::find(SHOWN, comment.type) == std::end(SHOWN) ? "" : "icon_" + comment.type;
}

void VCommentItem::show(const Ref<Boxed<MatchComment>>& item)
{
    VItem::setData(item);
    if (!item)
        return;
    const auto& comment = item->value;
    _isHome = comment.dom.value_or(false);
    background()->setTexture(G::theme().texture(_isHome ? "item_background_blue_dark" : "item_background_red_dark"));
    _arrow->setScaleX(_isHome ? -1 : 1);
    _clock->setText(Match::timeString(comment.matchTime, "m'", comment.period));
    const auto icon = iconOf(comment);
    for (auto* const label : { _home, _away }) {
        label->setVisible((label == _home) == _isHome);
        if (!icon.empty())
            label->iconImage()->setTexture(G::theme().texture(icon));
        label->setText(comment.text);
        toggleIcon(*label, !icon.empty());
    }
    setW(w());
}

void VCommentItem::setW(double w)
{
    VItem::setW(w);
    const double middle = half(w), room = middle - CLOCK_ROOM - spacing;
    background()->setWidth(middle);
    background()->setX(_isHome ? 0 : w - middle);
    _arrow->setX(middle);
    _clock->setX(middle - CLOCK_WIDTH / 2);
    _home->setX(padding);
    _home->setW(room);
    _away->setX(w - padding - room);
    _away->setW(room);
}

}
