/*
 * Implements two looks for a button background, one from textures and one from plain colours.
 * create() builds the shape once, and show() then restyles that same shape for each change of
 * state, so it must set everything that an earlier state may have left behind. As the looks are
 * const here and may be shared, with() returns a changed copy instead of altering the original.
 */
#include "ui/ButtonBackground.h"

#include "runtime/display/Quad.h"
#include "ui/Image.h"

namespace ui {

ButtonBackgroundImage::ButtonBackgroundImage(Ref<Texture> up, Ref<Texture> down, Ref<Texture> disabled,
    Ref<Texture> selected, Color tintDown, Color tintDisabled)
    : _textures { std::move(up), std::move(down), std::move(disabled), std::move(selected) }
    , _tintDown(tintDown)
    , _tintDisabled(tintDisabled)
{
}

Ref<ButtonBackgroundImage> ButtonBackgroundImage::with(ButtonState state, Ref<Texture> texture) const
{
    const auto& [up, down, disabled, selected] = _textures;
    const auto copy = make<ButtonBackgroundImage>(up, down, disabled, selected, _tintDown, _tintDisabled);
    copy->_textures[std::size_t(state)] = std::move(texture);
    // The constructor doesn't take the grid, so without this line the copy would stretch as a
    // whole.
    copy->scale9Grid = scale9Grid;
    return copy;
}

Ref<DisplayObject> ButtonBackgroundImage::create() const
{
    const auto image = make<Image>(texture(ButtonState::Up));
    image->setScale9Grid(scale9Grid);
    return image;
}

// The order of the checks matters, because each fallback feeds the next. With only an Up texture,
// Disabled turns into Down and then into Up, and _tintDown replaces _tintDisabled.
void ButtonBackgroundImage::show(DisplayObject& shape, ButtonState state) const
{
    constexpr Color UNTINTED = 0xffffff;
    Color tint = UNTINTED;
    if (state == ButtonState::Disabled && !texture(state)) {
        state = ButtonState::Down;
        tint = _tintDisabled;
    }
    if (state == ButtonState::Selected && !texture(state))
        state = ButtonState::Down;
    if (state == ButtonState::Down && !texture(state)) {
        state = ButtonState::Up;
        tint = _tintDown;
    }
    auto& image = static_cast<Image&>(shape);
    image.setTexture(texture(state));
    image.setColor(tint);
}

Ref<ButtonBackgroundQuad> ButtonBackgroundQuad::with(ButtonState state, Color color) const
{
    const auto copy = make<ButtonBackgroundQuad>();
    copy->_colors = _colors;
    copy->_colors[std::size_t(state)] = color;
    return copy;
}

Ref<DisplayObject> ButtonBackgroundQuad::create() const { return make<Quad>(1, 1, _colors.front()); }

void ButtonBackgroundQuad::show(DisplayObject& shape, ButtonState state) const
{
    static_cast<Quad&>(shape).setColor(_colors[std::size_t(state)]);
}

}
