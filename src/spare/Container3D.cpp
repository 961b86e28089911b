/*
 * Applies the tilt to the children before the matrix from outside.
 */
#include "spare/Container3D.h"

#include "runtime/gpu/Painter.h"

namespace spare {

void Container3D::draw(Painter& painter, const Look& look)
{
    Container::draw(painter, { look.matrix * tilt(), look.alpha });
}

}
