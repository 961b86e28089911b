/*
 * Tells the two answers apart: accepting calls confirmFn and leaves the closing to it, while
 * rejecting takes the same path as the close button.
 */
#include "framework/view/VMiniGameDialogConfirm.h"

#include "ui/Button.h"
#include "ui/IconLabel.h"

namespace framework {

void VMiniGameDialogConfirm::addAccept(Ref<Button> button)
{
    accept = std::move(button);
    accept->click = [this] { onAccept(); };
    addButton(accept);
}

void VMiniGameDialogConfirm::addReject(Ref<Button> button)
{
    reject = std::move(button);
    reject->click = [this] { onClose(); };
    addButton(reject);
}

void VMiniGameDialogConfirm::addPrice(Ref<IconLabel> tag)
{
    price = std::move(tag);
    accept->addTag(price);
    accept->alignRight = true;
}

void VMiniGameDialogConfirm::onAccept()
{
    // Without confirmFn, accepting does nothing.
    if (confirmFn)
        confirmFn(true);
}

}
