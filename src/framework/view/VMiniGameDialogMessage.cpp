#include "framework/view/VMiniGameDialogMessage.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "runtime/Numbers.h"
#include "ui/Image.h"
#include "ui/breakEvenly.h"

namespace framework {

constexpr double LINE = 24, BESIDE_ICON = 12;

// An icon stands at the left of the text. Where that is too long for its size, the dialog grows with it, as far as the
// screen lets it.
void VMiniGameDialogMessage::resize(double width, double height)
{
    VMiniGameDialog::resize(width, height);
    if (!message)
        return;
    const double beside = icon ? icon->width() + BESIDE_ICON : 0;
    message->setHeight(innerH());
    breakEvenly(*message, innerW() - beside);
    message->centerPivot();
    message->setX(innerL() + beside + half(innerW() - beside));
    message->setY(innerB() - half(message->height()));
    if (icon) {
        icon->setX(innerL() + half(icon->width()));
        icon->setY(message->y());
    }
    if (message->textScale() < 1 && height + LINE <= game->display->height() - 2 * settings.fullscreenMargin)
        resize(width, height + LINE);
}

}
