#pragma once

#include "framework/view/VMiniGameDialog.h"

namespace framework {

// A dialog with a text that fills the inner area. For a long text, the dialog grows as far as the screen allows.
class VMiniGameDialogMessage : public VMiniGameDialog {
public:
    // Reduces the dialog's height to what the text and the icon need.
    void shrink();

protected:
    void layOut(Room inner) override;

private:
    bool placeBelowIcon(const Room& inner, double textScale);
};

}
