/*
 * Turns the progress into the visible sector of a radial image and fits that image to trimmed
 * textures.
 */
#include "ui/ProgressCircle.h"

namespace ui {

void ProgressCircle::addCircle(const Ref<Texture>& texture)
{
    _circle = make<RadialImage>(texture, angleStart);
    addForeground(_circle);
}

void ProgressCircle::update()
{
    // The ratio refers to a full turn: with a span of half a turn, progress 0.5 gives 0.25.
    if (_circle)
        _circle->setRatio(progress() * (angleSpan / PIx2));
}

// A trimmed texture keeps its own size, and its offset within the original picture.
void ProgressCircle::updateWidth()
{
    Progress::updateWidth();
    if (!_circle)
        return;
    const Texture& texture = *_circle->texture();
    // An untrimmed texture keeps the full width that the base has just set.
    if (texture.frame().width == texture.width())
        return;
    _circle->setX(-texture.frame().x);
    _circle->setWidth(texture.width());
}

void ProgressCircle::updateHeight()
{
    Progress::updateHeight();
    if (!_circle)
        return;
    const Texture& texture = *_circle->texture();
    if (texture.frame().height == texture.height())
        return;
    _circle->setY(-texture.frame().y);
    _circle->setHeight(texture.height());
}

}
