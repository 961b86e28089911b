/*
 * Fills an inbox row with a letter's sender and title, lets the theme style them for that letter,
 * and centres the two lines beside an optional icon.
 */
#include "society/inbox/VMiniGameInboxItem.h"

#include "society/SocietyTheme.h"

namespace society {

VMiniGameInboxItem::VMiniGameInboxItem(SocietyTheme& theme)
    : _theme(&theme)
{
}
VMiniGameInboxItem::~VMiniGameInboxItem() = default;

void VMiniGameInboxItem::addIcon(const Ref<Texture>& texture)
{
    if (texture)
        _icon = add<Image>(texture);
}

void VMiniGameInboxItem::show(const Ref<MiniGameInboxMessage>& message)
{
    _from->setText(message->from ? message->from->name : "Server");
    _title->setText(message->title());
    // The theme formats the parts on every show(), so a row follows changes such as a letter
    // having been read.
    _theme->formatInboxItemTitle(*_title, *message);
    _theme->formatInboxItemFrom(*_from, *message);
    if (_icon)
        _theme->formatInboxItemIcon(*_icon, *message);
}

void VMiniGameInboxItem::layOut()
{
    setWidth(*_background, w());
    setHeight(*_background, h());
    double left = spacing.paddingL;
    if (_icon)
        left = placePart(*_icon, left) + spacing.gapH;
    for (const auto& text : { _from, _title })
        placePart(*text, left, w() - spacing.paddingR);
    // Centres both lines as one block: with a height of 100, lines of 30 and 20 and a gap of 10,
    // the sender is at 20 and the title at 60.
    _from->setY(half(h() - _from->height() - spacing.gapV - _title->height()));
    _title->setY(_from->y() + _from->height() + spacing.gapV);
}

}
