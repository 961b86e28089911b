#pragma once

#include "runtime/Color.h"
#include "runtime/gpu/Texture.h"
#include "ui/Forward.h"

#include <array>

namespace ui {

enum class ButtonState : std::uint8_t { Up, Down, Disabled, Selected };

// How the shape behind a button's contents looks in each state. Many buttons share one.
class IButtonBackground : public Object {
public:
    // A shape as it looks in the state "up".
    virtual Ref<DisplayObject> create() const = 0;
    // Takes only a shape that it has created.
    virtual void show(DisplayObject& shape, ButtonState state) const = 0;
};

// A texture for each state. Where there is none, "down" stands for "disabled" and "selected", and "up" for "down",
// tinted.
class ButtonBackgroundImage : public IButtonBackground {
public:
    explicit ButtonBackgroundImage(Ref<Texture> up, Ref<Texture> down = nullptr, Ref<Texture> disabled = nullptr,
        Ref<Texture> selected = nullptr, Color tintDown = 0x555555, Color tintDisabled = 0x777777);

    // The part of the textures that stretches, in their points.
    Rectangle scale9Grid;
    // Null where it has none.
    const Ref<Texture>& texture(ButtonState state) const { return _textures[std::size_t(state)]; }

    Ref<DisplayObject> create() const override;
    void show(DisplayObject& shape, ButtonState state) const override;

private:
    std::array<Ref<Texture>, 4> _textures;
    Color _tintDown;
    Color _tintDisabled;
};

// A colour for each state.
class ButtonBackgroundQuad : public IButtonBackground {
public:
    explicit ButtonBackgroundQuad(
        Color up = 0x00ff00, Color down = 0x00aa00, Color disabled = 0x55aa55, Color selected = 0x55ff00)
        : _colors { up, down, disabled, selected }
    {
    }

    Ref<DisplayObject> create() const override;
    void show(DisplayObject& shape, ButtonState state) const override;

private:
    std::array<Color, 4> _colors;
};

}
