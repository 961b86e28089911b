#pragma once

#include "core/Spacing.h"
#include "runtime/Tween.h"
#include "ui/Container.h"
#include "ui/Text.h"

namespace ui {

// A part of a range, from 0 to 1, that subclasses draw over a background and under a label.
class Progress : public BackedContainer {
public:
    // Of the label.
    Spacing spacing;
    // The values at both ends.
    double min = 0;
    double max = 1;
    // The value goes in steps of this; without one from 0 to max, in none.
    double step = -1;

    void addForeground(Ref<DisplayObject> foreground);
    void addLabel(Ref<Text> label) { _label = put(std::move(label)); }
    DisplayObject* foreground() const { return _foreground.get(); }
    Text* label() const { return _label.get(); }

    // -1 until it is first set.
    double progress() const { return _progress; }
    void setProgress(double progress);
    double value() const { return min + (max - min) * _progress; }
    void setValue(double value) { setProgress((value - min) / (max - min)); }
    // The label gets the text, if any, at the end.
    Tween<Progress>& tweenTo(
        double progress, Millis time = 1s, Ease ease = quadOut, std::optional<std::string> text = {});

    // Draws the progress.
    virtual void update() { }
    void setW(double w) override;
    void setH(double h) override;

protected:
    virtual void updateWidth();
    virtual void updateHeight();
    // Takes one that has its place already.
    void keepForeground(Ref<DisplayObject> foreground);

private:
    double snapped(double progress) const;

    Ref<DisplayObject> _foreground;
    Ref<Text> _label;
    double _progress = -1;
};

}
