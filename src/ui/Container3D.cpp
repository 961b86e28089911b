/*
 * Draws a container and its children with the tilt combined into the inherited matrix, while the
 * alpha passes through unchanged.
 */
#include "ui/Container3D.h"

#include "runtime/gpu/Painter.h"

namespace ui {

void Container3D::draw(Painter& painter, const Look& look)
{
    Container::draw(painter, { look.matrix * tilt(), look.alpha });
}

}
