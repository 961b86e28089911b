/*
 * Builds, fills and lays out one row of the inbox. construct() creates the parts, show() fills
 * them from a message, and setW() places them, since their positions depend on each other's
 * measured widths. show() therefore ends by running setW() again with the current width, which
 * also gives the row its new height.
 */
#include "game/inbox/VMessageItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/createLeft.h"
#include "ui/Button.h"

#include <algorithm>

namespace game {

constexpr double READ_ALPHA = 0.6;
constexpr double AROUND_TEXT = 23;
constexpr double ICON_SIZE = 32, AROUND_STATE = 8;

void VMessageItem::construct()
{
    VItem::construct();
    auto& theme = G::theme();
    _icon = &add<Image>();
    _badge = &add<Image>(ScaleGridTexture(theme.texture("position_background"), { 8, 0, 30, 0 }));
    _badge->setX(padding + ICON_SIZE + spacing);
    _state = put(theme.createTextBlackSmall());
    _state->setAutoSizeH(true);
    _state->setX(_badge->x() + AROUND_STATE);
    _text = put(createLeft(theme.textSettingsWhite, true));
    _action = put(theme.createButtonShort(" "));
    _action->setW(Theme::buttonSmallW);
    _date = put(theme.createTextWhiteSmall());
    _date->setAutoSizeH(true);
    setHandCursor(true);
}

void VMessageItem::show(const Ref<Message>& message)
{
    VItem::setData(message);
    const auto& lang = G::lang();
    const auto& kind = message->kind();
    _icon->setTexture(G::theme().texture(kind.icon));
    _icon->readjustSize();
    _icon->scaleInBounds(unsigned(ICON_SIZE), unsigned(ICON_SIZE));
    // Centres a narrow icon in its square, so that the texts of all rows line up: an icon 20 wide
    // moves (32 - 20) / 2 = 6 to the right.
    _icon->setX(padding + half(ICON_SIZE - _icon->width()));
    const auto state = message->state();
    _badge->setVisible(!state.empty());
    _state->setVisible(!state.empty());
    _state->setText(state.empty() ? "" : lang.t("message.state." + state));
    // Needs the new text of _state, whose width follows its content.
    _badge->setWidth(_state->width() + 2 * AROUND_STATE);
    _text->setText(message->text());
    _text->setColor(message->color());
    _text->setAlpha(message->read ? READ_ALPHA : 1);
    _action->setVisible(!kind.action.empty());
    _action->setTextLabel(kind.action.empty() ? "" : lang.t("message.action." + kind.action));
    _date->setText(message->getDate());
    setW(w());
}

void VMessageItem::setW(double w)
{
    VItem::setW(w);
    // Placed from the right edge inwards, because the text gets what the date and the button
    // leave.
    _date->setX(w - padding - _date->width());
    _action->setX(_date->x() - spacing - _action->w());
    _text->setX(_badge->x() + (_badge->visible() ? _badge->width() + spacing : 0));
    // A hidden button leaves its space to the text. With the date at 400, a spacing of 10 and the
    // text at 100, the text is 290 wide. The minimum of 1 keeps the width positive in a very
    // narrow row.
    _text->setWidth(std::max(1.0, (_action->visible() ? _action->x() : _date->x()) - spacing - _text->x()));
    // The text's height depends on the width set above, and the centring below needs the final
    // height.
    setH(std::max(Theme::listItemHeight, _text->height() + AROUND_TEXT));
    for (auto* part : each(_icon, _badge, _state, _text, _action, _date))
        part->setY(half(h() - part->layoutHeight()));
}

}
