#pragma once

#include "spare/Forward.h"
#include "ui/Container.h"

namespace spare {

// A container that can be rotated in depth about its pivot, without perspective.
class Container3D : public Container {
public:
    // Rotation about the horizontal and the vertical axis, in radians.
    double rotationX() const { return _rotationX; }
    double rotationY() const { return _rotationY; }
    void setRotationX(double radians) { change(_rotationX, radians); }
    void setRotationY(double radians) { change(_rotationY, radians); }

    DisplayObject* hitTest(Point point) override { return Container::hitTest(tilt().inverse() * point); }
    Rectangle boundsThrough(const Matrix& matrix) const override { return Container::boundsThrough(matrix * tilt()); }

protected:
    void draw(Painter& painter, const Look& look) override;

private:
    Matrix tilt() const
    {
        const double x = std::cos(_rotationY), y = std::cos(_rotationX);
        return { x, 0, 0, y, pivotX() * (1 - x), pivotY() * (1 - y) };
    }

    double _rotationX = 0;
    double _rotationY = 0;
};

}
