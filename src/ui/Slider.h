#pragma once

#include "ui/ProgressBar.h"
#include "ui/TouchListener.h"

namespace ui {

// A bar whose end can be moved.
class Slider : public ProgressBar {
public:
    Slider();

    // The progress: at each move, and once the slider was left alone for a second.
    Signal<double> signalChange;
    Signal<double> signalChanged;

    bool enabled = true;
    // How far the cursor reaches over each end.
    double cursorOffsetX = 0;
    // The callout tells the value.
    bool calloutShowValue = true;

    // After the background, on whose middle it stands.
    void addCursor(Ref<DisplayObject> cursor, double offsetX = 0);
    // A bubble over the cursor while that moves.
    void addCallout(Ref<Callout> callout, bool showValue = true);
    DisplayObject* cursor() const { return _cursor.get(); }
    Callout* callout() const;

    void update() override;
    void setH(double h) override;

private:
    void moveTo(double x);
    void centerCursor(double height);
    // Of the cursor, without what reaches over.
    double cursorWidth() const { return _cursor ? _cursor->width() - 2 * cursorOffsetX : 0; }

    Ref<DisplayObject> _cursor;
    Ref<Callout> _callout;
    Ref<TouchListener> _touch;
    Handle _idle;
};

}
