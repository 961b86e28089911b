#pragma once

#include "runtime/gpu/Texture.h"
#include "ui/Forward.h"

namespace ui {

// A texture and the part of it that stretches, in points of the texture. An axis on which the grid has no
// length stretches as a whole.
struct ScaleGridTexture {
    ScaleGridTexture(Ref<Texture> texture_ = nullptr, const Rectangle& grid = {})
        : texture(std::move(texture_))
        , scale9Grid(grid)
    {
    }

    explicit operator bool() const { return bool(texture); }
    bool operator==(const ScaleGridTexture&) const = default;

    Ref<Texture> texture;
    Rectangle scale9Grid;
};

}
