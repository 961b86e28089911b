#pragma once

#include "ui/Button.h"

namespace ui {

// A button that each press turns on or off, with a check box as its icon.
class ButtonToggle : public Button {
public:
    ButtonToggle(Ref<Texture> unchecked, Ref<Texture> checked);

    Ref<Texture> textureUnchecked;
    Ref<Texture> textureChecked;
    // The label changes only when both are given.
    std::string textUnSelected;
    std::string textSelected;

    Signal<> signalToggled; // by a press, before the click
    Signal<> signalChanged; // by whatever

    void setSelected(bool selected) override;

protected:
    void onClick() override;
};

}
