/*
 * Shows a letter of the inbox list: an optional icon, and beside it the sender above the title.
 * setData() fills in the texts and lets the theme format them to suit the message, while a change
 * of size places the parts again. Both texts must be added before the row gets an item or a size,
 * and the background before it gets a size.
 */
#include "framework/inbox/VMiniGameInboxItem.h"

#include "framework/MiniGameTheme.h"
#include "framework/inbox/MiniGameInboxMessage.h"

#include <algorithm>

namespace framework {

VMiniGameInboxItem::VMiniGameInboxItem(MiniGameTheme& theme)
    : _theme(&theme)
{
}
// Defined here, where MiniGameTheme is a complete type, since releasing `_theme` may need that.
VMiniGameInboxItem::~VMiniGameInboxItem() = default;

void VMiniGameInboxItem::addBackground(Ref<DisplayObject> background)
{
    _background = std::move(background);
    addChild(_background);
}

void VMiniGameInboxItem::addIcon(const Ref<Texture>& texture)
{
    if (texture)
        _icon = add<Image>(texture);
}

void VMiniGameInboxItem::addFrom(Ref<Text> text)
{
    _from = std::move(text);
    addChild(_from);
}

void VMiniGameInboxItem::addTitle(Ref<Text> text)
{
    _title = std::move(text);
    addChild(_title);
}

void VMiniGameInboxItem::setData(Ref<Object> item)
{
    const auto* const message = dynamic_cast<const MiniGameInboxMessage*>(item.get());
    // A row without a message goes blank, while a message without a sender is shown as the
    // server's.
    _from->setText(!message ? "" : message->from ? message->from->name : "Server");
    _title->setText(message ? message->title() : "");
    if (!message)
        return;
    _theme->formatInboxItemTitle(*_title, *message);
    _theme->formatInboxItemFrom(*_from, *message);
    if (_icon)
        _theme->formatInboxItemIcon(*_icon, *message);
}

void VMiniGameInboxItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    layOut();
}

void VMiniGameInboxItem::setH(double h)
{
    InfiniteContainerItem::setH(h);
    layOut();
}

void VMiniGameInboxItem::layOut()
{
    setWidth(*_background, w());
    setHeight(*_background, h());
    double left = spacing.paddingL;
    if (_icon) {
        _icon->setX(left);
        _icon->setY(half(h() - _icon->height()));
        left += _icon->width() + spacing.gapH;
    }
    // Sender and title are centred as one block: with a height of 140, texts of 30 and 40 and a
    // gap of 10, the block is 80 high, so they start at 30 and 70.
    const double tall = _from->height() + spacing.gapV + _title->height();
    _from->setY(half(h() - tall));
    _title->setY(_from->y() + _from->height() + spacing.gapV);
    for (const auto& text : { _from, _title }) {
        text->setX(left);
        // At least 1, even if the icon and the paddings use up the row.
        text->setWidth(std::max(1.0, w() - spacing.paddingR - left));
    }
}

}
