#pragma once

#include "framework/TutorialOptions.h"
#include "runtime/Timeline.h"
#include "runtime/display/Quad.h"
#include "ui/Action.h"
#include "ui/Button.h"
#include "ui/Container.h"
#include "ui/NextTap.h"
#include "ui/Text.h"
#include "ui/animations/CycledAnimation.h"

#include <array>

namespace framework {

// Shows one step of the tutorial at a time: dims all but the target, shows a text beside it and points an arrow at it.
// promise() completes when the manager has done what the step asks, and rejects with "cancelled" when he skips it or
// the game hides it.
class VMiniGameTutorial : public Container {
public:
    // `margin` is the distance of text and button from the target and the edges, `padding` the space around the target.
    double margin = 20;
    double padding = 5;

    // MiniGameTheme::createTutorial() adds the following parts, except for the touch catcher, which is optional.

    // Must be called four times, for the areas left of the target, right of it, above and below.
    void addOverlay(Ref<DisplayObject> overlay);
    // Adds the corners of the hole around the target. All are drawn as the upper left one and mirrored. A null leaves
    // out that corner.
    void addCorners(const std::array<Ref<DisplayObject>, 4>& clockwise);
    // Adds an invisible object over the hole, which passes touches to the trigger only.
    void addTouchCatcher(Ref<DisplayObject> catcher = make<Quad>(100, 100));
    void addLabel(Ref<Text> label);
    void addArrow(Ref<DisplayObject> arrow);
    virtual void addFinger(Ref<DisplayObject> finger);
    void addNext(Ref<Button> button) { _button = put(std::move(button)); }
    virtual void addTapToContinue(Ref<Text> text);

    // Starts a step; call cleanup() before it when one is still visible, and resize() and playShow() or playChange()
    // after it. An object or a promise can end the step at once, other triggers only after onShow().
    virtual void setup(const TutorialOptions& options);
    Promise<> promise() const { return _deferred.promise(); }
    void playShow();
    // Called in place of playShow() when a step follows while the former one is still visible.
    void playChange() { showTapToContinue(); }
    // Also cancels a step that has not ended.
    void playHide();
    // Replaces the text of the step that is visible.
    void setText(const std::string& text);
    // Called once the step is visible: lets taps or the button end it after their delays, and moves the finger. The
    // promise is that of the step's own `onShow`.
    Promise<> onShow();
    // Completes the step.
    void onNext();
    // Presses the button that is the step's trigger. Does nothing in steps without such a button, or if only its
    // list hears taps on it.
    void pressTrigger();

    void resize(double width, double height) override;
    void cleanup() override;

protected:
    void construct() override;
    void onDispose() override;
    // Places all parts around the hole and returns the hole.
    virtual Rectangle update();
    virtual void showText(const std::string& text);
    virtual void playFingerTap();
    virtual void playFingerDrag();
    void onSkip();

    const TutorialOptions& options() const { return _options; }
    DisplayObject* trigger() const { return _trigger.get(); }
    DisplayObject* finger() const { return _finger.get(); }
    Text* label() const { return _label.get(); }
    DisplayObject* arrow() const { return _arrow.get(); }
    DisplayObject* touchCatcher() const { return _touchCatcher.get(); }
    // Offset of the finger's picture from the point that it touches.
    Point fingerOffset;

private:
    using Click = void (VMiniGameTutorial::*)();

    bool waitsFor(TutorialTrigger::Way way) const;
    void addTrigger(const Ref<DisplayObject>& object);
    void removeTrigger();
    void wrapClick(Button& button); // makes the step wait for what the button does
    void blockTaps(bool blocks);
    void forward(TouchEvent& event);
    // Call `click` after the delay: at the next tap that doesn't reach the target's objects, or when the tutorial's
    // button is pressed.
    void delayTap(Millis delay, Click click);
    void delayButton(Millis delay, Click click);

    void showTapToContinue(); // hides the hint in steps whose trigger isn't a tap
    void clearFingerAnimation();
    Timeline& startFinger();
    Rectangle findHole() const;
    void layOutOverlays(const Rectangle& hole);
    void layOutTexts(const Rectangle& hole);
    Point placeOf(const TutorialOptions::Place& place) const;

    Group* _layerOverlay = nullptr;
    std::vector<Ref<DisplayObject>> _overlays;
    std::array<Ref<DisplayObject>, 4> _corners;
    Ref<DisplayObject> _touchCatcher;
    Ref<Text> _label;
    Ref<DisplayObject> _arrow;
    Ref<CycledAnimation> _arrowAnimation;
    Ref<DisplayObject> _finger;
    Ref<Button> _button;
    Ref<Text> _tapToContinue;

    TutorialOptions _options;
    TutorialTrigger::Found _awaited = TutorialTrigger::NONE;
    Deferred<> _deferred;
    Ref<DisplayObject> _trigger;
    Ref<TouchListener> _triggerTouchListener;
    Action _triggerClick;
    Action _wrappedClick;
    Ref<Quad> _tapBlocker;
    // Timers and listeners of the current step.
    Scope _waiting;
    Handle _fingerAnimation;
    Handle _tapToContinueFades;
    Handle _overlayFades;
};

}
