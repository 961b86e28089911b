#pragma once

#include "ui/Progress.h"
#include "ui/RadialImage.h"

namespace ui {

// A circle that fills clockwise with the progress.
class ProgressCircle : public Progress {
public:
    static constexpr double PIx2 = 2 * std::numbers::pi;

    // The angle at which the circle starts, clockwise from the right, and the angle that it covers when full, in
    // radians.
    double angleStart = -PIx2 / 4;
    double angleSpan = PIx2;

    // Call this once, after setting `angleStart`.
    void addCircle(const Ref<Texture>& texture);
    RadialImage* circle() const { return _circle.get(); }

    void update() override;

protected:
    void updateWidth() override;
    void updateHeight() override;

private:
    Ref<RadialImage> _circle;
};

}
