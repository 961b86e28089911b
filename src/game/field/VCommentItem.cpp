/*
 * Lays out a comment row in two halves around the clock. show() picks the side, colours, icon and
 * text, then has setW() place everything, because the positions depend on all of these. A comment
 * without a side is treated like one about the away side.
 */
#include "game/field/VCommentItem.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/match/Match.h"

#include <algorithm>

namespace game {

// The clock is on the plate of the arrow, which points to the side that the comment is about.
constexpr double ARROW_MIDDLE = 23, CLOCK_WIDTH = 44, CLOCK_ROOM = 38;
constexpr double ICON_GAP = 4;

void VCommentItem::construct()
{
    VItem::construct();
    _text = addText(HorizontalAlign::Left);
    _text->setY(0);
    _text->setHeight(h());
    _icon = &add<Image>(G::theme().texture("icon_goal"));
    _icon->setY(half(h() - _icon->height()));
    _arrow = &add<Image>(G::theme().texture("match_comments_arrow"));
    // Flipping the scale turns the arrow around this point, so the plate stays under the clock in
    // both directions.
    _arrow->setPivotX(ARROW_MIDDLE);
    _arrow->setY(half(h() - _arrow->height()));
    _clock = put(G::theme().createTextBlackSmall());
    _clock->setWidth(CLOCK_WIDTH);
    _clock->setY(half(h() - _clock->height()));
}

static std::string iconOf(const MatchComment& comment)
{
    constexpr std::string_view SHOWN[] { "card_red", "card_yellow", "change", "injury", "goal" };
    // Only an exact match gives an icon: "goal" becomes "icon_goal", and other types give an empty
    // name, which hides the image.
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
    _clock->setText(Match::timeString(comment.matchTime));
    const auto icon = iconOf(comment);
    _icon->setVisible(!icon.empty());
    if (!icon.empty())
        _icon->setTexture(G::theme().texture(icon));
    TextFormat format = _text->format();
    format.horizontalAlign = _isHome ? HorizontalAlign::Right : HorizontalAlign::Left;
    format.verticalAlign = VerticalAlign::Center;
    _text->setFormat(std::move(format));
    _text->setText(comment.text);
    // Repeats the layout at the same width, since the side, the text and the icon may have
    // changed.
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
    const double left = _isHome ? padding : w - padding - room;
    const double icon = _icon->visible() ? _icon->width() + ICON_GAP : 0;
    _text->setX(left);
    _text->setWidth(std::max(1.0, room - icon));
    // Needs the new text width, as the bounds follow from it. With a room of 150 and an icon 20
    // wide, the text gets 126. Right-aligned letters end near 126, and the icon fills 130 to 150,
    // next to the clock.
    _icon->setX(left + _text->textBounds().right() + ICON_GAP);
}

}
