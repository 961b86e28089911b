#pragma once

#include "runtime/gpu/Texture.h"
#include "ui/RadialQuad.h"

namespace ui {

// An image of which only a sector is visible.
class RadialImage : public RadialQuad {
public:
    explicit RadialImage(const Ref<Texture>& texture, double startAngle = 0)
        : RadialQuad(texture, { 0, 0, texture->width(), texture->height() }, startAngle)
    {
    }
};

}
