#pragma once

#include "core/Spacing.h"
#include "runtime/Tween.h"
#include "ui/Container.h"
#include "ui/Text.h"

namespace ui {

// The base of progress displays: a value within a range, with a background and a label. Subclasses draw the progress,
// which goes from 0 to 1.
class Progress : public BackedContainer {
public:
    // The padding to the left and right of the label, which is centered vertically.
    Spacing spacing;
    // The values at progress 0 and 1. When they change, the progress stays, not the value.
    double min = 0;
    double max = 1;
    // The value is rounded to a whole number of these steps from min. Steps that are not above 0, or above max, have no
    // effect.
    double step = -1;

    // Call each of these at most once, before the size is set.
    void addForeground(Ref<DisplayObject> foreground);
    void addLabel(Ref<Text> label) { _label = put(std::move(label)); }
    DisplayObject* foreground() const { return _foreground.get(); }
    Text* label() const { return _label.get(); }

    // The progress, or -1 before it is first set, when value() means nothing.
    double progress() const { return _progress; }
    void setProgress(double progress); // a progress outside 0 to 1 is moved to the nearer end
    double value() const { return min + (max - min) * _progress; }
    void setValue(double value) { setProgress((value - min) / (max - min)); }
    // Animates the progress. At the end the label gets the text, if any.
    Tween<Progress>& tweenTo(
        double progress, Millis time = 1s, Ease ease = quadOut, std::optional<std::string> text = {});

    // Draws the progress.
    virtual void update() { }
    void setW(double w) override;
    void setH(double h) override;

protected:
    virtual void updateWidth();
    virtual void updateHeight();
    // Sets a foreground that has a parent already.
    void setForeground(Ref<DisplayObject> foreground);

private:
    double snapped(double progress) const;

    Ref<DisplayObject> _foreground;
    Ref<Text> _label;
    double _progress = -1;
};

}
