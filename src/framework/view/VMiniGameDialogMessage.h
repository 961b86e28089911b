#pragma once

#include "framework/view/VMiniGameDialog.h"

namespace framework {

// A dialog with a text that fills the inner area.
class VMiniGameDialogMessage : public VMiniGameDialog {
public:
    // Reduces the dialog's height to what the text needs.
    void shrink();

protected:
    void layOut(Room inner) override;

private:
    bool placeBelowIcon(const Room& inner);
};

}
