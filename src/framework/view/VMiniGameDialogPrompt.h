#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "ui/Input.h"

namespace framework {

// Asks for a line of text. The caller sets what the button does.
class VMiniGameDialogPrompt : public VMiniGameDialog {
public:
    VMiniGameDialogPrompt() { classNames.push_back("small"); }

    Ref<Input> input;
    Ref<Button> submit;

    void addInput(Ref<Input> field) { input = put(std::move(field)); }
    void addSubmit(Ref<Button> button);
    void focus() override { input->focus(); }

protected:
    void layOut(Room inner) override;
};

}
