#pragma once

#include "ui/Button.h"

namespace ui {

// A button with a check box that each press turns on or off.
class ButtonToggle : public Button {
public:
    ButtonToggle(Ref<Texture> unchecked, Ref<Texture> checked);

    // The pictures of the check box. A new one shows when the selection changes next.
    Ref<Texture> textureUnchecked;
    Ref<Texture> textureChecked;

    // Labels for each state, shown from the next change of the selection. The label stays the same unless both are set.
    std::string textUnSelected;
    std::string textSelected;

    Signal<> signalToggled; // the user pressed the button; sent before its click
    Signal<> signalChanged; // the user or the program changed the selection

    void setSelected(bool selected) override;

protected:
    void onClick() override;
};

}
