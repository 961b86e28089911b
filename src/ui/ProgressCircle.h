#pragma once

#include "ui/Progress.h"
#include "ui/RadialImage.h"

namespace ui {

// A pie that grows clockwise.
class ProgressCircle : public Progress {
public:
    static constexpr double PIx2 = 2 * std::numbers::pi;

    // Where it starts, and how far it goes at the end.
    double angleStart = -PIx2 / 4;
    double angleSpan = PIx2;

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
