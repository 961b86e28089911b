#pragma once

#include "framework/view/VMiniGameDialog.h"

namespace framework {

// A text that fills the inner area.
class VMiniGameDialogMessage : public VMiniGameDialog {
protected:
    void layOut(Room inner) override;

private:
    bool placeBelowIcon(const Room& inner);
};

}
