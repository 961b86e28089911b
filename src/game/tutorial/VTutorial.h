#pragma once

#include "framework/view/VMiniGameTutorial.h"
#include "game/Forward.h"
#include "ui/FrameListener.h"

namespace game {

// Shows the steps of the tutorial: with a pointing finger, or as a bubble beside a target without dimming the page.
class VTutorial : public VMiniGameTutorial {
public:
    VTutorial();

    // Ends the step as if the manager had done it.
    void next();
    // Moves the finger from one point to the other, again and again, until hideFinger(), next() or the next setup().
    // The points are in this view's coordinates.
    void showFinger(Point from, Point to);
    void hideFinger();

    // This view has its own finger, and no hint to tap.
    void addFinger(Ref<DisplayObject>) override { }
    void addTapToContinue(Ref<Text>) override { }
    void setup(const TutorialOptions& options) override;
    void resize(double width, double height) override;

protected:
    void construct() override;
    Rectangle update() override;
    void showText(const std::string& text) override;

private:
    void layOutPlate();
    void glide(double seconds);

    Image* _plate = nullptr; // behind the text of steps without a tooltip
    VTooltip* _tooltip = nullptr;
    Image* _finger = nullptr;
    double _fingerAnimationAngle = 0;
    Point _fingerStart;
    Point _fingerMove;
    Ref<FrameListener> _frames;
    Handle _afterResize;
};

}
