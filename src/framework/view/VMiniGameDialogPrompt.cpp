/*
 * Gives the input the inner area's width but the dialog's whole height.
 */
#include "framework/view/VMiniGameDialogPrompt.h"

namespace framework {

void VMiniGameDialogPrompt::addSubmit(Ref<Button> button)
{
    submit = std::move(button);
    addButton(submit);
}

void VMiniGameDialogPrompt::layOut(Room inner) { spread(*input, { inner.x, 0, inner.width, h() }); }

}
