/*
 * Wires an accept button to onClose(), so that it takes the same path as the close button.
 */
#pragma once

#include "framework/view/VMiniGameDialogMessage.h"
#include "ui/Button.h"

namespace framework {

// A message with one button, which closes it.
class VMiniGameDialogAlert : public VMiniGameDialogMessage {
public:
    // Comes after "default", so a fitting small size wins.
    VMiniGameDialogAlert() { classNames.push_back("small"); }

    Ref<Button> accept;

    virtual void addAccept(Ref<Button> button)
    {
        accept = std::move(button);
        accept->click = [this] { onClose(); };
        addButton(accept);
    }
};

}
