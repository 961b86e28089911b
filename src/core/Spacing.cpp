#include "core/Spacing.h"

#include "runtime/display/DisplayObject.h"

#include <cmath>

namespace core {

double Spacing::below(const DisplayObject* reference, double gap)
{
    return reference ? reference->y() + reference->layoutHeight() - reference->pivotY() + gap : 0;
}

double Spacing::above(const DisplayObject* reference, const DisplayObject& placed, double gap)
{
    return reference ? reference->y() - placed.layoutHeight() - reference->pivotY() - gap : 0;
}

double Spacing::left(const DisplayObject* reference, double gap)
{
    return reference ? reference->x() - reference->pivotX() * reference->scaleX() - gap : 0;
}

double Spacing::right(const DisplayObject* reference, double gap)
{
    return reference ? left(reference) + reference->layoutWidth() + gap : 0;
}

double Spacing::center(const DisplayObject* reference, const DisplayObject& target)
{
    return reference ? std::floor((reference->layoutWidth() - target.layoutWidth()) / 2) : 0;
}

// Returns the scales at which the object is as wide and as high as the box.
static std::pair<double, double> scalesFor(DisplayObject& object, unsigned width, unsigned height)
{
    object.setScale(1);
    return { width / object.layoutWidth(), (height ? height : width) / object.layoutHeight() };
}

void Spacing::scaleInBounds(DisplayObject& object, unsigned maxWidth, unsigned maxHeight)
{
    const auto [wide, high] = scalesFor(object, maxWidth, maxHeight);
    const double scale = std::min(wide, high);
    if (std::isfinite(scale))
        object.setScale(scale);
}

void Spacing::scaleOutBounds(DisplayObject& object, unsigned minWidth, unsigned minHeight)
{
    const auto [wide, high] = scalesFor(object, minWidth, minHeight);
    const double scale = std::max(wide, high);
    if (std::isfinite(scale))
        object.setScale(scale);
}

}
