#include "framework/view/VMiniGameDialogMessage.h"

#include "runtime/Numbers.h"
#include "runtime/Text.h"

namespace framework {

void VMiniGameDialogMessage::resize(double width, double height)
{
    VMiniGameDialog::resize(width, height);
    if (!message)
        return;
    message->setWidth(innerW());
    message->setHeight(innerH());
    message->centerPivot();
    message->setX(innerL() + half(innerW()));
    message->setY(innerB() - half(message->height()));
}

}
