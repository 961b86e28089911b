#pragma once

#include "runtime/display/Picture.h"
#include "ui/ScaleGridTexture.h"

namespace ui {

// The picture that every screen uses.
class Image : public Picture {
public:
    explicit Image(const Ref<Texture>& texture = nullptr, bool trilinear = true);
    explicit Image(const ScaleGridTexture& texture);

    // A texture that stretches around its grid. The image keeps its size.
    const ScaleGridTexture& gridTexture() const { return _gridTexture; }
    void setGridTexture(const ScaleGridTexture& texture);

    // Half of the size that it is shown in: to be called before it is scaled.
    void centerPivot();
    // Scales it to fit into a box, or to cover one. Without a height the box is a square.
    void scaleInBounds(unsigned maxWidth, unsigned maxHeight = 0);
    void scaleOutBounds(unsigned minWidth, unsigned minHeight = 0);

protected:
    ScaleGridTexture _gridTexture;
};

}
