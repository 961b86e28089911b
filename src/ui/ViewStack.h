#pragma once

#include "core/Deferred.h"
#include "runtime/Animation.h"
#include "ui/Container.h"

#include <optional>

namespace ui {

// Shows one of its views at a time: the old one goes, then the next one comes. Each change gives a promise of the view
// that is shown at its end.
class ViewStack : public Container {
public:
    using View = Ref<Container>;
    enum Transition {
        TRANSITION_DEFAULT, // of the stack; a fade unless it has another one
        TRANSITION_LAND,
        TRANSITION_SLIDE_LEFT,
        TRANSITION_SLIDE_RIGHT,
    };

    Signal<> signalFirstViewAdded; // before it is listed
    Signal<> signalViewAdded;
    Signal<> signalViewRemoved;
    Signal<> signalLastViewRemoved;
    Signal<View> signalViewShow; // it stands
    Signal<View> signalViewHide; // it is gone

    // Around the views.
    int paddingT = 0;
    int paddingB = 0;
    int paddingL = 0;
    int paddingR = 0;
    Millis transitionTime = 300ms; // of a fade

    // In the order of adding. Whoever drops all at once empties these two.
    std::vector<View> views;
    View current; // null while another one goes, and when nothing is shown

    // With resize, the view is always as large as the stack lets it be.
    Promise<View> addView(View view, bool resize, Transition type = TRANSITION_DEFAULT);
    // The last one of the others comes instead.
    Promise<View> removeView(View view, bool dispose, Transition type = TRANSITION_DEFAULT);
    // At once, but after a change under way.
    Promise<> removeAllViews(bool dispose);
    bool hasView(const View& view) const;

    void resize(double width, double height) override;

protected:
    Transition transitionTypeDefault = TRANSITION_DEFAULT;

    void onDispose() override;

    virtual void addChildView(View view);
    virtual void removeChildView(View view);
    virtual void positionView(Container& view);
    virtual Animation& getShowAnimation(Container& view, Transition type);
    virtual Animation& getHideAnimation(Container& view, Transition type);

private:
    template <class F> Promise<View> change(F&& begin);
    Promise<View> replaceView(View view, Transition type);
    Promise<View> showNext(Transition type);
    Promise<View> showView(View view, Transition type);
    Promise<> hideView(View view, Transition type);
    void cancelShowAndHide(Transition type);
    void endShow();
    void takeOff(const View& view);
    View lastBeside(const View& view) const;

    std::vector<View> _resizables;
    std::vector<View> _disposables;
    std::vector<View> _leaving; // with removeAllViews()
    Ref<Animation> _tweenShow;
    Ref<Animation> _tweenHide;
    View _showing;
    View _hiding;
    View _next; // comes when the hiding one is gone
    std::optional<Promise<View>> _change; // the last one
};

}
