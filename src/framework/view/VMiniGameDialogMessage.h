#pragma once

#include "framework/view/VMiniGameDialog.h"

namespace framework {

// A text that fills the inner area.
class VMiniGameDialogMessage : public VMiniGameDialog {
public:
    // Takes away the height that its text has no use for.
    void shrink();

protected:
    void layOut(Room inner) override;

private:
    bool placeBelowIcon(const Room& inner);
};

}
