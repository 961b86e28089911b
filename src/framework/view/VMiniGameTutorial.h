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

// Shows one step at a time: all but its target is dim, a text stands beside that and an arrow points at it. The step
// ends when the manager does what it waits for, or is rejected as "cancelled" when he skips it.
class VMiniGameTutorial : public Container {
public:
    // Of text and button from the hole and the edges, and of the hole around the target.
    double margin = 20;
    double padding = 5;

    // The four around the hole: left, right, top and bottom.
    void addOverlay(Ref<DisplayObject> overlay);
    // All are drawn as the upper left one. Null leaves one out.
    void addCorners(const std::array<Ref<DisplayObject>, 4>& clockwise);
    // Hands the touches of the hole to the trigger only.
    void addTouchCatcher(Ref<DisplayObject> catcher = make<Quad>(100, 100));
    void addLabel(Ref<Text> label);
    void addArrow(Ref<DisplayObject> arrow);
    virtual void addFinger(Ref<DisplayObject> finger);
    void addNext(Ref<Button> button) { _button = put(std::move(button)); }
    virtual void addTapToContinue(Ref<Text> text);

    // Begins a step. Its trigger counts from onShow() on, unless it is an object or a promise.
    virtual void setup(const TutorialOptions& options);
    Promise<> promise() const { return _deferred.promise(); }
    void playShow();
    void playChange() { showHint(); }
    // Cancels a step that still waits.
    void playHide();
    Promise<> onShow();
    void onNext();
    // As a tap on the button that it waits for; another step hears nothing.
    void pressTrigger();

    void resize(double width, double height) override;
    void cleanup() override;

protected:
    void construct() override;
    void onDispose() override;
    // Lays all out around the hole, which it returns.
    virtual Rectangle update();
    virtual void playFingerTap();
    virtual void playFingerDrag();
    void onSkip();

    const TutorialOptions& options() const { return _options; }
    DisplayObject* trigger() const { return _trigger.get(); }
    DisplayObject* finger() const { return _finger.get(); }
    Text* label() const { return _label.get(); }
    DisplayObject* arrow() const { return _arrow.get(); }
    DisplayObject* touchCatcher() const { return _touchCatcher.get(); }
    // Where the finger ends, from the point that it touches.
    Point fingerOffset;

private:
    using Click = void (VMiniGameTutorial::*)();

    bool waitsFor(TutorialTrigger::Way way) const;
    void addTrigger(const Ref<DisplayObject>& object);
    void removeTrigger();
    void wrapClick(Button& button);
    void blockTaps(bool blocks);
    void forward(TouchEvent& event);
    void delayTap(Millis delay, Click click);
    void delayButton(Millis delay, Click click);
    void showHint();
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
    // What waits for the manager or for a time; it ends with the step.
    Scope _waiting;
    Handle _fingerAnimation;
    Handle _hint;
};

}
