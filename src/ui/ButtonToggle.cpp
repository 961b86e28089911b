/*
 * Flips the selection on each accepted press and swaps picture and label to match, before the
 * signals and the ordinary click go out.
 */
#include "ui/ButtonToggle.h"

namespace ui {

ButtonToggle::ButtonToggle(Ref<Texture> unchecked, Ref<Texture> checked)
    : textureUnchecked(std::move(unchecked))
    , textureChecked(std::move(checked))
{
    addIconImage(textureUnchecked);
}

void ButtonToggle::setSelected(bool selected)
{
    if (selected == this->selected())
        return;
    Button::setSelected(selected);
    if (Image* image = iconImage())
        image->setTexture(selected ? textureChecked : textureUnchecked);
    if (!textSelected.empty() && !textUnSelected.empty())
        setTextLabel(selected ? textSelected : textUnSelected);
    signalChanged.dispatch();
}

void ButtonToggle::onClick()
{
    // Touches arrive here even while the button is disabled, so the check must come before the
    // selection changes.
    if (!enabled() || !stage())
        return;
    setSelected(!selected());
    signalToggled.dispatch();
    Button::onClick();
}

}
