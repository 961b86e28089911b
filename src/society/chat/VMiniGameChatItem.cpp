/*
 * Lays out a chat row whose height follows from its texts. A new item or width ends in
 * updateHeight(), which adds up the spacing and the texts and passes the sum to setH(). That
 * method stacks the title above the text and stretches the background between the margins.
 */
#include "society/chat/VMiniGameChatItem.h"

#include <algorithm>

namespace society {

void VMiniGameChatItem::show(const Ref<MiniGameChatItem>& item)
{
    if (_title)
        _title->setText(item->getTitle(game));
    if (_text)
        _text->setText(item->getText(game));
    updateHeight();
}

void VMiniGameChatItem::updateHeight()
{
    setH(spacing.spacingV() + (_title ? _title->height() + spacing.gapV : 0) + (_text ? _text->height() : 0));
}

void VMiniGameChatItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    if (_background) {
        _background->setX(spacing.marginL);
        setWidth(*_background, w - spacing.marginH());
    }
    for (const auto& text : { _title, _text }) {
        if (!text)
            continue;
        text->setX(spacing.spacingL());
        // Keeps the width at 1 or more when the row is narrower than its own spacing.
        text->setWidth(std::max(1.0, w - spacing.spacingH()));
    }
    updateHeight();
}

void VMiniGameChatItem::setH(double h)
{
    InfiniteContainerItem::setH(h);
    double top = spacing.spacingT();
    if (_title) {
        _title->setY(top);
        top += _title->height() + spacing.gapV;
    }
    if (_text)
        _text->setY(top);
    if (_background) {
        _background->setY(spacing.marginT);
        setHeight(*_background, h - spacing.marginV());
    }
}

}
