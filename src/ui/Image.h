#pragma once

#include "runtime/display/Picture.h"
#include "ui/ScaleGridTexture.h"

namespace ui {

// A picture in the game's screens, with smoothing that suits scaled pictures.
class Image : public Picture {
public:
    explicit Image(const Ref<Texture>& texture = nullptr, bool trilinear = true);
    explicit Image(const ScaleGridTexture& texture);

    // The texture with the grid around which it stretches; empty if none was set. Setting it keeps the size of the
    // image.
    const ScaleGridTexture& gridTexture() const { return _gridTexture; }
    void setGridTexture(const ScaleGridTexture& texture);

    // Sets the pivot to half of the displayed size. Call this before scaling the image.
    void centerPivot();
    // Shrink or enlarge the image to fit into a box, or to cover one. Without a height the box is a square.
    void scaleInBounds(unsigned maxWidth, unsigned maxHeight = 0);
    void scaleOutBounds(unsigned minWidth, unsigned minHeight = 0);

protected:
    ScaleGridTexture _gridTexture;
};

}
