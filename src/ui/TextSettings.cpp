#include "ui/TextSettings.h"

#include "runtime/gpu/Filter.h"

namespace ui {

// The distance from a letter, in points, that a style width or blur of 1 stands for.
constexpr double REACH = 16;

Ref<Filter> TextSettings::outline(double width, Color color, double alpha)
{
    constexpr double SOLID = 12;
    return make<GlowFilter>(color, alpha, width * REACH, SOLID);
}

Ref<Filter> TextSettings::shadow(double blur, Point offset, Color color, double alpha)
{
    return make<ShadowFilter>(
        std::hypot(offset.x, offset.y), std::atan2(offset.y, offset.x), color, alpha, blur * REACH);
}

Ref<Filter> TextSettings::glow(double blur, Color color, double alpha)
{
    return make<GlowFilter>(color, alpha, blur * REACH);
}

}
