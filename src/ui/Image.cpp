/*
 * Sets up a picture with trilinear smoothing unless told otherwise, remembers the texture and
 * stretching grid it was given as a pair, and leaves the fitting into boxes to Spacing.
 */
#include "ui/Image.h"

#include "core/Spacing.h"
#include "runtime/Numbers.h"

namespace ui {

Image::Image(const Ref<Texture>& texture, bool trilinear)
    : Picture(texture)
{
    if (trilinear)
        setSmoothing(Smoothing::Trilinear);
}

Image::Image(const ScaleGridTexture& texture)
    : Image(texture.texture)
{
    setGridTexture(texture);
}

void Image::setGridTexture(const ScaleGridTexture& texture)
{
    // Keeps the pair for gridTexture(). A later call of setTexture() or setScale9Grid() alone
    // doesn't go through here.
    _gridTexture = texture;
    setTexture(texture.texture);
    setScale9Grid(texture.scale9Grid);
}

void Image::centerPivot() { setPivot(half(width()), half(height())); }

void Image::scaleInBounds(unsigned maxWidth, unsigned maxHeight) { Spacing::scaleInBounds(*this, maxWidth, maxHeight); }

void Image::scaleOutBounds(unsigned minWidth, unsigned minHeight)
{
    Spacing::scaleOutBounds(*this, minWidth, minHeight);
}

}
