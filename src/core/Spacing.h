#pragma once

#include "runtime/Align.h"

#include <cstdint>

namespace runtime {
class DisplayObject;
}

namespace core {

using runtime::DisplayObject;

using runtime::HorizontalAlign;
using runtime::VerticalAlign;

// The space around the contents of a box (padding), around the box itself (margin) and between its contents (gap), in
// whole points.
struct Spacing {
    std::int32_t paddingT = 0;
    std::int32_t paddingB = 0;
    std::int32_t paddingL = 0;
    std::int32_t paddingR = 0;
    std::int32_t marginT = 0;
    std::int32_t marginB = 0;
    std::int32_t marginL = 0;
    std::int32_t marginR = 0;
    std::int32_t gapH = 0;
    std::int32_t gapV = 0;
    HorizontalAlign horizontalAlign = HorizontalAlign::Left;
    VerticalAlign verticalAlign = VerticalAlign::Top;

    // These setters change all sides. These getters return the left or horizontal value only.
    std::int32_t gap() const { return gapH; }
    std::int32_t padding() const { return paddingL; }
    std::int32_t margin() const { return marginL; }
    void setGap(std::int32_t gap) { gapH = gapV = gap; }
    void setPadding(std::int32_t padding) { paddingT = paddingB = paddingL = paddingR = padding; }
    void setMargin(std::int32_t margin) { marginT = marginB = marginL = marginR = margin; }

    std::int32_t paddingH() const { return paddingL + paddingR; }
    std::int32_t paddingV() const { return paddingT + paddingB; }
    std::int32_t marginH() const { return marginL + marginR; }
    std::int32_t marginV() const { return marginT + marginB; }
    // Margin and padding of a side together.
    std::int32_t spacingL() const { return marginL + paddingL; }
    std::int32_t spacingR() const { return marginR + paddingR; }
    std::int32_t spacingT() const { return marginT + paddingT; }
    std::int32_t spacingB() const { return marginB + paddingB; }
    std::int32_t spacingH() const { return spacingL() + spacingR(); }
    std::int32_t spacingV() const { return spacingT() + spacingB(); }

    // Return the position for an object beside a reference, or 0 if that is null. For left(), the caller still
    // subtracts the width of the object.
    static double below(const DisplayObject* reference, double gap = 0);
    static double above(const DisplayObject* reference, const DisplayObject& placed, double gap = 0);
    static double left(const DisplayObject* reference, double gap = 0);
    static double right(const DisplayObject* reference, double gap = 0);
    // Returns the distance from the reference's left edge at which the target stands in its middle.
    static double center(const DisplayObject* reference, const DisplayObject& target);

    // Like below(), left() and right(), with the gaps of this record.
    double b(const DisplayObject* reference, double extragap = 0) const { return below(reference, gapV + extragap); }
    double l(const DisplayObject* reference, double extragap = 0) const { return left(reference, gapH + extragap); }
    double r(const DisplayObject* reference, double extragap = 0) const { return right(reference, gapH + extragap); }

    // Returns the size of each of `count` equal cells with gaps between them.
    static double getEqualSize(double size, double gap, unsigned count)
    {
        return count ? (size - (double(count) - 1) * gap) / double(count) : 0;
    }
    // Shrink or enlarge an object to fit into a box, or to cover it. Without a height, the box is a square.
    static void scaleInBounds(DisplayObject& object, unsigned maxWidth, unsigned maxHeight = 0);
    static void scaleOutBounds(DisplayObject& object, unsigned minWidth, unsigned minHeight = 0);

    bool operator==(const Spacing&) const = default;
};

}
