#pragma once

#include "runtime/gpu/Texture.h"
#include "ui/RadialQuad.h"

namespace ui {

// An image of which only a sector is visible, and nothing until setRatio() or setAngle() is called. By default the
// sector starts on the right, unlike that of RadialQuad.
class RadialImage : public RadialQuad {
public:
    explicit RadialImage(const Ref<Texture>& texture, double startAngle = 0)
        : RadialQuad(texture, texture->width(), texture->height(), startAngle)
    {
    }
};

}
