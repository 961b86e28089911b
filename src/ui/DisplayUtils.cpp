/*
 * Stateless helpers that answer questions about the display tree by walking from an object up
 * through its parents, convert points by way of the stage's coordinates, and render an object into
 * a bitmap.
 */
#include "ui/DisplayUtils.h"

#include "runtime/display/Window.h"

namespace ui {

bool DisplayUtils::hasVisibleArea(const DisplayObject& object)
{
    return object.visible() && object.alpha() > 0 && object.scaleX() != 0 && object.scaleY() != 0;
}

bool DisplayUtils::hasVisibility(const DisplayObject& object)
{
    const DisplayObject* at = &object;
    while (at->parent() && hasVisibleArea(*at))
        at = at->parent();
    // The walk ends at the first object without visible area or at the topmost one. Only a walk
    // that reached the stage counts, and the stage itself is still unchecked at that point.
    return at == object.stage() && hasVisibleArea(*at);
}

std::vector<Group*> DisplayUtils::getParents(const DisplayObject& object, std::vector<Group*> out)
{
    for (Group* at = object.parent(); at; at = at->parent())
        out.push_back(at);
    return out;
}

Point DisplayUtils::getRelativePosition(const DisplayObject& object, const DisplayObject& relativeTo, Point point)
{
    return relativeTo.fromStage(object.toStage(point));
}

Point DisplayUtils::getLocalCenterPosition(const DisplayObject& object)
{
    if (const auto* view = dynamic_cast<const Container*>(&object))
        return { view->w() / 2, view->h() / 2 };
    const Rectangle bounds = object.boundsThrough({});
    return { bounds.width / 2, bounds.height / 2 };
}

Ref<Bitmap> DisplayUtils::drawToBitmapData(DisplayObject& object, Color color, double alpha)
{
    Window* window = object.stage() ? object.stage()->window() : nullptr;
    if (!window)
        return nullptr;
    // The ground is stored with its colour multiplied by alpha. For example, alpha 0.5 gives part
    // = 128, and a channel of 255 becomes 255 * 128 / 255 = 128.
    const auto part = std::uint32_t(std::clamp(alpha, 0.0, 1.0) * 255 + 0.5);
    const auto channel = [&](int shift) { return (color >> shift & 255) * part / 255 << shift; };
    return window->picture(object, toPixel(channel(16) | channel(8) | channel(0), part));
}

}
