#pragma once

#include "core/Deferred.h"
#include "runtime/Animation.h"
#include "ui/Container.h"

#include <optional>

namespace ui {

// Shows one of its views at a time. The old view disappears before the next one appears. Each change returns a promise
// that completes at its end; `current` is then the view that is shown.
class ViewStack : public Container {
public:
    using View = Ref<Container>;
    enum Transition {
        TRANSITION_DEFAULT, // transitionTypeDefault, which is a fade unless a subclass changes it
        TRANSITION_LAND, // comes down from a little above, and leaves upwards
        TRANSITION_SLIDE_LEFT,
        TRANSITION_SLIDE_RIGHT,
    };

    Signal<> signalFirstViewAdded; // sent before the view is added
    Signal<> signalViewAdded;
    // Sent by removeView(), while the view may still be disappearing. removeAllViews() doesn't send them.
    Signal<> signalViewRemoved;
    Signal<> signalLastViewRemoved;

    Signal<View> signalViewShow; // the view has appeared
    Signal<View> signalViewHide; // the view has disappeared

    // The padding around the views.
    int paddingT = 0;
    int paddingB = 0;
    int paddingL = 0;
    int paddingR = 0;
    Millis transitionTime = 300ms; // duration of a fade

    // Views in the order of adding. Clearing `views` and `current` makes the stack forget its views, but doesn't hide
    // them.
    std::vector<View> views;
    View current; // null while a view disappears, and when nothing is shown

    // Adds a view and shows it. With resize, the view always fills the stack.
    Promise<View> addView(View view, bool resize, Transition type = TRANSITION_DEFAULT);
    // Removes a view. If it was shown, the last of the other views is shown instead.
    Promise<View> removeView(View view, bool dispose, Transition type = TRANSITION_DEFAULT);
    // Removes all views without a transition, after a running change has ended.
    Promise<> removeAllViews(bool dispose);
    bool hasView(const View& view) const;

    void resize(double width, double height) override;

protected:
    Transition transitionTypeDefault = TRANSITION_DEFAULT;

    void onDispose() override;

    virtual void addChildView(View view);
    // Hides the view, or disposes it if removeView() was told to.
    virtual void removeChildView(View view);
    virtual void positionView(Container& view);
    virtual Animation& getShowAnimation(Container& view, Transition type);
    virtual Animation& getHideAnimation(Container& view, Transition type);

private:
    // Begins a change immediately, and keeps its promise in _change.
    template <class F> Promise<View> change(F&& begin);
    Promise<View> replaceView(View view, Transition type);
    Promise<View> showNext(Transition type);
    Promise<View> showView(View view, Transition type);
    Promise<> hideView(View view, Transition type);
    void cancelShowAndHide(Transition type); // hides the current view at once, even if it is still appearing
    void endShow();
    void detach(const View& view);
    View lastBeside(const View& view) const;

    std::vector<View> _resizables;
    std::vector<View> _disposables;
    std::vector<View> _leaving; // to be removed by removeAllViews()
    Ref<Animation> _tweenShow;
    Ref<Animation> _tweenHide;
    View _showing;
    View _hiding;
    View _next; // shown when the hiding view is gone
    std::optional<Promise<View>> _change; // the last change
};

}
