#pragma once

#include "framework/Forward.h"
#include "runtime/Numbers.h"
#include "ui/Container.h"

#include <algorithm>

namespace framework {

// Base class of rows and tiles that the theme assembles. The parts are placed again whenever the size changes.
template <std::derived_from<Container> Base> class VMiniGameRow : public Base {
public:
    using Base::Base;

    void setW(double w) override
    {
        Base::setW(w);
        layOut();
    }
    void setH(double h) override
    {
        Base::setH(h);
        layOut();
    }

protected:
    // Places the parts. Also called before all of them have been added.
    virtual void layOut() = 0;

    // Centers a part vertically and stretches it from left to right.
    void placePart(DisplayObject& part, double left, double right) const
    {
        part.setX(left);
        part.setLayoutWidth(std::max(1.0, right - left));
        center(part);
    }
    // Centers a part vertically with its left edge at `left`, and returns its right edge.
    double placePart(DisplayObject& part, double left) const
    {
        part.setX(left);
        center(part);
        return left + part.layoutWidth();
    }
    // Centers a part vertically with its right edge at `right`, and returns its left edge.
    double placePartRight(DisplayObject& part, double right) const
    {
        placePart(part, right - part.layoutWidth());
        return part.x();
    }

private:
    void center(DisplayObject& part) const { part.setY(half(this->h() - part.layoutHeight())); }
};

}
