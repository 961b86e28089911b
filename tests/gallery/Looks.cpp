/*
 * Puts the look of a button together in steps: states() gathers the pictures, buttons() adds size,
 * font and padding, and button() makes a wider button from these with an action.
 */
#include "Looks.h"
#include "ui/ButtonSettings.h"

namespace gallery {

constexpr Rectangle PLATE { 10, 8, 84, 36 };

Ref<IButtonBackground> states(const std::string& name, const Rectangle& grid)
{
    const auto look = make<ButtonBackgroundImage>(
        picture(name + "_up"), picture(name + "_down"), picture(name + "_disabled"), picture(name + "_selected"));
    look->scale9Grid = grid;
    return look;
}

ButtonSettings buttons(const std::string& name)
{
    ButtonSettings settings {
        .w = 104, .h = 52, .textSettings = letters("font_black"), .background = states(name, PLATE)
    };
    settings.spacing.paddingL = settings.spacing.paddingR = 10;
    return settings;
}

Ref<Button> button(const std::string& text, Action click)
{
    // This is a copy, so the new width doesn't reach other callers of buttons().
    ButtonSettings look = buttons();
    look.w = 160;
    const auto made = make<Button>(look, text);
    made->click = std::move(click);
    return made;
}

}
