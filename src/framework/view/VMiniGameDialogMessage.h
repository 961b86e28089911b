#pragma once

#include "framework/view/VMiniGameDialog.h"

namespace framework {

// A text that fills the inner area.
class VMiniGameDialogMessage : public VMiniGameDialog {
public:
    void resize(double width, double height) override;
};

}
