#include "framework/view/VMiniGameDialogMessage.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "runtime/Numbers.h"
#include "ui/Image.h"

namespace framework {

constexpr double LINE = 24, ICON_GAP = 12, SMALLEST_ICON = 60;

// Places the icon above the text if both fit, or else to its left. If the text is too long, the dialog grows as far as
// the screen allows.
void VMiniGameDialogMessage::layOut(Room inner)
{
    const double most = std::max(h(), game->display->height() - 2.0 * settings.fullscreenMargin);
    // Returns the scale of the letters in the highest dialog: no height helps a word that is too wide.
    const auto fillWidth = [&] {
        message->setWidth(inner.width);
        message->setHeight(inner.height + most - h());
        const double largest = message->textScale();
        message->setHeight(inner.height);
        message->centerPivot();
        return largest;
    };
    double largest = fillWidth();
    if (icon && placeBelowIcon(inner, largest))
        return;
    if (icon) {
        const Room left = inner.takeLeft(icon->width(), ICON_GAP);
        icon->setX(left.x + half(left.width));
        largest = fillWidth();
    }
    message->setPosition(inner.x + half(inner.width), inner.bottom() - half(message->height()));
    if (icon)
        icon->setY(message->y());
    if (message->textScale() < largest && h() + LINE <= most)
        resize(w(), h() + LINE);
}

void VMiniGameDialogMessage::shrink()
{
    const double content = message->textBounds().height + (icon ? icon->height() + ICON_GAP : 0);
    resize(w(), h() - std::max(0.0, innerH() - content - 2 * LINE));
}

// Centers icon and text below the title, and makes a large icon smaller if necessary. Returns false when they don't
// fit, or only with letters below this scale.
bool VMiniGameDialogMessage::placeBelowIcon(const Room& inner, double textScale)
{
    icon->setScale(1);
    const double text = message->textBounds().height;
    const double size = std::min(icon->height(), inner.height - text - ICON_GAP);
    const bool isFree = !title || !title->visible() || title->y() + title->height() <= inner.y;
    if (!isFree || message->textScale() < textScale || size < std::min(icon->height(), SMALLEST_ICON))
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
