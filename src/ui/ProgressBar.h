#pragma once

#include "runtime/display/Quad.h"
#include "ui/Progress.h"

namespace ui {

// A bar that grows from the left with the progress.
class ProgressBar : public Progress {
public:
    ProgressBar();

    // Margins around the bar. The bar takes them, and its size, with the next resize.
    Spacing spacingBar;

    // Call this once: a former bar stays.
    void addBar(Ref<DisplayObject> bar);
    DisplayObject* bar() const { return _bar.get(); }

    void update() override;

protected:
    void updateWidth() override;
    void updateHeight() override;

private:
    Ref<Container> _clip;
    Ref<Quad> _mask;
    Ref<DisplayObject> _bar;
};

}
