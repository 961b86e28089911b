#pragma once

#include "ui/ProgressBar.h"
#include "ui/TouchListener.h"

namespace ui {

// A progress bar whose value can be changed by a tap or by dragging.
class Slider : public ProgressBar {
public:
    Slider();

    // Both send the progress: signalChange with each press and movement, signalChanged a second after the last
    // one.
    Signal<double> signalChange;
    Signal<double> signalChanged;

    bool enabled = true;
    // How far the cursor extends beyond each end of the bar.
    double cursorOffsetX = 0;
    // Whether the callout shows value(), rounded. Otherwise, its text is left alone.
    bool calloutShowValue = true;

    // Adds the cursor, centered vertically on the background, which must be added before. Call this once: a former
    // cursor stays.
    void addCursor(Ref<DisplayObject> cursor, double offsetX = 0);
    // Adds a bubble that appears over the cursor, which must be added before, while the user changes the value.
    // Call this once, too.
    void addCallout(Ref<Callout> callout, bool showValue = true);
    DisplayObject* cursor() const { return _cursor.get(); }
    Callout* callout() const;

    void update() override;
    void setH(double h) override;

private:
    void moveTo(double x);
    void centerCursor(double height);
    // The width of the cursor within the bar.
    double cursorWidth() const { return _cursor ? _cursor->width() - 2 * cursorOffsetX : 0; }

    Ref<DisplayObject> _cursor;
    Ref<Callout> _callout;
    Ref<TouchListener> _touch;
    Handle _idle; // waits for a second without movement
};

}
