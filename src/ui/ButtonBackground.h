#pragma once

#include "runtime/Color.h"
#include "runtime/gpu/Texture.h"
#include "ui/Forward.h"

#include <array>

namespace ui {

enum class ButtonState : std::uint8_t { Up, Down, Disabled, Selected };

// The look of a button's background in each state. Many buttons can share one.
class IButtonBackground : public Object {
public:
    // Creates the background in the state Up.
    virtual Ref<DisplayObject> create() const = 0;
    // Changes the look of a shape that create() of this object has returned.
    virtual void show(DisplayObject& shape, ButtonState state) const = 0;
};

// A texture for each state. Where they are missing, Disabled (with a tint) and Selected use the texture of Down.
// Without that one, they and Down use the texture of Up in tintDown.
class ButtonBackgroundImage : public IButtonBackground {
public:
    explicit ButtonBackgroundImage(Ref<Texture> up, Ref<Texture> down = nullptr, Ref<Texture> disabled = nullptr,
        Ref<Texture> selected = nullptr, Color tintDown = 0x555555, Color tintDisabled = 0x777777);

    // The part of the textures that stretches, in points of the texture. If empty, all of it stretches. Must be set
    // before create().
    Rectangle scale9Grid;
    // Returns null if no texture was given for the state.
    const Ref<Texture>& texture(ButtonState state) const { return _textures[std::size_t(state)]; }
    // Returns a copy that has another texture for one state.
    Ref<ButtonBackgroundImage> with(ButtonState state, Ref<Texture> texture) const;

    Ref<DisplayObject> create() const override;
    void show(DisplayObject& shape, ButtonState state) const override;

private:
    std::array<Ref<Texture>, 4> _textures;
    Color _tintDown;
    Color _tintDisabled;
};

// A background with one colour for each state.
class ButtonBackgroundQuad : public IButtonBackground {
public:
    explicit ButtonBackgroundQuad(
        Color up = 0x00ff00, Color down = 0x00aa00, Color disabled = 0x55aa55, Color selected = 0x55ff00)
        : _colors { up, down, disabled, selected }
    {
    }

    Color color(ButtonState state) const { return _colors[std::size_t(state)]; }
    // Returns a copy that has another colour for one state.
    Ref<ButtonBackgroundQuad> with(ButtonState state, Color color) const;

    Ref<DisplayObject> create() const override;
    void show(DisplayObject& shape, ButtonState state) const override;

private:
    std::array<Color, 4> _colors;
};

}
