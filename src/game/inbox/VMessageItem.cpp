#include "game/inbox/VMessageItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/createLeft.h"
#include "ui/Button.h"

namespace game {

constexpr double READ_ALPHA = 0.6;
constexpr double AROUND_TEXT = 23;

void VMessageItem::construct()
{
    VItem::construct();
    auto& theme = G::theme();
    _badge = &add<Image>(theme.texture("position_background"));
    _badge->setX(padding);
    _state = theme.createTextBlackSmall();
    _state->setWidth(_badge->width());
    _state->setX(padding);
    _text = createLeft(theme.textSettingsWhite, true);
    _action = theme.createButtonShort(" ");
    _action->setW(Theme::buttonSmallW);
    _date = theme.createTextWhiteSmall();
    _date->setAutoSizeH(true);
    for (const Ref<DisplayObject>& part : std::initializer_list<Ref<DisplayObject>> { _state, _text, _action, _date })
        addChild(part);
    setHandCursor(true);
}

void VMessageItem::show(const Ref<Message>& message)
{
    VItem::setData(message);
    const auto& lang = G::lang();
    const auto state = message->state();
    _badge->setVisible(!state.empty());
    _state->setVisible(!state.empty());
    _state->setText(state.empty() ? "" : lang.t("message.state." + state));
    _text->setText(message->text());
    _text->setColor(message->color());
    _text->setAlpha(message->read ? READ_ALPHA : 1);
    const bool isLetter = message->type == "message";
    _action->setVisible(isLetter || message->type == "guild.invite");
    _action->setTextLabel(lang.t(isLetter ? "message.action.reply" : "message.action.see"));
    _date->setText(message->getDate());
    setW(w());
}

void VMessageItem::setW(double w)
{
    VItem::setW(w);
    _date->setX(w - padding - _date->width());
    _action->setX(_date->x() - spacing - _action->w());
    _text->setX(_badge->visible() ? _badge->x() + _badge->width() + spacing : spacing);
    _text->setWidth(std::max(1.0, (_action->visible() ? _action->x() : _date->x()) - spacing - _text->x()));
    setH(std::max(Theme::listItemHeight, _text->height() + AROUND_TEXT));
    for (const Ref<DisplayObject>& part :
        std::initializer_list<Ref<DisplayObject>> { _badge, _state, _text, _action, _date })
        part->setY(half(h() - part->layoutHeight()));
}

}
