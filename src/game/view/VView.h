#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "game/Forward.h"
#include "ui/Given.h"
#include "ui/ListOf.h"

namespace game {

// The base of every screen of the game.
class VView : public VMiniGameDialog {
public:
    // Shows what it was last given again.
    virtual void update() { }

    // Answers its buttons, until the screen leaves or is opened anew.
    void setVisit(Ref<Object> visit);
    void afterRemove() override;

    virtual void showLoading();
    // A later call counts anew.
    void showLoadingDelayed(Millis delay = 500ms);
    virtual void hideLoading();
    // Shows it while the work of this showing is under way, if that takes longer than the delay.
    template <class T> Promise<T> withLoading(Promise<T> work, Millis delay = 500ms)
    {
        startLoading(delay);
        return work.always(shown(), [this] { hideLoading(); });
    }

protected:
    void onDispose() override;

    using VMiniGameDialog::addButton;
    Ref<Button> addButton(Ref<Button> button, double width);

    // The rows show the titles of the columns for an item that is null.
    static InfiniteContainer::Items insertHeader(InfiniteContainer::Items items, Ref<Object> header = nullptr);
    void endLoadingDelay() { _loadingDelay.end(); }

private:
    void startLoading(Millis delay);

    Ref<Object> _visit;
    Handle _loadingDelay;
    bool _loads = false; // in this showing
};

}
