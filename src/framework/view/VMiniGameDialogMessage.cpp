#include "framework/view/VMiniGameDialogMessage.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "runtime/Numbers.h"
#include "ui/Image.h"

namespace framework {

constexpr double LINE = 24, BESIDE_ICON = 12;

// An icon stands at the left of the text. Where that is too long for its size, the dialog grows with it, as far as the
// screen lets it.
void VMiniGameDialogMessage::layOut(Room inner)
{
    if (icon) {
        const Room left = inner.takeLeft(icon->width(), BESIDE_ICON);
        icon->setX(left.x + half(left.width));
    }
    message->setHeight(inner.height);
    message->setWidth(inner.width);
    message->centerPivot();
    message->setX(inner.x + half(inner.width));
    message->setY(inner.bottom() - half(message->height()));
    if (icon)
        icon->setY(message->y());
    if (message->textScale() < 1 && h() + LINE <= game->display->height() - 2 * settings.fullscreenMargin)
        resize(w(), h() + LINE);
}

}
