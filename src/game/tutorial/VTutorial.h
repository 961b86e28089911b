#pragma once

#include "framework/view/VMiniGameTutorial.h"
#include "game/Forward.h"
#include "ui/FrameListener.h"

namespace game {

// The steps in the game's look, with a finger that glides, or as a bubble beside a target that is not dimmed.
class VTutorial : public VMiniGameTutorial {
public:
    VTutorial();

    // Ends the step as done.
    void next();
    // From one point of the overlay to the other, again and again.
    void showFinger(Point from, Point to);
    void hideFinger();

    void addFinger(Ref<DisplayObject>) override { }
    void addTapToContinue(Ref<Text>) override { }
    void setup(const TutorialOptions& options) override;
    void resize(double width, double height) override;

protected:
    void construct() override;
    Rectangle update() override;

private:
    void layOutPlate();
    void glide(double seconds);

    Image* _plate = nullptr;
    VTooltip* _tooltip = nullptr;
    Image* _finger = nullptr;
    double _fingerAnimationAngle = 0;
    Point _fingerStart;
    Point _fingerMove;
    Ref<FrameListener> _frames;
    Handle _settle;
};

}
