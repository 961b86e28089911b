#pragma once

#include "framework/Forward.h"
#include "runtime/Numbers.h"
#include "ui/Container.h"

#include <algorithm>

namespace framework {

// A row or a tile that a theme puts together. It places its parts anew with every size.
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
    // Also while parts are still missing.
    virtual void layOut() = 0;

    // In the middle of the height, from there to there.
    void placePart(DisplayObject& part, double left, double right) const
    {
        part.setX(left);
        part.setLayoutWidth(std::max(1.0, right - left));
        center(part);
    }
    // Returns where it ends.
    double placePart(DisplayObject& part, double left) const
    {
        part.setX(left);
        center(part);
        return left + part.layoutWidth();
    }
    // Returns where it begins.
    double placePartRight(DisplayObject& part, double right) const
    {
        placePart(part, right - part.layoutWidth());
        return part.x();
    }

private:
    void center(DisplayObject& part) const { part.setY(half(this->h() - part.layoutHeight())); }
};

}
