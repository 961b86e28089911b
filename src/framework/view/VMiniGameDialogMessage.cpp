#include "framework/view/VMiniGameDialogMessage.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "runtime/Numbers.h"
#include "ui/Image.h"

namespace framework {

constexpr double LINE = 24, ICON_GAP = 12, SMALLEST_ICON = 60;

// An icon stands above the text if both fit, else at its left. Where the text is too long for its size, the dialog
// grows with it, as far as the screen lets it.
void VMiniGameDialogMessage::layOut(Room inner)
{
    message->setHeight(inner.height);
    message->setWidth(inner.width);
    message->centerPivot();
    if (icon && placeBelowIcon(inner))
        return;
    if (icon) {
        const Room left = inner.takeLeft(icon->width(), ICON_GAP);
        icon->setX(left.x + half(left.width));
        message->setWidth(inner.width);
        message->centerPivot();
    }
    message->setPosition(inner.x + half(inner.width), inner.bottom() - half(message->height()));
    if (icon)
        icon->setY(message->y());
    if (message->textScale() < 1 && h() + LINE <= game->display->height() - 2 * settings.fullscreenMargin)
        resize(w(), h() + LINE);
}

void VMiniGameDialogMessage::shrink()
{
    const double content = message->textBounds().height + (icon ? icon->height() + ICON_GAP : 0);
    resize(w(), h() - std::max(0.0, innerH() - content - 2 * LINE));
}

// Both in the middle of what the title leaves. A large icon may get smaller.
bool VMiniGameDialogMessage::placeBelowIcon(const Room& inner)
{
    icon->setScale(1);
    const double text = message->textBounds().height;
    const double size = std::min(icon->height(), inner.height - text - ICON_GAP);
    const bool isFree = !title || !title->visible() || title->y() + title->height() <= inner.y;
    if (!isFree || message->textScale() < 1 || size < std::min(icon->height(), SMALLEST_ICON))
        return false;
    icon->setScale(size / icon->height());
    const double top = inner.y + half(inner.height - size - ICON_GAP - text);
    icon->setPosition(inner.x + half(inner.width), top + half(size));
    message->setHeight(text + LINE);
    message->centerPivot();
    message->setPosition(icon->x(), top + size + ICON_GAP + half(text));
    return true;
}

}
